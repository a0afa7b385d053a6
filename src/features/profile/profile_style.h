#pragma once
// The colours of the profile, and what all its tabs write and draw alike.

#include "features/common.h"
#include "ui/style/rgb.h"

namespace features {

struct ProfileStyle {
  static constexpr Color TitleColor = ui::Rgb(0xD9CCFF), NoTier = ui::Rgb(0xFFFFFF, 46), DoneGold = ui::Rgb(0xFFECB8);
  static constexpr Color TrackLabelDim = ui::Rgb(0xFFE6D2, 115);
  static constexpr Color GoldText = ui::Rgb(0xFFD27A), TextLight = ui::Rgb(0xFFFFFF), Dim = ui::Rgb(0xC8B8B0);
  static constexpr Color WinColor = ui::Rgb(0x7CBAE8), LossColor = ui::Rgb(0xE880A0), DrawColor = ui::Rgb(0xCEBE80);
  static constexpr Color CrownWin = ui::Rgb(0x4292D0), CrownLoss = ui::Rgb(0xC84874), CrownDraw = ui::Rgb(0xAA9854);
  static constexpr Color TabOn = ui::Rgb(0xFFFFFF), TabOff = ui::Rgb(0xC9CFE8);
  static constexpr Color ChipOn = ui::Rgb(0xFFD27A), ChipOff = ui::Rgb(0xC8B8B0, 170);
  static constexpr Color MineTone = ui::Rgb(0xF0CF7A), TheirTone = ui::Rgb(0xE9A0C8);

  // For buttons made of "profile/chip".
  static void StyleTab(Ref<Button> tab, bool isOn);
  static void StyleChip(Ref<Button> chip, bool isOn);
  static void StyleChips(std::span<const Ref<Button>> chips, int chosen);

  static std::string Num(std::int64_t number);
  static int WinRate(int wins, int games);  // percent
  static void ShowRatingChange(Ref<Text> label, int change);

  // On a graph, in fractions of its rectangle.
  static void Pin(Part mark, Vec2 point, Vec2 offset = {});
  static void PinUpright(Part line, float x);
};

// A bar that grows by its anchors, so that its round ends stay round.
struct ProfileBarFill {
  static void Set(Ref<Graphic> fill, float fraction);
};

}  // namespace features
