#include "app/player_in_match.h"

#include "core/ai/game_ai.h"
#include "core/planning/local_action_server.h"
#include "match/orchestration/game_manager.h"
#include "net/match/match_channel.h"

PlayerInMatch::PlayerInMatch(match::GameMode mode) {
  step = 0.1;
  match::GameManager::Instance().Choose(mode);
  world().scenes().Load("Game");
  Run(0.5);
  TakeSeat();
}

PlayerInMatch::PlayerInMatch(const Start& start) : AtMouse(start) { step = 0.1; }

void PlayerInMatch::TakeSeat() {
  winners.clear();
  Match().WhileAlive(
      Match().OnGameOverEvent, [this](base::Name winnerId) { winners.push_back(winnerId); }, "winners");
}

app::OtherPlayer& PlayerInMatch::StartDuel() {
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
  bob.network.match.JoinGame();
  network().match.JoinGame();
  WaitUntilPlanning(0);
  return bob;
}

bool PlayerInMatch::IsPlanning() {
  const match::GameManager& game = match::GameManager::Instance();
  return game.actionServer && !game.TurnSubmitted && !game.IsResolving && Controller().IsEnabled() &&
         !Controller().InputBlocked && engine::IsInteractable(Hud().SubmitTurnRect());
}

void PlayerInMatch::WaitUntilPlanning(int turn) {
  RunUntil([&] { return !winners.empty() || (IsPlanning() && State().TurnNumber == turn); });
  Run(0.6);  // the cover of a new scene takes clicks
}

core::GameAction PlayerInMatch::StepOf(std::string_view champion) const {
  const core::Pawn& pawn = Pawn(champion);
  return {.PawnId = pawn.Id, .TargetPosition = {pawn.Position.X, pawn.Position.Y + 1}};
}

void PlayerInMatch::PlayToTheEnd() {
  base::Name playerId = Match().localPlayerId;
  base::Name opponentId = State().Players[State().Players[0].Id == playerId ? 1 : 0].Id;
  core::GameAI thinker({.timeLimitMs = 10'000, .maxEvaluations = 400, .humanPlayerId = opponentId});
  while (winners.empty()) {
    int turn = State().TurnNumber;
    REQUIRE(turn < 40);
    core::LocalActionServer sheet;
    sheet.Reset(playerId);
    sheet.SetGameState(&State());
    core::PlayerActions plan = thinker.GenerateActions(State(), playerId, sheet);
    for (const core::GameAction& action : plan.Actions) {
      Enter(action);
      Run(2 * step);  // for the server's answer
    }
    CAPTURE(turn);
    CHECK(Match().PendingActions().size() == plan.Actions.size());
    Submit();
    WaitUntilPlanning(turn + 1);
  }
}

void PlayerInMatch::WaitForEndScreen() { RunUntil(&match::GameHUD::EndScreenShown); }
