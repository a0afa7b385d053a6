#pragma once
// The player's quests, as the server last told them.

#include "core/model/server_records.h"
#include "features/common.h"
#include "ui/widgets/lasting.h"

namespace features {

using core::QuestInfo;
using QuestList = std::vector<QuestInfo>;

enum class QuestState { EnCours, Finie, Validee };  // under way, to be claimed, claimed

class QuestManager : public ui::Lasting<QuestManager> {
 public:
  static constexpr std::string_view ObjectName = "QuestManager";
  static constexpr std::string_view ProgressSnapshotKey = "quenvale_quest_progress_snapshot";

  static void Bootstrap() { Instance(); }  // after the first scene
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

 private:
  Sequence AskInNewLanguage();
  void HandleQuestsReceived(const QuestList& quests);
  void HandleClaimResult(bool success, const std::string& questKey, int gold, int diamonds);
  void UpdateClaimable();

  QuestList _quests, _pendingAdvancements;
  bool _hasClaimable = false;
};

}  // namespace features
