/*
 * Moves the seats along with a slot of the boat's skeleton as long as a king sits in one of them.
 */
#include "match/companions/boats/boat_king_anchors.h"

namespace match {

void BoatKingAnchors::Late() {
  auto isTaken = [](Ref<Object> seat) { return seat && seat->ChildCount() > 0; };
  if (!isTaken(kingParentLocal) && !isTaken(kingParentOpponent)) return;
  auto* boat = object().InParents<engine::SkeletonGraphic>();
  if (auto place = boat ? boat->PlaceOf(rocksWith) : std::nullopt) transform().SetPosition(place->position);
}

}  // namespace match
