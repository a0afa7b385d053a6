/*
 * Puts the mascots of both sides on the map. MascotZones picks an anchor for each side, from the
 * record of the map's environment or else from the authored ones, and works on the zone above it.
 * MascotCast spawns a mascot under that anchor and then seats it, which sets its place, portal
 * colour, sorting order and the direction of its bubble. Anchors should therefore be resolved
 * before spawning; MoveTo does it in the order resolve, rehang, seat, position.
 */
#include "match/companions/mascots/mascot_cast.h"

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "match/companions/setting.h"
#include "match/orchestration/game_manager.h"

namespace match {
namespace {

using engine::SkeletonGraphic;

const content::RidozSO* ChosenBy(bool isLocal) {
  const GameManager& game = GameManager::Instance();
  return content::Get().ridoz.GetById(isLocal ? game.LocalRidozId : game.OpponentRidozId);
}

Object* ZoneOf(Ref<Object> anchor) { return anchor ? anchor->Parent() : nullptr; }

}  // namespace

// --- where they stand -------------------------------------------------------------------------------------------

const EnvironmentRidozZone* MascotZones::RecordFor(const content::MapData* map) const {
  // Without a map the search is for None, which is also what a record holds until it is given an
  // environment. The first match wins.
  content::MapEnvironment environment = map ? map->environment : content::MapEnvironment::None;
  for (const auto& record : _authored.environmentZones)
    if (record && record->environment == environment) return record.Get();
  return nullptr;
}

void MascotZones::ResolveAnchorsOnly(const content::MapData* map) {
  const EnvironmentRidozZone* record = RecordFor(map);
  // Each side falls back by itself: a record with a local anchor only leaves the opponent at the
  // authored one.
  _local = record && record->localAnchor ? record->localAnchor : _authored.localRidozAnchor;
  _opponent = record && record->opponentAnchor ? record->opponentAnchor : _authored.opponentRidozAnchor;
}

void MascotZones::ResolveActiveAnchors(const content::MapData* map) {
  ResolveAnchorsOnly(map);
  const EnvironmentRidozZone* chosen = RecordFor(map);
  for (const auto& record : _authored.environmentZones) {
    if (!record) continue;
    // Compared by environment and not by record, so a second record for the same environment stays
    // shown too, though only the first one gives the anchors.
    bool isShown = chosen && record->environment == chosen->environment;
    engine::SetActive(ZoneOf(record->localAnchor), isShown);
    engine::SetActive(ZoneOf(record->opponentAnchor), isShown);
  }
  if (_local != _authored.localRidozAnchor) engine::SetActive(ZoneOf(_authored.localRidozAnchor), false);
  if (_opponent != _authored.opponentRidozAnchor) engine::SetActive(ZoneOf(_authored.opponentRidozAnchor), false);
  // This has to come last: zones can be shared between records, and the steps above may just have
  // hidden one that is in use.
  engine::SetActive(Zone(true), true);
  engine::SetActive(Zone(false), true);
}

void MascotZones::PositionRidozZones(const content::MapData* map) const {
  if (!map) return;
  companions::MoveOnMap(Zone(true), map->localRidozZonePosition);
  companions::MoveOnMap(Zone(false), map->opponentRidozZonePosition);
  base::LogInfo(base::Format("[RidozManager] Ridoz zones positioned from '{0}' — Local: {1}, Opponent: {2}",
                             map->displayName, companions::PlaceText(Zone(true)), companions::PlaceText(Zone(false))));
}

Object* MascotZones::Anchor(bool isLocal) const {
  Ref<Object> active = isLocal ? _local : _opponent;
  // As long as nothing has been resolved, the authored anchor stands in.
  return (active ? active : isLocal ? _authored.localRidozAnchor : _authored.opponentRidozAnchor).Get();
}

Object* MascotZones::Zone(bool isLocal) const { return ZoneOf(Anchor(isLocal)); }

int MascotZones::MascotSortingOrder(bool isLocal) const {
  constexpr int abovePortal = 20;
  const Object* zone = Zone(isLocal);
  const SkeletonGraphic* portal = zone ? zone->InChildren<SkeletonGraphic>() : nullptr;
  // The skeleton found below the zone may be the mascot itself. Its own order must not count, or
  // each seating would add to the last one: 20, 40, 60. A portal at order 5 gives 25, and no
  // portal gives 20.
  bool isMascot = portal && portal->object().IsInside(*Anchor(isLocal));
  return (portal && !isMascot ? portal->sortingOrder : 0) + abovePortal;
}

void MascotZones::ApplyPortalColor(bool isLocal, const content::RidozSO& asset) const {
  static constexpr std::pair<std::string_view, std::string_view> vortices[] = {
      {"BackVortex", "spell_{0}_fxvortex_front"},
      {"DownVortex", "spell_{0}_fxvortex_back"},
      {"DownVortexIdle", "idle_{0}_fxvortex_down"}};
  const Object* zone = Zone(isLocal);
  for (auto [name, animation] : vortices)
    if (const Object* vortex = zone ? zone->Find(name) : nullptr)
      engine::Play(vortex->Get<SkeletonGraphic>(), base::Format(animation, asset.PortalColorName()), true);
}

// --- who stands there -------------------------------------------------------------------------------------------

Mascot* MascotCast::OfSender(Name playerId) const {
  // The versus mascots come first. A sender without one there is put on one of the two sides, by
  // whether he is the player being watched.
  Mascot* inVersus = versus.Of(playerId);
  return inVersus ? inVersus : Of(companions::IsWatchedPlayer(playerId));
}

void MascotCast::SpawnReraze() {
  GameManager& game = GameManager::Instance();
  // The default is written back into the game manager, so that ChosenBy finds it here and in a
  // later MoveTo. An id that is already set is not touched.
  if (const content::RidozSO* first = content::Get().ridoz.Default())
    for (std::string* id : {&game.LocalRidozId, &game.OpponentRidozId})
      if (id->empty()) *id = first->ridozId.String();
  base::LogInfo(base::Format("[RidozManager.SpawnReraze] SPAWNING — LocalRidozId='{0}', OpponentRidozId='{1}'",
                             game.LocalRidozId, game.OpponentRidozId));
  for (bool isLocal : {true, false}) Spawn(isLocal, ChosenBy(isLocal));
}

void MascotCast::SwapLocalRidoz(Name ridozId) {
  Spawn(true, content::Get().ridoz.GetById(ridozId));
  if (_local) base::LogInfo(base::Format("[RidozManager] Swapped local ridoz to '{0}'", ridozId));
}

void MascotCast::MoveTo(const content::MapData& map) {
  zones.ResolveActiveAnchors(&map);
  for (bool isLocal : {true, false}) {
    Mascot* mascot = Of(isLocal);
    // Between two maps that use the same anchor the mascot stays seated as it is; only its zone is
    // moved below.
    if (!mascot || mascot->object().Parent() == zones.Anchor(isLocal)) continue;
    mascot->object().SetParent(zones.Anchor(isLocal));
    Seat(isLocal, ChosenBy(isLocal));
  }
  zones.PositionRidozZones(&map);
}

void MascotCast::Spawn(bool isLocal, const content::RidozSO* asset) {
  Ref<Mascot>& mascot = isLocal ? _local : _opponent;
  // The old mascot goes even if no new one can be made; the side is then empty and Of returns
  // null.
  engine::Destroy(mascot);
  mascot = Mascot::Spawn(asset, zones.Anchor(isLocal), isLocal);
  if (!mascot) return;
  if (isLocal) mascot->FitBoxCollider(*asset);
  Seat(isLocal, asset);
}

void MascotCast::Seat(bool isLocal, const content::RidozSO* asset) const {
  // Callers must make sure that the side has a mascot, as it is dereferenced unchecked. The asset
  // may be null: place and portal colour then stay as they are.
  Mascot& mascot = *Of(isLocal);
  if (asset) {
    companions::PlaceFor(isLocal, *asset, mascot.object());
    zones.ApplyPortalColor(isLocal, *asset);
  }
  mascot.SetSortingOrder(zones.MascotSortingOrder(isLocal));
  // Comes after the placing, because it reads the world transform, which a new parent or place can
  // change.
  mascot.KeepEmoteReadable();
}

}  // namespace match
