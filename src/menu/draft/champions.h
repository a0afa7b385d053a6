#pragma once
// How the draft names, shows and frames a champion.

#include "content/pawns/pawn_so.h"
#include "menu/common.h"

namespace menu {

using Champion = const content::PawnSO*;

Champion FindChampion(base::Name pawnId);
std::string NameOf(Champion champion);   // its id, if it has no name
std::string ClassOf(Champion champion);
Ref<Sprite> PortraitOf(Champion champion);

// Places splash art in its frame. Points are counted from the upper left corner of the picture's parent, y downwards.
struct SplashFraming {
  static constexpr Vec2 DefaultFocus{0.5f, 0.25f}, DefaultFeet{0.5f, 0.94f};
  static constexpr float DefaultHeight = 1100, DefaultKingHeight = 1180;

  // The figure's face lands on the target, and looks to the middle of the screen.
  static void Place(Ref<Picture> image, const content::SkinSO* skin, Ref<Sprite> sprite, bool redSide, Vec2 target,
                    float scale);
  static void PlaceStanding(Ref<Picture> image, const content::SkinSO* skin, Ref<Sprite> sprite, bool redSide,
                            Vec2 feet, float figureHeight);

  static const content::SkinSO* BaseSkin(const content::PawnSO* pawn) { return pawn ? pawn->DefaultSkin() : nullptr; }
  static Ref<Sprite> SplashOf(const content::SkinSO* skin);
};

}  // namespace menu
