/*
 * Plays an animation on a skeleton and turns the pose into a mesh. Get makes the playing state
 * when it is needed, Step and Advance move its time, and Apply writes the animation into the bones
 * and slots, raises `posed` and counts the pose. Whatever reads the pose for drawing or measuring
 * first checks IsBehind and applies again if something changed since. Fill then builds a quad for
 * each visible slot, by way of a flattened picture when the figure is translucent.
 */
#include "engine/skeleton/skeleton_graphic.h"

#include "engine/graphics/sprite.h"
#include "engine/objects/world.h"
#include "engine/skeleton/skeleton_system.h"

namespace engine {

void SkeletonGraphic::Enabled() {
  world().System<SkeletonSystem>().Add(*this);
  if (Get()) Apply();
}

void SkeletonGraphic::Disabled() { world().System<SkeletonSystem>().Remove(*this); }

SkeletonGraphic::Playing* SkeletonGraphic::Get() {
  // The field `skeleton` may be written directly, so each access compares it with the one that
  // plays and starts anew on a difference.
  if (_playingOf != skeleton || (!_playing && skeleton)) Restart();
  return _playing.get();
}

void SkeletonGraphic::Restart() {
  _playingOf = skeleton;
  _playing.reset();
  MarkMesh();
  auto data = skeleton ? skeleton->Data() : nullptr;
  if (!data) return;
  _playing = std::make_unique<Playing>(Playing{AnimationState(data), Skeleton(data)});
  if (!skin.empty()) _playing->skeleton.SetSkin(skin);
  _playing->skeleton.SlotsToSetupPose();
  if (!animation.empty()) _playing->state.Set(animation, loops);
  // A fresh skeleton has no applied animation yet; this makes IsBehind true until Apply has run.
  _isTouched = true;
}

AnimationState* SkeletonGraphic::State() {
  if (!Get()) return nullptr;
  // The caller may change the state after this returns, so it counts as changed already. Pose does
  // the same.
  _isTouched = true;
  return &_playing->state;
}

Skeleton* SkeletonGraphic::Pose() {
  if (!Get()) return nullptr;
  _isTouched = true;
  return &_playing->skeleton;
}

std::string_view SkeletonGraphic::Animation() { return Get() ? _playing->state.CurrentName() : std::string_view(); }

void SkeletonGraphic::Advance(float seconds) {
  if (!Get()) return;
  _playing->state.Advance(seconds);
  Apply();
}

void SkeletonGraphic::Step(float seconds) {
  if (!Get()) return;
  seconds *= timeScale;
  // With a time scale of 0, no time passed or nothing playing, the state stays as it is, but
  // changes made by code are still posed.
  bool moves = seconds != 0 && _playing->state.Current();
  if (moves) _playing->state.Advance(seconds);
  if (moves || IsBehind()) Apply();
}

bool SkeletonGraphic::IsBehind() const {
  const TrackEntry* playing = _playing ? _playing->state.Current() : nullptr;
  // The time is compared too, because code holding a TrackEntry can set it without going through
  // State.
  return _isTouched || (playing && playing->time != _posedTime);
}

void SkeletonGraphic::Apply() {
  if (!Get()) return;  // a handler of the animation's events may have taken the skeleton away
  _playing->state.Apply(_playing->skeleton);
  posed.Raise(*this);
  // Cleared only after `posed`, so handlers that call Pose to change slots don't cause another
  // pose.
  _isTouched = false;
  // Checked again, as a handler may have removed what was playing.
  const TrackEntry* playing = _playing ? _playing->state.Current() : nullptr;
  _posedTime = playing ? playing->time : 0;
  ++_poseNumber;
  MarkMesh();
}

base::Rect SkeletonGraphic::PoseBounds() {
  if (!Get()) return {};
  if (IsBehind()) Apply();
  base::Rect bounds = _playing->skeleton.Bounds();
  // Flipping swaps the corners, so the smaller one is picked again: 10 to 30 flipped becomes -10
  // and -30, which gives x = -30 and width 20.
  Vec2 a = ToLocal().Apply(bounds.Min()), b = ToLocal().Apply(bounds.Min() + bounds.Size());
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

bool SkeletonGraphic::FitRectangle() {
  base::Rect bounds = PoseBounds();
  if (bounds.width <= 0 || bounds.height <= 0) return false;
  transform().SetSize(bounds.Size());
  // Keeps the skeleton's origin at the object's position: bounds from x = -20 with width 80 give a
  // pivot of 0.25.
  transform().SetPivot({-bounds.x / bounds.width, -bounds.y / bounds.height});
  return true;
}

std::optional<SkeletonGraphic::Place> SkeletonGraphic::PlaceOf(std::string_view slotName) {
  if (!Get()) return std::nullopt;
  if (IsBehind()) Apply();
  const Slot* slot = _playing->skeleton.FindSlot(slotName);
  if (!slot) return std::nullopt;
  // A copy, so moving it into the world leaves the pose alone.
  Bone bone = _playing->skeleton.BoneOf(*slot);
  bone.place = transform().ToWorld().Flat() * ToLocal() * bone.place;
  return Place{bone.Position(), bone.Degrees(), Vec2{bone.place.a, bone.place.b}.Length()};
}

void SkeletonGraphic::SetPageMaterial(Ref<Texture> page, Ref<Material> with) {
  // Without this, setting the same material each frame would rebuild the mesh each time.
  if (MaterialOf(page, nullptr) == with) return;
  std::erase_if(_pageMaterials, [page](const auto& set) { return set.first == page; });
  if (with) _pageMaterials.emplace_back(page, with);
  MarkMesh();
}

void SkeletonGraphic::ClearPageMaterials() {
  if (!_pageMaterials.empty()) MarkMesh();
  _pageMaterials.clear();
}

Ref<Material> SkeletonGraphic::MaterialOf(Ref<Texture> page, Ref<Material> usual) const {
  // An entry whose material is none falls back to the usual one.
  for (const auto& [known, material] : _pageMaterials)
    if (known == page && material) return material;
  return usual;
}

base::Affine SkeletonGraphic::ToLocal() const {
  float size = transform().IsRectangle() ? skeletonPixelsPerUnit : 1;
  return {flipX ? -size : size, 0, 0, flipY ? -size : size, 0, 0};
}

bool SkeletonGraphic::HasChanged() {
  // Posing comes first, since the fading below and Fill read the slots as they are now.
  if (_playingOf != skeleton || IsBehind()) {
    Get();
    Apply();
  }
  base::Affine now = ToLocal();
  bool wasFaded = std::exchange(_isFaded, color.a < 1 || (_playing && _playing->skeleton.SharedAlpha() < 1));
  // The exchange stands first so that `_shown` is updated whatever the other conditions say.
  return !(std::exchange(_shown, now) == now) || _isFaded != wasFaded || (_isFaded && _flattened.IsLost());
}

void SkeletonGraphic::Fill(Mesh& mesh) {
  if (!Get()) return;
  if (_isFaded) {
    float alpha = _playing->skeleton.SharedAlpha();
    _parts.Clear();
    // The shared alpha is divided out of the slots and given to Paint for the whole picture. With
    // a shared alpha of 0.5, a slot at 0.5 is drawn at 1 and one at 0.25 at 0.5, so overlapping
    // parts don't shine through each other. If Paint returns false, the slots are drawn directly
    // with their own alpha.
    FillParts(_parts, nullptr, 1 / alpha);
    // On boards figures are drawn at half their size or less.
    float pixelsPerUnit = transform().IsRectangle() ? 1 : skeletonPixelsPerUnit / 2;
    if (_flattened.Paint(_parts, pixelsPerUnit, mesh, material, alpha)) return;
  }
  FillParts(mesh, material, 1);
}

void SkeletonGraphic::FillParts(Mesh& mesh, Ref<Material> with, float opacity) const {
  base::Affine toLocal = ToLocal();
  for (const Slot& slot : _playing->skeleton.Slots()) {
    if (!IsVisible(slot) || !slot.attachment->sprite) continue;
    const Sprite& sprite = *slot.attachment->sprite;
    mesh.Use(sprite.texture, MaterialOf(sprite.texture, with));
    Color color = slot.color.WithAlpha(slot.color.a * opacity);
    // Only the pixels that packing kept, as fractions of the whole picture.
    float left = sprite.offset.x / sprite.size.x, right = left + sprite.pixels.width / sprite.size.x;
    float bottom = sprite.offset.y / sprite.size.y, top = bottom + sprite.pixels.height / sprite.size.y;
    auto [lowerLeft, upperLeft, upperRight, lowerRight] = _playing->skeleton.CornersOf(slot);
    auto at = [&](float across, float up) {
      // Three corners are enough, as the fourth follows from them in a parallelogram.
      return toLocal.Apply(lowerLeft + (lowerRight - lowerLeft) * across + (upperLeft - lowerLeft) * up);
    };
    base::Rect uv = sprite.Uv();
    mesh.AddQuad({at(left, bottom), uv.Min(), color}, {at(left, top), {uv.x, uv.Top()}, color},
                 {at(right, top), {uv.Right(), uv.Top()}, color}, {at(right, bottom), {uv.Right(), uv.y}, color});
  }
}

Ref<TrackEntry> Play(Ref<SkeletonGraphic> graphic, std::string_view animation, bool loops, float mix) {
  AnimationState* state = graphic ? graphic->State() : nullptr;
  return state ? state->Set(animation, loops, mix) : nullptr;
}

Ref<TrackEntry> Queue(Ref<SkeletonGraphic> graphic, std::string_view animation, bool loops, float delay, float mix) {
  AnimationState* state = graphic ? graphic->State() : nullptr;
  return state ? state->Queue(animation, loops, delay, mix) : nullptr;
}

AttachmentRef MakeAttachment(Ref<Sprite> sprite) {
  if (!sprite) return nullptr;
  return std::make_shared<Attachment>(
      Attachment{.name = sprite->name, .picture = sprite->Path(), .box = sprite->WorldRect(), .sprite = sprite});
}

void SetSkeletonData(Ref<SkeletonGraphic> graphic, Ref<SkeletonAsset> skeleton, std::string_view animation) {
  if (!graphic) return;
  graphic->skeleton = skeleton;
  // Both are cleared before Restart, which would otherwise apply the old names to the new
  // skeleton.
  graphic->skin.clear();
  graphic->animation.clear();
  graphic->Restart();
  if (!animation.empty()) Play(graphic, animation, true);
}

}  // namespace engine
