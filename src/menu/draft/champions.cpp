/*
 * Looks champions up, gives their texts and portraits, and places splash art so that a chosen
 * point of the picture lands on a chosen point of the frame. Place and PlaceStanding differ in
 * that point, in height and in mirroring; both leave the arithmetic to Pin. A skin brings its own
 * focus and height, and defaults stand in without one.
 */
#include "menu/draft/champions.h"

#include "base/text.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/graphics/sprite.h"
#include "ui/loc/loc.h"

namespace menu {
namespace {

using content::SkinSO;

// A draftHeight of 1 or less counts as not set.
float HeightOf(const SkinSO* skin, float otherwise) {
  return skin && skin->draftHeight > 1 ? skin->draftHeight : otherwise;
}

void Pin(Ref<Picture> image, Ref<Sprite> sprite, Vec2 focus, Vec2 target, float height, bool isMirrored) {
  if (!image) return;
  image->sprite = sprite;
  image->SetEnabled(static_cast<bool>(sprite));
  image->keepsAspect = false;
  if (!sprite) return;
  float width = height * (sprite->size.y > 0 ? sprite->size.x / sprite->size.y : 1);
  // Mirroring turns the picture about its centre, so the focus changes sides: 0.3 becomes 0.7.
  float across = isMirrored ? 1 - focus.x : focus.x;
  engine::Transform& place = image->transform();
  place.SetAnchors({0, 1}, {0, 1});
  place.SetPivot({0.5f, 0.5f});
  place.SetSize({width, height});
  // The pivot is the centre, so the picture is moved by the way from focus to centre. With focus y
  // 0.25, height 1100 and target y 300, the centre lies 275 lower, at 575, written as -575 because
  // the engine's y points up.
  place.SetAnchoredPosition({target.x + (0.5f - across) * width, -(target.y + (0.5f - focus.y) * height)});
  place.SetLocalScale({isMirrored ? -1.0f : 1.0f, 1, 1});
}

}  // namespace

Champion FindChampion(base::Name pawnId) { return pawnId ? content::Get().pawns.GetPawnById(pawnId) : nullptr; }

std::string NameOf(Champion champion) {
  if (!champion) return "";
  return champion->displayName.empty() ? champion->pawnId.String() : champion->LocalizedName();
}

// Needs a champion, unlike NameOf and PortraitOf, which accept null.
std::string ClassOf(Champion champion) {
  std::string_view name = base::NameOf(champion->pawnClass);
  return ui::Loc::TOr("pawnclass." + base::Lower(name), name);
}

Ref<Sprite> PortraitOf(Champion champion) {
  return champion ? content::Load(champion->GetPortrait(core::EvolutionLevel::Bronze)) : nullptr;
}

void SplashFraming::Place(Ref<Picture> image, const SkinSO* skin, Ref<Sprite> sprite, bool redSide, Vec2 target,
                          float scale) {
  bool looksLeft = skin && skin->draftLooksLeft;
  // Blue must look right and red left, so art is mirrored just when its own direction is the wrong
  // one for its side.
  Pin(image, sprite, skin ? skin->draftFocus : DefaultFocus, target, HeightOf(skin, DefaultHeight) * scale,
      looksLeft != redSide);
}

void SplashFraming::PlaceStanding(Ref<Picture> image, const SkinSO* skin, Ref<Sprite> sprite, bool redSide, Vec2 feet,
                                  float figureHeight) {
  // Heights are given for a figure of 1000: the default 1180 at figureHeight 500 makes a picture
  // 590 high.
  Pin(image, sprite, skin ? skin->draftFocus : DefaultFeet, feet,
      HeightOf(skin, DefaultKingHeight) * figureHeight / 1000, redSide);
}

Ref<Sprite> SplashFraming::SplashOf(const SkinSO* skin) { return skin ? content::Load(skin->splashArt) : nullptr; }

}  // namespace menu
