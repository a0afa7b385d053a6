#pragma once
// The parts of the quest window.

#include "features/quests/window/quest_card_view.h"
#include "features/quests/window/quest_section_view.h"
#include "ui/escape/escape_router.h"
#include "ui/widgets/menu_tab.h"

namespace features {

struct QuestWindowView : ui::ClosableView {
  Ref<Text> titleText, claimAllLabel, claimAllCount, goldText, diamondText;
  Ref<Button> claimAllButton;
  Ref<Object> goldChip, diamondChip;
  std::vector<Ref<ui::MenuTab>> tabs;  // all, daily, weekly, tournament
  Ref<QuestSectionView> daily, weekly;
  Ref<Object> tooltip;
  Ref<Text> tooltipTitle, tooltipProgress, tooltipReward;
  Ref<Picture> tooltipRewardIcon;
  Ref<Object> dealOrigin, fxLayer, trackNodeTemplate;
  Ref<Text> floatTextTemplate;
  Ref<QuestCardView> cardTemplate;
  float dealStagger = 0.07f, dealMoveDuration = 0.38f, flipHalfDuration = 0.13f, flyDuration = 0.6f;
  std::int32_t flyCount = 6;
  FIELDS_AFTER(ui::ClosableView, QuestWindowView, titleText, claimAllLabel, claimAllCount, goldText, diamondText,
               claimAllButton, goldChip, diamondChip, tabs, daily, weekly, tooltip, tooltipTitle, tooltipProgress,
               tooltipReward, tooltipRewardIcon, dealOrigin, fxLayer, trackNodeTemplate, floatTextTemplate,
               cardTemplate, dealStagger, dealMoveDuration, flipHalfDuration, flyDuration, flyCount)

  void ShowHeader(int claimable);
  void ShowTooltip(QuestCardView& card);
  void HideTooltip() { SetActive(tooltip, false); }

 private:
  void PlaceTooltip(const engine::Transform& card);
};

}  // namespace features
