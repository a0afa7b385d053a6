#pragma once
// The report of the match that is being played, kept after its end until the next one begins. Main thread only.

#include "core/report/match_report_builder.h"

namespace core {

class MatchReportRecorder {
 public:
  static const MatchReport* Current();  // none before the first turn
  static bool CoversWholeGame() { return _fromStart; }

  static void Begin(base::Name gameId);  // a state of this match is there; the first one starts its time
  static void TakeTime();                // after each turn, and of a match that ends without another one
  // One turn, before it is played back. A match that was joined late is reported from there on; one that cannot be
  // reported is dropped with a warning.
  static void Record(const GameState& preState, const TurnResult& result);
  static void InjectForPreview(const MatchReport& report);
  static void Clear();

 private:
  static bool IsOfCurrentGame(const GameState& state);
  static bool IsRepeated(const GameState& preState, const TurnResult& result);
  static bool Continues(const GameState& preState);
  static void Fold(const GameState& preState, const TurnResult& result);

  static inline std::optional<MatchReportBuilder> _builder;
  static inline int _lastTurn = -1;
  static inline base::Name _begunGame;
  static inline double _begunAt = 0;
  static inline bool _fromStart = false;
};

}  // namespace core
