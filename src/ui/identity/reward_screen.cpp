/*
 * Finds the art and the name of a chest, each with fallbacks.
 */
#include "ui/identity/reward_screen.h"

#include "ui/loc/loc.h"

namespace ui {

std::string ChestName(std::string_view chestId, const ChestArt* art) {
  std::string_view authored = art ? std::string_view(art->displayName) : "";
  // The fallback for a missing translation is the art's displayName, then the bare id.
  if (!chestId.empty()) return Loc::TOr("chest.name." + std::string(chestId), authored.empty() ? chestId : authored);
  return authored.empty() ? Loc::TOr("chest.name.generic", "Coffre") : std::string(authored);
}

const ChestArt* RewardScreenSO::ArtFor(std::string_view chestId) const {
  auto found = std::ranges::find(chests, chestId, &ChestArt::chestId);
  // The entry with an empty id stands in. The result points into chests, so it holds only while
  // that list is unchanged.
  if (found == chests.end()) found = std::ranges::find(chests, "", &ChestArt::chestId);
  return found == chests.end() ? nullptr : &*found;
}

}  // namespace ui
