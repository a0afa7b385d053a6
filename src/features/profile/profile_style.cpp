/*
 * Holds the look that the profile's parts share: tabs and chips, number formats, rating changes,
 * marks on a graph and bars. Marks and bars are placed by anchors, as fractions of their parent,
 * so they stay right when it changes size.
 */
#include "features/profile/profile_style.h"

#include "base/maths.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

void Underline(Ref<Button> button, bool isOn, Color ink) {
  if (!button) return;
  // The label is found even while it is inactive.
  SetColor(button->object().InChildren<Text>(engine::Inactive::Include), ink);
  SetActive(button->object().Find("Underline"), isOn);
}

}  // namespace

void ProfileStyle::StyleTab(Ref<Button> tab, bool isOn) { Underline(tab, isOn, isOn ? TabOn : TabOff); }

void ProfileStyle::StyleChip(Ref<Button> chip, bool isOn) { Underline(chip, isOn, isOn ? ChipOn : ChipOff); }

void ProfileStyle::StyleChips(std::span<const Ref<Button>> chips, int chosen) {
  // A number outside the list leaves every chip off.
  for (int index = 0; Ref<Button> chip : chips) StyleChip(chip, index++ == chosen);
}

std::string ProfileStyle::Num(std::int64_t number) {
  return ui::CultureInUse().Number(static_cast<double>(number), "#,0");
}

int ProfileStyle::WinRate(int wins, int games) {
  // No games give 0 instead of a division by zero; 2 wins in 3 games give 67.
  return games < 1 ? 0 : base::Round(static_cast<float>(wins) * 100 / static_cast<float>(games));
}

void ProfileStyle::ShowRatingChange(Ref<Text> label, int change) {
  // Only a gain needs its sign added: +12, -7, 0.
  SetText(label, (change > 0 ? "+" : "") + std::to_string(change));
  SetColor(label, change > 0 ? WinColor : change < 0 ? LossColor : Dim);
}

void ProfileStyle::Pin(Part mark, Vec2 point, Vec2 offset) {
  if (mark) mark->transform().SetAnchors(point, point);
  SetPosition(mark, offset);
}

void ProfileStyle::PinUpright(Part line, float x) {
  // Anchored from bottom to top, so the line spans the parent's full height at x.
  if (line) line->transform().SetAnchors({x, 0}, {x, 1});
  SetPosition(line, {});
}

void ProfileBarFill::Set(Ref<Graphic> fill, float fraction) {
  constexpr float leastSeen = 0.001f;
  if (!fill) return;
  if (auto* picture = fill->object().Get<Picture>(); picture && picture->kind == engine::PictureKind::Filled) {
    // The anchors set the length from here on, so the picture's own fill must not cut it a second
    // time.
    picture->kind = engine::PictureKind::Sliced;
    picture->filled = 1;
  }
  engine::Transform& place = fill->transform();
  // Starting at 0.2, a fraction of 0.5 ends the bar at 0.6, halfway to the parent's right edge.
  place.SetAnchors(place.AnchorMin(), {base::Lerp(place.AnchorMin().x, 1.0f, fraction), place.AnchorMax().y});
  fill->isVisible = fraction > leastSeen;
}

}  // namespace features
