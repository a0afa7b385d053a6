/*
 * Makes up one player's turn by dice. The constructor sorts the pawns into lists that point into
 * the given state, so that state must outlive the maker and keep its pawns in place. Make can be
 * called again and again: it starts a fresh plan with the player's full energy, lets each chosen
 * pawn step first, and then lets it act from the tile where the step ends. The plan isn't checked
 * as a whole, so whoever asks for one has to validate it.
 */
#include "plan_maker.h"

#include "core/model/spell.h"
#include "core/rules/action_validator.h"
#include "core/rules/path_finder.h"

namespace arena {

using namespace core;

PlanMaker::PlanMaker(const GameState& state, base::Name playerId, base::Random& random)
    : _state(state), _random(random), _plan{playerId, {}} {
  // The player's own summons go into no list, so they neither act nor serve as targets for help.
  // The enemy king is noted even when he has fallen, since ChooseTile and GuessEnemy read his
  // position.
  for (const Pawn& pawn : state.Pawns) {
    if (pawn.PlayerId != playerId) {
      if (pawn.IsAlive) _enemies.push_back(&pawn);
      if (pawn.IsKing) _enemyKing = &pawn;
    } else if (!pawn.IsSummon) {
      if (pawn.IsAlive) _own.push_back(&pawn);
      else if (!pawn.IsKing) _fallen.push_back(&pawn);
      if (pawn.IsKing) _king = &pawn;
    }
  }
}

PlayerActions PlanMaker::Make() {
  _plan.Actions.clear();
  _energy = _state.GetPlayer(_plan.PlayerId)->Energy;
  for (const Pawn* pawn : ChooseActing()) {
    Position from = Step(*pawn);
    if (pawn->IsKing) Revive();
    else if (!Evolve(*pawn)) Cast(*pawn, from);
  }
  return _plan;
}

std::vector<const Pawn*> PlanMaker::ChooseActing() {
  constexpr std::size_t most = ActionValidator::MaxMovesPerTurn;
  std::vector<const Pawn*> acting = _own;
  _random.Shuffle(acting);
  std::size_t count = std::min(most, acting.size());
  // The shuffle alone may drop the king when the list is cut to count. Six times in ten he is
  // swapped into one of the places that stay. An empty list holds no king, so Below isn't reached
  // with zero.
  if (auto king = std::ranges::find(acting, _king); king != acting.end() && Chance(6))
    std::swap(acting[static_cast<std::size_t>(_random.Below(static_cast<int>(count)))], *king);
  acting.resize(count);
  return acting;
}

Position PlanMaker::Step(const Pawn& pawn) {
  if (pawn.EffectiveMobility() < 1 || !Chance(pawn.IsKing ? 9 : 7)) return pawn.Position;
  TileSet tiles = PathFinder::GetMoveTiles(_state, pawn);
  if (tiles.empty()) return pawn.Position;
  Position to = ChooseTile(pawn, tiles);
  _plan.Actions.push_back({.Type = ActionType::Move, .PawnId = pawn.Id, .TargetPosition = to});
  return to;
}

Position PlanMaker::ChooseTile(const Pawn& pawn, const TileSet& tiles) {
  constexpr int glances = 12;
  auto any = [&] { return tiles.begin()[_random.Below(static_cast<int>(tiles.size()))]; };
  Position to = any();
  // Of ten wishes 0 to 2 look for energy, 3 to 6 for the tile nearest to the enemy king, and the
  // rest keep the first random tile, as the king does. Twelve random glances replace a full
  // search, so the best tile can be missed.
  int wish = _random.Below(10);
  for (int i = 0; i < glances && !pawn.IsKing && wish < 7; ++i) {
    Position tile = any();
    if (wish < 3 &&
        std::ranges::find(_state.EnergyPickups, tile, &EnergyPickup::Position) != _state.EnergyPickups.end())
      return tile;
    if (wish >= 3 && tile.DistanceTo(_enemyKing->Position) < to.DistanceTo(_enemyKing->Position)) to = tile;
  }
  return to;
}

void PlanMaker::Revive() {
  if (_fallen.empty() || !Chance(4)) return;
  const Pawn* fallen = _random.Pick(_fallen);
  // _energy holds what this plan has left, so a later Evolve can't spend the same energy twice.
  if (fallen->RespawnCost > _energy) return;
  _energy -= fallen->RespawnCost;
  _plan.Actions.push_back({.Type = ActionType::Resurrect, .PawnId = _king->Id, .TargetPawnId = fallen->Id});
}

bool PlanMaker::Evolve(const Pawn& pawn) {
  if (pawn.Level >= EvolutionLevel::Gold || pawn.NextEvolutionCost() > _energy || !Chance(4)) return false;
  _energy -= pawn.NextEvolutionCost();
  // The king is the one who acts here and the pawn is his target. Make therefore skips the pawn's
  // own spell after it.
  _plan.Actions.push_back({.Type = ActionType::Evolve, .PawnId = _king->Id, .TargetPawnId = pawn.Id});
  return true;
}

void PlanMaker::Cast(const Pawn& pawn, Position from) {
  if (pawn.CanResurrectNow() && !_fallen.empty() && Chance(5)) {
    // Unlike the king's way of reviving, this one takes nothing from _energy.
    _plan.Actions.push_back(
        {.Type = ActionType::Resurrect, .PawnId = pawn.Id, .TargetPawnId = _random.Pick(_fallen)->Id});
    return;
  }
  std::vector<const Spell*> spells;
  for (const Spell& spell : pawn.AvailableSpells())
    if (!spell.IsPassive) spells.push_back(&spell);
  if (spells.empty() || !Chance(8)) return;
  const Spell& spell = *_random.Pick(spells);
  if (auto target = Aim(pawn, spell, from))
    _plan.Actions.push_back(
        {.Type = ActionType::CastSpell, .PawnId = pawn.Id, .TargetPosition = *target, .SpellId = spell.Id});
}

std::optional<Position> PlanMaker::Aim(const Pawn& pawn, const Spell& spell, Position from) {
  constexpr int tries = 12;
  if (spell.SelfTarget) return from;
  for (int i = 0; i < tries; ++i) {
    Position target = GuessTarget(pawn, spell, from);
    bool isOpen = spell.CanTargetNonWalkable ? _state.IsInBounds(target) : _state.IsValidPosition(target);
    // Range is measured from the tile after the step, not from where the pawn stands in the state.
    if (isOpen && ActionValidator::IsWithinSpellRange(spell, from, target)) return target;
  }
  return std::nullopt;
}

Position PlanMaker::GuessTarget(const Pawn& pawn, const Spell& spell, Position from) {
  if (spell.AllyTargetOnly) {
    const Pawn* ally = _random.Pick(_own);
    return ally == &pawn ? Position::None : ally->Position;
  }
  if (_enemies.empty() || !Chance(6)) {
    // A range of 2 gives Below(5) - 2, so -2 to 2 on both axes. Corners of that square may lie too
    // far away, which Aim sorts out.
    int reach = std::min(spell.Range, 9);
    return from + Position{_random.Below(2 * reach + 1) - reach, _random.Below(2 * reach + 1) - reach};
  }
  Position target = GuessEnemy();
  if (spell.Range > 1 && spell.Shape != SpellShape::Line) return target;
  Position way = target - from;  // such spells begin beside their caster
  // The longer axis wins and a tie goes to Y: a way of (3, -1) becomes (1, 0), and (2, 2) becomes
  // (0, 1).
  return from + (std::abs(way.X) > std::abs(way.Y) ? Position{way.X > 0 ? 1 : -1, 0} : Position{0, way.Y > 0 ? 1 : -1});
}

// The king most often, and everybody as often where he may go as where he stands.
Position PlanMaker::GuessEnemy() {
  // The two numbers beyond the list mean the king. With three enemies the dice give 0 to 4, and 3
  // and 4 are his, besides his own place in the list while he lives.
  int among = static_cast<int>(_enemies.size()), chosen = _random.Below(among + 2);
  const Pawn* enemy = chosen < among ? _enemies[static_cast<std::size_t>(chosen)] : _enemyKing;
  if (Chance(5)) return enemy->Position;
  int steps = std::min(enemy->EffectiveMobility(), 4) + 1;
  return enemy->Position + Position{_random.Below(2 * steps + 1) - steps, _random.Below(2 * steps + 1) - steps};
}

}  // namespace arena
