/*
 * Plays duels between computer opponents and makes up random plans for both sides at the states
 * they pass through, handing each plan to a callback. A plan grows order by order: an order has to
 * pass the rules' validator and then the player's own planning, and what only the latter turns
 * down is kept as refused. Two plans of one state can be joined into a whole turn, and Findings
 * gathers the faults that tests report. Chance flows from one generator with a fixed seed, so one
 * more draw anywhere changes the plans that follow.
 */
#include "match/random_plans.h"

#include <doctest/doctest.h>

#include "content/lint/trial_duel.h"
#include "core/model/spell.h"
#include "core/rules/path_finder.h"
#include "core/rules/turn_resolver.h"
#include "core/scenario/scenario.h"
#include "match/board/table.h"
#include "match/orchestration/planning/own_plan.h"

using namespace match;
using core::ActionType, core::ActionValidator, core::EvolutionLevel, core::GameAction, core::PlayerActions, core::Spell,
    core::TurnResolver, core::TurnResult;

namespace {

// Being even, it gives both sides equally many plans, and pairs made from them stay within one
// state: plans 0 and 1 make one turn, 2 and 3 the next.
constexpr int plansPerState = 4;

// Good for a single call of Plan, as _plan isn't emptied between calls. The state and the
// generator are held by reference and must outlive it.
class Planner {
 public:
  Planner(const GameState& state, base::Name playerId, base::Random& random)
      : _state(state), _random(random), _plan{playerId, {}} {}

  // Orders come in any order, as players think.
  RandomPlan Plan() {
    std::vector<const Pawn*> own;
    for (const Pawn& pawn : _state.GetPlayerPawns(_plan.PlayerId))
      if (!pawn.IsSummon) own.push_back(&pawn);
    _random.Shuffle(own);
    // Shuffled before the cut, so chance decides which pawns get orders when there are more than
    // may move.
    own.resize(std::min<std::size_t>(own.size(), ActionValidator::MaxMovesPerTurn));
    std::vector<std::pair<const Pawn*, ActionType>> orders;
    for (const Pawn* pawn : own)
      for (ActionType type : {ActionType::Move, ActionType::CastSpell, ActionType::Resurrect, ActionType::Evolve})
        orders.emplace_back(pawn, type);
    _random.Shuffle(orders);
    // Has to come before the other orders, which are then checked against the entangled ones. This
    // happens in about one plan of three.
    if (!_random.Below(3)) Entangle();
    for (auto [pawn, type] : orders)
      if (_random.Below(4)) Order(*pawn, type);
    return {_state, _plan, _refused};
  }

 private:
  Position TileOf(const Pawn& pawn) const { return ActionValidator::PlannedPosition(pawn, _plan.Actions); }

  // Picks a target by chance and leaves it to Queue to judge whether the order is legal. Without a
  // castable spell or a tile no order is made.
  void Order(const Pawn& pawn, ActionType type) {
    GameAction order{.Type = type, .PawnId = pawn.Id};
    std::vector<Position> tiles;
    if (type == ActionType::Move) {
      for (Position tile : core::PathFinder::GetMoveTiles(_state, pawn)) tiles.push_back(tile);
    } else if (type == ActionType::CastSpell) {
      const Spell* spell = AnySpell(pawn);
      if (!spell) return;
      order.SpellId = spell->Id;
      tiles = TilesInReach(pawn, *spell);
    } else {
      // Together with the choice in Plan, evolving is tried 3/4 * 1/4 of the time, about three
      // times in sixteen.
      if (type == ActionType::Evolve && _random.Below(4)) return;
      order.TargetPawnId = type == ActionType::Evolve ? pawn.Id : AnyFallen();
      for (Position step : core::directions)
        if (_state.IsValidPosition(TileOf(pawn) + step)) tiles.push_back(TileOf(pawn) + step);
      if (type == ActionType::Resurrect) tiles.push_back(Position::None);  // where the rules want
    }
    if (tiles.empty()) return;
    order.TargetPosition = _random.Pick(tiles);
    Queue(order);
  }

  // Orders that come into each other's way, as chance seldom has them: exchanges with the king, who then revives, and
  // jumps onto tiles from which creatures are called away.
  void Entangle() {
    const Pawn& king = _state.RequirePawn(_plan.PlayerId.String() + "_king");
    // The target is chosen just before each order is queued, so it takes account of the orders
    // accepted up to then.
    auto cast = [this](auto isMeant, auto target) {
      for (const Pawn& pawn : _state.GetPlayerPawns(_plan.PlayerId))
        for (const Spell& spell : pawn.AvailableSpells())
          if (isMeant(spell)) Queue({ActionType::CastSpell, pawn.Id, target(pawn, spell), spell.Id});
    };
    auto near = [this](const Pawn& pawn, const Spell& spell) {
      std::vector<Position> tiles = TilesInReach(pawn, spell);
      return _random.Pick(tiles);
    };
    cast([](const Spell& spell) { return spell.Type == core::SpellType::Summon; }, near);
    // Asked after the summons are queued, because the steps are worked out from the plan as it
    // stands.
    std::vector<OwnPlan::Step> called = OwnPlan(_state, _plan.PlayerId, _plan.Actions).SummonSteps();
    // Half the time the king's order comes before the jumps and exchanges, and it is tried again
    // after them, so both sequences occur.
    if (_random.Below(2)) Order(king, ActionType::Resurrect);
    auto left = [&](const Pawn&, const Spell&) { return _random.Pick(called).pawn->Position; };
    if (!called.empty()) cast([](const Spell& spell) { return spell.CasterMovesToTarget; }, left);
    cast([](const Spell& spell) { return spell.Type == core::SpellType::Swap; },
         [&](auto&, auto&) { return TileOf(king); });
    Order(king, ActionType::Resurrect);
  }

