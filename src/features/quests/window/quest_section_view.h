#pragma once
// The quests of a day, a week or the tournaments: their heading, the row for their cards and the track below it.

#include "engine/ui/layout_group.h"
#include "features/quests/quest_facts.h"

namespace features {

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

}  // namespace features
