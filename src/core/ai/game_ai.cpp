#include "core/ai/game_ai.h"

#include "base/containers.h"
#include "base/random.h"
#include "base/worker.h"
#include "core/ai/match_options.h"
#include "core/ai/match_score.h"
#include "core/ai/plan_checks.h"
#include "core/ai/plan_diversity.h"
#include "core/ai/plan_draw.h"
#include "core/ai/plan_taste.h"
#include "core/ai/search_budget.h"
#include "core/rules/action_validator.h"
#include "core/rules/turn_resolver.h"

namespace core {
namespace {

// The searches of one call: first for what the human may do, then for the answer to it.
class MatchSearch {
 public:
  MatchSearch(const GameAIConfig& config, const GameState& state, base::Name aiPlayerId, std::stop_token stop)
      : _config(config), _state(state), _ai(aiPlayerId), _stop(std::move(stop)), _random(config.seed + state.TurnNumber) {
    _resolver.Wanted = MatchScore::wanted;
    _resolver.WantsPaths = false;
  }

  // A few plans that differ, the likeliest first.
  std::vector<PlayerActions> PredictHumanMoves(TimeBudget& budget) {
    std::array<PlayerActions, 2> plans{{{_config.humanPlayerId, {}}, {_ai, {}}}};
    auto candidates = TryPlans(_config.humanPlayerId, nullptr, budget, [&](const PlayerActions& candidate) {
      plans[0] = candidate;
      _resolver.Resolve(_state, plans, _result);
      budget.CountPlan();
      return MatchScore::ScoreForHuman(_result, _state, _config.humanPlayerId, _ai);
    });
    std::vector<PlayerActions> expected;
    for (ScoredCandidate& plan : SelectDiverse(candidates, _config.topDiverseCount, _config.diversityThreshold))
      expected.push_back(std::move(plan.Actions));
    if (expected.empty()) expected.push_back({_config.humanPlayerId, {}});
    return expected;
  }

  // The plan that does best against all of them on average.
  PlayerActions FindBestCounter(const std::vector<PlayerActions>& expected, TimeBudget& budget) {
    std::vector<PlayerActions> plans;
    for (const Player& player : _state.Players)
      if (!player.IsEliminated) plans.push_back({player.Id, {}});
    auto put = [&plans](const PlayerActions& plan) {
      auto own = std::ranges::find(plans, plan.PlayerId, &PlayerActions::PlayerId);
      if (own != plans.end()) *own = plan;
    };
    auto candidates = TryPlans(_ai, &expected[0], budget, [&](const PlayerActions& candidate) {
      put(candidate);
      float sum = 0;
      for (const PlayerActions& plan : expected) {
        put(plan);
        _resolver.Resolve(_state, plans, _result);
        budget.CountPlan();
        sum += MatchScore::ScoreForAI(_result, _state, _ai) +
               MatchScore::ScoreOutlook(_result.NewState, _ai, _config.humanPlayerId);
      }
      return sum / static_cast<float>(expected.size());
    });
    return candidates.empty() ? PlayerActions{_ai, {}} : candidates[0].Actions;
  }

 private:
  // All that was tried, best first. Half of the plans are drawn anew, the others change one of the best so far.
  template <class Judge>
  std::vector<ScoredCandidate> TryPlans(base::Name playerId, const PlayerActions* opponentPlan, TimeBudget& budget,
                                        Judge judge) {
    std::vector<ScoredCandidate> candidates;
    MatchOptions options(_state, playerId, opponentPlan, _config.maxMovesPerPawn, _config.maxSpellTargets);
    std::vector<PawnOptions> pawns;
    for (const Pawn& pawn : _state.GetPlayerPawns(playerId)) pawns.push_back(options.GeneratePawnOptions(pawn));
    if (pawns.empty()) return candidates;

    PlanDraw draw(pawns, ActionValidator::MaxMovesPerTurn, _random);
    PlanTaste taste(_state, playerId, _random);
    base::OrderedSet<std::uint64_t> tried;
    BestDraws best;
    PlayerActions plan{playerId, {}};
    for (int tries = 0; !budget.IsSpent() && tries < mostTries; ++tries) {
      base::StopHere(_stop);
      PlanDraw::Parts parts = budget.IsHalfSpent() && !best.empty() ? draw.Change(_random.Pick(best).second) : draw.Draw();
      if (!tried.Add(PlanDraw::NumberOf(parts))) continue;
      draw.Write(parts, plan);
      if (HasAlliedCollisions(_state, plan) || !_validator.ValidateActions(_state, plan)) continue;
      try {
        float score = judge(plan) + taste.Of(plan);
        candidates.push_back({plan, score});
        Keep(best, score, parts);
      } catch (const std::exception&) {  // the rules can't carry the plan out
      }
    }
    std::ranges::stable_sort(candidates, std::ranges::greater(), &ScoredCandidate::Score);
    return candidates;
  }

  using BestDraws = std::vector<std::pair<float, PlanDraw::Parts>>;
  static void Keep(BestDraws& best, float score, const PlanDraw::Parts& parts) {
    constexpr std::size_t most = 8;
    auto worse = std::ranges::find_if(best, [score](const auto& known) { return known.first < score; });
    best.insert(worse, {score, parts});
    if (best.size() > most) best.pop_back();
  }

  static constexpr int mostTries = 60'000;  // many of them may be forbidden
  const GameAIConfig& _config;
  const GameState& _state;
  base::Name _ai;
  std::stop_token _stop;
  ActionValidator _validator;
  TurnResolver _resolver;
  TurnResult _result;
  base::Random _random;
};

// A planner refuses a step onto a tile that a companion is yet to leave, so that step is tried again behind the others.
// Acts come last: they are aimed from where the steps lead.
void Enter(const PlayerActions& plan, IActionServer& planner) {
  auto enter = [&planner](const GameAction& action) { return IsAccepted(planner, action); };
  Plan steps, acts;
  for (const GameAction& action : plan.Actions) (action.Type == ActionType::Move ? steps : acts).push_back(action);
  do {
    while (std::erase_if(steps, enter) > 0) {}
  } while (std::erase_if(acts, enter) > 0);
}

}  // namespace

GameAIConfig GameAIConfig::Of(OpponentLevel level) {
  constexpr int plans[] = {25, 150, 3500};
  return {.maxEvaluations = plans[static_cast<int>(level)]};
}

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
  std::vector<PlayerActions> expected = search.PredictHumanMoves(forPrediction);
  Enter(search.FindBestCounter(expected, forAnswer), planner);
  _lastEvaluationCount = forPrediction.Tried() + forAnswer.Tried();
  return *planner.GetPendingActions();
}

}  // namespace core
