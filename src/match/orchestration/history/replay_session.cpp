/*
 * Plays a recorded match through the rules once and keeps each state, so that a jump needs no
 * replaying. States[0] is the start, and turn n leads from States[n - 1] to States[n]. The result
 * of a turn isn't kept but resolved again when asked for.
 */
#include "match/orchestration/history/replay_session.h"

#include <algorithm>

#include "core/report/match_report_builder.h"
#include "core/report/match_report_summons.h"
#include "core/rules/turn_resolver.h"

namespace match {

// Payload is declared before States, so it is filled when States copies from it.
ReplaySession::ReplaySession(net::ReplayPayload payload) : Payload(std::move(payload)), States{Payload.StartState} {
  core::TurnResolver resolver;
  core::MatchReportBuilder builder;
  builder.Start(Payload.StartState);
  for (const auto& recorded : Payload.Turns) {
    // Turns recorded after the end are left out, so TurnCount can be smaller than the recording.
    if (Final().Phase == core::GamePhase::Finished) break;
    core::TurnResult result = resolver.Resolve(Final(), Complete(Final(), recorded));
    builder.Record(result);
    // Needs the new state before it is moved away below.
    core::MatchReportSummons::Note(builder.Report, result.NewState);
    States.push_back(std::move(result.NewState));
  }
  Report = std::move(builder.Report);
  Report.WinnerId = Final().WinnerId;
  Report.IsDraw = Final().IsDraw;
}

core::TurnResult ReplaySession::ResultForDisplay(int turn) const {
  // Turn 3 uses index 2 of both lists.
  std::size_t before = static_cast<std::size_t>(turn) - 1;
  const core::GameState& state = States.at(before);
  return core::TurnResolver().Resolve(state, Complete(state, Payload.Turns.at(before)));
}

std::vector<core::PlayerActions> ReplaySession::Complete(const core::GameState& state,
                                                         std::vector<core::PlayerActions> recorded) {
  for (const core::Player& player : state.Players)
    if (std::ranges::find(recorded, player.Id, &core::PlayerActions::PlayerId) == recorded.end())
      recorded.push_back({player.Id, {}});
  return recorded;
}

}  // namespace match
