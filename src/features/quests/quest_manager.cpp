/*
 * Holds the latest quest list from the server and tells listeners what has changed in it. Each
 * list that comes in is compared by quest key with the progress kept in the settings and then
 * replaces it, so advancement is noticed across restarts too. Refresh and Claim only send; the
 * answers arrive as events that Created subscribes to. A new list and a successful claim both
 * recount the claimable quests before OnQuestsUpdated is raised.
 */
#include "features/quests/quest_manager.h"

#include "base/json.h"
#include "base/storage.h"
#include "features/quests/quest_facts.h"
#include "features/quests/window/quest_table.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "ui/loc/localization_manager.h"
#include "ui/pips/pip_counts.h"

namespace features {
namespace {

struct ProgressEntry {
  std::string key;
  int progress = 0;
  FIELDS(ProgressEntry, key, progress)
};

struct ProgressSnapshot {
  std::vector<ProgressEntry> entries;
  FIELDS(ProgressSnapshot, entries)
};

std::map<std::string, int> LoadSnapshot() {
  ProgressSnapshot snapshot;
  // A result that tests true ends the load with an empty map, and against an empty map no quest
  // counts as advanced.
  if (base::ParseJson(base::StoredSettings().Text(QuestManager::ProgressSnapshotKey), snapshot)) return {};
  std::map<std::string, int> progress;
  for (const ProgressEntry& entry : snapshot.entries) progress[entry.key] = entry.progress;
  return progress;
}

// Replaces the whole snapshot, so a quest missing from this list is forgotten and would count as
// unknown if it came back.
void SaveSnapshot(const QuestList& quests) {
  ProgressSnapshot snapshot;
  for (const QuestInfo& quest : quests) snapshot.entries.push_back({quest.QuestKey, quest.Progress});
  base::StoredSettings().SetText(QuestManager::ProgressSnapshotKey, base::WriteJson(snapshot));
  base::StoredSettings().Flush();
}

// A quest without an earlier entry is not reported; its first sight only sets the mark to compare
// with. Going from 3 to 5 is reported, staying at 5 or falling to 3 is not.
QuestList AdvancedSince(const std::map<std::string, int>& before, const QuestList& quests) {
  QuestList advanced;
  for (const QuestInfo& quest : quests)
    if (auto known = before.find(quest.QuestKey); known != before.end() && known->second < quest.Progress)
      advanced.push_back(quest);
  return advanced;
}

}  // namespace

void QuestManager::Created() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  WhileAlive(network.economy.OnQuestsReceived, &QuestManager::HandleQuestsReceived);
  WhileAlive(network.economy.OnQuestClaimResult, &QuestManager::HandleClaimResult);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] { Start(AskInNewLanguage()); });
  UpdateClaimable();
}

QuestState QuestManager::StateOf(const QuestInfo& quest) {
  // Tested first, because a claimed quest usually has its full progress too and would otherwise
  // read as Finie.
  if (quest.Claimed) return QuestState::Validee;
  return quest.Progress >= quest.Target ? QuestState::Finie : QuestState::EnCours;
}

void QuestManager::Refresh() { net::NetworkManager::Instance().economy.GetQuests(); }

void QuestManager::Claim(const std::string& questKey) {
  net::NetworkManager::Instance().economy.ClaimQuestReward(questKey);
}

// The server words them, and hears of the language in this frame.
Sequence QuestManager::AskInNewLanguage() {
  co_await engine::NextFrame();
  Refresh();
}

void QuestManager::HandleQuestsReceived(const QuestList& quests) {
  _quests = quests;
  // The old snapshot must be read before the next line overwrites it, or every quest would be
  // compared with itself.
  QuestList advanced = AdvancedSince(LoadSnapshot(), _quests);
  SaveSnapshot(_quests);
  if (!advanced.empty()) {
    // Kept besides the event, for a listener that collects them later. A newer batch replaces one
    // that nobody has taken.
    _pendingAdvancements = advanced;
    OnAdvancementsDetected.Raise(advanced);
  }
  UpdateClaimable();
  OnQuestsUpdated.Raise(_quests);
}

void QuestManager::HandleClaimResult(bool success, const std::string& questKey, int, int) {
  if (!success) return;
  auto quest = std::ranges::find(_quests, questKey, &QuestInfo::QuestKey);
  bool isKnown = quest != _quests.end();  // else it has ended, and the server pays it unasked
  if (isKnown) quest->Claimed = true;
  // The order of the test matters: an unknown quest has no entry to read, so it counts as one that
  // may bring a chest.
  bool mayBringChest = !isKnown || KindOf(*quest) == QuestRewardKind::Chest;
  const auto* table = world().Find<QuestTable>();  // asks itself, once the card has turned
  if (mayBringChest && !(table && table->IsClaiming(questKey))) net::NetworkManager::Instance().economy.GetChests();
  SaveSnapshot(_quests);
  UpdateClaimable();
  OnQuestsUpdated.Raise(_quests);
}

void QuestManager::UpdateClaimable() {
  auto claimable = static_cast<int>(std::ranges::count(_quests, QuestState::Finie, &StateOf));
  ui::PipCounts::Publish(ui::PipSource::ClaimableQuests, claimable);
  // The exchange stores the new value and hands back the old, so the event marks only a change: 0
  // to 2 raises true, 2 to 1 raises nothing, 1 to 0 raises false.
  if (std::exchange(_hasClaimable, claimable > 0) != (claimable > 0)) OnClaimableChanged.Raise(_hasClaimable);
}

}  // namespace features
