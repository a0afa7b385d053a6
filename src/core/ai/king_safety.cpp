#include "core/ai/king_safety.h"

#include "core/ai/pawn_options.h"
#include "core/ai/puzzle_options.h"
#include "core/model/spell.h"
#include "core/rules/duel_calculator.h"
#include "core/rules/path_finder.h"
#include "core/rules/spell_executor.h"

namespace core {
namespace {

constexpr float KingEscapeTileValue = 20;
constexpr int KingEscapeTileCap = 8;
constexpr float KingEnemyDistanceValue = 12;
constexpr int KingEnemyDistanceCap = 6;

int PullReach(const Spell& spell) {
  if (spell.Shape == SpellShape::Line && spell.AreaHeight > 0) return spell.AreaHeight;
  if (spell.Shape == SpellShape::Cross && spell.AreaWidth > 0) return spell.AreaWidth;
  return spell.Range;
}

// The first pawn in that direction, the caster's allies apart.
const Pawn* FirstInTheWay(const GameState& state, const Pawn& caster, Position direction, int reach) {
  Position tile = caster.Position;
  for (int k = 0; k < reach; ++k) {
    tile = tile + direction;
    if (!state.IsInBounds(tile)) return nullptr;
    const Pawn* pawn = state.GetPawnAt(tile);
    if (pawn && !state.AreAllies(pawn->PlayerId, caster.PlayerId)) return pawn;
  }
  return nullptr;
}

bool PullLandsInLostDuel(const GameState& state, const Pawn& king, Position landing) {
  for (const Pawn& pawn : state.GetPawnsAt(landing))
    if (!state.AreAllies(pawn.PlayerId, king.PlayerId) && pawn.DuelScore >= king.DuelScore) return true;
  return false;
}

bool CanStrikeKing(const Pawn& enemy, const Spell& spell, const Pawn& king, int mobility, int distance) {
  int reach = mobility + spell.Range;
  if (spell.CasterMovesToTarget && reach >= distance &&
      Beats(DuelCalculator::GetEffectiveDuelScore(enemy), enemy.HasEffect(StatusEffectType::WinAllDuels), king))
    return true;
  if (spell.Type == SpellType::Summon && spell.SummonPawnId.value_or(base::Name()) && reach >= distance &&
      SummonWinsDuel(spell, king))
    return true;
  return spell.Type == SpellType::Damage && !spell.NoDamage && !king.HasEffect(StatusEffectType::Invulnerability) &&
         reach + std::max(spell.AreaWidth, spell.AreaHeight) / 2 >= distance;
}

}  // namespace

float KingRoomScore(const GameState& state, const Pawn& king) {
  int mobility = std::max(king.Mobility, king.EffectiveMobility());
  int tiles = mobility < 1 ? 0 : static_cast<int>(PathFinder::GetReachableTiles(state, king.Position, mobility).size());
  int nearest = INT32_MAX;
  for (const Pawn& pawn : state.LivingPawns())
    if (!state.AreAllies(pawn.PlayerId, king.PlayerId))
      nearest = std::min(nearest, pawn.Position.DistanceTo(king.Position));
  float score = KingEscapeTileValue * static_cast<float>(std::min(tiles, KingEscapeTileCap));
  if (nearest < INT32_MAX)
    score += KingEnemyDistanceValue * static_cast<float>(std::min(nearest, KingEnemyDistanceCap));
  return score;
}

float PullThreatScore(const GameState& state, const Pawn& king) {
  float score = 0;
  for (const Pawn& enemy : state.LivingPawns()) {
    if (state.AreAllies(enemy.PlayerId, king.PlayerId)) continue;
    for (const Spell& spell : enemy.AvailableSpells()) {
      bool pulls =
          !spell.IsPassive && spell.Type == SpellType::Displacement && spell.DisplacementMode == DisplacementMode::Pull;
      if (!pulls) continue;
      for (Position direction : directions) {
        if (FirstInTheWay(state, enemy, direction, PullReach(spell)) != &king) continue;
        score -= 100;
        auto landing = SpellExecutor::FindPullLandingPosition(state, enemy, king, direction);
        if (landing && *landing != king.Position && PullLandsInLostDuel(state, king, *landing)) score -= 1500;
      }
    }
  }
  return score;
}

bool KingInEnemyReachNextTurn(const GameState& state, const Pawn& king) {
  for (const Pawn& enemy : state.LivingPawns()) {
    if (!state.AreEnemies(enemy.PlayerId, king.PlayerId)) continue;
    int distance = enemy.Position.DistanceTo(king.Position), mobility = enemy.EffectiveMobility();
    if (mobility > 0 && distance <= mobility &&
        Beats(DuelCalculator::GetEffectiveDuelScore(enemy), enemy.HasEffect(StatusEffectType::WinAllDuels), king))
      return true;
    if (IsSilenced(enemy)) continue;
    for (const Spell& spell : enemy.AvailableSpells())
      if (!spell.IsPassive && CanStrikeKing(enemy, spell, king, mobility, distance)) return true;
  }
  return false;
}

}  // namespace core
