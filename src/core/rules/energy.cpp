/*
 * Handles how energy enters and leaves the players' purses: orbs on the ground, income from energy
 * tiles, passive income and the price of spells. Orbs are kept at one per tile, and death drops
 * and tile energy add up in it. Collecting has to come before the income, because a pawn paid by a
 * tile's orb is noted in the turn's memory and PayTiles then passes it over.
 */
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/energy_tiles.h"
#include "core/rules/turn.h"

namespace core {
namespace {

constexpr int passiveIncome = 2;

bool IsEnemySide(const GameState& state, const Player& player) { return state.IsTowerDefense && player.SlotIndex != 0; }

// Whether somebody took it.
bool Collect(Turn& turn, const EnergyPickup& pickup) {
  const Pawn* pawn = turn.state.GetPawnAt(pickup.Position);
  if (!pawn) return false;
  Player& player = turn.state.RequirePlayer(pawn->PlayerId);
  // In tower defence players outside slot 0 take nothing, and the orb stays where it is.
  if (IsEnemySide(turn.state, player)) return false;
  int gain = pickup.Amount * HarvestMultiplier(*pawn);
  player.Energy += gain;
  player.TotalOrbsCollected += gain;
  // Noted for PayTiles, which would otherwise pay the same tile again.
  if (pickup.IncludesTileEnergy) turn.memory.paidByTileOrb.Add(pawn->Id);
  turn.Emit([&] {
    return EnergyCollectedEvent{.PlayerId = player.Id,
                                .PawnId = pawn->Id,
                                .Position = pickup.Position,
                                .Amount = gain,
                                .IsFromDeath = pickup.IsFromDeath};
  });
  return true;
}

// A tile pays a pawn once a turn: by its orb where the state shows one, else here.
void PayTiles(Turn& turn, Player& player) {
  const MapDefinition& map = *turn.state.Map;
  for (const Pawn& pawn : turn.state.GetPlayerPawns(player.Id)) {
    if (map.GetTile(pawn.Position) != TileType::Energy || turn.memory.paidByTileOrb.Contains(pawn.Id)) continue;
    int amount = map.EnergyTileValue * HarvestMultiplier(pawn);
    player.Energy += amount;
    turn.Emit([&] {
      return EnergyIncomeEvent{.PlayerId = player.Id, .Amount = amount, .PawnId = pawn.Id, .Source = "tile"};
    });
  }
}

}  // namespace

void AddOrStackEnergyPickup(GameState& state, Position tile, int amount, bool isFromDeath) {
  auto pickup = std::ranges::find(state.EnergyPickups, tile, &EnergyPickup::Position);
  if (pickup == state.EnergyPickups.end()) {
    state.EnergyPickups.push_back({.Position = tile, .Amount = amount, .IsFromDeath = isFromDeath});
  } else {
    // One orb per tile. Once part of it came from a death, the whole orb counts as such.
    pickup->Amount += amount;
    pickup->IsFromDeath |= isFromDeath;
  }
}

void SpawnEnergyPickups(GameState& state) {
  if (!state.Map) return;
  for (Position tile : state.Map->EnergySpawnLocations) {
    auto pickup = std::ranges::find(state.EnergyPickups, tile, &EnergyPickup::Position);
    // An empty orb is put in first, so new and existing ones go through the same addition below.
    if (pickup == state.EnergyPickups.end())
      pickup = state.EnergyPickups.insert(pickup, {.Position = tile, .Amount = 0});
    // The flag keeps an uncollected orb from growing with each call. A death drop of 3 on a tile
    // worth 2 becomes 5 once and stays 5.
    if (!pickup->IncludesTileEnergy) pickup->Amount += state.Map->EnergyTileValue;
    pickup->IncludesTileEnergy = true;
  }
}

int HarvestMultiplier(const Pawn& pawn) {
  const StatusEffect* harvest = pawn.FindEffect(StatusEffectType::DoubleHarvest);
  if (!harvest) return 1;
  // A value below 1 means plain doubling; otherwise the value is the factor, so 3 triples.
  return harvest->Value >= 1 ? harvest->Value : 2;
}

bool PayForSpell(GameState& state, const Pawn& caster, const Spell& spell) {
  // A free spell passes even if the caster has no player.
  if (spell.EnergyCost <= 0) return true;
  Player* player = state.GetPlayer(caster.PlayerId);
  // On refusal nothing is deducted.
  if (!player || player->Energy < spell.EnergyCost) return false;
  player->Energy -= spell.EnergyCost;
  return true;
}

void CollectEnergy(Turn& turn) {
  // The test itself pays the collector, and a collected orb leaves the list.
  std::erase_if(turn.state.EnergyPickups, [&turn](const EnergyPickup& pickup) { return Collect(turn, pickup); });
}

void GainEnergyIncome(Turn& turn) {
  GameState& state = turn.state;
  // This also stops the tile income below, not just the passive share.
  if (state.DisablePassiveIncome || state.IsTowerDefense) return;
  for (Player& player : state.Players) {
    if (player.IsEliminated) continue;
    player.Energy += passiveIncome;
    turn.Emit([&] { return EnergyIncomeEvent{.PlayerId = player.Id, .Amount = passiveIncome, .Source = "passive"}; });
    if (state.Map) PayTiles(turn, player);
  }
}

void UpdateTileEffects(GameState& state) {
  for (TileEffect& effect : state.TileEffects) --effect.RemainingTurns;
  // Zero still counts as active: an effect with 1 turn left drops to 0 and stays, and goes at the
  // next call with -1.
  std::erase_if(state.TileEffects, [](const TileEffect& effect) { return effect.RemainingTurns < 0; });
}

}  // namespace core
