#pragma once
// A badge over a grid of rewards: the window of a new level, and that of a season's end.

#include "engine/ui/layout_group.h"
#include "features/shop/levels/level_reward_card.h"
#include "ui/escape/escape_router.h"

namespace features {

struct LevelUpView : ui::ClosableView {
  Ref<Text> titleText, levelNumberText, levelCaptionText, rangeText, rewardsTitleText, emptyText, claimLabel,
      claimHintText;
  Ref<Object> badgeRoot, badgeRays, badgeHalo, crown, ribbonRoot, rangeBox, emptyBox;
  std::vector<Ref<Object>> shockwaves, sparks;
  Ref<engine::Grid> rewardGrid;
  Ref<LevelRewardCardView> cardTemplate;
  Vec2 oneRowCell{184, 240}, manyRowsCell{176, 182};
  Ref<Button> claimButton;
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
