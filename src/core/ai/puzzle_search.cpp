/*
 * Tries combinations of what the own pawns may do, resolves each against the human's given plan
 * and ranks them by score. If the budget allows it and nothing is decided yet, the best ones are
 * played one turn further, against replies guessed for the human, and ranked again. Turns at both
 * depths are resolved into the one _result, which each Resolve overwrites. The budget limits both
 * depths, and a request to stop is looked for in both.
 */
#include "core/ai/puzzle_search.h"

#include <limits>

#include "base/text.h"
#include "base/worker.h"
#include "core/ai/plan_checks.h"
#include "core/ai/puzzle_options.h"
#include "core/ai/scripted_replies.h"

namespace core {
namespace {

constexpr PuzzleOptions::Width widthNow{.maxMoves = 8, .maxTargets = 5};
// Options multiply from pawn to pawn, and the turn ahead is searched again for each reply, so
// fewer tiles are kept there.
constexpr PuzzleOptions::Width widthAhead{.maxMoves = 4, .maxTargets = 3};
constexpr float ThreatBonusWeight = 0.1f;
// Small enough to settle only near ties: a score of 5000 against a passive human adds 5 here, but
// 500 with the weight above.
constexpr float ThreatBonusWeightKillKing = 0.001f;
constexpr float ActionActivityBonus = 300;
constexpr float decidedScore = 8000;  // from here on nobody looks further
constexpr int TopCandidatesForDepth2 = 15;
constexpr int MaxPlayerOptionsDepth2 = 8;
constexpr int MaxAIOptionsDepth2 = 30;
constexpr int kingFleePlans = 2;
// Marks for nothing judged yet. It has to be lowest(), as min() of a float is the smallest
// positive normal number.
constexpr float lowest = std::numeric_limits<float>::lowest(), highest = std::numeric_limits<float>::max();

// How much it counts what a plan would do to a human who stands still.
float ThreatWeight(const std::vector<PuzzleWinRuleData>& rules) {
  using enum PuzzleWinConditionType;
  auto isAbout = [&](std::initializer_list<PuzzleWinConditionType> conditions) {
    return std::ranges::any_of(rules, [&](const PuzzleWinRuleData& rule) {
      return std::ranges::find(conditions, rule.Condition) != conditions.end();
    });
  };
  // Tested first, so a puzzle that has one of these rules beside KillEnemyKing gets the larger
  // weight. With 0 the second resolving of each plan is skipped.
  if (isAbout({SurviveNTurns, DontLoseAnyPawn, KillAllEnemyChampions, CollectNOrbs})) return ThreatBonusWeight;
  return isAbout({KillEnemyKing}) ? ThreatBonusWeightKillKing : 0;
}

auto SignatureOf(const GameAction& action) {
  auto text = [](const std::optional<base::Name>& name) { return name.value_or(base::Name()).Text(); };
  return std::tuple(action.Type, action.PawnId.Text(), text(action.SpellId), text(action.TargetPawnId),
                    action.TargetPosition.X, action.TargetPosition.Y);
}

// Shorter plans first, then by what their actions are.
int CompareActionsSignature(const PlayerActions& a, const PlayerActions& b) {
  if (a.Actions.size() != b.Actions.size()) return a.Actions.size() < b.Actions.size() ? -1 : 1;
  for (std::size_t i = 0; i < a.Actions.size(); ++i) {
    auto first = SignatureOf(a.Actions[i]), second = SignatureOf(b.Actions[i]);
    if (first != second) return first < second ? -1 : 1;
  }
  return 0;
}

void SortCandidates(std::vector<ScoredCandidate>& candidates) {
  // The sort isn't stable, so equal scores are settled by the signature; otherwise the order of
  // ties would be up to the library.
  std::ranges::sort(candidates, [](const ScoredCandidate& a, const ScoredCandidate& b) {
    return a.Score != b.Score ? a.Score > b.Score : CompareActionsSignature(a.Actions, b.Actions) < 0;
  });
}

template <class List>
void CutTo(List& list, int size) {
  if (std::ssize(list) > size) list.resize(static_cast<std::size_t>(std::max(0, size)));
}

std::string Describe(const GameAction& action) {
  std::string_view pawn = action.PawnId.Text();
  std::string spell = action.SpellId ? action.SpellId->String() + "@" : "";
  // Without an underscore rfind gives npos, and npos + 1 wraps to 0, so the whole id is shown.
  return base::Format("{0}:{1}:{2}{3}", base::NameOf(action.Type), pawn.substr(pawn.rfind('_') + 1), spell,
                      action.TargetPosition.ToString());
}

}  // namespace

PuzzleSearch::PuzzleSearch(const PuzzleAIConfig& config, const PuzzleAISettings& settings, Side side,
                           SearchBudget& budget, std::stop_token stop)
    : _config(config),
      _settings(settings),
      _side(side),
      _budget(budget),
      _stop(std::move(stop)),
      _score(config, settings) {
  _resolver.Wanted = PuzzleScore::wanted;
  _resolver.WantsPaths = false;
}

std::vector<PlayerActions> PuzzleSearch::GenerateTopCounterActions(const GameState& state,
                                                                   const PlayerActions& playerActions, int topN) {
  std::vector<ScoredCandidate> candidates = RunDepth1Search(state, playerActions);
  if (candidates.empty()) return {{_side.aiPlayerId, {}}};
  SortCandidates(candidates);
  LogBest("Depth1", candidates, 5);
  if (_budget.AllowsLookahead() && candidates[0].Score < decidedScore && candidates.size() >= 2) {
    // The rest is dropped for good, so after a lookahead at most 15 plans come back, whatever topN
    // asks for.
    CutTo(candidates, TopCandidatesForDepth2);
    candidates = LookAhead(state, playerActions, std::move(candidates));
    LogBest("Depth2", candidates, 3);
  }
  CutTo(candidates, topN);
  std::vector<PlayerActions> plans;
  for (ScoredCandidate& candidate : candidates) plans.push_back(std::move(candidate.Actions));
  return plans;
}

// --- this turn ------------------------------------------------------------------------------------------

std::vector<ScoredCandidate> PuzzleSearch::RunDepth1Search(const GameState& state, const PlayerActions& playerActions) {
  std::vector<ScoredCandidate> candidates;
  std::vector<PawnOptions> pawns = OptionsOf(state, playerActions, false);
  if (pawns.empty()) return candidates;
  const PlayerActions passive{playerActions.PlayerId, {}};
  const float threatWeight = ThreatWeight(_config.winConditions);
  PlanWalk plans(_side.aiPlayerId, pawns, _config.actionsPerTurn);
  bool hasWon = false;
  while (!hasWon && !_budget.IsSpent() && plans.Next()) {
    base::StopHere(_stop);
    PlayerActions& plan = plans.Plan();
    if (!IsPlayable(state, plan)) continue;
    try {
      float score = _score.ScoreResult(Resolve(state, playerActions, plan), state, _side.aiPlayerId);
      // Must be read before the plan is resolved against the passive human below, since that fills
      // the same _result. An exception from either of the two drops the plan, and it isn't counted
      // in the budget.
      bool wins = HasWon(_result.NewState);
      score += ActionActivityBonus * static_cast<float>(CountActs(plan));
      if (threatWeight > 0)
        score += threatWeight * _score.ScoreResult(Resolve(state, passive, plan), state, _side.aiPlayerId);
      _budget.CountPlan();
      candidates.push_back({plan, score});
      hasWon = wins;
    } catch (const std::exception&) {  // the rules can't carry the plan out
    }
  }
  if (!hasWon && _budget.IsSpent() && std::ssize(pawns) > _config.actionsPerTurn)
    if (auto plan = FindWinOfOne(state, playerActions, pawns)) return {{*plan, decidedScore}};
  return candidates;
}

// Where more pawns than may act share the budget, it can be spent before the last ones were tried.
std::optional<PlayerActions> PuzzleSearch::FindWinOfOne(const GameState& state, const PlayerActions& playerActions,
                                                        const std::vector<PawnOptions>& pawns) {
  // The budget is spent and isn't asked here. The walk stays short because one pawn acts at a
  // time, so the pawns' options add up instead of multiplying.
  for (PlanWalk plans(_side.aiPlayerId, pawns, 1); plans.Next();) {
    base::StopHere(_stop);
    PlayerActions& plan = plans.Plan();
    if (!IsPlayable(state, plan)) continue;
    try {
      if (HasWon(Resolve(state, playerActions, plan).NewState)) return plan;
    } catch (const std::exception&) {}
  }
  return std::nullopt;
}

std::vector<PawnOptions> PuzzleSearch::OptionsOf(const GameState& state, const PlayerActions& playerActions,
                                                 bool isAhead) const {
  RivalPicture human(state, _config.humanPlayerId, &playerActions);
  PuzzleOptions options(state, human, _settings, isAhead ? widthAhead : widthNow);
  std::vector<PawnOptions> pawns;
  for (const Pawn& pawn : state.GetPlayerPawns(_side.aiPlayerId)) pawns.push_back(options.GeneratePawnOptions(pawn));
  return pawns;
}

const TurnResult& PuzzleSearch::Resolve(const GameState& state, const PlayerActions& playerActions,
                                        const PlayerActions& plan) {
  _plans[0] = playerActions;
  _plans[1] = plan;
  _resolver.Resolve(state, _plans, _result);
  return _result;
}

bool PuzzleSearch::HasWon(const GameState& state) const {
  const Pawn *king = state.GetKing(_side.aiPlayerId), *humanKing = state.GetKing(_config.humanPlayerId);
  return king && king->IsAlive && humanKing && !humanKing->IsAlive;
}

// --- the next turn --------------------------------------------------------------------------------------

std::vector<ScoredCandidate> PuzzleSearch::LookAhead(const GameState& state, const PlayerActions& playerActions,
                                                     std::vector<ScoredCandidate> best) {
  // To do nothing is no answer when there is something to do.
  if (CountActs(best[0].Actions))
    std::erase_if(best, [](const ScoredCandidate& candidate) { return candidate.Actions.Actions.empty(); });
  for (ScoredCandidate& candidate : best) {
    // The list comes in sorted, so the most promising plans are looked at first; those not reached
    // keep the score of this turn.
    if (_budget.IsSpentAhead()) break;
    // A copy, because the lookahead resolves further turns into _result.
    GameState after = Resolve(state, playerActions, candidate.Actions).NewState;
    candidate.Score = EvaluateWithLookahead(state, candidate, after);
  }
  SortCandidates(best);
  return best;
}

float PuzzleSearch::EvaluateWithLookahead(const GameState& before, const ScoredCandidate& candidate,
                                          const GameState& after) {
  base::Name human = _config.humanPlayerId;
  std::vector<PlayerActions> replies = GeneratePlayerOptionSets(after);
  // No replies means that the human has no pawns left; a flat bonus takes the place of the terms
  // for the next turn.
  if (replies.empty()) return candidate.Score + 3750;
  if (_settings.KingFleeOptions)
    std::ranges::move(
        BuildKingFleeOptions(after, human, _side.aiPlayerId, kingFleePlans, _side.expectsJumpsToBombMarks),
        std::back_inserter(replies));
  PlayerActions passive{human, {}};
  if (_settings.DelayedSpellDodge)
    passive = BuildDelayedSpellDodge(after, _side.aiPlayerId, human, _config.actionsPerTurn);

  bool isPassiveKnown = !_budget.IsSpentAhead();
  // Judged before the replies so that it gets its share of the budget first. If there is none
  // left, lowest only holds the place until worst replaces it.
  float againstPassive = isPassiveKnown ? FindBestAICounter(after, passive, before) : lowest;
  float worst = isPassiveKnown && _settings.PassiveWorstCase ? againstPassive : highest;
  for (const PlayerActions& reply : replies) {
    if (_budget.IsSpentAhead()) break;
    worst = std::min(worst, FindBestAICounter(after, reply, before));
  }
  // No reply was judged, so the score of this turn stands. The exact comparison works because
  // highest is passed on unchanged.
  if (worst == highest) return candidate.Score;
  if (!isPassiveKnown) againstPassive = worst;
  // A plan of 2000 that leads to 4000 against a passive human and to 1000 against the worst reply
  // gives 2000 + 2000 + 250 = 4250. Worst is the lowest of the computer's best answers, as if the
  // human chose the reply that hurts most.
  float score = (0.5f * againstPassive + candidate.Score) + 0.25f * worst;
  if (worst > 4000)
    score +=
        400 * static_cast<float>(std::ranges::count(candidate.Actions.Actions, ActionType::Evolve, &GameAction::Type));
  return score;
}

float PuzzleSearch::FindBestAICounter(const GameState& state, const PlayerActions& playerActions,
                                      const GameState& killBaseline) {
  base::StopHere(_stop);
  std::vector<PawnOptions> pawns = OptionsOf(state, playerActions, true);
  auto judge = [&](const PlayerActions& plan) {
    // The baseline is the state before the first of the two turns, so the kills of that turn count
    // here too.
    return _score.ScoreResult(Resolve(state, playerActions, plan), state, _side.aiPlayerId, &killBaseline);
  };
  if (pawns.empty()) {
    _budget.CountPlanAhead();
    try {
      return judge({_side.aiPlayerId, {}});
    } catch (const std::exception&) { return lowest; }
  }
  float best = lowest;
  int tried = 0;
  PlanWalk plans(_side.aiPlayerId, pawns, _config.actionsPerTurn);
  // Only plans that could be judged count towards the 30, not those that aren't playable or throw.
  // With none judged the result is 0, so that lowest doesn't swamp the weighted sum.
  while (tried < MaxAIOptionsDepth2 && !_budget.IsSpentAhead() && plans.Next()) {
    base::StopHere(_stop);
    if (!IsPlayable(state, plans.Plan())) continue;
    try {
      best = std::max(best, judge(plans.Plan()));
      _budget.CountPlanAhead();
      ++tried;
    } catch (const std::exception&) {}
  }
  return tried ? best : 0;
}

std::vector<PlayerActions> PuzzleSearch::GeneratePlayerOptionSets(const GameState& state) const {
  base::Name human = _config.humanPlayerId;
  std::vector<PlayerActions> replies;
  if (state.GetPlayerPawns(human).empty()) return replies;
  const PlayerActions idle{_side.aiPlayerId, {}};
  // The sides are swapped: the computer is now the rival, and it is taken to do nothing. Each
  // reply is one option of a single pawn.
  RivalPicture ai(state, _side.aiPlayerId, &idle);
  PuzzleOptions options(state, ai, _settings, widthAhead);
  for (const Pawn& pawn : state.GetPlayerPawns(human))
    for (const PawnOption& option : options.GeneratePawnOptions(pawn)) {
      // The cap holds for all pawns together: if the first has six options that aren't empty and
      // the second two, a third adds none.
      if (std::ssize(replies) == MaxPlayerOptionsDepth2) return replies;
      if (!option.empty()) replies.push_back({human, {option.begin(), option.end()}});
    }
  // Pawns without an option still give one idle reply, since the caller reads an empty list as a
  // human without pawns.
  if (replies.empty()) replies.push_back({human, {}});
  return replies;
}

// --- telling --------------------------------------------------------------------------------------------

void PuzzleSearch::LogBest(std::string_view depth, const std::vector<ScoredCandidate>& sorted, int count) const {
  // Without a Log the loop ends at once and no text is built.
  for (int i = 0; Log && i < std::min<int>(count, std::ssize(sorted)); ++i) {
    const auto& [plan, score] = sorted[i];
    std::string actions = plan.Actions.empty() ? "NO_ACTION" : base::Join(plan.Actions, ", ", &Describe);
    Log(base::Format("[PuzzleAI:{0}] #{1} score={2} actions=[{3}]", depth, i + 1, base::FormatNumber(score, "F0"),
                     actions));
  }
}

}  // namespace core
