#include "core/ai/game_ai.h"

#include <cmath>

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
#include "core/model/spell.h"
#include "core/rules/action_validator.h"
#include "core/rules/planned_turn.h"
#include "core/rules/turn_resolver.h"

namespace core {
namespace {

// The searches of one call. Both sides plan at once, so each is expected to have thought of the other one's best plans.
class MatchSearch {
 public:
  MatchSearch(const GameAIConfig& config, const GameState& state, base::Name aiPlayerId, std::stop_token stop)
      : _config(config),
        _state(state),
        _ai(aiPlayerId),
        _human(config.humanPlayerId),
        _stop(std::move(stop)),
        _random(config.seed + state.TurnNumber),
        _taste(state, aiPlayerId, _random, ownMercy) {
    _resolver.Wanted = MatchScore::wanted;
    _resolver.WantsPaths = false;
    for (const Player& player : state.Players)
      if (!player.IsEliminated) _turn.push_back({player.Id, {}});
  }

  PlayerActions FindPlan() {
    Candidates strikes = Search(_human, {{_ai, {}}}, 0.1f);  // at who stays where he is
    Candidates attacks = Search(_ai, {{_human, {}}}, 0.1f);
    Candidates replies = Search(_human, Choose(attacks, 3), 0.25f);
    Plans expected = Choose(strikes, 2);
    std::ranges::move(Choose(replies, 3), std::back_inserter(expected));
    return LookAgain(Search(_ai, expected, 0.4f), strikes, replies);
  }

  int Tried() const { return _tried; }

 private:
  using Plans = std::vector<PlayerActions>;
  using Candidates = std::vector<ScoredCandidate>;

  // Plans that differ, the best first.
  static Plans Choose(const Candidates& candidates, int count) {
    constexpr int leastDistance = 3;
    Plans chosen;
    for (ScoredCandidate& plan : SelectDiverse(candidates, count, leastDistance))
      chosen.push_back(std::move(plan.Actions));
    return chosen;
  }

  // The answers were found against a few plans. Who is safe from those may still fall to another one, so the best
  // answers meet many of them.
  PlayerActions LookAgain(const Candidates& answers, const Candidates& strikes, const Candidates& replies) {
    int plans = PlansFor(0.15f), finalists = std::max(1, static_cast<int>(std::sqrt(plans) / 2));
    std::size_t most = static_cast<std::size_t>(plans / finalists / 2);
    Plans feared;
    for (const Candidates* found : {&strikes, &replies})
      for (std::size_t i = 0; i < std::min(found->size(), most); ++i) feared.push_back((*found)[i].Actions);
    PlayerActions best = answers.empty() ? PlayerActions{_ai, {}} : answers[0].Actions;
    if (feared.empty()) return best;
    float bestScore = unplayable;
    for (PlayerActions& answer : ChooseFinalists(answers, finalists)) {
      if (_clock.Milliseconds() >= _config.timeLimitMs) break;
      float score = Judge(answer, feared) + _taste.Of(answer);
      if (score > bestScore) bestScore = score, best = std::move(answer);
    }
    return best;
  }

  // A third of them move the king, so that it stays only where that is better.
  Plans ChooseFinalists(const Candidates& answers, int count) const {
    const Pawn* king = _state.GetKing(_ai);
    Candidates fleeing;
    std::ranges::copy_if(answers, std::back_inserter(fleeing), [king](const ScoredCandidate& answer) {
      return king && FindMove(answer.Actions.Actions, king->Id);
    });
    Plans finalists = Choose(answers, count - count / 3);
    std::ranges::move(Choose(fleeing, count / 3), std::back_inserter(finalists));
    return finalists;
  }

  // How good a plan is, on average over what the other side may do.
  float Judge(const PlayerActions& plan, const Plans& replies) {
    Enter(plan);
    float sum = 0;
    for (const PlayerActions& reply : replies) {
      Enter(reply);
      ++_tried;
      try {
        _resolver.Resolve(_state, _turn, _result);
      } catch (const std::exception&) {  // the rules can't carry it out
        return unplayable;
      }
      sum += plan.PlayerId == _ai ? MatchScore::ScoreForAI(_result, _state, _ai)
                                  : MatchScore::ScoreForHuman(_result, _state, _human, _ai);
      sum += MatchScore::ScoreOutlook(_result.NewState, plan.PlayerId, reply.PlayerId);
    }
    return sum / static_cast<float>(replies.size());
  }

  void Enter(const PlayerActions& plan) {
    auto own = std::ranges::find(_turn, plan.PlayerId, &PlayerActions::PlayerId);
    if (own != _turn.end()) *own = plan;
  }

  int PlansFor(float share) const { return static_cast<int>(share * static_cast<float>(_config.maxEvaluations)); }

