/*
 * Shows one quest as a row and lets its reward be claimed. Add copies the template and binds it
 * with QuestManager's Claim; Bind can also be called with another handler. The quest's state
 * decides which group of objects is visible and which texts are written, and PlayToast fades the
 * row in and out.
 */
#include "features/quests/mission_entry.h"

#include "features/quests/window/quest_screen.h"
#include "ui/motion/canvas_group_fader.h"

namespace features {

float ShareDone(const QuestInfo& quest) {
  // A target below 1 gives 0 and avoids dividing by zero; progress past the target stays at 1.
  return quest.Target < 1 ? 0 : base::Clamp01(static_cast<float>(quest.Progress) / static_cast<float>(quest.Target));
}

MissionEntry* MissionEntry::Add(Ref<engine::Template> row, Part container, const QuestInfo& quest) {
  Object* made = row && container ? Spawn(row, container) : nullptr;
  MissionEntry* entry = made ? made->Get<MissionEntry>() : nullptr;
  // A copy without a MissionEntry is of no use and is removed again, so the caller gets null and
  // no stray row.
  if (entry) entry->Bind(quest, &QuestManager::Claim);
  else Destroy(made);
  return entry;
}

void MissionEntry::Bind(const QuestInfo& quest, std::function<void(const std::string&)> onClaim) {
  QuestState state = QuestManager::StateOf(quest);
  for (Ref<Object> part : enCoursObjects) SetActive(part, state == QuestState::EnCours);
  for (Ref<Object> part : finieObjects) SetActive(part, state == QuestState::Finie);
  for (Ref<Object> part : checkedObjects) SetActive(part, state == QuestState::Validee);

  // The state's number indexes the arrays below, so they must keep the order of QuestState; the
  // checked look has no reward text.
  auto look = static_cast<int>(state);
  SetText(std::array{rewardText, rewardTextFinie, Ref<Text>()}[look], std::to_string(std::max(1, quest.RewardAmount)));
  for (Ref<Picture> icon : rewardIcons) SetSprite(icon, QuestScreenSO::IconOf(KindOf(quest)));
  SetText(std::array{titleText, titleTextFinie, titleTextChecked}[look], quest.Description);
  SetText(std::array{advancementText, advancementTextFinie, advancementTextChecked}[look],
          base::Format("{0} / {1}", ShownProgress(quest), quest.Target));

  if (barMask) SetSize(barMask, {ShareDone(quest) * barMaxWidth, barMask->transform().Size().y});

  Ref<Button> button = finieButton ? finieButton.Get() : object().Get<Button>();
  SetInteractable(button, state == QuestState::Finie);
  // The button is switched off before the claim, so a second click can't send it twice. The key is
  // copied because the quest is only borrowed during Bind.
  auto claim = [button, onClaim = std::move(onClaim), questKey = quest.QuestKey] {
    SetInteractable(button, false);
    onClaim(questKey);
  };
  WhenClicked(button, *this, claim, "claim");
}

void MissionEntry::PlayToast(float holdSeconds, bool destroyAfter) {
  if (canvasGroup) _toastRoutine.Restart(*this, Toast(holdSeconds, destroyAfter));
}

Sequence MissionEntry::Toast(float holdSeconds, bool destroyAfter) {
  co_await ui::RealTween(fadeDuration, [group = canvasGroup](float t) { SetAlpha(group, t); });
  co_await engine::Seconds(holdSeconds);
  co_await ui::RealTween(fadeDuration, [group = canvasGroup](float t) { SetAlpha(group, 1 - t); });
  // The row is either removed or kept hidden for another toast.
  if (destroyAfter) Destroy(object());
  else object().SetActive(false);
}

}  // namespace features
