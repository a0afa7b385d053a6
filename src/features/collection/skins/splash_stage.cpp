/*
 * Shows a skin's splash art and moves it sideways with a fade. Drag, SlideIn and SpringBack all
 * end in Place, which stores shift and alpha so that the next movement can begin from them.
 */
#include "features/collection/skins/splash_stage.h"

#include "content/device/art.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"
#include "ui/rig/animated_splash.h"

namespace features {

void CollectionSplash::Show(const content::SkinSO& skin) {
  // When no sprite is loaded, the previous picture stays.
  if (Ref<Sprite> art = content::Load(skin.splashArt)) SetSprite(splashArtImage, art);
  ui::AnimatedSplash::Refresh(splashArtImage);
  SetScale(splashArtPanel, skin.collectionSplashScale > 0 ? skin.collectionSplashScale : 1);
  _staged = skin.collectionSplashOffset;
  Place(_x, _alpha);
  for (Ref<Graphic> light : backLightSplash) SetColor(light, skin.collectionBackLight);
}

// A positive step starts at 240 on the right, other values at -240, both fully transparent.
void CollectionSplash::SlideIn(int step) { SlideHome(step > 0 ? SlideDistance : -SlideDistance, 0); }

void CollectionSplash::Drag(float dx) {
  _slide.Stop();
  dx = base::Clamp(dx, -DragLimit, DragLimit);
  Place(dx, 1 - std::abs(dx) / DragFade);
}

void CollectionSplash::SpringBack() { SlideHome(_x, _alpha); }

void CollectionSplash::SlideHome(float fromX, float fromAlpha) {
  // The start values are captured by copy because Place overwrites `_x` and `_alpha` at each step.
  _slide.Restart(*this, ui::RealTween(SlideDuration, [=, this](float t) {
    float way = ui::Ease::OutCubic(t);
    Place(base::Lerp(fromX, 0.0f, way), base::Lerp(fromAlpha, 1.0f, way));
  }));
}

void CollectionSplash::Place(float x, float alpha) {
  _x = x;
  _alpha = alpha;
  SetPosition(splashArtPanel, _staged + Vec2{x, 0});
  SetAlpha(splashArtPanel, alpha);
}

}  // namespace features
