#include "core/ai/game_ai.h"

#include "base/worker.h"
#include "core/ai/match_options.h"
#include "core/ai/match_score.h"
#include "core/ai/plan_checks.h"
#include "core/ai/plan_diversity.h"
#include "core/ai/search_budget.h"
#include "core/rules/action_validator.h"
#include "core/rules/turn_resolver.h"

namespace core {
namespace {

constexpr float ActionActivityBonus = 200;

// The searches of one call: first for the human's plan, then for the answer to it.
class MatchSearch {
 public:
  MatchSearch(const GameAIConfig& config, const GameState& state, base::Name aiPlayerId, std::stop_token stop)
      : _config(config), _state(state), _ai(aiPlayerId), _stop(std::move(stop)) {
    _resolver.Wanted = MatchScore::wanted;
    _resolver.WantsPaths = false;
  }

  PlayerActions PredictHumanMoves(SearchBudget& budget) {
    std::array<PlayerActions, 2> plans{{{_config.humanPlayerId, {}}, {_ai, {}}}};
    auto candidates = TryPlans(_config.humanPlayerId, nullptr, budget, [&](const PlayerActions& candidate) {
      plans[0] = candidate;
      _resolver.Resolve(_state, plans, _result);
      return MatchScore::ScoreForHuman(_result, _state, _config.humanPlayerId, _ai);
    });
    if (candidates.empty()) return {_config.humanPlayerId, {}};
    return SelectDiverse(candidates, _config.topDiverseCount, _config.diversityThreshold)[0].Actions;
  }

  PlayerActions FindBestCounter(const PlayerActions& predicted, SearchBudget& budget) {
    std::vector<PlayerActions> plans;
    for (const Player& player : _state.Players)
      if (!player.IsEliminated)
        plans.push_back(player.Id == predicted.PlayerId ? predicted : PlayerActions{player.Id, {}});
    auto own = std::ranges::find(plans, _ai, &PlayerActions::PlayerId);
    auto candidates = TryPlans(_ai, &predicted, budget, [&](const PlayerActions& candidate) {
      if (own != plans.end()) *own = candidate;
      _resolver.Resolve(_state, plans, _result);
      float score = MatchScore::ScoreForAI(_result, _state, _ai);
      _hasWon = IsWon(_result.NewState);
      return score;
    });
    return candidates.empty() ? PlayerActions{_ai, {}} : candidates[0].Actions;
  }

 private:
  // All that is worth trying and was tried in time, best first.
  template <class Judge>
  std::vector<ScoredCandidate> TryPlans(base::Name playerId, const PlayerActions* opponentPlan, SearchBudget& budget,
                                        Judge judge) {
    std::vector<ScoredCandidate> candidates;
    MatchOptions options(_state, playerId, opponentPlan, _config.maxMovesPerPawn, _config.maxSpellTargets);
    std::vector<PawnOptions> pawns;
    for (const Pawn& pawn : _state.GetPlayerPawns(playerId)) pawns.push_back(options.GeneratePawnOptions(pawn));
    if (pawns.empty()) return candidates;

    PlanWalk plans(playerId, pawns, ActionValidator::MaxMovesPerTurn);
    while (!_hasWon && !budget.IsSpent() && plans.Next()) {
      base::StopHere(_stop);
      PlayerActions& plan = plans.Plan();
      if (HasAlliedCollisions(_state, plan) || !_validator.ValidateActions(_state, plan)) continue;
      try {
        float score = judge(plan) + ActionActivityBonus * static_cast<float>(CountActs(plan));
        budget.CountPlan();
        candidates.push_back({plan, score});
      } catch (const std::exception&) {  // the rules can't carry the plan out
      }
    }
    std::ranges::stable_sort(candidates, std::ranges::greater(), &ScoredCandidate::Score);
    return candidates;
  }

  bool IsWon(const GameState& state) const {
    const Pawn *king = state.GetKing(_ai), *humanKing = state.GetKing(_config.humanPlayerId);
    return king && king->IsAlive && humanKing && !humanKing->IsAlive;
  }

  const GameAIConfig& _config;
  const GameState& _state;
  base::Name _ai;
  std::stop_token _stop;
  ActionValidator _validator;
  TurnResolver _resolver;
  TurnResult _result;
  bool _hasWon = false;
};

}  // namespace

PlayerActions GameAI::GenerateActions(const GameState& state, base::Name aiPlayerId, IActionServer& planner,
                                      std::stop_token stop) {
  planner.Reset(aiPlayerId);
  planner.SetGameState(&state);
  _lastEvaluationCount = 0;
  if (state.GetPlayerPawns(aiPlayerId).empty()) return {aiPlayerId, {}};

  auto share = [this](int whole) {
    return static_cast<int>(_config.predictionBudgetRatio * static_cast<float>(whole));
  };
  Stopwatch clock;
  TimeBudget forPrediction(clock, share(_config.timeLimitMs), share(_config.maxEvaluations));
  TimeBudget forAnswer(clock, _config.timeLimitMs, _config.maxEvaluations - share(_config.maxEvaluations));
  MatchSearch search(_config, state, aiPlayerId, std::move(stop));
  PlayerActions predicted = search.PredictHumanMoves(forPrediction);
  for (const GameAction& action : search.FindBestCounter(predicted, forAnswer).Actions) IsAccepted(planner, action);
  _lastEvaluationCount = forPrediction.Tried() + forAnswer.Tried();
  return *planner.GetPendingActions();
}

}  // namespace core
