/*
 * Chooses a boat's animation names by side and finds boats by id, falling back to the first.
 */
#include "content/cosmetics/boats.h"

#include "content/loc_keys.h"
#include "content/services.h"

namespace content {

std::string BoatSO::LocalizedName() const { return Localized(LocKeys::BoatName(boatId.Text()), displayName); }

std::string BoatSO::Animation(bool isLocal, std::string_view ending) const {
  if (!UsesDirectionNaming()) return {};
  return (isLocal ? localDirection : opponentDirection) + std::string(ending);
}

std::string BoatSO::IdleAnimation(bool isLocal) const {
  if (UsesDirectionNaming()) return Animation(isLocal, "_idle");
  // Without inversion the local boat plays "idle_north" and the opponent's "idle_south"; the flag
  // swaps them.
  return invertDirection == isLocal ? "idle_south" : "idle_north";
}

std::string BoatSO::IdleVariant(std::string_view idleAnimation, std::string_view suffix) {
  if (!idleAnimation.ends_with("_idle")) return {};
  // Cutting four characters removes "idle" but keeps the underscore for the suffix to follow.
  return std::string(idleAnimation.substr(0, idleAnimation.size() - 4)) + std::string(suffix);
}

const BoatSO* BoatDatabase::GetById(base::Name id) const {
  const BoatSO* boat = _lookup.Find(id, allBoats, &BoatSO::boatId);
  return boat ? boat : Default();
}

}  // namespace content
