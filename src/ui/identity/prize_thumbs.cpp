/*
 * Draws prize pictures off screen and keeps them as sprites: an avatar inside a border, or two
 * letters in a name style. Both public functions ask one shared Thumbs store, which runs the
 * drawing callback when it has no picture under that name. The callbacks build meshes, which the
 * Photograph template renders on a transparent square and reads back as pixels. Callers get a
 * pointer into the store, so a sprite lasts no longer than its entry there.
 */
#include "ui/identity/prize_thumbs.h"

#include "base/text.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/graphics/batch.h"
#include "engine/graphics/context.h"
#include "engine/graphics/render_texture.h"
#include "engine/graphics/texture_memory.h"
#include "engine/objects/world.h"
#include "ui/identity/avatar_border_view.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/identity/layers.h"
#include "ui/identity/name/name_painter.h"

namespace ui {
namespace {

using namespace engine;

template <class Draw>
std::optional<Image> Photograph(int side, Draw draw) {
  RenderTexture target("thumb", side, side);
  TextureMemory::Keeping picture;
  Batch batch;
  batch.Begin({.target = &target, .size = target.Size(), .background = Color{0, 0, 0, 0}});
  draw(batch, target.Size() / 2);
  batch.End();
  return target.Pixels();
}

// Drawn once, and given back when a whole scene has passed in which nobody asked for them.
class Thumbs {
 public:
  explicit Thumbs(World& world) {
    world.scenes().loaded.Connect([this](const std::string&, Scenes::Mode mode) {
      if (mode != Scenes::Mode::Single) return;
      // An entry asked for in scene 4 survives the load that ends scene 4, as 4 < 4 is false. It
      // goes at the next load, when _scene is 5, unless it was asked for again. This relies on
      // comparing before the count rises.
      std::erase_if(_pictures, [this](const auto& entry) { return entry.second.askedIn < _scene; });
      ++_scene;
    });
  }

  Ref<Sprite> Find(const std::string& name, const std::function<std::optional<Image>()>& draw) {
    if (auto known = _pictures.find(name); known != _pictures.end()) return known->second.AskedIn(_scene);
    std::optional<Image> image = ContextNumber() == 0 ? std::nullopt : draw();
    // A failed drawing is not stored, so the next request tries again.
    if (!image) return nullptr;
    // Map entries stay in place as others are added, so the sprite's address holds until its own
    // entry is erased.
    Picture& made = _pictures[name];
    made.texture = std::make_unique<Texture>(name, std::move(*image), TextureOptions{.smallCopies = true});
    made.sprite = Sprite(made.texture.get());
    return made.AskedIn(_scene);
  }

 private:
  struct Picture {
    std::unique_ptr<Texture> texture;
    Sprite sprite;
    int askedIn = 0;
    Sprite* AskedIn(int scene) { return askedIn = scene, &sprite; }
  };
  std::map<std::string, Picture> _pictures;
  int _scene = 0;
};

Thumbs& DrawnThumbs() { return World::Current().System<Thumbs>(); }

// --- an avatar in its border ---

Rect Around(float size) { return {-size / 2, -size / 2, size, size}; }

// The part of a border's picture that is drawn on, as a square around the face.
float Reach(const Sprite& thumb) {
  // Takes the distance from the middle of the full picture to the farthest edge of its trimmed
  // pixels, and doubles it. With size 100, offset 10 and 85 pixels drawn, low is 40 and high 45,
  // so the result is 90/100 of ThumbUnits.
  Vec2 half = thumb.size / 2, low = half - thumb.offset, high = thumb.offset + thumb.pixels.Size() - half;
  return 2 * std::max({low.x, low.y, high.x, high.y}) / thumb.size.x * AvatarBorderView::ThumbUnits;
}

std::optional<Image> Photograph(const Sprite& face, const Sprite& thumb) {
  constexpr float diameter = AvatarBorderView::AvatarDiameterUnits;
  Mesh inside, around;
  AddPlacedSprite(inside, face, Around(diameter), {});
  AddPlacedSprite(around, thumb, Around(AvatarBorderView::ThumbUnits), {});
  return Photograph(288, [&](Batch& batch, Vec2 middle) {
    // The larger of border and face fills the target: if it measures 144 units, the scale is 2 *
    // 144 / 144 = 2.
    Affine place = Affine::From(middle, 0, Vec2{2, 2} * (middle.x / std::max(Reach(thumb), diameter)));
    auto disc = batch.AddClip({place, Around(diameter), {}, content::Load(content::Get().avatars.circleMaskSprite)});
    batch.Draw(inside, place, {.clip = disc});
    // Drawn after the face and without its clip, so the border lies on top and may reach past the
    // disc.
    batch.Draw(around, place);
  });
}

// --- two letters in a name style ---

Mesh Sample(const content::NameStyleDef& style) {
  constexpr std::string_view letters = "Aa";
  TextFormat format{.font = Load<Font>("fonts/Kanit-Bold"), .size = 100, .wrap = false};
  TextLayout layout;
  Mesh mesh;
  if (style.Classic) {
    layout.Build(letters, format, {});
    layout.Fill(mesh, {.color = content::NameStyleDef::Hex("#fff1c4")});
  } else if (NamePainter painter(style, false); painter.IsUsable()) {
    painter.LayOut(layout, letters, format, {});
    painter.Fill(layout, mesh, stillTime);
  }
  return mesh;
}

std::optional<Image> Photograph(const Mesh& mesh) {
  Mesh seen = mesh;  // without the empty places
  // Only the copy loses vertices, as it serves for measuring; the whole mesh is drawn.
  std::erase_if(seen.vertices, [](const Vertex& vertex) { return vertex.color.a <= 0; });
  Rect bounds = seen.Bounds();
  return Photograph(320, [&](Batch& batch, Vec2 middle) {
    // The floor of 150 limits enlargement: bounds 300 wide give 320 / 300 = 1.07, small ones at
    // most 320 / 150 = 2.13.
    float scale = 2 * middle.x / std::max({bounds.width, bounds.height, 150.f});
    batch.Draw(mesh, Affine::From(middle - bounds.Center() * scale, 0, {scale, scale}));
  });
}

}  // namespace

Ref<Sprite> FaceInBorder(std::string_view avatarId, std::string_view borderKind) {
  return DrawnThumbs().Find(base::Format("{0} in {1}", avatarId, borderKind), [&]() -> std::optional<Image> {
    auto thumb = Load<Sprite>(base::Format("AvatarBorders/{0}/thumb", borderKind));
    Ref<Sprite> face = AvatarImageUtil::SpriteOf(avatarId);
    return thumb && face ? Photograph(*face, *thumb) : std::nullopt;
  });
}

Ref<Sprite> NameThumb(std::string_view kind) {
  const content::NameStyleDef* style = content::NameStyleData::Get(kind);
  return style ? DrawnThumbs().Find(std::string(kind), [&] { return Photograph(Sample(*style)); }) : nullptr;
}

}  // namespace ui
