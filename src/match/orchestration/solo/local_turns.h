#pragma once
// Resolves submitted turns on this device. The computer players think on another thread.

#include "base/worker.h"
#include "core/ai/game_ai.h"
#include "core/rules/turn_resolver.h"
#include "match/orchestration/match_session.h"
#include "match/orchestration/turns/hidden_pawns.h"

namespace core {
class OpponentKnowledge;
}

namespace match {

class TurnPlayback;

class LocalTurns {
 public:
  static constexpr float delayBeforeResolution = 1;  // seconds

  LocalTurns(MatchSession& match, core::OpponentKnowledge& knowledge, TurnPlayback& playback);

  void Begin();  // the plan was submitted
  GameState WholeState() const { return _hidden.PutBack(*_match.CurrentState()); }  // what the player can't see too
  void ShowTo(Name playerId);  // the board, to whoever plans next
  // Newcomers begin without a server, and "hard" would crush them.
  core::GameAIConfig opponents = core::GameAIConfig::Of(core::OpponentLevel::Normal);

 private:
  Sequence ResolveTurnWithDelay();
  base::Job<std::vector<core::PlayerActions>> PlanOfOpponents() const;
  void ResolveSoloTurn(std::vector<core::PlayerActions> plans);

  MatchSession& _match;
  core::OpponentKnowledge& _knowledge;
  TurnPlayback& _playback;
  core::TurnResolver _resolver;
  HiddenPawns _hidden;
};

}  // namespace match
