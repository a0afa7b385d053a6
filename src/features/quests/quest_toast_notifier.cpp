#include "features/quests/quest_toast_notifier.h"

#include "features/quests/mission_entry.h"
#include "features/quests/window/quest_window_panel.h"
#include "net/network_manager.h"
#include "ui/sound/sound_manager.h"

namespace features {

// The menu may stand before the connection does, and its pips wait for this list too.
Sequence QuestToastNotifier::Follow() {
  WhileEnabled(QuestManager::Instance().OnQuestsUpdated, &QuestToastNotifier::HandleUpdated, "quests");
  co_await engine::Until([] { return net::NetworkManager::Instance().IsConnected(); });
  QuestManager::Refresh();
}

// Those that are nearest to their end count most.
void QuestToastNotifier::HandleUpdated(const QuestList&) {
  QuestList advanced = QuestManager::Instance().ConsumePendingAdvancements();
  if (advanced.empty() || !toastContainer || !missionPrefab) return;
  ui::SoundManager::Sfx(&ui::Sounds::questProgressToast);
  std::erase_if(_waiting, [&](const core::QuestInfo& quest) {
    return std::ranges::find(advanced, quest.QuestKey, &core::QuestInfo::QuestKey) != advanced.end();
  });
  _waiting.insert(_waiting.end(), advanced.begin(), advanced.end());
  std::ranges::stable_sort(_waiting, std::greater(), ShareDone);
  if (std::ssize(_waiting) > maxToasts) _waiting.resize(static_cast<std::size_t>(std::max(0, maxToasts)));
  if (!_showing.IsRunning()) _showing.Restart(*this, ShowInTurn());
}

// As many at once as leave the screen free, or one after the other where notices share their place.
Sequence QuestToastNotifier::ShowInTurn() {
  while (!_waiting.empty()) {
    co_await engine::Until([this] { return std::ssize(toastContainer->Children()) < maxToasts && _turn.Take(); });
    if (QuestWindowPanel::IsOpenNow()) break;  // it shows them all, below this place
    Ref<MissionEntry> toast = MissionEntry::Add(missionPrefab, toastContainer, _waiting.front());
    _waiting.erase(_waiting.begin());
    if (toast) toast->PlayToast(holdSeconds, true);
    if (ui::NoticeTurn::IsShared()) co_await engine::Until([toast] { return !toast; });
  }
  _waiting.clear();
  _turn.Leave();
}

}  // namespace features
