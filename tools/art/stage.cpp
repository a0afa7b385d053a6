/*
 * Puts a figure into one moment of an animation and paints it. Posed builds a new skeleton for
 * each call, so poses do not affect one another; DrawFigure then walks its slots in order, later
 * ones covering earlier ones.
 */
#include "stage.h"

#include "engine/skeleton/rig/animation_state.h"

namespace art {

engine::Skeleton Posed(const Figure& figure, const Pose& pose) {
  engine::Skeleton skeleton(figure.data);
  engine::AnimationState state(figure.data);
  skeleton.SetSkin(pose.skin);
  // Without a name, or if Set yields no entry, no time is set and no animation is asked for.
  if (!pose.animation.empty())
    if (engine::TrackEntry* entry = state.Set(pose.animation, false)) entry->time = pose.time;
  state.Apply(skeleton);
  return skeleton;
}

void DrawFigure(cairo_t* to, const Figure& figure, const Pose& pose, base::Vec2 feet, float scale) {
  engine::Skeleton skeleton = Posed(figure, pose);

  // The slots are drawn into a group without the shared part of their alpha, which is applied once
  // at the end, so overlapping parts do not shine through each other. A slot at 0.4 with 0.5
  // shared is drawn at 0.8 and ends at 0.4.
  float alpha = skeleton.SharedAlpha();  // fades as a whole
  cairo_push_group(to);
  cairo_translate(to, feet.x, feet.y);
  // The skeleton's y points up, so the canvas is turned over here; each raster is turned back
  // below, as its rows run downwards.
  cairo_scale(to, scale * (pose.flip ? -1 : 1), -scale);
  float pixels = engine::skeletonPixelsPerUnit;
  for (const engine::Slot& slot : skeleton.Slots()) {
    if (!engine::IsVisible(slot)) continue;
    const Raster& raster = figure.pictures.at(slot.attachment->picture);
    base::Affine place = skeleton.BoneOf(slot).place * slot.attachment->place;
    // Cairo cannot use a matrix without an inverse: it would put the context into an error state
    // and stop drawing.
    if (std::abs(place.Determinant()) < 1e-5f) continue;  // flattened to nothing
    // Only the shift is in the skeleton's units and needs converting to pixels.
    cairo_matrix_t matrix{place.a, place.b, place.c, place.d, place.tx * pixels, place.ty * pixels};
    cairo_save(to);
    cairo_transform(to, &matrix);
    cairo_scale(to, 1 / raster.scale, -1 / raster.scale);
    Surface surface = Tinted(raster.surface, slot.color);
    cairo_set_source_surface(to, surface.get(), -raster.origin.x, -raster.origin.y);
    cairo_pattern_set_filter(cairo_get_source(to), CAIRO_FILTER_GOOD);
    cairo_paint_with_alpha(to, slot.color.a / alpha);
    cairo_restore(to);
  }
  cairo_pop_group_to_source(to);
  cairo_paint_with_alpha(to, alpha);
}

}  // namespace art
