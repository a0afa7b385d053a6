#include "core/ai/judging.h"

namespace core {

void Whereabouts::Put(base::Name pawnId, Position tile) {
  auto known = std::ranges::find(_tiles, pawnId, &Entry::pawnId);
  if (known == _tiles.end()) _tiles.push_back({pawnId, tile});
  else known->tile = tile;
}

Position Whereabouts::TileOf(const Pawn& pawn) const {
  auto known = std::ranges::find(_tiles, pawn.Id, &Entry::pawnId);
  return known == _tiles.end() ? pawn.Position : known->tile;
}

bool Whereabouts::IsKingAtDuelRisk(const Pawn& king) const {
  Position tile = TileOf(king);
  for (const Pawn& pawn : _before.LivingPawns())
    if (!pawn.IsKing && pawn.PlayerId != king.PlayerId && pawn.DuelScore >= king.DuelScore && TileOf(pawn) == tile)
      return true;
  return false;
}

bool HasPickup(const GameState& state, Position tile) {
  return std::ranges::find(state.EnergyPickups, tile, &EnergyPickup::Position) != state.EnergyPickups.end();
}

bool PaysEnergy(const GameState& state, Position tile) {
  return state.Map && state.Map->GetTile(tile) == TileType::Energy;
}

float LevelValue(const Pawn& pawn) {
  return pawn.Level == EvolutionLevel::Silver ? 150.0f : pawn.Level == EvolutionLevel::Gold ? 300.0f : 0.0f;
}

float PressureValue(Position tile, Position enemyTile) {
  int distance = tile.DistanceTo(enemyTile);
  return distance <= 2 ? static_cast<float>(3 - distance) * 10 : 0.0f;
}

}  // namespace core