  // All that was tried, best first. Half of the plans are drawn anew, the others change one of the best so far.
  Candidates Search(base::Name playerId, Plans replies, float share) {
    if (replies.empty()) replies.push_back({playerId == _ai ? _human : _ai, {}});
    _timeShare += share;
    TimeBudget budget(_clock, static_cast<int>(_timeShare * static_cast<float>(_config.timeLimitMs)),
                      PlansFor(share) / static_cast<int>(replies.size()));
    Candidates candidates;
    MatchOptions options(_state, playerId, replies[0]);
    std::vector<PawnOptions> pawns;
    for (const Pawn& pawn : _state.GetPlayerPawns(playerId)) pawns.push_back(options.GeneratePawnOptions(pawn));
    if (pawns.empty()) return candidates;

    PlanDraw draw(pawns, ActionValidator::MaxMovesPerTurn, _random);
    PlanTaste taste = playerId == _ai ? _taste : PlanTaste(_state, playerId, _random, humanMercy);
    base::OrderedSet<std::uint64_t> tried;
    BestDraws best;
    PlayerActions plan{playerId, {}};
    for (int tries = 0; !budget.IsSpent() && tries < mostTries; ++tries) {
      base::StopHere(_stop);
      PlanDraw::Parts parts =
          budget.IsHalfSpent() && !best.empty() ? draw.Change(_random.Pick(best).second) : draw.Draw();
      if (!tried.Add(PlanDraw::NumberOf(parts))) continue;
      draw.Write(parts, plan);
      FollowAllyMoves(_state, plan);
      if (HasAlliedCollisions(_state, plan) || !_validator.ValidateActions(_state, plan)) continue;
      budget.CountPlan();
      float score = Judge(plan, replies) + taste.Of(plan);
      if (score == unplayable) continue;
      candidates.push_back({plan, score});
      Keep(best, score, parts);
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

  static constexpr float ownMercy = 9000, humanMercy = 2000;  // it doesn't count on being spared itself
  static constexpr int mostTries = 60'000;  // many of them may be forbidden
  static constexpr float unplayable = -std::numeric_limits<float>::infinity();
  const GameAIConfig& _config;
  const GameState& _state;
  base::Name _ai, _human;
  std::stop_token _stop;
  Stopwatch _clock;
  float _timeShare = 0;  // that the searches so far may take
  int _tried = 0;
  ActionValidator _validator;
  TurnResolver _resolver;
  TurnResult _result;
  Plans _turn;  // of all players; the others do nothing
  base::Random _random;
  PlanTaste _taste;
};

// Nobody sees where such a spell of an enemy comes down, so it is feared where it hurts most: on the king.
GameState FearHiddenSpells(const GameState& state, base::Name playerId) {
  GameState feared = state;
  const Pawn* king = state.GetKing(playerId);
  for (PendingDelayedSpell& pending : feared.PendingDelayedSpells) {
    const Pawn* caster = state.FindPawn(pending.CasterId);
    if (!king || !caster || !state.AreEnemies(caster->PlayerId, playerId)) continue;
    const Spell* spell = caster->Spells.Find(pending.SpellId);
    if (!spell || !spell->HideTargetOnCast) continue;
    bool isInReach = ActionValidator::IsWithinSpellRange(*spell, pending.CasterPosition, king->Position);
    pending.TargetPosition = isInReach ? king->Position : Position::None;
  }
  return feared;
}

// A planner refuses a step onto a tile that a companion is yet to leave, so that step is tried again behind the others.
// Acts come last: they are aimed from where the steps lead.
void Submit(const PlayerActions& plan, IActionServer& planner) {
  auto enter = [&planner](const GameAction& action) { return IsAccepted(planner, action); };
  Plan steps, acts;
  for (const GameAction& action : plan.Actions) (action.Type == ActionType::Move ? steps : acts).push_back(action);
  do {
    while (std::erase_if(steps, enter) > 0) {}
  } while (std::erase_if(acts, enter) > 0);
}

}  // namespace

GameAIConfig GameAIConfig::Of(OpponentLevel level) {
  constexpr int plans[] = {20, 100, 3500};
  return {.maxEvaluations = plans[static_cast<int>(level)]};
}

PlayerActions GameAI::GenerateActions(const GameState& state, base::Name aiPlayerId, IActionServer& planner,
                                      std::stop_token stop) {
  planner.Reset(aiPlayerId);
  planner.SetGameState(&state);
  _lastEvaluationCount = 0;
  if (state.GetPlayerPawns(aiPlayerId).empty()) return {aiPlayerId, {}};

  const GameState feared = FearHiddenSpells(state, aiPlayerId);
  MatchSearch search(_config, feared, aiPlayerId, std::move(stop));
  Submit(search.FindPlan(), planner);
  _lastEvaluationCount = search.Tried();
  return *planner.GetPendingActions();
}

}  // namespace core
