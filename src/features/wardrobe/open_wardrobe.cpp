/*
 * Tries the wardrobe panel first, then a carousel in the current world, even an inactive one; with
 * neither, nothing happens.
 */
#include "features/wardrobe/open_wardrobe.h"

#include "features/wardrobe/cards/wardrobe_panel.h"
#include "features/wardrobe/carousel/cosmetic_carousel_popup.h"

namespace features {

void OpenWardrobe(CosmeticType type, const std::string& itemId) {
  if (WardrobePanel::TryOpen(type, itemId)) return;
  auto* older = engine::World::Current().Find<CosmeticCarouselPopup>(engine::Inactive::Include);
  if (older) older->ShowCards(type, itemId);
}

}  // namespace features
