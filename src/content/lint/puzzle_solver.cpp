/*
 * Searches for plans of player1 that win against the answers of player2 within a fixed number of
 * turns. A Turn lists what each pawn can do and looks for an answer that refutes a plan. Beats
 * resolves one plan against one answer and, if the match goes on, asks CanWin about the new state,
 * which makes a Turn for the next round; so the search goes down turn by turn. CanWin remembers
 * states by fingerprint. The whole search shares _patience, and once that is spent Beats says no,
 * so plans that win may be missed.
 */
#include "content/lint/puzzle_solver.h"

#include <ranges>
#include <set>

#include "content/puzzles/puzzle_match.h"
#include "core/ai/plan_checks.h"
#include "core/ai/plan_walk.h"
#include "core/ai/puzzle_options.h"
#include "core/model/spell.h"
#include "core/rules/path_finder.h"

namespace content {
namespace {

using core::GameAction, core::GameState, core::Pawn, core::PawnOption, core::PawnOptions, core::PlayerActions;
using core::Position, core::Spell;

// --- what a player may plan, sensible or not ------------------------------------------------------------------

std::vector<Position> FindTargets(const GameState& state, const Pawn& caster, const Spell& spell, Position from) {
  if (spell.SelfTarget) return {from};
  std::vector<Position> targets;
  if (spell.AllyTargetOnly) {  // wherever they are: the spell follows them
    for (const Pawn& ally : state.GetPlayerPawns(caster.PlayerId))
      if (&ally != &caster && ally.IsAllyTargetable) targets.push_back(ally.Position);
    return targets;
  }
  // Aim is taken from `from`, which may be a tile that the caster has yet to walk to.
  for (int y = 0; y < state.Height(); ++y)
    for (int x = 0; x < state.Width(); ++x)
      if (core::CanAim(state, spell, from, {x, y})) targets.push_back({x, y});
  return targets;
}

// What strikes only after the last turn is left out.
PawnOptions FindOptions(const GameState& state, const Pawn& pawn, int turnsLeft) {
  // With 2 turns left a delay of 1 is in time and a delay of 2 is not. A spell with EffectOnSelf
  // stays in whatever its delay.
  auto isInTime = [turnsLeft](const Spell& spell) { return spell.Delay < turnsLeft || spell.EffectOnSelf; };
  core::OptionList options(pawn);
  int energy = core::EnergyOf(state, pawn.PlayerId);
  std::vector<const Pawn*> fallen;
  if (!core::IsSilenced(pawn)) fallen = core::FindRevivable(state, pawn);
  auto addActs = [&](Position from) {
    if (!core::IsSilenced(pawn))
      for (const Spell& spell : pawn.AvailableSpells())
        if (!spell.IsPassive && isInTime(spell))
          for (Position target : FindTargets(state, pawn, spell, from)) options.Cast(spell, target);
    if (core::MayEvolve(pawn, energy)) options.Evolve();
    for (const Pawn* dead : fallen)
      for (Position step : core::directions)
        if (state.IsValidPosition(from + step)) options.Revive(*dead, from + step);
  };
  // The acts from the pawn's own tile come first, then each reachable tile with the acts from
  // there. The loop skips the own tile, which would otherwise be listed twice.
  addActs(pawn.Position);
  for (Position tile : core::PathFinder::GetMoveTiles(state, pawn)) {
    if (tile == pawn.Position) continue;
    options.StepTo(tile);
    addActs(tile);
  }
  return options.Take();
}

bool MovesOthers(const Spell& spell) {
  return spell.Type == core::SpellType::Swap || spell.Type == core::SpellType::Displacement;
}

// --- plans that hold others -----------------------------------------------------------------------------------

bool ActsAlike(const PlayerActions& plan, const PlayerActions& other, base::Name pawnId) {
  // Compares all that the pawn does, in order. A step with a spell is therefore not like the same
  // step alone.
  auto isOfPawn = [pawnId](const GameAction& action) { return action.PawnId == pawnId; };
  auto same = [](const GameAction& a, const GameAction& b) {
    return a.Type == b.Type && a.TargetPosition == b.TargetPosition && a.SpellId == b.SpellId &&
           a.TargetPawnId == b.TargetPawnId;
  };
  return std::ranges::equal(plan.Actions | std::views::filter(isOfPawn), other.Actions | std::views::filter(isOfPawn),
                            same);
}

// Whether the plan is another one in which more pawns act.
bool Contains(const PlayerActions& plan, const PlayerActions& smaller) {
  // Pawns that act only in `plan` are not looked at, and an idle `smaller` is held by every plan.
  return std::ranges::all_of(smaller.Actions,
                             [&](const GameAction& action) { return ActsAlike(plan, smaller, action.PawnId); });
}

// --- states that are alike ------------------------------------------------------------------------------------

class Fingerprint {
 public:
  template <class... Values>
  void Add(const Values&... values) {
    (Mix(static_cast<std::uint64_t>(values)), ...);
  }
  void Add(Position tile) { Add(tile.X, tile.Y); }
  std::uint64_t Value() const { return _value; }

