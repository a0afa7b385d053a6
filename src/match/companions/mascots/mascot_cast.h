#pragma once
// The mascots of a match: which one stands on which side.

#include "match/companions/mascots/mascot_zones.h"
#include "match/companions/mascots/versus_mascots.h"

namespace match {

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
