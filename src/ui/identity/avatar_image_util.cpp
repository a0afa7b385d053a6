/*
 * Looks up an avatar's sprite and puts it on a picture, if wanted inside a round mask. ApplyRound
 * may be called again and again on one picture: once the mask is there, only the sprite changes.
 */
#include "ui/identity/avatar_image_util.h"

#include "content/catalogues.h"
#include "content/device/art.h"

namespace ui {

using namespace engine;

Ref<Sprite> AvatarImageUtil::SpriteOf(std::string_view avatarId) {
  return content::Load(content::Get().avatars.GetSpriteOrFallback(avatarId));
}

void AvatarImageUtil::Apply(Ref<Picture> image, std::string_view avatarId) {
  if (!image) return;
  image->sprite = SpriteOf(avatarId);
  image->color = {};
  // Without a sprite the picture is switched off rather than drawn empty.
  image->SetEnabled(static_cast<bool>(image->sprite));
}

void AvatarImageUtil::ApplyRound(Ref<Picture> image, std::string_view avatarId) {
  Apply(image, avatarId);
  if (image && image->sprite) EnsureCircleMask(image);
}

void AvatarImageUtil::EnsureCircleMask(Ref<Picture> image) {
  Object* parent = image ? image->object().Parent() : nullptr;
  // A parent that already clips, or is this mask, is enough; a second mask would only nest.
  if (!parent || parent->Name() == MaskName || parent->Get<Clip>()) return;
  Ref<Sprite> circle = content::Load(content::Get().avatars.circleMaskSprite);
  if (!circle) return;

  Object& mask = parent->AddChild(MaskName);
  mask.SetSiblingIndex(image->object().SiblingIndex());
  Picture& shape = mask.Add<Picture>();
  shape.sprite = circle;
  shape.isVisible = shape.isPointerTarget = false;
  mask.Add<Clip>().clip = ClipBy::Shape;
  // The mask takes over the picture's placement. This must be copied before the picture's own is
  // reset to fill the mask.
  Transform &from = image->transform(), &to = mask.transform();
  to.SetAnchors(from.AnchorMin(), from.AnchorMax());
  to.SetPivot(from.Pivot());
  to.SetAnchoredPosition(from.AnchoredPosition());
  to.SetSizeDelta(from.SizeDelta());
  to.SetLocalScale(from.LocalScale());

  image->object().SetParent(&mask);
  from.SetAnchors({0, 0}, {1, 1});
  from.SetOffsets({}, {});
  from.SetLocalScale(1);
}

}  // namespace ui