 private:
  // Each value is mixed into what came before, so the order of the calls counts as much as the
  // values.
  void Mix(std::uint64_t value) {
    _value = (_value ^ value) * 0x9E3779B97F4A7C15ull;
    _value ^= _value >> 29;
  }
  std::uint64_t _value = 0x243F6A8885A308D3ull;
};

// CanWin takes states with equal fingerprints for the same state. Whatever can decide how a match
// goes on has to be added here, or the result of one state would be used for another. The turns
// played belong to it, since the same board may be won with two turns left and lost with one.
std::uint64_t FingerprintOf(const GameState& state, int turnsPlayed) {
  Fingerprint print;
  print.Add(turnsPlayed);
  for (const core::Player& player : state.Players) print.Add(player.Energy, player.TotalOrbsCollected);
  for (const Pawn& pawn : state.Pawns) {
    print.Add(pawn.Id.Index(), pawn.IsAlive, pawn.Level);
    if (!pawn.IsAlive) continue;
    print.Add(pawn.Position);
    // The number of effects goes in before the effects, which keeps lists of different length
    // apart.
    print.Add(pawn.DuelScore, pawn.Shield, pawn.MobilityBonus, pawn.StatusEffects.size());
    for (const core::StatusEffect& effect : pawn.StatusEffects)
      print.Add(effect.Type, effect.Value, effect.RemainingTurns, effect.SourcePawnId.Index());
  }
  for (const core::EnergyPickup& pickup : state.EnergyPickups) {
    print.Add(pickup.Position);
    print.Add(pickup.Amount);
  }
  for (const core::PendingDelayedSpell& pending : state.PendingDelayedSpells) {
    print.Add(pending.CasterId.Index(), pending.SpellId.Index(), pending.TurnsRemaining);
    print.Add(pending.TargetPosition);
  }
  for (const core::BombMark& mark : state.BombMarks) {
    print.Add(mark.OwnerPawnId.Index());
    print.Add(mark.Position);
  }
  return print.Value();
}

}  // namespace

// --- one turn -------------------------------------------------------------------------------------------------

class PuzzleSolver::Turn {
 public:
  Turn(PuzzleSolver& solver, const GameState& state, int turnsPlayed, std::size_t wanted)
      : _solver(solver), _state(state), _turnsPlayed(turnsPlayed), _wanted(wanted) {
    // _pawns and _options share their index, and so do the option numbers that Cover chooses.
    for (const Pawn& pawn : state.GetPlayerPawns("player1")) {
      _pawns.push_back(pawn.Id);
      _options.push_back(FindOptions(state, pawn, solver._turns - turnsPlayed));
    }
    const auto& script = solver._puzzle.scriptedAIActions;
    // An entry of the script without actions counts as no script, and the opponent then chooses
    // freely.
    _isScripted = turnsPlayed < std::ssize(script) && !script[turnsPlayed].Actions.empty();
    // A script leaves a single answer. Otherwise the stock starts with what one pawn of the
    // opponent could do against an idle player, and FindRefutation adds to it when a plan beats
    // all that is there.
    if (_isScripted) AddAnswer(PuzzleMatch::ToPlan(script[turnsPlayed], "player2", state));
    else
      ForEachAnswer({"player1", {}}, 1, [this](const PlayerActions& answer) {
        AddAnswer(answer);
        return true;
      });
  }

