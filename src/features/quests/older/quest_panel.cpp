/*
 * Lists quests in a daily and a weekly column and fades the panel in and out. Show and each update
 * from QuestManager go through RefreshUI, which rebuilds both columns.
 */
#include "features/quests/older/quest_panel.h"

#include "features/quests/mission_entry.h"
#include "features/quests/quest_facts.h"
#include "ui/motion/canvas_group_fader.h"

namespace features {

void QuestPanel::Created() {
  Group& group = GroupOf(object());
  // Starts unseen and lets clicks through until Show.
  group.alpha = 0;
  group.isInteractable = group.blocksPointer = false;
  WhenClicked(closeButton, *this, &QuestPanel::Hide);
}

void QuestPanel::Enabled() {
  WhileEnabled(QuestManager::Instance().OnQuestsUpdated, &QuestPanel::RefreshUI);
}

void QuestPanel::Show() {
  object().SetActive(true);
  // The quests already known appear at once; the refresh can bring newer ones through
  // OnQuestsUpdated.
  RefreshUI(QuestManager::Instance().Quests());
  QuestManager::Refresh();
  FadeTo(1, true);
}

void QuestPanel::RefreshUI(const QuestList& quests) {
  for (Ref<Object> container : {dailyMissionContainer, weeklyMissionContainer})
    if (container) container->ClearChildren();
  QuestList byReward = quests;
  // Sorts a copy by kind, then by smaller reward; equal quests keep their order.
  std::ranges::stable_sort(byReward, {},
                           [](const QuestInfo& quest) { return std::pair(KindRank(KindOf(quest)), quest.RewardAmount); });
  for (const QuestInfo& quest : byReward)
    MissionEntry::Add(missionPrefab, IsWeekly(quest) ? weeklyMissionContainer : dailyMissionContainer, quest);
}

void QuestPanel::FadeTo(float target, bool isInteractable) {
  Ref<Group> group = GroupOf(object());
  // Input changes at once, while the alpha follows from wherever a stopped fade left it.
  group->isInteractable = group->blocksPointer = isInteractable;
  _fade.Stop();
  if (!IsOn() || fadeDuration <= 0) return SetAlpha(group, target);
  _fade = Start(ui::RealTween(fadeDuration, [group, target, from = group->alpha](float t) {
    SetAlpha(group, base::Lerp(from, target, t));
  }));
}

}  // namespace features
