/*
 * Writes a RichTooltipContent into the labels and blocks of a prefabricated view. Fill can be
 * called again and again: it destroys the copies it made last time, hides the blocks that have
 * nothing to say and clones a template for each chip, line and row. Headings exist as a plain and
 * a neon label, of which one at most is shown. SetPointer is separate and reads the view's
 * rectangle, so it belongs after filling and layout.
 */
#include "ui/tooltip/rich_tooltip_view.h"

#include <algorithm>

#include "base/maths.h"
#include "base/text.h"
#include "engine/ui/layout.h"
#include "ui/loc/loc.h"
#include "ui/style/neon_text.h"
#include "ui/style/ui_text_size.h"

namespace ui {

std::string RichTooltipContent::PlainDescription() const {
  std::string all;
  auto add = [&](const std::string& text) {
    if (!all.empty()) all += "\n";
    all += text;
  };
  if (!BigValue.empty()) add(BigValue);
  if (!Description.empty()) add(Description);
  for (const Line& line : Lines) add(line.Text);
  for (const Row& row : Rows) add(Loc::TOr("common.labelled", "{0} : {1}", row.Label, row.Value));
  return all;
}

namespace {

using engine::Object, engine::Ref, engine::Text;

void ShowText(Ref<Text> label, std::string_view text) {  // an empty one hides its label
  SetActive(label, !text.empty());
  if (!text.empty()) SetText(label, text);
}

// Labels are told apart only by their order below the object, hidden ones included: in chips and
// rows the first is the label and the second the value. A null object or too few labels give null.
Ref<Text> LabelOf(const Object* object, std::size_t index) {
  if (!object) return nullptr;
  auto labels = object->AllInChildren<Text>(engine::Inactive::Include);
  return index < labels.size() ? labels[index] : nullptr;
}

template <class T>
Ref<T> FindChild(const Object& object, std::string_view name) {
  const Object* child = object.Find(name);
  return child ? child->Get<T>() : nullptr;
}

}  // namespace

void RichTooltipView::Fill(const RichTooltipContent& content) {
  // Only copies are in this list; the templates stay for the next filling.
  for (const auto& object : _spawned) Destroy(object);
  _spawned.clear();
  FillHeader(content);

  SetActive(chipsRow, !content.Chips.empty());
  for (const auto& chip : content.Chips) {
    // May be null when the template or its parent is not set; LabelOf passes that on as a missing
    // label.
    Object* copy = Spawn(chipTemplate, chipsRow);
    SetText(LabelOf(copy, 0), chip.Label);
    SetText(LabelOf(copy, 1), chip.Value);
  }
  ShowText(description, content.Description);

  SetActive(linesBlock, !content.Lines.empty());
  for (const auto& line : content.Lines)
    if (Object* copy = Spawn(lineTemplate, linesParent)) FillLine(*copy, line);

  SetActive(rowsBlock, !content.Rows.empty());
  for (const auto& row : content.Rows) {
    Object* copy = Spawn(rowTemplate, rowsParent);
    SetText(LabelOf(copy, 0), row.Label);
    SetText(LabelOf(copy, 1), row.Value);
    SetColor(Ref<engine::Graphic>(LabelOf(copy, 1)), row.ValueColor);
  }

  SetActive(noteBlock, !content.Note.empty());
  ShowText(note, content.Note);
  ShowText(footer, base::Join(content.Footer, "\n"));
}

void RichTooltipView::FillHeader(const RichTooltipContent& content) {
  SetSprite(icon, content.Icon);
  SetColor(Ref<engine::Graphic>(icon), content.IconTint);
  if (icon) icon->SetEnabled(static_cast<bool>(content.Icon));
  SetActive(iconFrame, static_cast<bool>(content.Icon));
  if (auto* frame = iconFrame ? iconFrame->Get<engine::LayoutElement>() : nullptr)
    frame->preferred = {content.IconSize, content.IconSize};

  FillHeading(title, titleNeon, content.Title, content.TitleGlow);
  UiTextSize::Set(title, content.TitleSize);
  // The neon title is 3 smaller than the plain one but at least 12: 18 gives 15, and 14 gives 12.
  UiTextSize::Set(titleNeon, std::max(content.TitleSize - 3, 12.0f));
  FillHeading(subtitle, subtitleNeon, content.Subtitle, content.SubtitleGlow);
  ShowText(bigValue, content.BigValue);
  SetColor(Ref<engine::Graphic>(bigValue), content.BigValueColor);
}

void RichTooltipView::FillHeading(Ref<Text> plain, Ref<Text> neon, std::string_view text,
                                  const std::optional<base::Color>& glow) {
  // Both labels are written each time, so the one used by an earlier content is hidden when the
  // glow comes or goes.
  ShowText(plain, glow ? "" : text);
  ShowText(neon, glow ? text : "");
  if (glow) Neon(neon, *glow);
}

void RichTooltipView::Neon(Ref<Text> label, base::Color glow) const {
  if (!label) return;
  // neonFaceTint says how far the letters go from the default colour towards the glow: 0 leaves
  // the default, 1 gives the glow itself.
  base::Color face = base::Lerp(base::Color{}, glow, neonFaceTint);
  // A label without the component still gets the face colour, just no glow.
  if (auto* neon = label->object().Get<NeonText>()) neon->SetColors(face, glow);
  else SetColor(Ref<engine::Graphic>(label), face);
}

void RichTooltipView::FillLine(const Object& line, const RichTooltipContent::Line& content) {
  auto picture = FindChild<engine::Picture>(line, "Icon");
  SetSprite(picture, content.Icon);
  SetColor(Ref<engine::Graphic>(picture), content.IconTint);
  if (picture) picture->SetEnabled(static_cast<bool>(content.Icon));
  // The dot stands in for a missing icon, so a line shows one or the other.
  SetActive(line.Find("Dot"), !content.Icon);
  SetText(LabelOf(&line, 0), content.Text);
}

Object* RichTooltipView::Spawn(Ref<Object> source, Ref<Object> parent) {
  if (!source || !parent) return nullptr;
  Object* copy = Clone(source, parent);
  // The clone is switched on here, so a template may itself be kept inactive.
  copy->SetActive(true);
  _spawned.push_back(copy);
  return copy;
}

// A positive side puts the pointer below the tooltip, a negative one on top, and 0 hides it. The
// second argument is the world position of what is explained.
void RichTooltipView::SetPointer(int side, base::Vec2 explained) {
  SetActive(pointer, side != 0);
  if (!pointer || side == 0) return;
  engine::Transform& place = pointer->transform();
  float edge = side > 0 ? 0 : 1;  // below or on top of the tooltip
  place.SetAnchors({0.5f, edge}, {0.5f, edge});
  // The pivot is the pointer's upper edge, which sits on the tooltip's edge. Turning by 180
  // degrees about it makes the pointer stick out upwards instead of downwards.
  place.SetPivot({0.5f, 1});
  constexpr float roundCorner = 12;
  base::Rect box = transform().Rect();
  // How far it may leave the middle before it meets a round corner: a box 300 wide and a pointer
  // 20 wide give 140 - 12 = 128. A box too narrow for that gives 0, and the pointer stays in the
  // middle.
  float reach = std::max(0.0f, (box.width - place.Size().x) / 2 - roundCorner);
  // Measured from the middle of the box, because the anchor above is at half its width.
  float aside = transform().FromWorld(base::Vec3(explained)).x - box.Center().x;
  place.SetAnchoredPosition({base::Clamp(aside, -reach, reach), 0});
  place.SetLocalRotation({0, 0, side > 0 ? 0.0f : 180.0f});
}

}  // namespace ui
