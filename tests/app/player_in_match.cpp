/*
 * Drives a match through the interface: it waits until the player may plan, enters actions by
 * clicks and submits the turn. TakeSeat subscribes to the end of the match, and the `winners` it
 * fills end both the waiting and PlayToTheEnd. So it has to be called once a match exists and
 * before either of them is used.
 */
#include "app/player_in_match.h"

#include "core/ai/game_ai.h"
#include "core/planning/local_action_server.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/own_plan.h"
#include "match/orchestration/solo/local_turns.h"
#include "net/match/match_channel.h"
#include "ui/loc/refusal_text.h"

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

// The rules allowing a plan aren't enough: the controller must take input and the submit button
// must be clickable, or the next click would be lost.
bool PlayerInMatch::IsPlanning() {
  const match::GameManager& game = match::GameManager::Instance();
  return game.actionServer && !game.TurnSubmitted && !game.IsResolving && Controller().IsEnabled() &&
         !Controller().InputBlocked && engine::IsInteractable(Hud().SubmitTurnRect());
}

void PlayerInMatch::WaitUntilPlanning(int turn) {
  // Also returns when the match is over, so that a last turn doesn't wait for one that never
  // comes. Callers tell the two apart by `winners`.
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
  constexpr int longEnough = 60'000;  // only plans are counted, or each machine would play another match
  Match().localTurns().opponents.timeLimitMs = longEnough;
  // With so generous a time limit the 400 evaluations decide when thinking stops, on a slow
  // machine as on a fast one.
  core::GameAI thinker({.timeLimitMs = longEnough, .maxEvaluations = 400, .humanPlayerId = opponentId});
  while (winners.empty()) {
    int turn = State().TurnNumber;
    // Bounds a match that neither side manages to win.
    REQUIRE(turn < 40);
    core::LocalActionServer sheet;
    sheet.Reset(playerId);
    sheet.SetGameState(&State());
    core::PlayerActions plan = thinker.GenerateActions(State(), playerId, sheet);
    CAPTURE(turn);
    std::size_t accepted = 0;
    for (const core::GameAction& action : plan.Actions) {
      // Beyond the rules, planning refuses what would come to nothing, such as a spell of who is exchanged before it.
      core::ValidationResult planning = match::OwnPlan(Match()).Check(action);
      Enter(action);
      Run(2 * step);  // for the server's answer
      auto isLocked = [&] {
        return action.SpellId && !SpellButton(*action.SpellId)->Get<engine::Button>()->CanInteract();
      };
      // A refused action must show its reason, unless the spell's button was locked and the click
      // could do nothing. Refused ones aren't counted, so the plan must end up with exactly the
      // accepted ones.
      if (planning) ++accepted;
      else CHECK((Shows(ui::RefusalText(planning.Refusal.Message())) || isLocked()));
    }
    CHECK(Match().PendingActions().size() == accepted);
    Submit();
    WaitUntilPlanning(turn + 1);
  }
}

void PlayerInMatch::WaitForEndScreen() { RunUntil(&match::GameHUD::EndScreenShown); }
