/*
 * Puts a number on a position as one player sees it against another. Once a king has fallen, that
 * settles the value; otherwise it's the difference in pawns and energy plus a heavily weighted
 * difference in the danger to both kings. Danger sets the tiles that enemies may strike against
 * those the king can reach, and it estimates by distance without tracing the attackers' paths.
 * Tile counts are cached by spell id, so one judge must not meet two different spells under the
 * same id.
 */
#include "position_judge.h"

#include "core/model/spell.h"
#include "core/rules/duel_calculator.h"
#include "core/rules/path_finder.h"
#include "core/rules/spell_executor.h"

namespace arena {
namespace {

using namespace core;

constexpr int longestLine = 9, mostTiles = 13;

double ValueOfSide(const GameState& state, base::Name playerId) {
  // Energy above 60 adds nothing more: 80 counts like 60 and gives 18. A fallen champion with a
  // RespawnCost of 10 counts 1 + 3 = 4 against its side.
  double value = 0.3 * std::min(state.GetPlayer(playerId)->Energy, 60);
  for (const Pawn& pawn : state.Pawns) {
    if (pawn.PlayerId != playerId || pawn.IsKing) continue;
    if (pawn.IsSummon) value += pawn.IsAlive;
    else if (!pawn.IsAlive) value -= 1 + 0.3 * pawn.RespawnCost;
    else {
      value += pawn.Level == EvolutionLevel::Gold ? 15 : pawn.Level == EvolutionLevel::Silver ? 9.5 : 5;
      if (pawn.IsMovementBlocked()) value -= 1.5;
    }
  }
  return value;
}

// Both kings fell: the rules then count champions, and after them energy.
double ValueOfDraw(const GameState& state, base::Name playerId, base::Name otherId) {
  int ahead = 0;
  for (const Pawn& pawn : state.LivingPawns())
    if (!pawn.IsSummon && !pawn.IsKing) ahead += pawn.PlayerId == playerId ? 1 : -1;
  if (ahead == 0) ahead = state.GetPlayer(playerId)->Energy - state.GetPlayer(otherId)->Energy;
  // A draw won on count is worth 900, so a king who outlives the other, at 1000, is still
  // preferred.
  return ahead > 0 ? 0.9 * PositionJudge::win : ahead < 0 ? -0.9 * PositionJudge::win : 0;
}

int ReachOf(const Spell& spell) {
  if (spell.SelfTarget) return spell.AreaWidth;
  if (spell.Shape == SpellShape::Line) return std::min(spell.AreaHeight, longestLine);
  // The comparison adds one tile for spells that spread: a cross with range 3 reaches 4. Wider
  // areas get no more than that one.
  return spell.Range + (spell.AreaWidth > 1 || spell.Shape == SpellShape::Cross);
}

}  // namespace

double PositionJudge::ValueFor(base::Name playerId, base::Name otherId, const GameState& state) {
  // Both players need a king in the state, fallen or not, as the pointers are used unchecked.
  const Pawn &own = *state.GetKing(playerId), &other = *state.GetKing(otherId);
  if (!own.IsAlive && !other.IsAlive) return ValueOfDraw(state, playerId, otherId);
  if (!own.IsAlive || !other.IsAlive) return own.IsAlive ? win : -win;
  return ValueOfSide(state, playerId) - ValueOfSide(state, otherId) +
         350 * (DangerOf(other, state) - DangerOf(own, state));
}

double PositionJudge::DangerOf(const Pawn& king, const GameState& state) {
  int steps = king.EffectiveMobility();
  // The 1 is the tile where the king stands. It also keeps the divisions below from dividing by
  // zero when he can't move.
  double tiles =
      1 + (steps > 0 ? static_cast<double>(PathFinder::GetReachableTiles(state, king.Position, steps).size()) : 0);
  std::array<double, 3> strikes{};  // only so many pawns act in a turn
  double hold = 0;
  for (const Pawn& enemy : state.LivingPawns()) {
    if (!state.AreEnemies(enemy.PlayerId, king.PlayerId)) continue;
    double strike = StrikeOf(enemy, king);
    // This keeps the three largest in falling order. A strike of 5 meeting 6, 4, 2 takes the place
    // of 4, which takes the place of 2, and 2 drops out.
    for (double& kept : strikes)
      if (strike > kept) std::swap(strike, kept);
    hold = std::max(hold, HoldOf(enemy, king));
  }
  double escape = 1;
  // The strikes are treated as independent chances. With 10 tiles and strikes of 5 and 2, escape
  // is 0.5 * 0.8 = 0.4. A hold of 5 then adds 0.4 * 0.35 * 0.5 = 0.07, and the danger is 0.67. The
  // cap of 0.95 keeps a single strike from making it certain.
  for (double strike : strikes) escape *= 1 - std::min(0.95, strike / tiles);
  return 1 - escape + escape * 0.35 * std::min(1.0, hold / tiles);
}

double PositionJudge::StrikeOf(const Pawn& enemy, const Pawn& king) {
  int distance = enemy.Position.DistanceTo(king.Position), steps = enemy.EffectiveMobility();
  int flight = king.EffectiveMobility();
  double strike = 0;
  // A duel threatens only if the enemy is the stronger one. It counts half when the king would
  // have to come closer first.
  if (!enemy.IsKing && steps > 0 && DuelCalculator::GetDuelStrength(enemy) > DuelCalculator::GetDuelStrength(king)) {
    double tiles = enemy.Has(SpellTrait::AdjacentDuel) ? 9 : 1;
    if (distance <= steps) strike = tiles;
    else if (distance <= steps + flight) strike = tiles / 2;
  }
  bool isDog = enemy.IsSummon && enemy.SummonAuraType == SummonAuraType::Kill;
  if (isDog && enemy.Position.ChebyshevDistance(king.Position) <= 1 + flight) strike = std::max(strike, 3.0);
  // A pawn's ways to strike aren't added up; its best one counts.
  for (const Spell& spell : enemy.AvailableSpells())
    if (!spell.IsPassive) strike = std::max(strike, StrikeOf(spell, enemy, king));
  return strike;
}

double PositionJudge::StrikeOf(const Spell& spell, const Pawn& enemy, const Pawn& king) {
  int distance = enemy.Position.DistanceTo(king.Position), reach = enemy.EffectiveMobility() + ReachOf(spell);
  bool kills = spell.Type == SpellType::Damage && !spell.NoDamage && !spell.ReactivatesBombMarks;
  if (kills && !king.HasEffect(StatusEffectType::Invulnerability)) {
    if (reach >= distance) return TilesOf(spell);
    if (reach + king.EffectiveMobility() >= distance) return TilesOf(spell) / 2;
  }
  // Here come spells that don't kill by themselves, and killing ones that are out of reach or meet
  // an invulnerable king. Those that prepare a blow get small fixed values.
  if (reach < distance) return 0;
  if (spell.Type == SpellType::Summon || spell.AppliedEffect == StatusEffectType::PredatorMark) return 4;
  if (spell.Type == SpellType::Displacement && spell.DisplacementMode == DisplacementMode::Pull) return 2;
  return spell.CasterMovesToTarget && spell.NoDamage ? 1 : 0;
}

double PositionJudge::HoldOf(const Pawn& enemy, const Pawn& king) {
  double hold = 0;
  for (const Spell& spell : enemy.AvailableSpells()) {
    bool holds = !spell.IsPassive && !spell.EffectOnSelf &&
                 (spell.AppliedEffect == StatusEffectType::Immobile || spell.AppliedEffect == StatusEffectType::Freeze);
    // A spell that hits its target alone counts 1 + 8 = 9 tiles, as much as a wide area.
    if (holds && enemy.EffectiveMobility() + ReachOf(spell) + 1 >= enemy.Position.DistanceTo(king.Position))
      hold = std::max(hold, TilesOf(spell) + (spell.DamageTargetOnly ? 8 : 0));
  }
  return hold;
}

double PositionJudge::TilesOf(const Spell& spell) {
  if (const double* known = _tilesOfSpells.Find(spell.Id)) return *known;
  Position caster{10, 10}, target = caster;
  // Without a MinRange the target would be the caster's own tile, so it's moved at least one tile
  // aside.
  if (!spell.SelfTarget) target.X += std::max(1, spell.MinRange);
  auto tiles = spell.DamageTargetOnly ? 1 : std::ssize(SpellExecutor::GetAffectedTiles(spell, caster, target));
  return _tilesOfSpells[spell.Id] = static_cast<double>(std::min<std::ptrdiff_t>(tiles, mostTiles));
}

}  // namespace arena
