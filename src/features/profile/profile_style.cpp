#include "features/profile/profile_style.h"

#include "base/maths.h"
#include "features/parts.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

void Underline(Ref<Button> button, bool isOn, Color ink) {
  if (!button) return;
  SetColor(button->object().InChildren<Text>(engine::Inactive::Include), ink);
  SetActive(button->object().Find("Underline"), isOn);
}

}  // namespace

void ProfileStyle::StyleTab(Ref<Button> tab, bool isOn) { Underline(tab, isOn, isOn ? TabOn : TabOff); }

void ProfileStyle::StyleChip(Ref<Button> chip, bool isOn) { Underline(chip, isOn, isOn ? ChipOn : ChipOff); }

void ProfileStyle::StyleChips(std::span<const Ref<Button>> chips, int chosen) {
  for (int index = 0; Ref<Button> chip : chips) StyleChip(chip, index++ == chosen);
}

std::string ProfileStyle::Num(std::int64_t number) {
  return ui::CultureInUse().Number(static_cast<double>(number), "#,0");
}

int ProfileStyle::WinRate(int wins, int games) {
  return games < 1 ? 0 : base::Round(static_cast<float>(wins) * 100 / static_cast<float>(games));
}

void ProfileStyle::ShowRatingChange(Ref<Text> label, int change) {
  SetText(label, (change > 0 ? "+" : "") + std::to_string(change));
  SetColor(label, change > 0 ? WinColor : change < 0 ? LossColor : Dim);
}

void ProfileStyle::Pin(Part mark, Vec2 point, Vec2 offset) {
  if (mark) mark->transform().SetAnchors(point, point);
  SetPosition(mark, offset);
}

void ProfileStyle::PinUpright(Part line, float x) {
  if (line) line->transform().SetAnchors({x, 0}, {x, 1});
  SetPosition(line, {});
}

void ProfileBarFill::Set(Ref<Graphic> fill, float fraction) {
  constexpr float leastSeen = 0.001f;
  if (!fill) return;
  if (auto* picture = fill->object().Get<Picture>(); picture && picture->kind == engine::PictureKind::Filled) {
    picture->kind = engine::PictureKind::Sliced;
    picture->filled = 1;
  }
  engine::Transform& place = fill->transform();
  place.SetAnchors(place.AnchorMin(), {base::Lerp(place.AnchorMin().x, 1.0f, fraction), place.AnchorMax().y});
  fill->isVisible = fraction > leastSeen;
}

// --- small widgets ---

void HoverReveal::Show(bool isShown) {
  SetActive(target, isShown && revealEnabled);
  SetActive(hideWhileShown, !isShown || !revealEnabled);
}

// A finger enters just before its click, which would then hide the target again.
void HoverReveal::PointerEnter(engine::PointerEvent& event) {
  if (!event.IsTouch()) Show(true);
}

void HoverReveal::PointerExit(engine::PointerEvent& event) {
  if (!event.IsTouch()) Show(false);
}

void HoverReveal::PointerClick(engine::PointerEvent& event) {
  if (event.IsTouch() && target) Show(!target->IsActiveSelf());
}

void GridAutoCell::Resized() {
  constexpr float narrowest = 80;
  auto* grid = object().Get<engine::Grid>();
  float width = transform().Size().x;
  if (!grid || width <= 1) return;
  grid->columns = std::max(columns, 1);
  auto count = static_cast<float>(grid->columns);
  float room = width - grid->padding.Width() - grid->spacing.x * (count - 1);
  grid->cell = {std::max(std::floor(room / count), narrowest), cellHeight};
}

void ProfileFormStrip::Show(std::span<const std::string> form, float cellHeight) {
  using Style = ProfileStyle;
  constexpr float cellAspect = 1.2f;
  if (!cells || !formCellTemplate) return;
  cells->ClearChildren();
  for (std::size_t i = std::min(form.size(), MostResults); i-- > 0;) {
    Picture* cell = ShowCopy(formCellTemplate, cells);
    SetColor(cell, form[i] == "W" ? Style::CrownWin : form[i] == "L" ? Style::CrownLoss : Style::CrownDraw);
    if (auto* room = cell->object().Get<engine::LayoutElement>(); room && cellHeight > 0)
      room->min = room->preferred = {cellHeight * cellAspect, cellHeight};
  }
}

}  // namespace features
