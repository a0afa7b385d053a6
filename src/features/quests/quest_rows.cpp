/*
 * Fills plain quest rows and shows them in two places, as passing toasts and in a panel with a
 * daily and a weekly list. Both follow OnQuestsUpdated while enabled and make their rows through
 * MissionEntry::Add, whose button leads back to QuestManager::Claim. For toasts, HandleUpdated
 * fills and trims a queue that a single running ShowInTurn empties. The panel instead throws its
 * rows away and builds them anew at each update.
 */
#include "features/quests/quest_rows.h"

#include "features/quests/quest_facts.h"
#include "features/quests/window/quest_window_panel.h"
#include "features/shop/chests/chest_opening_popup.h"
#include "features/shop/levels/level_up_panel.h"
#include "ui/connection/server_questions.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/sound/sound_manager.h"

namespace features {

// Stays within 0 and 1: 3 of 4 gives 0.75 and 6 of 4 gives 1. A target below 1 gives 0 instead of
// a division by zero.
float ShareDone(const QuestInfo& quest) {
  return quest.Target < 1 ? 0 : base::Clamp01(static_cast<float>(quest.Progress) / static_cast<float>(quest.Target));
}

// Gives back either a bound entry or null. A spawned row that lacks the component is destroyed, so
// it does not stay behind in the container.
MissionEntry* MissionEntry::Add(Ref<engine::Template> row, Part container, const QuestInfo& quest) {
  Object* made = row && container ? Spawn(row, container) : nullptr;
  MissionEntry* entry = made ? made->Get<MissionEntry>() : nullptr;
  if (entry) entry->Bind(quest, &QuestManager::Claim);
  else Destroy(made);
  return entry;
}

void MissionEntry::Bind(const QuestInfo& quest, std::function<void(const std::string&)> onClaim) {
  QuestState state = QuestManager::StateOf(quest);
  for (Ref<Object> part : enCoursObjects) SetActive(part, state == QuestState::EnCours);
  for (Ref<Object> part : finieObjects) SetActive(part, state == QuestState::Finie);
  for (Ref<Object> part : checkedObjects) SetActive(part, state == QuestState::Validee);

  // The state's number picks the text from each array, so their order must follow QuestState. The
  // empty reference in the first array is there because the claimed look has no reward text.
  auto look = static_cast<int>(state);
  SetText(std::array{rewardText, rewardTextFinie, Ref<Text>()}[look], std::to_string(std::max(1, quest.RewardAmount)));
  for (Ref<Picture> icon : rewardIcons) SetSprite(icon, QuestScreenSO::IconOf(KindOf(quest)));
  SetText(std::array{titleText, titleTextFinie, titleTextChecked}[look], quest.Description);
  SetText(std::array{advancementText, advancementTextFinie, advancementTextChecked}[look],
          base::Format("{0} / {1}", ShownProgress(quest), quest.Target));

  // Only the width follows the progress: half done with a maximum of 425 gives 212.5, and the
  // height stays as it was.
  if (barMask) SetSize(barMask, {ShareDone(quest) * barMaxWidth, barMask->transform().Size().y});

  Ref<Button> button = finieButton ? finieButton.Get() : object().Get<Button>();
  SetInteractable(button, state == QuestState::Finie);
  auto claim = [button, onClaim = std::move(onClaim), questKey = quest.QuestKey] {
    // Switched off before the claim is sent, so that a second click on this row cannot send it
    // again.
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
  // A destroyed row leaves the container, which frees a place for ShowInTurn and ends its wait for
  // this toast.
  if (destroyAfter) Destroy(object());
  else object().SetActive(false);
}

// The menu's pips wait for this list, too.
void QuestToastNotifier::Enabled() {
  // Subscribed before asking, so the answer finds the handler in place.
  WhileEnabled(QuestManager::Instance().OnQuestsUpdated, &QuestToastNotifier::HandleUpdated);
  ui::AskServer(*this, &QuestManager::Refresh);
}

// Those that are nearest to their end count most.
void QuestToastNotifier::HandleUpdated(const QuestList&) {
  QuestList advanced = QuestManager::Instance().ConsumePendingAdvancements();
  if (advanced.empty() || !toastContainer || !missionPrefab) return;
  ui::SoundManager::Sfx(&ui::Sounds::questProgressToast);
  // An older copy of the same quest goes first, so that it is shown once, with its newest
  // progress.
  std::erase_if(_waiting, [&](const core::QuestInfo& quest) {
    return std::ranges::find(advanced, quest.QuestKey, &core::QuestInfo::QuestKey) != advanced.end();
  });
  _waiting.insert(_waiting.end(), advanced.begin(), advanced.end());
  // Largest share first; the stable sort keeps quests with equal shares in the order they came.
  std::ranges::stable_sort(_waiting, std::greater(), ShareDone);
  // With room for 4 and 6 waiting, the two with the smallest share are dropped. The lower bound
  // keeps a negative setting from turning into a huge size.
  if (std::ssize(_waiting) > maxToasts) _waiting.resize(static_cast<std::size_t>(std::max(0, maxToasts)));
  // A running sequence reads the same queue, so it picks up the new quests without being started
  // again.
  if (!_showing.IsRunning()) _showing.Restart(*this, ShowInTurn());
}

static bool AreCovered() { return LevelUpPanel::IsShowing() || ChestOpeningPopup::IsShowing(); }

// As many at once as leave the screen free, or one after the other where notices share their place.
Sequence QuestToastNotifier::ShowInTurn() {
  while (!_waiting.empty()) {
    // Looked at again after the pause, because another window may have opened during that second.
    while (AreCovered()) {
      co_await engine::Until([] { return !AreCovered(); });
      co_await engine::Seconds(1);  // the chest of a new level comes a moment after its window has gone
    }
    // The turn is asked for only once there is room, as the count is tested first.
    co_await engine::Until([this] { return std::ssize(toastContainer->Children()) < maxToasts && _turn.Take(); });
    if (QuestWindowPanel::IsOpenNow()) break;  // it shows them all, below this place
    Ref<MissionEntry> toast = MissionEntry::Add(missionPrefab, toastContainer, _waiting.front());
    _waiting.erase(_waiting.begin());
    if (toast) toast->PlayToast(holdSeconds, true);
    if (ui::NoticeTurn::IsShared()) co_await engine::Until([toast] { return !toast; });
  }
  // Both ways out of the loop end here, so the turn is given back and no old quests are left for
  // the next run.
  _waiting.clear();
  _turn.Leave();
}

void QuestPanel::Created() {
  Group& group = GroupOf(object());
  // Starts unseen and deaf to input, which also keeps CanCloseOnEscape false until Show.
  group.alpha = 0;
  group.isInteractable = group.blocksPointer = false;
  WhenClicked(closeButton, *this, &QuestPanel::Hide);
}

void QuestPanel::Enabled() { WhileEnabled(QuestManager::Instance().OnQuestsUpdated, &QuestPanel::RefreshUI); }

void QuestPanel::Show() {
  object().SetActive(true);
  // Draws the list already known at once; the server's answer redraws it through OnQuestsUpdated.
  RefreshUI(QuestManager::Instance().Quests());
  ui::AskServer(*this, &QuestManager::Refresh);
  FadeTo(1, true);
}

void QuestPanel::RefreshUI(const QuestList& quests) {
  for (Ref<Object> container : {dailyMissionContainer, weeklyMissionContainer})
    if (container) container->ClearChildren();
  // Sorted as a copy, since the list belongs to QuestManager. Rows go by the rank of their reward
  // kind, then from the smallest amount to the largest.
  QuestList byReward = quests;
  std::ranges::stable_sort(
      byReward, {}, [](const QuestInfo& quest) { return std::pair(KindRank(KindOf(quest)), quest.RewardAmount); });
  for (const QuestInfo& quest : byReward)
    MissionEntry::Add(missionPrefab, IsWeekly(quest) ? weeklyMissionContainer : dailyMissionContainer, quest);
}

void QuestPanel::FadeTo(float target, bool isInteractable) {
  Ref<Group> group = GroupOf(object());
  // Input changes at once rather than at the end of the fade, so a panel that is fading out takes
  // no more clicks.
  group->isInteractable = group->blocksPointer = isInteractable;
  // The old fade must stop before the new one reads its starting alpha. Hiding at 0.6 then runs
  // from 0.6 down to 0, without a jump.
  _fade.Stop();
  if (!IsOn() || fadeDuration <= 0) return SetAlpha(group, target);
  _fade = Start(ui::RealTween(
      fadeDuration, [group, target, from = group->alpha](float t) { SetAlpha(group, base::Lerp(from, target, t)); }));
}

}  // namespace features
