#include "match/companions/mascots/mascot_cast.h"

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "match/companions/setting.h"
#include "match/orchestration/game_manager.h"

namespace match {
namespace {

const content::RidozSO* ChosenBy(bool isLocal) {
  const GameManager& game = GameManager::Instance();
  return content::Get().ridoz.GetById(isLocal ? game.LocalRidozId : game.OpponentRidozId);
}

}  // namespace

Mascot* MascotCast::OfSender(Name playerId) const {
  Mascot* inVersus = versus.Of(playerId);
  return inVersus ? inVersus : Of(companions::IsWatchedPlayer(playerId));
}

void MascotCast::SpawnReraze() {
  GameManager& game = GameManager::Instance();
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
    if (!mascot || mascot->object().Parent() == zones.Anchor(isLocal)) continue;
    mascot->object().SetParent(zones.Anchor(isLocal));
    Seat(isLocal, ChosenBy(isLocal));
  }
  zones.PositionRidozZones(&map);
}

void MascotCast::Spawn(bool isLocal, const content::RidozSO* asset) {
  Ref<Mascot>& mascot = isLocal ? _local : _opponent;
  engine::Destroy(mascot);
  mascot = Mascot::Spawn(asset, zones.Anchor(isLocal), isLocal);
  if (!mascot) return;
  if (isLocal) mascot->FitBoxCollider(*asset);
  Seat(isLocal, asset);
}

void MascotCast::Seat(bool isLocal, const content::RidozSO* asset) const {
  Mascot& mascot = *Of(isLocal);
  if (asset) {
    companions::PlaceFor(isLocal, *asset, mascot.object());
    zones.ApplyPortalColor(isLocal, *asset);
  }
  mascot.SetSortingOrder(zones.MascotSortingOrder(isLocal));
  mascot.KeepEmoteReadable();
}

}  // namespace match
