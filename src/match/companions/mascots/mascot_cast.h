#pragma once
// The mascots of a match: which one stands on which side, and where. A mascot hangs under an anchor; the anchor's
// parent is its zone, which holds the portal and is shown, hidden and moved as a whole.

#include "content/cosmetics/ridoz.h"
#include "content/maps/map_data.h"
#include "match/companions/mascots/versus_mascots.h"

namespace match {

// Other anchors for the maps of one environment.
struct EnvironmentRidozZone : Component {
  content::MapEnvironment environment = content::MapEnvironment::None;
  Ref<Object> localAnchor, opponentAnchor;
  FIELDS(EnvironmentRidozZone, environment, (localAnchor, engine::MayMiss), (opponentAnchor, engine::MayMiss))
};

struct MascotAnchors {
  Ref<Object> localRidozAnchor, opponentRidozAnchor;  // where no environment has its own
  std::vector<Ref<EnvironmentRidozZone>> environmentZones;
};

class MascotZones {
 public:
  explicit MascotZones(const MascotAnchors& authored) : _authored(authored) {}

  bool IsResolved() const { return _local || _opponent; }
  void ResolveAnchorsOnly(const content::MapData* map);
  void ResolveActiveAnchors(const content::MapData* map);  // and shows their zones alone
  void PositionRidozZones(const content::MapData* map) const;

  Object* Anchor(bool isLocal) const;
  Object* Zone(bool isLocal) const;
  int MascotSortingOrder(bool isLocal) const;
  void ApplyPortalColor(bool isLocal, const content::RidozSO& asset) const;

 private:
  const EnvironmentRidozZone* RecordFor(const content::MapData* map) const;

  const MascotAnchors& _authored;
  Ref<Object> _local, _opponent;
};

class MascotCast {
 public:
  explicit MascotCast(const MascotAnchors& anchors) : zones(anchors) {}

  MascotZones zones;
  VersusMascots versus;

  Mascot* Of(bool isLocal) const { return (isLocal ? _local : _opponent).Get(); }
  Mascot* OfSender(Name playerId) const;  // where what comes over the emote channel is shown

  void SpawnReraze();  // as the match names them, in place of those that are there
  void SwapLocalRidoz(Name ridozId);
  void MoveTo(const content::MapData& map);

 private:
  void Spawn(bool isLocal, const content::RidozSO* asset);
  void Seat(bool isLocal, const content::RidozSO* asset) const;

  Ref<Mascot> _local, _opponent;
};

}  // namespace match
