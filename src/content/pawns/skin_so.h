#pragma once
// A skin as players collect it: the look, how rare it is, and how menus frame its splash art.

#include "content/cosmetics/cosmetic_rarity.h"
#include "content/pawns/pawn_skin.h"

namespace content {

struct SkinSO : PawnSkin {
  CosmeticRarity rarity = CosmeticRarity::Common;
  base::Color collectionBackLight{0.466f, 0.984f, 1, 0.5f};
  float collectionSplashScale = 1;
  base::Vec2 collectionSplashOffset;
  base::Vec2 draftFocus{0.5f, 0.25f};  // the point of the art that the draft frames, from its upper left corner
  float draftHeight = 1100;            // not above 1: unset
  bool draftLooksLeft = false;
  SkeletonId animatedSplash;
  MaterialId animatedSplashMaterial;
  SoundEntry animatedSplashSpecialSound;
  float animatedSplashFramePx = 2048;
  base::Vec2 animatedSplashOrigin{1024, 1024};
  FIELDS_AFTER(PawnSkin, SkinSO, rarity, collectionBackLight, collectionSplashScale, collectionSplashOffset, draftFocus,
               draftHeight, draftLooksLeft, animatedSplash, animatedSplashMaterial, animatedSplashSpecialSound,
               animatedSplashFramePx, animatedSplashOrigin)
};

}  // namespace content
