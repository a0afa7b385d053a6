#include "features/quests/quest_toast_notifier.h"

#include "features/quests/mission_entry.h"
#include "net/network_manager.h"
#include "ui/sound/sound_manager.h"

namespace features {

// The menu may stand before the connection does, and its pips wait for this list too.
Sequence QuestToastNotifier::Follow() {
  co_await engine::Until(&QuestManager::Instance);
  WhileEnabled(QuestManager::Instance()->OnQuestsUpdated, &QuestToastNotifier::HandleUpdated, "quests");
  co_await engine::Until([] {
    net::NetworkManager* network = net::NetworkManager::Instance();
    return network && network->IsConnected();
  });
  QuestManager::Refresh();
}

// Of those that stand there, the one that is furthest from its end.
static MissionEntry* LeastAdvanced(Object& toasts) {
  std::vector<MissionEntry*> entries = toasts.AllInChildren<MissionEntry>();
  auto least = std::ranges::min_element(entries, {}, &MissionEntry::Share);
  return least == entries.end() ? nullptr : *least;
}

void QuestToastNotifier::HandleUpdated(const QuestList&) {
  QuestList advanced = QuestManager::Instance()->ConsumePendingAdvancements();
  if (advanced.empty() || !toastContainer || !missionPrefab) return;
  ui::SoundManager::Sfx(&ui::Sounds::questProgressToast);
  for (const QuestInfo& quest : advanced)
    if (MissionEntry* toast = MissionEntry::Add(missionPrefab, toastContainer, quest))
      toast->PlayToast(holdSeconds, true);
  for (std::ptrdiff_t surplus = std::ssize(toastContainer->Children()) - maxToasts; surplus > 0; --surplus)
    if (MissionEntry* least = LeastAdvanced(*toastContainer)) {
      least->object().SetActive(false);  // at once, so that it is not found again
      Destroy(least->object());
    }
}

}  // namespace features
