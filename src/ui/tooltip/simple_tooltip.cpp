/*
 * Fills one panel in three ways: a title with a text, with a grid of icons, or with a list of
 * effects. Each Fill first chooses the layout of the shared icon parent, then resets the title,
 * the text and the old cells, and only then adds its own content. Text and list end by measuring
 * that content to set the panel's height. BringToFront shows the panel as the last child of its
 * canvas, and Hide puts the icon parent back to the grid.
 */
#include "ui/tooltip/simple_tooltip.h"

#include "engine/ui/canvas.h"
#include "engine/ui/fitter.h"
#include "engine/ui/layout_group.h"

namespace ui {
namespace {

using engine::Object, engine::Text;

// Added to the height of the content: a text 60 high gives a panel 160 high.
constexpr float roomForTitle = 100;

// Takes the fitter that is already there and enables it again, since UseGrid switches it off on
// the icon parent.
void FitToHeight(Object& object) {
  auto& fitter = object.GetOrAdd<engine::Fitter>();
  fitter.fit = engine::Fit::Height;
  fitter.SetEnabled(true);
}

template <class Layout>
void Switch(Object& object, bool isOn) {
  if (auto* layout = object.Get<Layout>()) layout->SetEnabled(isOn);
}

}  // namespace

void SimpleTooltip::Fill(std::string_view title, std::string_view description) {
  UseGrid();
  FillTitle(title, false);
  if (!tooltipDescription) return;
  tooltipDescription->rich = true;
  SetText(tooltipDescription, description);
  SetActive(tooltipDescription, !description.empty());
  FitToHeight(tooltipDescription->object());
  FitHeight(tooltipDescription);
}

void SimpleTooltip::Fill(std::string_view title, std::span<const engine::Ref<engine::Sprite>> icons) {
  UseGrid();
  FillTitle(title, !icons.empty());
  if (!tooltipIconsParent || !tooltipIconPrefab) return;
  for (engine::Ref<engine::Sprite> icon : icons) {
    Object* cell = Clone(tooltipIconPrefab, tooltipIconsParent);
    cell->SetActive(true);
    SetSprite(engine::Ref<engine::Picture>(cell->Get<engine::Picture>()), icon);
  }
}

void SimpleTooltip::Fill(std::string_view title, std::span<const OverflowEffectInfo> effects) {
  UseList();
  FillTitle(title, !effects.empty());
  if (!tooltipIconsParent) return;
  for (const OverflowEffectInfo& effect : effects) AddEffect(effect);
  FitHeight(tooltipIconsParent);
}

void SimpleTooltip::FillTitle(std::string_view title, bool hasIcons) {
  SetText(tooltipTitle, title);
  SetActive(tooltipDescription, false);
  if (tooltipIconsParent) tooltipIconsParent->ClearChildren();
  SetActive(tooltipIconsParent, hasIcons);
}

void SimpleTooltip::UseGrid() {
  if (!tooltipIconsParent) return;
  // A column and a fitter may remain from an earlier list. They are switched off, not removed,
  // before the grid takes over the same children.
  Switch<engine::Column>(*tooltipIconsParent, false);
  Switch<engine::Fitter>(*tooltipIconsParent, false);
  tooltipIconsParent->GetOrAdd<engine::Grid>().SetEnabled(true);
}

void SimpleTooltip::UseList() {
  if (!tooltipIconsParent) return;
  Switch<engine::Grid>(*tooltipIconsParent, false);
  auto& list = tooltipIconsParent->GetOrAdd<engine::Column>();
  list.spacing = 6;
  list.expandWidth = true;
  list.SetEnabled(true);
  FitToHeight(*tooltipIconsParent);
}

void SimpleTooltip::AddEffect(const OverflowEffectInfo& effect) {
  Object& row = tooltipIconsParent->AddChild("EffectRow");
  auto& line = row.Add<engine::Row>();
  line.spacing = 8;
  line.align = engine::Align::Left;

  auto& icon = row.AddChild("Icon").Add<engine::Picture>();
  icon.sprite = effect.Icon;
  icon.color = effect.TintColor;
  icon.keepsAspect = true;
  auto& iconRoom = icon.object().Add<engine::LayoutElement>();
  iconRoom.min = iconRoom.preferred = {28, 28};
  iconRoom.flexible = {0, -1};

  auto& label = row.AddChild("Label").Add<Text>();
  label.size = 14;
  // The label borrows the look of the description text; without one, size 14 stays.
  if (tooltipDescription) {
    label.font = tooltipDescription->font;
    label.size = tooltipDescription->size;
    label.color = tooltipDescription->color;
  }
  label.text = "<b>" + effect.Name + "</b>" + (effect.Description.empty() ? "" : " — " + effect.Description);
  label.object().Add<engine::LayoutElement>().flexible = {1, -1};
}

void SimpleTooltip::FitHeight(engine::Part content) {
  // The layout is rebuilt before the height is read, otherwise the size could still be that of the
  // former content. The width is kept.
  RebuildLayout(content);
  transform().SetSize({transform().Size().x, content->transform().Size().y + roomForTitle});
}

void SimpleTooltip::BringToFront() {
  object().SetActive(true);
  engine::Canvas* canvas = engine::CanvasOf(object().Parent());
  // With no canvas above it, the panel is shown where it stands and keeps its place among its
  // siblings.
  if (!canvas) return;
  if (object().Parent() != &canvas->object()) object().SetParent(&canvas->object());
  object().MoveLast();
}

void SimpleTooltip::Hide() {
  object().SetActive(false);
  UseGrid();
}

}  // namespace ui
