#pragma once
// Where the two mascots of a match stand. A mascot hangs under an anchor; the anchor's parent is its zone, which holds
// the portal and is shown, hidden and moved as a whole.

#include "content/cosmetics/ridoz.h"
#include "content/maps/map_data.h"
#include "match/common.h"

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

}  // namespace match
