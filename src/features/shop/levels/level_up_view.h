/*
 * Declares the window's parts and timings, its reward cards and their hover effect. The owner of
 * the window copies cardTemplate into rewardGrid, calls one of the Show methods on each copy, and
 * then ArrangeCards with the number of copies. Sizes, colours and durations are fields, so they
 * can be set per template.
 */
#pragma once
// A badge over a grid of rewards: the window of a new level, and that of a season's end.

#include "engine/ui/layout_group.h"
#include "features/owned/prize.h"
#include "ui/escape/escape_router.h"
#include "ui/style/rgb.h"

namespace features {

// One reward of a level or a season, as a card that answers to the pointer.
class LevelRewardCardHover : public Component, public engine::HoverHandler {
 public:
  Ref<Object> card, iconRoot;  // without a card, its own object grows
  Ref<Graphic> border, glow;
  // The speed is in shares of the full effect per second: at 9, a card lights up in about 0.11 s.
  float hoverScale = 1.06f, chestHoverScale = 1.1f, speed = 9;
  // The tilt speed goes straight into a sine, so it is in radians a second: 9 makes one swing in
  // about 0.7 s.
  float chestTiltDegrees = 7, chestTiltSpeed = 9, iconLift = 6;
  FIELDS(LevelRewardCardHover, (card, MayMiss), iconRoot, border, glow, hoverScale, chestHoverScale, speed,
         chestTiltDegrees, chestTiltSpeed, iconLift)

  void SetChest(bool isChest, Color restBorder, Color litBorder);

  // Only the flag changes here; Frame moves the card towards it, so a quick exit turns back from
  // wherever the effect has got to.
  void PointerEnter(engine::PointerEvent&) override { _hover = true; }
  void PointerExit(engine::PointerEvent&) override { _hover = false; }
  void Frame() override;
  void Disabled() override;

 private:
  void Draw();

  bool _isChest = false, _hover = false;
  float _k = 0, _t = 0;
  // Empty until the first Draw, which takes the icon's position at that moment as its rest place.
  std::optional<Vec2> _iconHome;
  Color _restBorder, _litBorder;
};

class LevelRewardCardView : public Component {
 public:
  static constexpr Color GoldLit = ui::Rgb(0xFDF0C7);

  Ref<PrizeCard> face;
  Ref<Text> levelTagText;
  Ref<Object> levelTag;
  Color borderColor = ui::Rgb(0x34467E), chestBorderColor = ui::Rgb(0xD9A53A);
  FIELDS(LevelRewardCardView, face, levelTag, levelTagText, borderColor, chestBorderColor)

  void ShowAmount(const Prize& amount) { Show(amount, borderColor, false); }
  // The last argument selects the chest's stronger growth, its tilt and its resting glow.
  void ShowChest(std::string_view chestId) { Show(Prize::Chest(chestId), chestBorderColor, true); }
  void ShowItem(std::string_view itemId);
  void ShowLevel(int level, bool isShown);

 private:
  void Show(const Prize& prize, Color restBorder, bool isChest);
};

struct LevelUpView : ui::ClosableView {
  Ref<Text> titleText, levelNumberText, levelCaptionText, rangeText, rewardsTitleText, emptyText, claimLabel,
      claimHintText;
  Ref<Object> badgeRoot, badgeRays, badgeHalo, crown, ribbonRoot, rangeBox, emptyBox;
  // Order matters for the shockwaves: a later one in the list starts later.
  std::vector<Ref<Object>> shockwaves, sparks;
  Ref<engine::Grid> rewardGrid;
  Ref<LevelRewardCardView> cardTemplate;
  Vec2 oneRowCell{184, 240}, manyRowsCell{176, 182};
  Ref<Button> claimButton;
  // The entrance raises values below 0.05 s to that length, so 0 does not switch a part off.
  float slamSeconds = 0.62f, raysInSeconds = 1.5f, shockSeconds = 0.75f;
  float raysSpinSpeed = 5;  // degrees a second
  float countStepSeconds = 0.19f, cardStaggerSeconds = 0.11f;
  FIELDS_AFTER(ui::ClosableView, LevelUpView, titleText, badgeRoot, badgeRays, badgeHalo, shockwaves, crown, sparks,
               levelNumberText, ribbonRoot, levelCaptionText, rangeBox, rangeText, rewardsTitleText, rewardGrid,
               oneRowCell, manyRowsCell, cardTemplate, emptyBox, emptyText, claimButton, claimLabel, claimHintText,
               slamSeconds, raysInSeconds, raysSpinSpeed, shockSeconds, countStepSeconds, cardStaggerSeconds)

  void ArrangeCards(std::size_t count);  // without any, the empty box shows
};

}  // namespace features
