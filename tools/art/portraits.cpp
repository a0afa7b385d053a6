/*
 * Paints still pictures of one figure: round ones of 192 pixels, a card of 320 by 448 and a splash
 * of 1000 by 1250. Each painter makes its surface, lays a disc or a scene on it, measures the
 * figure's bounds, turns them into a zoom and a point for the feet, and leaves the rest to
 * DrawFigure. Bounds count y upwards from the feet while the canvas counts it downwards, so a
 * height is added to a wanted middle to find the feet.
 */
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

// In the drawings' pixels around the feet.
base::Rect BoundsOf(const engine::Skeleton& skeleton) {
  base::Rect box = skeleton.Bounds();
  constexpr float pixels = engine::skeletonPixelsPerUnit;
  return {box.x * pixels, box.y * pixels, box.width * pixels, box.height * pixels};
}

// With all that the head wears.
base::Rect HeadOf(const Figure& figure, const Pose& pose = {}) {
  // The skeleton is posed just for this measurement, so taking its attachments away changes
  // nothing that is drawn later.
  engine::Skeleton skeleton = Posed(figure, pose);
  for (engine::Slot& slot : skeleton.Slots()) {
    const std::string& bone = skeleton.BoneOf(slot).data->name;
    if (bone != "head" && bone != "hat") slot.attachment = nullptr;
  }
  return BoundsOf(skeleton);
}

// The figure so that its head has the given height, its middle on the point.
void DrawByHead(cairo_t* to, const Figure& figure, const Pose& pose, base::Vec2 middle, float height, float largest) {
  // Measured in the default pose, so an animation that tilts the head does not change the size. A
  // head 200 high asked to be 169 gives 0.845, which a largest of 0.8 then caps.
  float zoom = std::min(height / HeadOf(figure).height, largest);  // the same in every pose
  // The place does depend on the pose: the head as posed is what lands on the point.
  base::Vec2 head = HeadOf(figure, pose).Center();
  DrawFigure(to, figure, pose, {middle.x - head.x * zoom, middle.y + head.y * zoom}, zoom);
}

void Circle(cairo_t* to, double x, double y, double radius) {
  // Without this, cairo_arc would join the circle by a line to the end of whatever path is still
  // open.
  cairo_new_path(to);
  cairo_arc(to, x, y, radius, 0, 2 * std::numbers::pi);
}

// The scene behind whoever stands there, as large as it takes to fill the picture.
void PaintBackdrop(cairo_t* to, const Raster& scene, double width, double height) {
  // The larger ratio wins, so the scene covers the picture and its excess is cut off. For 320 by
  // 448 these are 0.64 and 0.717; at 0.717 a width of 500 becomes 358, of which 320 show. The
  // division undoes the pixels the scene was painted with per drawing pixel.
  const double zoom = std::max(width / 500, height / 625) / scene.scale;
  cairo_save(to);
  cairo_translate(to, width / 2, height / 2);
  cairo_scale(to, zoom, zoom);
  cairo_set_source_surface(to, scene.surface.get(), -scene.origin.x, -scene.origin.y);
  cairo_paint(to);
  cairo_restore(to);
}

}  // namespace

std::string_view NameOf(Level level) {
  return level == Level::Gold ? "gold" : level == Level::Silver ? "silver" : "bronze";
}
std::string_view SkinOf(Level level) { return level == Level::Bronze ? "default" : NameOf(level); }

Context PaintDisc(const Surface& surface, const Palette& colors) {
  Context to = Draw(surface);
  Circle(to.get(), side / 2., side / 2., side / 2.);
  // The clip stays on the returned context, so whatever the caller draws next is cut to the disc
  // as well.
  cairo_clip(to.get());
  SetColor(to.get(), Mix(colors.Find("base"), colors.Find("white"), 0.45f));
  cairo_paint(to.get());
  // The centre lies just below the lower edge and the top at 0.4 of the height, so only a mound
  // shows.
  Circle(to.get(), side * 0.5, side * 1.02, side * 0.62);
  SetColor(to.get(), colors.Find("base-"));
  cairo_fill(to.get());
  return to;
}

Raster Emblem(const Figure& figure, const Palette& colors) {
  Surface surface = MakeSurface(side, side);
  Context to = PaintDisc(surface, colors);
  base::Rect box = engine::Skeleton(figure.data).Bounds();
  // The longer side of the bounds takes 86% of the disc. The bounds are in the skeleton's units
  // here, hence the division; the next line goes the other way, to canvas pixels.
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

Raster Card(const Figure& figure, const Raster& scene) {
  constexpr int width = 320, height = 448;
  Surface surface = MakeSurface(width, height);
  Context to = Draw(surface);
  PaintBackdrop(to.get(), scene, width, height);
  // At most 300.8 pixels for the width of the head, measured in the default pose like the zoom in
  // DrawByHead.
  float widest = width * 0.94f / HeadOf(figure).width;  // beaks and muzzles stay inside
  DrawByHead(to.get(), figure, {"pawn_east_ACTION", 0.3f, "default"}, {width * 0.48f, height * 0.36f}, height * 0.56f,
             std::min(1.1f, widest));
  return Whole(surface, width, height);
}

Raster Splash(const Figure& figure, const Raster& scene, const HomeFile& home) {
  constexpr int width = 1000, height = 1250;
  Surface surface = MakeSurface(width, height);
  Context to = Draw(surface);
  PaintBackdrop(to.get(), scene, width, height);

  // Pose keeps only a view of this name, so the string has to live as long as the pose does.
  std::string animation = "pawn_east_" + home.pose;
  Pose pose{animation, home.at * figure.data->FindAnimation(animation)->duration};
  constexpr float margin = width * 0.13f;  // narrower frames cut the sides off, but never a part of the face
  base::Rect standing = HeadOf(figure), head = HeadOf(figure, pose), posed = BoundsOf(Posed(figure, pose));
  // The tightest limit counts: the default pose's head top at most 1000 pixels above the ground,
  // the posed figure's top at most 1075, its width at most 940, and its head no wider than the 740
  // between the margins.
  float zoom = std::min({2.6f, height * 0.8f / standing.Top(), height * 0.86f / posed.Top(),
                         width * 0.94f / posed.width, (width - 2 * margin) / head.width});
  float ground = height * 0.91f, left = width / 2.f - posed.Center().x * zoom;
  // Centred by its whole body first, the figure is then shifted until its head lies between 130
  // and 870. The head's limit on the zoom keeps the lower bound from passing the upper one, as
  // std::clamp demands.
  left = std::clamp(left, margin - head.x * zoom, width - margin - head.Right() * zoom);
  cairo_save(to.get());
  cairo_translate(to.get(), left, ground);
  cairo_scale(to.get(), 1, 0.16);
  Circle(to.get(), 0, 0, 130 * zoom);
  // The path keeps its flattened shape when the transform is taken back, so the shadow is an
  // ellipse.
  cairo_restore(to.get());
  cairo_set_source_rgba(to.get(), 0.1, 0.1, 0.22, 0.25);
  cairo_fill(to.get());
  DrawFigure(to.get(), figure, pose, {left, ground}, zoom);
  return Whole(surface, width, height);
}

}  // namespace art
