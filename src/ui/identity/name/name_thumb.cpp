/*
 * Draws a still "Aa" in a name style and keeps the picture as a sprite, one for each kind.
 * NameThumb finds the style, Sample lays out and fills the letters, and Photograph renders them
 * into a square target and reads the pixels back.
 */
#include "ui/identity/name/name_thumb.h"

#include "engine/graphics/batch.h"
#include "engine/graphics/context.h"
#include "engine/graphics/render_texture.h"
#include "engine/graphics/texture_memory.h"
#include "ui/identity/name/name_painter.h"

namespace ui {
namespace {

using namespace engine;

constexpr int side = 320;

// A painter that is not usable leaves the mesh empty.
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
  // This copy serves to measure; the whole mesh is what gets drawn.
  Mesh seen = mesh;  // without the empty places
  std::erase_if(seen.vertices, [](const Vertex& vertex) { return vertex.color.a <= 0; });
  Rect bounds = seen.Bounds();
  // The longer side fills the square: 200 units give a scale of 1.6. The floor of 150 limits it to
  // about 2.13 and avoids a division by zero.
  float scale = side / std::max({bounds.width, bounds.height, 150.f});
  RenderTexture target("name", side, side);
  TextureMemory::Keeping picture;
  Batch batch;
  batch.Begin({.target = &target, .size = target.Size(), .background = Color{0, 0, 0, 0}});
  batch.Draw(mesh, Affine::From(target.Size() / 2 - bounds.Center() * scale, 0, {scale, scale}));
  batch.End();
  return target.Pixels();
}

}  // namespace

Ref<Sprite> NameThumb(std::string_view kind) {
  struct Thumb {
    std::unique_ptr<Texture> texture;
    std::unique_ptr<Sprite> sprite;
  };
  static auto& thumbs = *new std::map<std::string_view, Thumb>;
  const content::NameStyleDef* style = content::NameStyleData::Get(kind);
  if (!style || ContextNumber() == 0) return nullptr;
  // The key is the style's own Kind, because the map stores a view and the caller's string may be
  // gone later.
  auto& [texture, sprite] = thumbs[style->Kind];
  if (std::optional<Image> image = sprite ? std::nullopt : Photograph(Sample(*style))) {
    texture = std::make_unique<Texture>(std::string(kind), std::move(*image), TextureOptions{.smallCopies = true});
    sprite = std::make_unique<Sprite>(texture.get());
  }
  return sprite.get();
}

}  // namespace ui
