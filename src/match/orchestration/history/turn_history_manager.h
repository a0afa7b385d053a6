#pragma once
// Remembers the turns of the match, and shows single events of them again on the board. A turn that is being played
// always comes first.

#include "match/orchestration/history/history_lines.h"

namespace match {

class TurnHistoryManager : public Component {
 public:
  static constexpr double LingerDuration = 3;  // seconds for which an outcome stays on the board

  const std::vector<TurnHistoryEntry>& History() const { return _history; }  // by rising number
  CategorizedEntries GetCategorizedEntries(int turnNumber) const;
  void CapturePreState(const GameState& state);
  void RecordTurnResult(core::TurnResult result);
  std::vector<TurnHistoryEntry> HandOver();  // with the turn that is being played
  void GoOnWith(std::vector<TurnHistoryEntry> turns);  // the same match, in a scene that was loaded anew
  void Clear();
  static void ClearInScene();  // another match begins on the same board
  static void CancelReplayInScene();  // the match itself has something to show
  base::Event<> OnHistoryUpdated;

  void StartReplay(int turnNumber, std::vector<int> eventIndices);
  void CancelReplay();
  void CancelReplayWithLinger();
  bool IsReplaying() const { return _isReplaying; }

  // The state in the middle of a turn, as far as places, levels and lives go.
  static GameState ComputeStateBeforeEvent(const TurnHistoryEntry& entry, int firstEventIndex);

  void Started() override;

 private:
  void OnTurnResolved();
  const TurnHistoryEntry* FindTurn(int turnNumber) const;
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
