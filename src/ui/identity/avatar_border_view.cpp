/*
 * Draws an avatar's border, either as animated layers or as one still sprite, and keeps it on the
 * avatar. AttachAround makes a sibling that follows its target from frame to frame; Attach makes a
 * child that stretches with the avatar and needs no following. Both reuse a border they made
 * before, and both end in Set, which picks the drawing and marks the mesh when it has changed.
 */
#include "ui/identity/avatar_border_view.h"

#include "content/cosmetics/identity_catalogue.h"
#include "ui/identity/avatar_image_util.h"

namespace ui {

using namespace engine;

Ref<AvatarBorderView> AvatarBorderView::AttachAround(Part avatar, std::string_view id, bool animated) {
  Object* target = avatar.Get();
  // Inside a mask the border would be cut off, so it goes around the mask instead.
  if (target && target->Parent() && target->Parent()->Get<Clip>()) target = target->Parent();
  Object* parent = target ? target->Parent() : nullptr;
  if (!parent || !parent->transform().IsRectangle()) return nullptr;
  // The target's name is part of the border's, so several avatars under one parent each keep their
  // own.
  std::string name = "AvatarBorder_" + std::string(target->Name());
  Object* border = parent->Find(name);
  if (!border) {
    border = &parent->AddChild(name);
    // Otherwise a layout of the parent would give the border a place of its own.
    border->Add<LayoutElement>().isIgnored = true;
  }
  border->MoveAfter(*target);
  auto& view = border->GetOrAdd<AvatarBorderView>();
  view.follow = target;
  view.SyncToTarget();
  view.Set(id, animated);
  return &view;
}

Ref<AvatarBorderView> AvatarBorderView::Attach(Part avatarRect, std::string_view id, bool animated) {
  if (!avatarRect || !avatarRect->transform().IsRectangle()) return nullptr;
  Object* border = avatarRect->Find("AvatarBorder");
  if (!border) {
    border = &avatarRect->AddChild("AvatarBorder");
    border->transform().SetAnchors({0, 0}, {1, 1});
    border->transform().SetOffsets({}, {});
  }
  border->MoveLast();
  auto& view = border->GetOrAdd<AvatarBorderView>();
  view.Set(id, animated);
  return &view;
}

void AvatarBorderView::Set(std::string_view id, std::optional<bool> isAnimated) {
  const content::IdentityCatalogue& borders = content::AvatarBorderCatalog();
  const content::IdentityItem* border = borders.Get(id);
  // An unknown id is replaced by the fallback, and borderId then holds the fallback's id, not the
  // one asked for.
  if (!border) border = borders.Get(borders.FallbackId());
  borderId = border->Id;
  // Without isAnimated the earlier choice stays.
  animated = isAnimated.value_or(animated);
  std::string path = "AvatarBorders/" + border->Kind;
  Ref<BorderLayout> layout = animated ? Load<BorderLayout>(path) : nullptr;
  Ref<Sprite> thumb = animated ? nullptr : Load<Sprite>(path + "/thumb");
  if (layout != _layout || thumb != _thumb) MarkMesh();
  _layout = layout;
  _thumb = thumb;
}

float AvatarBorderView::Size() const { return std::min(transform().Size().x, transform().Size().y); }

void AvatarBorderView::Late() {
  SyncToTarget();
  // Only a moving layout that can be seen is rebuilt each frame; a still one keeps its mesh.
  if (_layout && _layout->layers.Moves() && IsSeen()) MarkMesh();
}

void AvatarBorderView::SyncToTarget() {
  if (!follow) return;
  const Transform& target = follow->transform();
  float outerScale = object().Parent() ? std::abs(object().Parent()->transform().Scale().x) : 1;
  // The size is converted into the parent's scale: an avatar 96 wide at scale 2 under a parent at
  // scale 1 needs a border 192 wide. The lower limit avoids dividing by zero.
  Vec2 size = target.Size() * (std::abs(target.Scale().x) / std::max(outerScale, 0.00001f));
  if ((size - transform().Size()).Length() > 0.1f) transform().SetSize(size);
  base::Vec3 center = target.ToWorld(target.Rect().Center());
  if ((center - transform().Position()).Flat().Length() > 0.001f) transform().SetPosition(center);
  // A sibling isn't hidden along with the avatar, so this is carried over by hand.
  isVisible = follow->IsActive();
}

// Stores the present rectangle and compares the one before it, so a change is reported once.
bool AvatarBorderView::HasChanged() { return std::exchange(_filledRect, transform().Rect()) != transform().Rect(); }

void AvatarBorderView::Fill(Mesh& mesh) {
  if (Size() <= 1) return;
  // Artwork is drawn in units where the avatar is 111.2 across. At a size of 55.6 the scale is
  // 0.5, and the 260 unit thumb becomes 130 wide.
  Affine place = Placed(transform().Rect().Center(), 0, Vec2{1, 1} * (Size() / AvatarDiameterUnits));
  if (_layout) _layout->layers.AddTo(mesh, place, Time().realTime);
  if (_thumb) AddPlacedSprite(mesh, *_thumb, {-ThumbUnits / 2, -ThumbUnits / 2, ThumbUnits, ThumbUnits}, place);
}

// The picture is set first, because the border shows only if that yielded a sprite.
void AvatarView::Show(std::string_view avatar, std::string_view frame) {
  avatarId = avatar;
  borderId = frame;
  AvatarImageUtil::Apply(picture, avatarId);
  if (!border) return;
  border->Set(borderId, animated);
  engine::SetActive(border, picture && picture->sprite);
}

}  // namespace ui
