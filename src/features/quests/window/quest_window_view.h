#pragma once
// The parts of the quest window.

#include "engine/ui/layout_group.h"
#include "features/quests/quest_facts.h"
#include "features/quests/window/quest_card_view.h"
#include "ui/escape/escape_router.h"
#include "ui/widgets/menu_tab.h"

namespace features {

// The quests of a day, a week or the tournaments: their heading, the row for their cards and the track below it.
enum class QuestSection { Daily, Weekly, Tournament };

struct QuestSectionView : Component {
  Ref<Text> titleText, timerText, claimableText, trackLabel, doneTitleText, doneNextText, doneTimerText, emptyText;
  Ref<Object> claimableBadge, cardRow, trackLine, doneBanner;
  Ref<engine::Row> trackRow;
  float cardWidth = 214, widestCard = 420;  // cards in a row grow with the window
  FIELDS(QuestSectionView, titleText, timerText, claimableText, (trackLabel, MayMiss), doneTitleText, doneNextText,
         doneTimerText, emptyText, claimableBadge, cardRow, (trackLine, MayMiss), doneBanner, (trackRow, MayMiss),
         cardWidth, widestCard)

  void Clear();
  Object* AddSlot(Part hidden, Part row, std::string_view name = {}) const;  // a copy, as wide as a card
  void ShowStates(QuestSection section, const std::vector<QuestCardState>& states, Part trackNodeTemplate);
  void ShowTimeLeft(std::int64_t milliseconds);
  void Resized() override { PlaceCards(); }

 private:
  void ShowTitles(QuestSection section);
  void PlaceCards();
};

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
