/*
 * Lays out a champion's skins as a sliding row and moves the splash art of one skin. Build makes
 * the portraits, Focus changes `_index`, refreshes the marks and starts a slide, and Place puts
 * the row around `_middle`. The portraits share their indices with the champion's skin list. In
 * the splash, drags and slides alike go through its own Place, which remembers the current shift
 * and alpha.
 */
#include "features/collection/skin_carousel.h"

#include "content/device/art.h"
#include "core/rules/cosmetic_defaults.h"
#include "features/owned/holdings.h"
#include "features/parts.h"
#include "ui/identity/rarity_icon.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"
#include "ui/rig/animated_splash.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using content::SkinSO;

const SkinSO* SkinCarousel::SelectedSkin() const {
  // Before the first Build, or for a champion without skins, Count is 0 and the result is null.
  return _index < Count() ? &_champion->skinAssets[static_cast<std::size_t>(_index)] : nullptr;
}

bool SkinCarousel::IsBaseSkin(const SkinSO& skin) const {
  return &skin == _champion->DefaultSkin() || core::CosmeticDefaults::IsDefaultSkin(skin.skinId.Text());
}

void SkinCarousel::Build(const content::PawnSO& champion, base::Name skinId) {
  DestroyAll(_portraits);
  // The carousel keeps a bare pointer, so the champion must outlive its use here.
  _champion = &champion;
  // Subtracting the pointers gives an index only while both point into skinAssets and the default
  // skin comes first there.
  _index = static_cast<int>(champion.GetSkin(skinId) - champion.DefaultSkin());
  for (const SkinSO& skin : champion.skinAssets) AddPortrait(skin);
  // A slide still running from the previous champion would move the new row away from its place.
  _slide.Stop();
  Place(static_cast<float>(_index));
  RefreshStates();
}

void SkinCarousel::AddPortrait(const SkinSO& skin) {
  CollectionSkinPortrait* made = ShowCopy(skinPortraitTemplate, skinCarouselContent, skin.skinId.Text());
  if (!made) return;
  SetSprite(made->portrait, content::Load(skin.GetPortrait(core::EvolutionLevel::Bronze)));
  SetText(made->freeLabel, Holdings::FreeBadge(*_champion));
  ui::RarityIcon::AttachCorner(made, IsBaseSkin(skin) ? std::nullopt : std::optional(skin.rarity), 20);
  // The size is read before push_back, so the first portrait focuses 0, the second 1.
  WhenClicked(made->button, *made, [this, index = static_cast<int>(_portraits.size())] { Focus(index); });
  _portraits.push_back(made);
}

void SkinCarousel::RefreshStates() {
  const SkinSO* selected = SelectedSkin();
  if (!selected) return;
  for (std::size_t i = 0; i < _portraits.size(); ++i) {
    const SkinSO& skin = _champion->skinAssets[i];
    // The focused skin carries no lock of its own in the row; focusedLock shows it instead.
    SetActive(_portraits[i]->isLocked, &skin != selected && !Holdings::CanWear(*_champion, skin));
    SetActive(_portraits[i]->freeRotation, i == 0 && Holdings::IsInFreeRotation(*_champion));
    SetActive(_portraits[i]->border, &skin == Holdings::WornSkin(*_champion));
  }
  bool isLocked = !Holdings::CanWear(*_champion, *selected);
  SetActive(focusedLock, isLocked);
  SetActive(skinNameLockIcon, isLocked);
  ShowName(*selected);
}

void SkinCarousel::ShowName(const SkinSO& skin) {
  SetText(skinNameText, _champion->GetLocalizedSkinName(&skin));
  SetText(skinCountText, ui::Loc::TOr("collection.skin_count", "SKIN {0} / {1}", _index + 1, Count()));
  for (Part ofSeveral : {Part(skinCountText), Part(prevSkinButton), Part(nextSkinButton)})
    SetActive(ofSeveral, Count() > 1);
  SetActive(rarityRow, !IsBaseSkin(skin));
  if (rarityBadge) rarityBadge->Set(skin.rarity, content::CosmeticRarityInfo::SkinName(skin.rarity));
}

void SkinCarousel::Focus(int index) {
  if (Count() == 0) return;
  index = base::Clamp(index, 0, Count() - 1);
  // The exchange returns the old index, so pressing next on the last skin makes no sound. The
  // slide and the event still follow.
  if (std::exchange(_index, index) != index) ui::UiSfx::Replace(&ui::Sounds::collectionSkinChange);
  RefreshStates();
  // Starting from `_middle` rather than the old index lets a new slide take over from an
  // unfinished one without a jump.
  _slide.Restart(*this, ui::RealTween(skinCarouselDuration, [this, from = _middle](float t) {
    Place(base::Lerp(from, static_cast<float>(_index), base::Smoothstep(t)));
  }));
  focused.Raise();
}

void SkinCarousel::Place(float middle) {
  _middle = middle;
  // With a spacing of 150 and a middle of 1, portraits 0, 1 and 2 stand at -150, 0 and 150.
  for (std::size_t i = 0; i < _portraits.size(); ++i)
    SetPosition(_portraits[i], {skinSpacing * (static_cast<float>(i) - middle), skinPortraitY});
}

// --- the splash art ---

void CollectionSplash::Show(const content::SkinSO& skin) {
  if (Ref<Sprite> art = content::Load(skin.splashArt)) SetSprite(splashArtImage, art);
  ui::AnimatedSplash::Refresh(splashArtImage);
  SetScale(splashArtPanel, skin.collectionSplashScale > 0 ? skin.collectionSplashScale : 1);
  // The skin's offset is kept apart from the shift, so a change of skin during a slide does not
  // interrupt it.
  _staged = skin.collectionSplashOffset;
  Place(_x, _alpha);
  for (Ref<Graphic> light : backLightSplash) SetColor(light, skin.collectionBackLight);
}

void CollectionSplash::SlideIn(int step) { SlideHome(step > 0 ? SlideDistance : -SlideDistance, 0); }

void CollectionSplash::Drag(float dx) {
  // A running slide would otherwise pull the art away from the finger.
  _slide.Stop();
  dx = base::Clamp(dx, -DragLimit, DragLimit);
  // At the limit of 420 the alpha is 1 - 420 / 700 = 0.4, so a drag does not hide the art
  // completely.
  Place(dx, 1 - std::abs(dx) / DragFade);
}

void CollectionSplash::SpringBack() { SlideHome(_x, _alpha); }

void CollectionSplash::SlideHome(float fromX, float fromAlpha) {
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
