/*
 * Turns a chest id into its look: the reward screen gives the art, the art gives the tier, and the
 * tier picks a fixed row of colours and counts.
 */
#include "features/shop/chests/chest_look.h"

#include "ui/loc/loc.h"

namespace features {

using ui::ChestTier, ui::Loc;

const ChestFx& FxFor(ChestTier tier) {
  // Rows follow the numeric order of ChestTier and columns the order of the fields in ChestFx, so
  // a change to either must be made here too.
  static constexpr ChestFx profiles[] = {
      {{0.66f, 0.71f, 0.85f}, {0.89f, 0.90f, 0.92f}, 10, 0, 0, 0.60f, 150, 1.00f, 0, 8, 0, false},
      {{1.00f, 0.70f, 0.42f}, {1.00f, 0.91f, 0.78f}, 18, 1, 0, 0.75f, 190, 1.05f, 1, 12, 0, true},
      {{0.37f, 0.89f, 1.00f}, {0.84f, 0.97f, 1.00f}, 26, 2, 0, 0.85f, 230, 1.10f, 2, 16, 6, true},
      {{0.94f, 0.81f, 0.48f}, {1.00f, 0.95f, 0.77f}, 44, 3, 28, 1.00f, 280, 1.20f, 3, 22, 8, true},
  };
  auto index = static_cast<std::size_t>(tier);
  return profiles[index < std::size(profiles) ? index : 0];
}

ChestLook ChestLook::Of(std::string_view chestId) {
  Ref<ui::RewardScreenSO> screen = ui::RewardScreenSO::Load();
  const ui::ChestArt* art = screen ? screen->ArtFor(chestId) : nullptr;
  // fx is left out on purpose of the list: its default calls FxFor with the tier just set, which
  // works because tier is declared before it.
  return {std::string(chestId), art, art ? art->tier : ChestTier::Commun};
}

std::string ChestLook::TierLabel() const {
  switch (tier) {
    case ChestTier::Rare: return Loc::TOr("chest.tier.rare", "RARE");
    case ChestTier::Epique: return Loc::TOr("chest.tier.epic", "ÉPIQUE");
    case ChestTier::Pack: return Loc::TOr("chest.tier.pack", "PACK");
    default: return Loc::TOr("chest.tier.common", "COMMUN");
  }
}

}  // namespace features
