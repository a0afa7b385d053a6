/*
 * Dresses the page in the king's skin, taking the colour of both glows and the splash art from it,
 * with a fixed orange light and no picture where the king or skin isn't found.
 */
#include "features/profile/overview/profile_king.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "ui/rig/animated_splash.h"

namespace features {

void ProfileKing::ApplyKingSkin(std::string_view skinId) {
  const content::PawnSO* king = content::Get().pawns.kingPawn;
  const content::SkinSO* skin = king ? king->GetSkin(skinId) : nullptr;
  Color light = skin ? skin->collectionBackLight : Color{1, 0.45f, 0.2f};
  SetColor(glowMain, light.WithAlpha(glowAlpha));
  // The second glow is a darker shade of the same light, with red kept strongest.
  SetColor(glowSecond, {0.6f * light.r, 0.35f * light.g, 0.45f * light.b, glowSecondAlpha});

  Ref<Sprite> art = skin ? content::Load(skin->splashArt) : nullptr;
  // The front splash stands in where the main art can't be loaded.
  if (!art && skin) art = content::Load(skin->frontSplash);
  SetSprite(kingSplash, art);
  SetActive(kingSplash, static_cast<bool>(art));
  ui::AnimatedSplash::Refresh(kingSplash);
}

}  // namespace features