  std::vector<PlayerActions> FindWays() {
    PlayerActions idle{"player1", {}};
    // If doing nothing wins, no other way is worth naming, since every plan holds the idle one.
    if (FindRefutation(idle) == wins) return {idle};
    if (PunishEachAnswerAlone()) {
      std::vector<int> nobody(_options.size());
      Cover(nobody);
    } else {
      for (core::PlanWalk plans("player1", _options, Actors()); !IsDone() && plans.Next();) Try(plans.Plan());
    }
    KeepSmallest();
    // Gives the list away, so a Turn is good for one call.
    return std::move(_ways);
  }

  // Of all plans, those that hold one of these.
  double ShareOf(const std::vector<PlayerActions>& ways) const {
    // A way fixes one option of each pawn that acts and leaves the others free. Two acting pawns
    // with 20 and 50 options make 1/1000 of all plans, and two such ways 2/1000. Plans that hold
    // several ways are counted more than once, hence the limit of 1.
    double share = 0;
    for (const PlayerActions& way : ways) {
      double part = 1;
      for (std::size_t pawn = 0; pawn < _pawns.size(); ++pawn)
        if (std::ranges::count(way.Actions, _pawns[pawn], &GameAction::PawnId)) part /= std::ssize(_options[pawn]);
      share += part;
    }
    return std::min(1.0, share);
  }

 private:
  int Actors() const { return _solver._puzzle.actionsPerTurn; }
  bool IsDone() const { return _ways.size() >= _wanted || _solver.HasGivenUp(); }
  bool Beats(const PlayerActions& plan, const PlayerActions& answer) {
    return _solver.Beats(_state, _turnsPlayed, plan, answer);
  }

  // --- the opponent ---

  // What it would think of against a plan, until `use` has enough.
  template <class Use>
  bool ForEachAnswer(const PlayerActions& plan, int actors, Use use) const {
    // Returns false as soon as `use` does, and true when the answers run out. The opponent's
    // options are made with the plan in sight and are capped, so a plan that wins has beaten these
    // answers and not every conceivable one.
    core::RivalPicture human(_state, "player1", &plan);
    const core::PuzzleAISettings usual;
    core::PuzzleOptions options(_state, human, usual, {.maxMoves = 8, .maxTargets = 5});
    std::vector<PawnOptions> pawns;
    for (const Pawn& pawn : _state.GetPlayerPawns("player2")) pawns.push_back(options.GeneratePawnOptions(pawn));
    // An opponent without pawns still gives one answer, the empty one, so that the plan is played
    // at all.
    if (pawns.empty()) return use({"player2", {}});
    for (core::PlanWalk answers("player2", pawns, actors); answers.Next();)
      if (core::IsPlayable(_state, answers.Plan()) && !use(answers.Plan())) return false;
    return true;
  }

  // Answers are only appended, so the numbers in _order stay valid.
  void AddAnswer(const PlayerActions& plan) {
    _order.push_back(static_cast<int>(_answers.size()));
    _answers.push_back({plan});
  }

  // Negative, since every other result is the number of an answer.
  static constexpr int wins = -1, isRefused = -2;
  // The answer that saves the opponent. Those that did so before are tried first.
  int FindRefutation(PlayerActions& plan) {
    // Changes the plan itself, so the caller goes on with the plan as it was tested.
    core::FollowAllyMoves(_state, plan);
    for (auto answer = _order.begin(); answer != _order.end(); ++answer)
      if (!Beats(plan, _answers[*answer].plan)) {
        // Brings this answer to the front and keeps the order of the others: 4, 1, 7 with a hit on
        // 7 becomes 7, 4, 1.
        std::rotate(_order.begin(), answer, answer + 1);
        return _order[0];
      }
    // Reached only by a plan that beats all answers known so far. One that loses to any of them
    // returns that answer, playable or not.
    if (!core::IsPlayable(_state, plan)) return isRefused;
    if (_isScripted) return wins;
    // Now the opponent answers this very plan with all the pawns it may use. The first answer that
    // holds joins the stock at the front, where the return below finds it. If the patience runs
    // out, the walk ends as well and the plan counts as not won.
    bool isBeaten = ForEachAnswer(plan, _solver._puzzle.EffectiveActionsPerTurnBot(), [&](const PlayerActions& answer) {
      if (Beats(plan, answer)) return !_solver.HasGivenUp();
      AddAnswer(answer);
      std::rotate(_order.begin(), _order.end() - 1, _order.end());
      return false;
    });
    return isBeaten ? wins : _order[0];
  }

