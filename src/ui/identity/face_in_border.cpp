/*
 * Draws an avatar's face, cut to a disc, with a border's thumbnail over it into an off-screen
 * target, and keeps the outcome as a sprite. FaceInBorder first looks in a map that lives as long
 * as the program; on a miss it loads both pictures, has Photograph draw them and read the pixels
 * back, and wraps these in a texture. Failures are not stored, so a later call tries again.
 */
#include "ui/identity/face_in_border.h"

#include "base/text.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/graphics/batch.h"
#include "engine/graphics/context.h"
#include "engine/graphics/render_texture.h"
#include "engine/graphics/texture_memory.h"
#include "ui/identity/avatar_border_view.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/identity/layers.h"

namespace ui {
namespace {

using namespace engine;

constexpr int side = 288;

Rect Around(float size) { return {-size / 2, -size / 2, size, size}; }

// The part of a border's picture that is drawn on, as a square around the face.
float Reach(const Sprite& thumb) {
  // Measured from the centre to each edge of the drawn pixels. A thumb 200 wide with pixels from
  // 10 to 190 reaches 90 both ways, so it fills 0.9 of ThumbUnits.
  Vec2 half = thumb.size / 2, low = half - thumb.offset, high = thumb.offset + thumb.pixels.Size() - half;
  return 2 * std::max({low.x, low.y, high.x, high.y}) / thumb.size.x * AvatarBorderView::ThumbUnits;
}

std::optional<Image> Photograph(const Sprite& face, const Sprite& thumb) {
  constexpr float diameter = AvatarBorderView::AvatarDiameterUnits;
  Mesh inside, around;
  AddPlacedSprite(inside, face, Around(diameter), {});
  AddPlacedSprite(around, thumb, Around(AvatarBorderView::ThumbUnits), {});
  RenderTexture target("border", side, side);
  TextureMemory::Keeping picture;
  // The larger of border and face spans the whole target, so neither is cut off at its sides.
  Affine place = Affine::From(target.Size() / 2, 0, Vec2{1, 1} * (side / std::max(Reach(thumb), diameter)));
  Batch batch;
  batch.Begin({.target = &target, .size = target.Size(), .background = Color{0, 0, 0, 0}});
  auto disc = batch.AddClip({place, Around(diameter), {}, content::Load(content::Get().avatars.circleMaskSprite)});
  batch.Draw(inside, place, {.clip = disc});
  batch.Draw(around, place);
  batch.End();
  return target.Pixels();
}

}  // namespace

Ref<Sprite> FaceInBorder(std::string_view avatarId, std::string_view borderKind) {
  struct Picture {
    std::unique_ptr<Texture> texture;
    Sprite sprite;
  };
  // A map's entries stay where they are when others are added, so sprites handed out earlier
  // remain valid.
  static auto& pictures = *new std::map<std::string, Picture>;
  std::string name = base::Format("{0} in {1}", avatarId, borderKind);
  if (auto known = pictures.find(name); known != pictures.end()) return &known->second.sprite;
  auto thumb = Load<Sprite>(base::Format("AvatarBorders/{0}/thumb", borderKind));
  Ref<Sprite> face = AvatarImageUtil::SpriteOf(avatarId);
  if (!thumb || !face || ContextNumber() == 0) return nullptr;
  std::optional<Image> image = Photograph(*face, *thumb);
  if (!image) return nullptr;
  Picture& made = pictures[name];
  made.texture = std::make_unique<Texture>(name, std::move(*image), TextureOptions{.smallCopies = true});
  made.sprite = Sprite(made.texture.get());
  return &made.sprite;
}

}  // namespace ui
