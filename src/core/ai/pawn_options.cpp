/*
 * Builds the list of what one pawn can do in a turn, with the small tests that decide what goes
 * in. `OptionList` keeps a current step, empty at first, and puts each act behind a copy of it. So
 * a caller adds the acts from the pawn's own tile first, then calls `StepTo` and adds those from
 * the new tile. The free functions answer questions of energy, silence, distance and aim.
 */
#include "core/ai/pawn_options.h"

#include "core/model/spell.h"
#include "core/rules/planned_turn.h"

namespace core {

void OptionList::Add(const GameAction& act) {
  // The copy brings the step's `End` along, so acts that leave the pawn where it is need not set
  // it.
  _options.push_back(_step);
  _options.back().push_back(act);
}

void OptionList::StepTo(Position tile) {
  _step = {{{.Type = ActionType::Move, .PawnId = _pawn.Id, .TargetPosition = tile}}, tile};
  _options.push_back(_step);
}

void OptionList::Cast(const Spell& spell, Position target) {
  Add({.Type = ActionType::CastSpell, .PawnId = _pawn.Id, .TargetPosition = target, .SpellId = spell.Id});
  // A dash ends on its target, which overrides the `End` copied from the step. With an ally as the
  // target it is left unset, since that ally may move in the same plan.
  if (spell.CasterMovesToTarget) _options.back().End = spell.AllyTargetOnly ? std::nullopt : std::optional(target);
}

void OptionList::Evolve() { Add({.Type = ActionType::Evolve, .PawnId = _pawn.Id, .TargetPawnId = _pawn.Id}); }

void OptionList::Revive(const Pawn& fallen, Position tile) {
  Add({.Type = ActionType::Resurrect, .PawnId = _pawn.Id, .TargetPosition = tile, .TargetPawnId = fallen.Id});
}

bool MayEvolve(const Pawn& pawn, int energy) {
  return !pawn.IsKing && !pawn.IsSummon && pawn.Level < EvolutionLevel::Gold &&
         std::ranges::none_of(pawn.Spells, &Spell::EvolvesOnCast) && pawn.NextEvolutionCost() >= 0 &&
         pawn.NextEvolutionCost() <= energy;
}

std::vector<const Pawn*> FindRevivable(const GameState& state, const Pawn& reviver) {
  std::vector<const Pawn*> fallen;
  if (!reviver.CanResurrectNow()) return fallen;
  // A free revival lifts the limit, so that every cost passes the test below.
  int energy = RevivesForFree(reviver) ? INT32_MAX : EnergyOf(state, reviver.PlayerId);
  for (const Pawn& pawn : state.Pawns)
    if (!pawn.IsAlive && !pawn.IsKing && pawn.PlayerId == reviver.PlayerId && pawn.RespawnCost <= energy)
      fallen.push_back(&pawn);
  return fallen;
}

int EnergyOf(const GameState& state, base::Name playerId) {
  const Player* player = state.GetPlayer(playerId);
  return player ? player->Energy : 0;
}

bool IsSilenced(const Pawn& pawn) {
  return pawn.HasEffect(StatusEffectType::Silence) || pawn.HasEffect(StatusEffectType::Stun);
}

int NearestDistance(Position tile, std::span<const Position> others) {
  int nearest = INT32_MAX;
  for (Position other : others) nearest = std::min(nearest, tile.DistanceTo(other));
  return nearest;
}

void SortByDistance(std::vector<Position>& tiles, std::span<const Position> others) {
  std::vector<std::pair<int, Position>> measured;
  for (Position tile : tiles) measured.push_back({NearestDistance(tile, others), tile});
  std::ranges::stable_sort(measured, {}, &std::pair<int, Position>::first);
  std::ranges::transform(measured, tiles.begin(), &std::pair<int, Position>::second);
}

bool CanAim(const GameState& state, const Spell& spell, Position from, Position target) {
  return ActionValidator::IsWithinSpellRange(spell, from, target) &&
         (spell.CanTargetNonWalkable || state.IsValidPosition(target));
}

std::vector<Position> FindAims(const GameState& state, const Spell& spell, Position from, const TileSet& wanted) {
  constexpr Position steps[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
  // The loop below reads `wanted` and adds to this copy, so direct neighbours join but not their
  // neighbours in turn.
  TileSet tiles = wanted;
  if (spell.ExcludeCenterFromAoE || spell.AreaWidth > 1 || spell.AreaHeight > 1)
    for (Position tile : wanted)
      for (Position step : steps) tiles.Add(tile + step);
  // For lines and cones, the tiles on the four axes from the caster are candidates too, whoever
  // stands there: MinRange 1 and Range 3 give twelve.
  if (spell.Shape == SpellShape::Line || spell.Shape == SpellShape::Cone)
    for (int i = spell.MinRange; i <= std::min(spell.Range, maxBoardSide); ++i)
      for (Position step : steps) tiles.Add(from + Position{step.X * i, step.Y * i});
  std::vector<Position> aims;
  for (Position tile : tiles)
    if (CanAim(state, spell, from, tile)) aims.push_back(tile);
  return aims;
}

void KeepNearest(std::vector<Position>& tiles, Position from, int most) {
  if (std::ssize(tiles) <= most) return;
  SortByDistance(tiles, {&from, 1});
  tiles.resize(static_cast<std::size_t>(most));
}

}  // namespace core
