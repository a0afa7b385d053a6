/*
 * Plays the turns of a match on this device: the opponents plan on a worker from what each may
 * know, then all plans are resolved together against the whole state. The result is judged and
 * used to refresh the opponents' memory, then filtered for the local player and passed to
 * playback. Hidden information is thus removed only at the edges, for each opponent before it
 * thinks and for the player at the end.
 */
#include "match/orchestration/solo/local_turns.h"

#include "base/log.h"
#include "base/random.h"
#include "core/ai/opponent_knowledge.h"
#include "core/planning/local_action_server.h"
#include "match/orchestration/turns/turn_playback.h"

namespace match {
namespace {

// The planner gets a pointer to `view`, so this has to outlive it.
struct Opponent {
  GameState view;  // as it sees the board
  Name playerId;
};

// On a worker: it has copies of everything.
std::vector<core::PlayerActions> Think(const std::vector<Opponent>& opponents, const core::GameAIConfig& config,
                                       std::stop_token stop) {
  std::vector<core::PlayerActions> plans;
  for (const Opponent& opponent : opponents) {
    core::LocalActionServer planner;
    planner.Reset(opponent.playerId);
    planner.SetGameState(&opponent.view);
    plans.push_back(core::GameAI(config).GenerateActions(opponent.view, opponent.playerId, planner, stop));
  }
  return plans;
}

}  // namespace

LocalTurns::LocalTurns(MatchSession& match, core::OpponentKnowledge& knowledge, TurnPlayback& playback)
    : _match(match), _knowledge(knowledge), _playback(playback) {}

void LocalTurns::ShowTo(Name playerId) {
  GameState whole = WholeState();
  // Hide works on turn results, so the state is wrapped in one and also serves as the state before
  // it.
  if (!_match.SkipResultFilter) whole = _hidden.Hide({.NewState = whole}, playerId, whole).NewState;
  _match.SetCurrentState(std::move(whole));
}

void LocalTurns::Begin() { _match.orchestrator.Start(ResolveTurnWithDelay()); }

// The opponents think while the player sees that the plan was taken.
Sequence LocalTurns::ResolveTurnWithDelay() {
  // Another game may begin during the waits below; its id then differs and these plans are
  // dropped.
  Name gameId = _match.CurrentState()->GameId;
  auto thinking = PlanOfOpponents();
  // Delay and thinking run side by side, so the turn waits for the longer of the two: a delay of 1
  // s and 3 s of thinking make 3 s, not 4.
  co_await engine::Seconds(delayBeforeResolution);
  co_await engine::Until([&thinking] { return !thinking.IsRunning(); });
  if (!_match.IsCurrentGame(gameId)) co_return;
  if (thinking.State() == base::JobState::Failed) base::LogError("The opponents found no plan: " + thinking.Error());
  // After a failure the list is empty, and opponents without a script simply do nothing this turn.
  ResolveSoloTurn(thinking.State() == base::JobState::Finished ? std::move(thinking.Result())
                                                               : std::vector<core::PlayerActions>());
}

base::Job<std::vector<core::PlayerActions>> LocalTurns::PlanOfOpponents() const {
  std::vector<Opponent> thinking;
  GameState state = WholeState();
  if (!_match.DisableAI)
    for (const core::Player& player : state.Players)
      if (!player.IsEliminated && player.Id != _match.localPlayerId && !_match.ScriptedSoloActions.Contains(player.Id))
        thinking.push_back({_knowledge.FilterStateForAI(state, player.Id), player.Id});
  core::GameAIConfig config = opponents;
  // Drawn before the job starts, so the worker doesn't touch the shared generator. All opponents
  // of a turn get the same seed.
  config.seed = base::SharedRandom().Next();
  return base::StartJob(
      [thinking = std::move(thinking), config](std::stop_token stop) { return Think(thinking, config, stop); });
}

// Each player still in the game gets exactly one plan. A script wins, even for the local player,
// then come the pending actions or the opponent's own plan, and an empty plan if there is neither.
void LocalTurns::ResolveSoloTurn(std::vector<core::PlayerActions> opponentPlans) {
  const GameState state = WholeState();
  std::vector<core::PlayerActions> plans;
  for (const core::Player& player : state.Players) {
    if (player.IsEliminated) continue;
    auto found = std::find_if(opponentPlans.begin(), opponentPlans.end(),
                              [&player](const core::PlayerActions& plan) { return plan.PlayerId == player.Id; });
    if (const core::PlayerActions* scripted = _match.ScriptedSoloActions.Find(player.Id)) plans.push_back(*scripted);
    else if (player.Id == _match.localPlayerId) plans.push_back(*_match.actionServer->GetPendingActions());
    else if (found != opponentPlans.end()) plans.push_back(std::move(*found));
    else plans.push_back({player.Id, {}});
  }
  core::TurnResult result = _resolver.Resolve(state, plans);
  // The judge needs the unfiltered result, so this comes before Hide.
  if (_match.flow) _match.flow->Judge(result);
  // Also taken from the full result: after Hide, pawns the player can't see could be missing from
  // the opponents' memory. `state` is from before the turn, so a player eliminated in it is still
  // updated.
  for (const core::Player& player : state.Players)
    if (!player.IsEliminated && player.Id != _match.localPlayerId)
      _knowledge.UpdateAILastKnownPositions(result.NewState, player.Id);
  if (!_match.SkipResultFilter) result = _hidden.Hide(result, _match.localPlayerId, state);
  _playback.OnTurnResult(std::move(result));
}

}  // namespace match