  // --- the player ---

  void Try(PlayerActions& plan) {
    // A plan that holds a known way adds nothing but further pawns, so it is not resolved again.
    if (std::ranges::any_of(_ways, [&](const PlayerActions& way) { return Contains(plan, way); })) return;
    if (FindRefutation(plan) == wins) _ways.push_back(plan);
  }

  // In the last turn a king falls to one pawn or to another, unless some move their allies or their enemies. Then only
  // pawns that punish an answer are worth looking at, which spares nearly all plans.
  bool PunishEachAnswerAlone() const {
    if (_turnsPlayed + 1 < _solver._turns) return false;
    for (const PuzzleWinRule& rule : _solver._puzzle.winConditions)
      if (rule.Condition != PuzzleWinCondition::KillEnemyKing) return false;
    for (const Pawn& pawn : _state.GetPlayerPawns("player1"))
      if (pawn.HasAvailableSpell(&MovesOthers)) return false;
    return true;
  }

  // `chosen` has one option number for each pawn, and 0 means that it does nothing: {0, 4, 0} lets
  // the second pawn alone act. Each call finds an answer that no chosen pawn punishes and adds,
  // one at a time, the options of idle pawns that punish it.
  void Cover(std::vector<int>& chosen) {
    // The same choice is reached in several orders, since any pawn may be added first.
    if (IsDone() || !_seen.insert(chosen).second) return;
    int answer = FindUnpunished(chosen);
    // Every known answer is punished by some pawn alone. Whether the pawns also win together is
    // known only once the whole plan is played.
    if (answer == wins) {
      PlayerActions plan = Compose(chosen);
      answer = FindRefutation(plan);
      if (answer == wins) return _ways.push_back(plan);
      // One pawn beats this answer alone, yet the whole plan does not, so the pawns hinder each
      // other and nothing is added to this choice.
      if (answer >= 0 && IsPunished(chosen, answer)) return;
    }
    // Counts the pawns that act: three pawns of which one is idle make two.
    if (std::ssize(chosen) - std::ranges::count(chosen, 0) >= Actors()) return;
    for (std::size_t pawn = 0; pawn < chosen.size(); ++pawn) {
      if (chosen[pawn]) continue;
      for (int option = 1; option < std::ssize(_options[pawn]); ++option) {
        // A refused plan points to no answer that could guide the search. Options of a single
        // action are tried then, such as a step that clears a tile.
        bool makesRoom = answer == isRefused && _options[pawn][option].size() == 1;
        if (!makesRoom && (answer == isRefused || !Punishes(pawn, option, answer))) continue;
        chosen[pawn] = option;
        Cover(chosen);
      }
      // Idle again, so that the next pawn is tried with the choice that this call was given.
      chosen[pawn] = 0;
    }
  }

  int FindUnpunished(const std::vector<int>& chosen) {
    for (int answer : _order)
      if (!IsPunished(chosen, answer)) return answer;
    return wins;
  }
  bool IsPunished(const std::vector<int>& chosen, int answer) {
    for (std::size_t pawn = 0; pawn < chosen.size(); ++pawn)
      if (chosen[pawn] && Punishes(pawn, chosen[pawn], answer)) return true;
    return false;
  }
  // Resolves each pair of option and answer once and remembers the result; an empty optional means
  // not tried yet. The reference into _answers stays valid, since Beats adds no answers to this
  // Turn.
  bool Punishes(std::size_t pawn, int option, int answer) {
    auto& options = _answers[answer].punishedBy;
    options.resize(_options.size());
    options[pawn].resize(_options[pawn].size());
    std::optional<bool>& isPunished = options[pawn][option];
    if (!isPunished) {
      std::vector<int> alone(_options.size());
      alone[pawn] = option;
      isPunished = Beats(Compose(alone), _answers[answer].plan);
    }
    return *isPunished;
  }
  PlayerActions Compose(const std::vector<int>& chosen) const {
    PlayerActions plan{"player1", {}};
    for (std::size_t pawn = 0; pawn < chosen.size(); ++pawn)
      for (const GameAction& action : _options[pawn][chosen[pawn]]) plan.Actions.push_back(action);
    return plan;
  }

