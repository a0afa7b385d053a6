/*
 * Builds interface objects in code, one helper on top of another: NewRect makes the object, Panel
 * and Label put a picture or a text on it, and buttons, scroll views and chips are composed of
 * these. Stretch, VList, HRow and Size then arrange them. The last part turns theme names into
 * colours; its table is all that is kept between calls.
 */
#include "ui/widgets/tournament_ui.h"

#include <string>

#include "base/text.h"
#include "engine/objects/world.h"
#include "engine/ui/clip.h"
#include "engine/ui/fitter.h"
#include "ui/tooltip/reward_tooltip.h"

namespace ui {

using base::Color, base::Vec2, engine::Align, engine::Object, engine::Ref, engine::Text;

// Each weight stands in for the other one.
Ref<engine::Font> TournamentUi::Font(bool bold) {
  // The bool is the index: false takes Medium, true takes Bold, and !bold the other one.
  const char* const fonts[] = {"fonts/Kanit-Medium", "fonts/Kanit-Bold"};
  if (auto font = engine::Load<engine::Font>(fonts[bold])) return font;
  if (auto font = engine::Load<engine::Font>(fonts[!bold])) return font;
  return engine::Font::Default();
}

engine::Canvas& TournamentUi::CreateCanvas(Part parent, std::string_view name, int sortingOrder) {
  auto& canvas = NewRect(name, parent).Add<engine::Canvas>();
  canvas.order = sortingOrder;
  return canvas;
}

// Without a parent the object is made in the current world. It becomes a rectangle in either case,
// which the anchors and sizes set by the other helpers build on.
Object& TournamentUi::NewRect(std::string_view name, Part parent) {
  Object& made = parent ? parent->AddChild(name) : engine::World::Current().Create(name);
  made.transform().MakeRectangle();
  return made;
}

Object& TournamentUi::Stretch(Object& rt, float left, float top, float right, float bottom) {
  rt.transform().SetAnchors({0, 0}, {1, 1});
  rt.transform().SetPivot({0.5f, 0.5f});
  // Offsets count rightwards and upwards from the anchors, so the right and top insets turn
  // negative. Insets of 12, 4, 12, 4 become {12, 4} and {-12, -4}.
  rt.transform().SetOffsets({left, bottom}, {-right, -top});
  return rt;
}

engine::Picture& TournamentUi::Panel(Part parent, Color color, std::string_view name) {
  auto& panel = NewRect(name, parent).Add<engine::Picture>();
  panel.color = color;
  return panel;
}

Text& TournamentUi::Label(Part parent, std::string_view text, float size, Color color, bool bold, Align align,
                          std::string_view name) {
  auto& label = NewRect(name, parent).Add<Text>();
  label.font = Font(bold);
  label.size = size;
  label.color = color;
  label.text = text;
  label.align = align;
  // A label often lies over a button's face and would otherwise catch the pointer in its place.
  label.isPointerTarget = false;
  return label;
}

// Picture and button share one object, and the label is a child stretched over it, which is where
// SetButtonLabel finds it. With an empty onClick nothing is connected, and the caller can still
// connect to `clicked` on the result.
engine::Button& TournamentUi::NewButton(Part parent, std::string_view label, Color bg, Color fg,
                                        std::function<void()> onClick, float size, std::string_view name) {
  engine::Picture& face = Panel(parent, bg, name);
  auto& button = face.object().Add<engine::Button>();
  button.target = face;
  if (onClick) button.clicked.Connect(std::move(onClick));
  Text& words = Label(button, label, size, fg, true, Align::Center, "Label");
  words.wrap = false;
  Stretch(words.object(), 12, 4, 12, 4);
  return button;
}

void TournamentUi::SetButtonLabel(Part b, std::string_view label) {
  // Inactive texts count too, so a button can be renamed while it is hidden.
  if (b) SetText(b->InChildren<Text>(engine::Inactive::Include), label);
}

// A second call on the same object changes its column instead of adding another. Unlike Size and
// Clear, this and HRow need a part that is not empty.
engine::Column& TournamentUi::VList(Part go, float spacing, float padL, float padT, float padR, float padB,
                                    bool expandWidth) {
  auto& list = go->GetOrAdd<engine::Column>();
  list.spacing = spacing;
  // The engine's order is left, bottom, right, top, so top and bottom change places here.
  list.padding = {padL, padB, padR, padT};
  list.expandWidth = expandWidth;
  return list;
}

engine::Row& TournamentUi::HRow(Part go, float spacing, float padL, float padT, float padR, float padB) {
  auto& row = go->GetOrAdd<engine::Row>();
  row.spacing = spacing;
  row.padding = {padL, padB, padR, padT};
  row.align = Align::Left;
  return row;
}

// Writes all six wishes each time: a later call sets those it leaves out back to -1 and does not
// keep the earlier ones.
void TournamentUi::Size(Part c, float minW, float prefW, float minH, float prefH, float flexW, float flexH) {
  if (!c) return;
  auto& wishes = c->GetOrAdd<engine::LayoutElement>();
  wishes.min = {minW, minH};
  wishes.preferred = {prefW, prefH};
  wishes.flexible = {flexW, flexH};
}

// Makes three nested objects: the frame catches the pointer and carries the view, the viewport
// clips, and the content takes its size from what is put into it, through its fitter.
engine::ScrollView& TournamentUi::Scroll(Part parent, Scrolling axes, std::string_view name) {
  constexpr Color unseen{1, 1, 1, 0};  // yet it catches the pointer
  Object& frame = Panel(parent, unseen, name).object();
  Object& viewport = Stretch(NewRect("Viewport", frame));
  viewport.Add<engine::Clip>();
  Object& content = Panel(viewport, unseen, "Content").object();

  engine::Transform& place = content.transform();
  auto& fitter = content.Add<engine::Fitter>();
  if (axes == Scrolling::BothAxes) {
    // Held at the upper left corner and stretched in neither direction, since the fitter sets
    // width and height.
    place.SetAnchors({0, 1}, {0, 1});
    place.SetPivot({0, 1});
    place.SetAnchoredPosition({});
    fitter.fit = engine::Fit::Both;
  } else {
    bool isVertical = axes == Scrolling::Vertical;
    // Across the scrolling direction the content is stretched to the viewport. Along it, it is
    // held at the start, top or left, by anchors and pivot, so it grows downwards or to the right
    // as the fitter lengthens it.
    place.SetAnchors(isVertical ? Vec2{0, 1} : Vec2{0, 0}, isVertical ? Vec2{1, 1} : Vec2{0, 1});
    place.SetPivot(isVertical ? Vec2{0.5f, 1} : Vec2{0, 0.5f});
    place.SetOffsets({}, {});
    fitter.fit = isVertical ? engine::Fit::Height : engine::Fit::Width;
  }

  auto& view = frame.Add<engine::ScrollView>();
  // BothAxes is neither of the two values compared here, so it switches both on.
  view.isHorizontal = axes != Scrolling::Vertical;
  view.isVertical = axes != Scrolling::Horizontal;
  view.viewport = viewport;
  view.content = content;
  return view;
}

void TournamentUi::Clear(Part t) {
  if (t) t->ClearChildren();
}

// Lays an icon and a name in a row on a panel. What they show comes from RewardChipHover::Resolve,
// and the same id and chest flag go to Attach at the end, so the hover belongs to the same reward.
Object& TournamentUi::RewardChip(Part parent, std::string_view itemId, bool isChest, float height) {
  CosmeticInfo reward = RewardChipHover::Resolve(itemId, isChest);
  Object& chip = Panel(parent, Surface3, "RewardChip").object();
  HRow(chip, 8, 6, 4, 12, 4);
  Size(chip, -1, -1, -1, height, 0);

  // Without an icon the square stays, filled with the Rule colour, so the name keeps its place.
  engine::Picture& icon = Panel(chip, reward.Icon ? Color{} : Rule, "Icon");
  icon.sprite = reward.Icon;
  icon.keepsAspect = true;
  icon.isPointerTarget = false;
  // Takes off the paddings of 4 above and 4 below from the row: a chip 40 high has an icon of 32.
  float side = height - 8;
  Size(icon, side, side, side, side, 0);

  // A reward without a name shows its id, and one that is not known is written in Blood.
  Text& name = Label(chip, reward.Name.empty() ? itemId : reward.Name, 19, reward.Known ? TextColor : Blood);
  name.wrap = false;
  name.ellipsis = true;
  // The name alone asks for spare width, as the icon has 0. It neither wraps nor runs on, but ends
  // in an ellipsis.
  Size(name, -1, -1, -1, -1, 1);
  RewardChipHover::Attach(chip, itemId, isChest);
  return chip;
}

// The background is the text's own colour at 16 percent opacity. The label is returned, not the
// tag around it, so the caller can change the text later; only the first text is put in capitals
// here.
Text& TournamentUi::Chip(Part parent, std::string_view text, Color color) {
  Object& chip = Panel(parent, color.WithAlpha(0.16f), "Chip").object();
  HRow(chip, 0, 10, 3, 10, 3);
  Text& label = Label(chip, base::Upper(text), 15, color, true, Align::Center);
  label.wrap = false;
  label.characterSpacing = 4;
  return label;
}

TournamentTheme::TournamentTheme(std::string_view accent, std::string_view deep, std::string_view text,
                                 std::string_view background)
    : Accent(Hex(accent)), Deep(Hex(deep)), Text(Hex(text)), Background(Hex(background)) {}

// A text that cannot be read spoils only its own colour, and the other three of the theme stay as
// they are.
base::Color TournamentTheme::Hex(std::string_view hex) {
  return base::ParseColor("#" + std::string(hex)).value_or(base::Color{0, 0, 0, 0});
}

const TournamentTheme& TournamentTheme::For(std::string_view themeId) {
  static const struct {
    std::string_view id;
    TournamentTheme theme;
  } themes[] = {
      {"or", {"F2C86A", "C99A3B", "F4D98C", "3A2C14"}},     {"arcane", {"B48CFF", "7A4FD6", "E6DCFF", "2A1D5C"}},
      {"sang", {"FF6B7A", "C23B4C", "FFD0D6", "4A1526"}},   {"givre", {"8FD8FF", "3E8FC9", "DDF3FF", "10305A"}},
      {"braise", {"FF9F5A", "C8622A", "FFE1C8", "4A2410"}}, {"nuit", {"CFD6FF", "6E7AB8", "EEF1FF", "141836"}},
  };
  // The comparison is exact, capitals included: "Arcane" finds nothing and gets the colours of
  // "or".
  for (const auto& [id, theme] : themes)
    if (id == themeId) return theme;
  // The first row is the fallback, so its place in the table matters. The table is static, and
  // callers may keep the reference.
  return themes[0].theme;
}

}  // namespace ui
