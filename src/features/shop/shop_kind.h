/*
 * Tells apart the kinds of item that the shop deals in.
 */
#pragma once

namespace features {

enum class ShopKind { KingSkin, Ridoz, Boat, Emote, Champion, ChampionSkin };

}  // namespace features
