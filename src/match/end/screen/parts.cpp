/*
 * Small helpers that show, hide, copy and animate parts of the end screen, and mostly take a
 * missing part or empty content as nothing to show.
 */
#include "match/end/screen/parts.h"

#include "engine/skeleton/rig/skeleton_data.h"
#include "ui/motion/ease.h"

namespace match {

std::string Signed(int value) { return (value < 0 ? "" : "+") + std::to_string(value); }

void ShowLine(Ref<engine::Text> label, std::string_view text) {
  SetActive(label, !text.empty());
  SetText(label, text);
}

void ShowSprite(Ref<engine::Picture> picture, Ref<engine::Sprite> sprite) {
  SetActive(picture, static_cast<bool>(sprite));
  SetSprite(picture, sprite);
}

void SetBar(Ref<engine::Graphic> fill, float amount) {
  if (!fill) return;
  fill->transform().SetAnchors({0, 0}, {base::Clamp01(amount), 1});
  // The width is read after the anchors are set, so it is the new one; a sliver narrower than one
  // unit is hidden.
  fill->isVisible = amount > 0.001f && fill->transform().Size().x >= 1;
}

Object* ShownCopy(engine::Part original, engine::Part parent, std::string_view name) {
  Object* copy = original && parent ? engine::Clone(original, parent, name) : nullptr;
  // A template may be inactive, and its clone with it. Without an original or a parent the result
  // is null.
  engine::SetActive(copy, true);
  return copy;
}

Vec2 PositionOf(engine::Part part) { return part ? part->transform().AnchoredPosition() : Vec2(); }

bool PlayCrest(Ref<engine::SkeletonGraphic> crest, const std::string& name, bool loopsIdle) {
  if (!crest || !crest->State()) return false;
  std::string start = name + " start", idle = name + " idle";
  bool hasStart = crest->skeleton->Data()->FindAnimation(start), hasIdle = crest->skeleton->Data()->FindAnimation(idle);
  crest->Restart();
  if (hasStart) Play(crest, start, false, 0);
  // The idle waits for the start to end; without a start it begins at once.
  if (hasIdle && hasStart) Queue(crest, idle, loopsIdle);
  else if (hasIdle) Play(crest, idle, loopsIdle, 0);
  return hasStart || hasIdle;
}

// Pinned at both ends, so that a waiting card has scale 0 and a settled one exactly 1.
float Back(float k) { return k <= 0 ? 0 : k >= 1 ? 1 : ui::Ease::OutBack(k, 1.70158f); }

}  // namespace match
