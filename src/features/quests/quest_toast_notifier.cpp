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

void QuestToastNotifier::HandleUpdated(const QuestList&) {
  QuestList advanced = QuestManager::Instance()->ConsumePendingAdvancements();
  if (advanced.empty() || !toastContainer || !missionPrefab) return;
  ui::SoundManager::Sfx(&ui::Sounds::questProgressToast);
  if (std::ssize(advanced) > maxToasts) advanced.resize(static_cast<std::size_t>(std::max(0, maxToasts)));
  for (const QuestInfo& quest : advanced)
    if (MissionEntry* toast = MissionEntry::Add(missionPrefab, toastContainer, quest))
      toast->PlayToast(holdSeconds, true);
}

}  // namespace features