  // Tries the order on a copy, so _plan stays as it was if either check says no. What the rules
  // reject is dropped; what only OwnPlan rejects is kept as the whole plan with that order in it.
  void Queue(const GameAction& order) {
    PlayerActions queued = _plan;
    if (!ActionValidator().TryQueue(_state, _plan.PlayerId, queued.Actions, order)) return;
    if (OwnPlan(_state, _plan.PlayerId, _plan.Actions).Check(order)) _plan = queued;
    else _refused.push_back(queued);
  }

  const Spell* AnySpell(const Pawn& pawn) {
    std::vector<const Spell*> spells;
    for (const Spell& spell : pawn.AvailableSpells())
      if (!spell.IsPassive) spells.push_back(&spell);
    return spells.empty() ? nullptr : _random.Pick(spells);
  }

  // On most of them somebody stands, or stood before he moved.
  std::vector<Position> TilesInReach(const Pawn& caster, const Spell& spell) {
    std::vector<Position> tiles, held;
    for (int x = 0; x < _state.Width(); ++x)
      for (int y = 0; y < _state.Height(); ++y)
        if (spell.SelfTarget || ActionValidator::IsWithinSpellRange(spell, TileOf(caster), {x, y}))
          tiles.push_back({x, y});
    // A pawn that hasn't moved enters its tile twice, one that has moved enters two tiles once, so
    // within reach both weigh the same.
    for (const Pawn& pawn : _state.LivingPawns())
      for (Position tile : {TileOf(pawn), pawn.Position})
        if (std::ranges::count(tiles, tile)) held.push_back(tile);
    return held.empty() || !_random.Below(3) ? tiles : held;
  }

  base::Name AnyFallen() {
    std::vector<base::Name> fallen;
    for (const Pawn& pawn : _state.Pawns)
      if (!pawn.IsAlive && !pawn.IsSummon && pawn.PlayerId == _plan.PlayerId) fallen.push_back(pawn.Id);
    return fallen.empty() ? base::Name() : _random.Pick(fallen);
  }

  const GameState& _state;
  base::Random& _random;
  PlayerActions _plan;
  std::vector<PlayerActions> _refused;
};

GameState NewDuel(base::Random& random) {
  GameState state = content::NewDuel(content::MixedLineUps(random));
  bool areDear = random.Below(2);  // else all are of gold after a few turns
  for (Pawn& pawn : state.Pawns) {
    if (!pawn.IsKing) pawn.SetStartingLevel(static_cast<EvolutionLevel>(1 + random.Below(3)));
    if (areDear) pawn.EvolutionCostSilver = pawn.EvolutionCostGold = 99;
  }
  TurnResolver::EnsurePassiveSpellEffects(state);
  return state;
}

}  // namespace

TurnResult RandomPlan::Play() const { return TurnResolver().Resolve(state, plan, answer); }

std::string RandomPlan::Write(std::string_view title) const {
  return core::WriteScenario(title, state, std::array{plan, answer});
}

void ForEachRandomPlan(int count, const std::function<void(const RandomPlan&)>& use) {
  SetUpMatchAssets();
  base::Random random(1);
  while (count > 0) {
    content::Opponent opponent = content::SimpleOpponent(base::Random(random.Next()));
    // With a count of 6 the first state gives four plans and the second two. The duel is still
    // played to its end, but its later states give none.
    content::PlayDuel(NewDuel(random), {opponent, opponent}, [&](const GameState& state, const TurnResult&) {
      for (int i = 0; i < plansPerState && count > 0; ++i, --count)
        use(Planner(state, state.Players[static_cast<std::size_t>(i % 2)].Id, random).Plan());
    });
  }
}

// The plans of one state are those of both sides in turn.
void ForEachRandomTurn(int count, const std::function<void(const RandomPlan&)>& use) {
  std::optional<RandomPlan> turn;
  ForEachRandomPlan(2 * count, [&](const RandomPlan& next) {
    // Two plans of the same side can't make a turn, so the newer one takes the place of the one
    // that waits.
    if (!turn || turn->plan.PlayerId == next.plan.PlayerId) {
      turn = next;
      return;
    }
    turn->answer = next.plan;
    use(*std::exchange(turn, std::nullopt));
  });
}

void Findings::Add(const std::string& kind, const RandomPlan& plan) {
  Finding& finding = _found[kind];
  // A kind seen for the first time is created with a count of 0, which is how its first plan is
  // recognised and kept.
  if (finding.count++ == 0) finding.first = plan;
}

Findings::~Findings() {
  for (const auto& [kind, finding] : _found) {
    core::Notation notation(finding.first.state);
    std::string plan =
        base::Join(finding.first.plan.Actions, "; ", [&](const GameAction& order) { return notation.Write(order); });
    std::string title = kind + ", " + std::to_string(finding.count) + " times: " + plan;
    // This macro notes a failure without throwing, so the loop reaches the other kinds and no
    // exception leaves the destructor.
    ADD_FAIL_CHECK_AT("", 0, finding.first.Write(title));
  }
}
