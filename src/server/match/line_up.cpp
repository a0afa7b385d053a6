/*
 * Builds the state a duel starts from. Board and turn length come from the rules and the map they
 * name, and a missing map throws. Then each side in turn gets a player entry, a king and its
 * champions. Passive spell effects are added last, when the pawns they may concern are all in
 * place.
 */
#include "server/match/line_up.h"

#include "content/catalogues.h"
#include "core/rules/turn_resolver.h"
#include "server/data.h"

namespace server {
namespace {

void Place(core::GameState& state, const content::MapData& map, int team, const Side& side) {
  const content::PawnDatabase& pawns = content::Get().pawns;
  state.Pawns.push_back(pawns.CreateKing(side.playerId, map.GetKingSpawnPosition(team), side.player.kingSkinId));
  auto tiles = map.GetPawnSpawnPositions(team);
  // Champion i stands on spawn tile i. An id that the database does not know is skipped and leaves
  // its tile empty; a known champion beyond the last tile makes at() throw.
  for (std::size_t i = 0; i < side.champions.size(); ++i)
    if (const content::PawnSO* champion = pawns.GetPawnById(side.champions[i]))
      state.Pawns.push_back(champion->ToPawnModel(side.playerId, tiles.at(i), side.player.SkinOf(side.champions[i])));
}

}  // namespace

core::GameState LineUp(const Rules& rules, const std::vector<Side>& sides) {
  const content::MapData* map = content::Get().FindMap(rules.duelMap);
  if (!map) throw std::runtime_error("there is no map " + rules.duelMap);
  core::GameState state{.Phase = core::GamePhase::Preparation,
                        .BoardWidth = map->width,
                        .BoardHeight = map->height,
                        .MapId = map->mapId,
                        .Map = map->ToMapDefinition(),
                        .TurnDurationSeconds = rules.turnSeconds};
  for (int i = 0; i < static_cast<int>(sides.size()); ++i) {
    const Side& side = sides[static_cast<std::size_t>(i)];
    state.Players.push_back(
        {.Id = side.playerId, .Name = side.player.username, .Energy = rules.startEnergy, .TeamId = i, .SlotIndex = i});
    Place(state, *map, i, side);
  }
  core::TurnResolver::EnsurePassiveSpellEffects(state);
  return state;
}

}  // namespace server
