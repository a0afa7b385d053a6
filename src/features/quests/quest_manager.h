#pragma once
// The player's quests, as the server last told them. It lives as long as the program.

#include "core/model/server_records.h"
#include "features/common.h"

namespace features {

using core::QuestInfo;
using QuestList = std::vector<QuestInfo>;

enum class QuestState { EnCours, Finie, Validee };  // under way, to be claimed, claimed

class QuestManager : public Component {
 public:
  static constexpr std::string_view ProgressSnapshotKey = "quenvale_quest_progress_snapshot";

  static void Bootstrap();  // after the first scene
  static QuestManager* Instance() { return _instance.Get(); }
  static QuestState StateOf(const QuestInfo& quest);

  // Without a connection these are lost.
  static void Refresh();
  static void Claim(const std::string& questKey);

  const QuestList& Quests() const { return _quests; }
  bool HasClaimable() const { return _hasClaimable; }
  QuestList ConsumePendingAdvancements() { return std::exchange(_pendingAdvancements, {}); }

  base::Event<const QuestList&> OnQuestsUpdated, OnAdvancementsDetected;
  base::Event<bool> OnClaimableChanged;

  void Created() override;
  void Enabled() override;

 private:
  Sequence AskInNewLanguage();
  void Forget();  // the player has left
  void HandleQuestsReceived(const QuestList& quests);
  void HandleClaimResult(bool success, const std::string& questKey, int gold, int diamonds);
  void UpdateClaimable();

  static inline Ref<QuestManager> _instance;
  QuestList _quests, _pendingAdvancements;
  bool _hasClaimable = false;
};

}  // namespace features
