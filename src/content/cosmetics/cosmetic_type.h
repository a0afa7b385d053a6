#pragma once

namespace content {

// What the wardrobe holds, in its order.
enum class CosmeticType { KingSkin, Ridoz, Boat, Emote };

}  // namespace content
