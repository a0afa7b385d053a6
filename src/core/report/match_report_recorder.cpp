/*
 * Keeps one static report of the current match and adds a turn to it with each Record. Fold passes
 * over a repeated turn, starts a new report if the state before the turn doesn't follow on the
 * last one, and otherwise notes the summons' owners and hands the turn to the builder. After an
 * exception the report is cleared, so the next turn starts a new one from its own first state.
 */
#include "core/report/match_report_recorder.h"

#include "base/clock.h"
#include "base/log.h"
#include "core/report/match_report_summons.h"

namespace core {

const MatchReport* MatchReportRecorder::Current() {
  return _builder && _builder->Report.Snapshots.size() > 1 ? &_builder->Report : nullptr;
}

void MatchReportRecorder::Begin(base::Name gameId) {
  // The exchange stores the new id and compares the old one, so repeated calls for one game don't
  // restart its clock.
  if (std::exchange(_begunGame, gameId) != gameId) _begunAt = base::Uptime();
}

void MatchReportRecorder::Record(const GameState& preState, const TurnResult& result) {
  try {
    Fold(preState, result);
  } catch (const std::exception& fault) {
    base::LogWarning("[MatchReport] enregistrement abandonne : " + std::string(fault.what()));
    Clear();
  }
}

// A state that names no game is taken for one of the current game.
bool MatchReportRecorder::IsOfCurrentGame(const GameState& state) {
  return _builder && (!state.GameId || state.GameId == _builder->Report.GameId);
}

// The latest turn once more: it must not make the report forget the turns before it.
bool MatchReportRecorder::IsRepeated(const GameState& preState, const TurnResult& result) {
  // The number alone isn't enough: the board must equal the last snapshot too.
  return IsOfCurrentGame(preState) && preState.TurnNumber != 0 && result.NewState.TurnNumber == _lastTurn &&
         base::Same(MatchReportBuilder::Snapshot(result.NewState), _builder->Report.Snapshots.back());
}

bool MatchReportRecorder::Continues(const GameState& preState) {
  // Turn 0 after a recorded turn means a new match, even under the same id. A gap is accepted:
  // after turn 5, a state of turn 7 still continues the report.
  return IsOfCurrentGame(preState) && (preState.TurnNumber != 0 || _lastTurn < 0) && preState.TurnNumber >= _lastTurn;
}

void MatchReportRecorder::Fold(const GameState& preState, const TurnResult& result) {
  if (IsRepeated(preState, result)) return;
  if (!Continues(preState)) {
    _builder.emplace().Start(preState);
    Begin(preState.GameId);
    _lastTurn = preState.TurnNumber;
    _fromStart = preState.TurnNumber == 0;
  }
  // A result that brings no newer turn would add a second snapshot of an old one.
  if (_lastTurn >= result.NewState.TurnNumber) return;
  MatchReport& report = _builder->Report;
  // Both states are read, since a summon may be present in only one of them.
  MatchReportSummons::Note(report, preState);
  MatchReportSummons::Note(report, result.NewState);
  _builder->Record(result);
  _lastTurn = result.NewState.TurnNumber;
  TakeTime();
}

void MatchReportRecorder::TakeTime() {
  // The length of a match that was joined late isn't known and stays 0.
  if (_builder) _builder->Report.DurationSeconds = _fromStart ? static_cast<float>(base::Uptime() - _begunAt) : 0;
}

void MatchReportRecorder::InjectForPreview(const MatchReport& report) {
  _builder.emplace().Report = report;
  _fromStart = true;
  _lastTurn = report.TurnCount();
}

void MatchReportRecorder::Clear() {
  _builder.reset();
  _lastTurn = -1;
}

}  // namespace core
