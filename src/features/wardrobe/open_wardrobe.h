#pragma once

#include <string>

#include "content/cosmetics/cosmetic_type.h"

namespace features {

// At one kind of things, and at one of them. A game without a wardrobe shows the older carousel.
void OpenWardrobe(content::CosmeticType type, const std::string& itemId = {});

}  // namespace features
