/*
 * Draws a mesh into a render texture and adds one quad showing it to another mesh, with the fade
 * in the quad's colour. The texture is kept between calls and replaced when it is too small. Paint
 * notes the context number it worked under, and IsLost compares that with the present one.
 */
#include "engine/skeleton/flattened.h"

#include "engine/graphics/batch.h"
#include "engine/graphics/context.h"
#include "engine/graphics/drawn_size.h"
#include "engine/graphics/render_texture.h"
#include "engine/graphics/texture_memory.h"

namespace engine {

namespace {

constexpr int step = 64;  // sizes are rounded up, so that a moving figure keeps its picture

// Goes to the next multiple even from an exact one: 130 and 128 both give 192, and 0 gives 64, so
// no side is empty.
int RoundUp(float pixels) { return (static_cast<int>(pixels) / step + 1) * step; }

}  // namespace

Flattened::Flattened() = default;
Flattened::~Flattened() = default;

bool Flattened::IsLost() const { return _context != ContextNumber(); }

bool Flattened::Paint(const Mesh& mesh, float pixelsPerUnit, Mesh& to, Ref<Material> material, float alpha) {
  _context = ContextNumber();
  if (_context == 0 || mesh.Empty()) return false;
  Rect bounds = mesh.Bounds();
  int width = RoundUp(bounds.width * pixelsPerUnit), height = RoundUp(bounds.height * pixelsPerUnit);
  if (!_picture || _picture->Width() < width || _picture->Height() < height)
    _picture = std::make_unique<RenderTexture>("flattened", width, height);
  Vec2 size = _picture->Size();

  Affine toPixels{pixelsPerUnit, 0, 0, pixelsPerUnit, -bounds.x * pixelsPerUnit, -bounds.y * pixelsPerUnit};
  // The number 0 makes IsLost true under a working context, which tells the caller to paint again.
  if (!FetchTextures(mesh, toPixels) && TextureMemory::Get().GiveUpFrame()) return _context = 0, false;  // next time
  TextureMemory::Keeping picture;
  static Batch& batch = *new Batch;
  batch.Begin({.target = _picture.get(), .size = size, .toPixels = toPixels, .background = Color{0, 0, 0, 0}});
  batch.Draw(mesh, {});
  batch.End();

  to.Use(_picture.get(), material);
  // The picture may be larger than the mesh needs, so the quad takes just the part painted: 130 of
  // 192 pixels end at about 0.68.
  to.AddQuad(bounds, {0, 0, bounds.width * pixelsPerUnit / size.x, bounds.height * pixelsPerUnit / size.y},
             Color{}.WithAlpha(alpha));
  return true;
}

}  // namespace engine
