#pragma once
// Shows for a moment each quest that has advanced since the player last saw it.

#include "engine/assets/template.h"
#include "features/quests/quest_manager.h"
#include "ui/notice/notice_turn.h"

namespace features {

class QuestToastNotifier : public Component {
 public:
  Ref<Object> toastContainer;
  Ref<engine::Template> missionPrefab;
  std::int32_t maxToasts = 4;
  float holdSeconds = 5;
  FIELDS(QuestToastNotifier, toastContainer, missionPrefab, maxToasts, holdSeconds)

  void Enabled() override { Start(Follow()); }

 private:
  Sequence Follow();
  void HandleUpdated(const QuestList&);
  Sequence ShowInTurn();

  QuestList _waiting;
  ui::NoticeTurn _turn;
  engine::SequenceHandle _showing;
};

}  // namespace features
