#include "portraits.h"

#include <numbers>

#include "engine/skeleton/rig/skeleton.h"
#include "stage.h"

namespace art {

namespace {

constexpr int side = 192;  // of the round ones

void SetColor(cairo_t* to, base::Color color) { cairo_set_source_rgba(to, color.r, color.g, color.b, color.a); }

Raster Whole(Surface surface, int width, int height) {
  return {std::move(surface), width, height, {width / 2.f, height / 2.f}, 1};
}

// The head with all it wears, in the drawings' pixels above the feet.
base::Rect HeadOf(const Figure& figure, const Pose& pose = {}) {
  engine::Skeleton skeleton(figure.data);
  Strike(skeleton, figure, pose);
  for (engine::Slot& slot : skeleton.Slots()) {
    const std::string& bone = skeleton.BoneOf(slot).data->name;
    if (bone != "head" && bone != "hat") slot.attachment = nullptr;
  }
  base::Rect box = skeleton.Bounds();
  constexpr float pixels = engine::skeletonPixelsPerUnit;
  return {box.x * pixels, box.y * pixels, box.width * pixels, box.height * pixels};
}

// The figure so that its head has the given height, its middle on the point.
void DrawByHead(cairo_t* to, const Figure& figure, const Pose& pose, base::Vec2 middle, float height, float largest) {
  base::Rect head = HeadOf(figure);
  float zoom = std::min(height / head.height, largest);
  DrawFigure(to, figure, pose, {middle.x - head.Center().x * zoom, middle.y + head.Center().y * zoom}, zoom);
}

void Circle(cairo_t* to, double x, double y, double radius) {
  cairo_new_path(to);
  cairo_arc(to, x, y, radius, 0, 2 * std::numbers::pi);
}

// Two big shapes behind whoever stands in front of them.
void PaintBackdrop(cairo_t* to, const Palette& colors, double width, double height) {
  cairo_rectangle(to, 0, 0, width, height);
  SetColor(to, Mix(colors.Find("base"), colors.Find("line"), 0.6f));
  cairo_fill(to);
  Circle(to, width * 0.62, height * 0.4, width * 0.62);
  SetColor(to, Mix(colors.Find("accent"), colors.Find("base"), 0.45f));
  cairo_fill(to);
  cairo_move_to(to, width * 0.02, height);
  cairo_line_to(to, width * 0.5, height * 0.1);
  cairo_line_to(to, width * 1.02, height);
  cairo_close_path(to);
  SetColor(to, colors.Find("accent"));
  cairo_fill(to);
}

}  // namespace

std::string_view NameOf(Level level) {
  return level == Level::Gold ? "gold" : level == Level::Silver ? "silver" : "bronze";
}
std::string_view SkinOf(Level level) { return level == Level::Bronze ? "default" : NameOf(level); }

Context PaintDisc(const Surface& surface, const Palette& colors) {
  Context to = Draw(surface);
  Circle(to.get(), side / 2., side / 2., side / 2.);
  cairo_clip(to.get());
  SetColor(to.get(), Mix(colors.Find("base"), colors.Find("white"), 0.45f));
  cairo_paint(to.get());
  Circle(to.get(), side * 0.5, side * 1.02, side * 0.62);
  SetColor(to.get(), colors.Find("base-"));
  cairo_fill(to.get());
  return to;
}

Raster Emblem(const Figure& figure, const Palette& colors) {
  Surface surface = MakeSurface(side, side);
  Context to = PaintDisc(surface, colors);
  base::Rect box = engine::Skeleton(figure.data).Bounds();
  float zoom = side * 0.86f / std::max(box.width, box.height) / engine::skeletonPixelsPerUnit;
  base::Vec2 middle = box.Center() * engine::skeletonPixelsPerUnit * zoom;
  DrawFigure(to.get(), figure, {}, {side / 2.f - middle.x, side / 2.f + middle.y}, zoom);
  return Whole(surface, side, side);
}

Raster Portrait(const Figure& figure, const Palette& colors, Level level) {
  Surface surface = MakeSurface(side, side);
  Context to = PaintDisc(surface, colors);
  DrawByHead(to.get(), figure, {"pawn_east_IDLE", 0, SkinOf(level)}, {side * 0.5f, side * 0.48f}, side * 0.88f, 0.8f);
  return Whole(surface, side, side);
}

Raster Card(const Figure& figure, const Palette& colors) {
  constexpr int width = 320, height = 448;
  Surface surface = MakeSurface(width, height);
  Context to = Draw(surface);
  PaintBackdrop(to.get(), colors, width, height);
  DrawByHead(to.get(), figure, {"pawn_east_ACTION", 0.3f, "default"}, {width * 0.42f, height * 0.34f}, height * 0.56f, 1.1f);
  return Whole(surface, width, height);
}

Raster Splash(const Figure& figure, const Palette& colors) {
  constexpr int width = 1000, height = 1250;
  Surface surface = MakeSurface(width, height);
  Context to = Draw(surface);
  PaintBackdrop(to.get(), colors, width, height);
  // Narrower frames cut the sides off, but never a part of the face.
  constexpr float margin = width * 0.13f;
  constexpr Pose pose{"pawn_east_SPECIAL", 0.34f, "default"};
  base::Rect head = HeadOf(figure, pose);
  float tall = HeadOf(figure).Top(), zoom = std::min({2.6f, height * 0.84f / tall, (width - 2 * margin) / head.width});
  float x = std::clamp(width * 0.5f, margin - head.x * zoom, width - margin - head.Right() * zoom);
  float left = height * 0.84f - tall * zoom;  // above a small figure, which stands in the middle
  DrawFigure(to.get(), figure, pose, {x, height * 0.92f - left / 2}, zoom);
  return Whole(surface, width, height);
}

}  // namespace art
