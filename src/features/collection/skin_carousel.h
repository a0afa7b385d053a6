#pragma once
// The skins of one champion, and the splash art of the focused one.

#include "content/pawns/pawn_so.h"
#include "features/common.h"
#include "ui/identity/rarity_badge.h"

namespace features {

struct CollectionSkinPortrait : Component {
  Ref<Button> button;
  Ref<Picture> portrait;
  Ref<Object> border, isLocked, freeRotation;  // the border marks the skin that is worn in matches
  Ref<Text> freeLabel;
  FIELDS(CollectionSkinPortrait, button, portrait, border, isLocked, freeRotation, freeLabel)
};

// They stand in a row, the focused one in the middle with its name below.
class SkinCarousel : public Component {
 public:
  Ref<Object> skinCarouselContent, focusedLock, skinNameLockIcon, rarityRow;
  Ref<CollectionSkinPortrait> skinPortraitTemplate;
  Ref<Button> prevSkinButton, nextSkinButton;
  Ref<Text> skinNameText, skinCountText;
  Ref<ui::RarityBadge> rarityBadge;
  float skinSpacing = 150, skinPortraitY = 15, skinCarouselDuration = 0.25f;
  FIELDS(SkinCarousel, skinCarouselContent, focusedLock, skinNameLockIcon, rarityRow, skinPortraitTemplate,
         prevSkinButton, nextSkinButton, skinNameText, skinCountText, rarityBadge, skinSpacing, skinPortraitY,
         skinCarouselDuration)

  base::Event<> focused;  // by the player

  void Build(const content::PawnSO& champion, base::Name skinId);  // the first skin for an id that it does not have
  void RefreshStates();
  const content::SkinSO* SelectedSkin() const;

  void Focus(int index);
  void NextSkin() { Focus(_index + 1); }
  void PrevSkin() { Focus(_index - 1); }
  OPERATIONS(SkinCarousel, NextSkin, PrevSkin)

 private:
  int Count() const { return _champion ? static_cast<int>(_champion->skinAssets.size()) : 0; }
  bool IsBaseSkin(const content::SkinSO& skin) const;
  void AddPortrait(const content::SkinSO& skin);
  void ShowName(const content::SkinSO& skin);
  void Place(float middle);

  const content::PawnSO* _champion = nullptr;
  std::vector<Ref<CollectionSkinPortrait>> _portraits;
  int _index = 0;
  float _middle = 0;  // between two indices while it slides
  engine::SequenceHandle _slide;
};

// The focused skin's splash art before its light. It follows a finger, and slides in when the champion changes.
class CollectionSplash : public Component {
 public:
  static constexpr float SlideDistance = 240, SlideDuration = 0.34f, DragLimit = 420, DragFade = 700;

  Ref<Group> splashArtPanel;
  Ref<Picture> splashArtImage;
  std::vector<Ref<Graphic>> backLightSplash;
  FIELDS(CollectionSplash, splashArtPanel, splashArtImage, backLightSplash)

  void Show(const content::SkinSO& skin);
  void SlideIn(int step);  // from the right for the next champion
  void Drag(float dx);     // all the way since the drag began
  void SpringBack();

  void Disabled() override { Place(0, 1); }

 private:
  void SlideHome(float fromX, float fromAlpha);
  void Place(float x, float alpha);

  Vec2 _staged;
  float _x = 0, _alpha = 1;
  engine::SequenceHandle _slide;
};

}  // namespace features