  // Try passes over plans that hold an earlier way, but a larger way may be found before the
  // smaller one that it holds. Sorted by number of actions, the smaller one is kept first and
  // shuts out the larger.
  void KeepSmallest() {
    std::vector<PlayerActions> all = std::move(_ways);
    _ways.clear();
    std::ranges::stable_sort(all, {}, [](const PlayerActions& way) { return way.Actions.size(); });
    for (const PlayerActions& way : all)
      if (std::ranges::none_of(_ways, [&](const PlayerActions& smaller) { return Contains(way, smaller); }))
        _ways.push_back(way);
  }

  PuzzleSolver& _solver;
  // Must outlive the Turn; on later turns it lies in _results.
  const GameState& _state;
  int _turnsPlayed;
  std::size_t _wanted;
  bool _isScripted = false;  // the opponent has no choice
  std::vector<base::Name> _pawns;  // the player's
  std::vector<PawnOptions> _options;
  struct Answer {
    PlayerActions plan;
    std::vector<std::vector<std::optional<bool>>> punishedBy;  // an option of a pawn alone, as far as it was tried
  };
  std::vector<Answer> _answers;
  std::vector<int> _order;  // of the answers
  std::set<std::vector<int>> _seen;
  std::vector<PlayerActions> _ways;
};

PuzzleSolver::Ways PuzzleSolver::FindWays(const GameState& state, int turnsPlayed) {
  Turn turn(*this, state, turnsPlayed, _mostWays);
  Ways ways{turn.FindWays()};
  // Asks the same Turn, since the share depends on how many options its pawns have.
  ways.share = turn.ShareOf(ways.plans);
  return ways;
}

bool PuzzleSolver::CanWin(const GameState& state, int turnsPlayed) {
  std::uint64_t fingerprint = FingerprintOf(state, turnsPlayed);
  if (auto known = _known.find(fingerprint); known != _known.end()) return known->second;
  // One way is enough here, so the search stops at the first. A no that comes from lost patience
  // is remembered like any other, and only HasGivenUp tells of it.
  return _known[fingerprint] = !Turn(*this, state, turnsPlayed, 1).FindWays().empty();
}

PlayerActions PuzzleSolver::AnyPlan(const GameState& start, base::Random& random) const {
  std::vector<PawnOptions> options;
  for (const Pawn& pawn : start.GetPlayerPawns("player1")) options.push_back(FindOptions(start, pawn, _turns));
  PlayerActions plan{"player1", {}};
  // An unplayable draw is thrown away whole and all pawns draw again. Their options stay the same,
  // so they are made once before the loop.
  do {
    plan.Actions.clear();
    for (PawnOptions& pawn : options)
      for (const GameAction& action : random.Pick(pawn)) plan.Actions.push_back(action);
  } while (!core::IsPlayable(start, plan));
  return plan;
}

bool PuzzleSolver::Beats(const GameState& state, int turnsPlayed, const PlayerActions& plan,
                         const PlayerActions& answer) {
  // A limit of 2 lets two turns be resolved, and from the third on the result is no without
  // playing.
  if (--_patience < 0) return false;
  // Each depth has its own result. The Turn below holds a reference to the state in it while it
  // resolves turns of its own, which would overwrite a result shared by all.
  core::TurnResult& result = _results[turnsPlayed];
  _resolver.Resolve(state, std::array{plan, answer}, result);
  ++turnsPlayed;
  PuzzleOutcome outcome = PuzzleMatch::Continue(_puzzle, result.NewState, turnsPlayed);
  if (outcome != PuzzleOutcome::Undecided) return outcome == PuzzleOutcome::Won;
  // An undecided match is lost once the turns are used up: with _turns at 2 the search goes on
  // after the first turn, but not after the second.
  return turnsPlayed < _turns && CanWin(result.NewState, turnsPlayed);
}

}  // namespace content
