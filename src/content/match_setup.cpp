/*
 * Builds the opening state of a match from a map and its teams. SetUpMatch goes through the teams
 * in order, and for each adds a player and then, through AddTeam, a king followed by the
 * champions. A team's index picks its start tiles on the map, also when two players share a side.
 */
#include "content/match_setup.h"

#include "base/log.h"
#include "content/catalogues.h"
#include "core/rules/turn_resolver.h"

namespace content {
namespace {

void AddTeam(core::GameState& state, const MapData& map, int index, const TeamSetup& team, PawnIds ids) {
  const PawnDatabase& pawns = Get().pawns;
  state.Pawns.push_back(pawns.CreateKing(team.playerId, map.GetKingSpawnPosition(index), team.kingSkinId));
  auto tiles = map.GetPawnSpawnPositions(index);
  std::size_t placed = 0;
  for (std::size_t i = 0; i < team.champions.size(); ++i) {
    const auto& [pawnId, skinId] = team.champions[i];
    const PawnSO* champion = pawns.GetPawnById(pawnId);
    if (!champion) {
      base::LogWarning("Pawn '" + pawnId.String() + "' not found in database.");
      continue;
    }
    // `placed` counts the champions that were found, so an unknown one leaves no tile unused.
    // Those beyond the map's tiles get a default position.
    core::Position tile = placed < tiles.size() ? tiles[placed] : core::Position();
    core::Pawn& pawn = state.Pawns.emplace_back(champion->ToPawnModel(team.playerId, tile, skinId));
    // Numbered by place in the team's list, not by tile: if the second of three is unknown, the
    // third stands on the second tile but ends in "_2".
    if (ids == PawnIds::Numbered) pawn.Id = pawn.Id.String() + "_" + std::to_string(i);
    ++placed;
  }
}

}  // namespace

core::GameState SetUpMatch(const MapData& map, std::span<const TeamSetup> teams, int energy, PawnIds ids,
                           core::GameMode mode) {
  core::GameState state{.Phase = core::GamePhase::Preparation,
                        .BoardWidth = map.width,
                        .BoardHeight = map.height,
                        .MapId = map.mapId,
                        .Map = map.ToMapDefinition(),
                        .Mode = mode};
  for (int i = 0; i < static_cast<int>(teams.size()); ++i) {
    const TeamSetup& team = teams[static_cast<std::size_t>(i)];
    // In 2v2 neighbours are allies: slots 0 and 1 form team 0, slots 2 and 3 team 1.
    int teamId = mode == core::GameMode::Teams2v2 ? i / 2 : i;
    state.Players.push_back(
        {.Id = team.playerId, .Name = team.playerName, .Energy = energy, .TeamId = teamId, .SlotIndex = i});
    AddTeam(state, map, i, team, ids);
  }
  // Comes last, when the pawns of every team are in the state.
  core::TurnResolver::EnsurePassiveSpellEffects(state);
  return state;
}

}  // namespace content
