/*
 * Fills the gaps of a received state from champion data, the loadout and the map of the scene, and
 * logs where client and server differ. The first three functions change the state in place, and
 * InitGameFromPending calls them after mirroring and before the state becomes current.
 * UseMapOfScene may also change the ground; the drift log only reads.
 */
#include "match/orchestration/online/received_state.h"

#include "base/log.h"
#include "base/text.h"
#include "match/board/ground/map_manager.h"
#include "match/board/pawns/champion.h"
#include "net/wardrobe/loadout_store.h"

namespace match {

using base::Format;

void RestorePawnSpells(GameState& state) {
  int restored = 0, failed = 0;
  for (Pawn& pawn : state.Pawns) {
    if (!pawn.Spells.empty()) continue;
    const content::PawnSO* champion = GetPawnSO(pawn);
    // The spells come from a fresh model of the same champion, of which nothing else is used. A
    // pawn without a known champion stays without spells and counts as failed: of 6 pawns with 4
    // complete and 1 unknown, the log tells 1 restored, 1 failed, 6 in total.
    if (champion) pawn.Spells = champion->ToPawnModel(pawn.PlayerId, pawn.Position).Spells;
    ++(champion ? restored : failed);
  }
  if (restored + failed > 0)
    base::LogInfo(Format("[RestorePawnSpells] Restored {0}, failed {1} (total pawns: {2})", restored, failed,
                         state.Pawns.size()));
}

void RestorePawnSkins(GameState& state, const MatchSession& match) {
  std::string localKing = match.ResolveLocalKingSkinId();
  for (Pawn& pawn : state.Pawns) {
    bool isLocal = pawn.PlayerId == match.localPlayerId;
    bool isOwned = isLocal && !match.isLiveSpectator;  // who is watched wears skins of his own
    // Kings get the skin of their side, also for spectators. The loadout is asked only for the
    // player's own champions. For others the text stays empty, and an empty one never overwrites
    // the skin that came with the pawn.
    std::string skin = pawn.IsKing ? (isLocal ? localKing : match.OpponentKingSkinId)
                       : isOwned   ? net::Loadout().GetChampionSkin(std::string(ChampionIdOf(pawn.Id)))
                                   : std::string();
    if (!skin.empty()) pawn.SkinId = skin;
  }
}

void UseMapOfScene(GameState& state, const MatchSession& match) {
  MapManager* ground = match.mapManager.Get();
  // Tiles can be compared only if the ground shows the very map that the state names.
  if (!ground || !ground->CurrentMap() || ground->CurrentMap()->mapId != state.MapId) return;
  if (!state.Map) state.Map = ground->CurrentMap()->ToMapDefinition();
  const std::vector<Position>& standing = state.Map->EnergySpawnLocations;
  std::vector<Position> shown = ground->GetEnergySpawnPositions();
  auto isShown = [&shown](Position tile) { return std::ranges::find(shown, tile) != shown.end(); };
  bool hasLostTiles = shown.size() < ground->CurrentMap()->energySpawnPositions.size();
  // Tiles can only be taken from the ground one by one, so one that is missing there needs the map
  // loaded afresh. Say the map has tiles A to D, the ground shows A, B, C and the state has A, B,
  // D: D is not shown, the map is loaded again with all four, and the loop below removes C.
  if (hasLostTiles && !std::ranges::all_of(standing, isShown)) ground->LoadMap(*ground->CurrentMap());
  for (Position tile : ground->GetEnergySpawnPositions())
    if (std::ranges::find(standing, tile) == standing.end()) ground->RemoveEnergySpawnPosition(tile);
}

void LogStateDrift(const GameState& local, const GameState& server) {
  int drifts = 0;
  auto tell = [&drifts](const std::string& line) {
    base::LogInfo("[StateDrift] " + line);
    ++drifts;
  };
  // Both states must be in the same frame, or mirrored positions would be told as drifts.
  for (const Pawn& there : server.Pawns) {
    const Pawn* here = local.FindPawn(there.Id);
    if (!here) {
      tell(Format("Server pawn {0} missing locally", there.Id));
      continue;
    }
    if (here->Position != there.Position)
      tell(Format("{0} pos local=({1},{2}) server=({3},{4})", there.Id, here->Position.X, here->Position.Y,
                  there.Position.X, there.Position.Y));
    if (here->IsAlive != there.IsAlive)
      tell(Format("{0} alive local={1} server={2}", there.Id, here->IsAlive, there.IsAlive));
    if (here->Level != there.Level)
      tell(Format("{0} level local={1} server={2}", there.Id, base::NameOf(here->Level), base::NameOf(there.Level)));
    // Only the number of effects is compared, not which ones they are.
    if (here->StatusEffects.size() != there.StatusEffects.size())
      tell(
          Format("{0} effects local={1} server={2}", there.Id, here->StatusEffects.size(), there.StatusEffects.size()));
  }
  for (const core::Player& there : server.Players)
    if (const core::Player* here = local.GetPlayer(there.Id); here && here->Energy != there.Energy)
      tell(Format("{0} energy local={1} server={2}", there.Id, here->Energy, there.Energy));
  if (drifts > 0) base::LogInfo(Format("[StateDrift] Total drifts corrected: {0}", drifts));
}

}  // namespace match
