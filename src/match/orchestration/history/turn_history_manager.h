#pragma once
// Remembers the turns of the match, and shows single events of them again on the board. A turn that is being played
// always comes first.

#include "core/model/turn_result.h"
#include "match/common.h"

namespace match {

struct TurnHistoryEntry {
  int TurnNumber = 0;  // that it led to
  GameState PreState;
  core::TurnResult Result;
};

class TurnHistoryManager : public Component {
 public:
  static constexpr double LingerDuration = 3;  // seconds for which an outcome stays on the board

  const std::vector<TurnHistoryEntry>& History() const { return _history; }
  void Clear();
  base::Event<> OnHistoryUpdated;

  void StartReplay(int turnNumber, std::vector<int> eventIndices);
  void CancelReplay();
  void CancelReplayWithLinger();
  bool IsReplaying() const { return _isReplaying; }

  // The state in the middle of a turn, as far as places, levels and lives go.
  static GameState ComputeStateBeforeEvent(const TurnHistoryEntry& entry, int firstEventIndex);

  void Started() override;

 private:
  void CapturePreState(const GameState& state);
  void RecordTurnResult();
  void CancelReplayImmediate();
  void SetReplaying(bool isReplaying);
  void ShowMatch() const;
  Sequence Replay(TurnHistoryEntry entry, std::vector<int> eventIndices);
  Sequence Linger();

  std::vector<TurnHistoryEntry> _history;
  std::optional<GameState> _preState;
  bool _isReplaying = false;
  engine::SequenceHandle _replay, _linger;
};

}  // namespace match
