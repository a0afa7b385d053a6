#pragma once
// A recorded match, played again by the rules: the state after every turn, and its report.

#include "core/model/turn_result.h"
#include "core/report/match_report.h"
#include "net/wire/replay_payload.h"

namespace match {

class ReplaySession {
 public:
  // Resolves all turns, up to the one that ends the match. What the rules throw comes through.
  explicit ReplaySession(net::ReplayPayload payload);

  int TurnCount() const { return static_cast<int>(States.size()) - 1; }
  const core::GameState& StartState() const { return States.front(); }
  const core::GameState& Final() const { return States.back(); }
  const core::GameState& StateForDisplay(int turn) const { return States.at(static_cast<std::size_t>(turn)); }
  core::TurnResult ResultForDisplay(int turn) const;  // from 1 on
  // Those who did nothing take part, too.
  static std::vector<core::PlayerActions> Complete(const core::GameState& state,
                                                   std::vector<core::PlayerActions> recorded);

  const net::ReplayPayload Payload;
  std::vector<core::GameState> States;
  core::MatchReport Report;
};

}  // namespace match
