#pragma once
// The parts of the spotlight: what darkens the screen, what draws the eye to a hole, and what feels the pointer there.
// All lie on the overlay's root and use its space.

#include <optional>
#include <span>
#include <vector>

#include "engine/ui/pointer_event.h"
#include "features/common.h"

namespace features {

// Copies of a mark, made when first needed and kept.
class MarkCopies {
 public:
  Object& Shown(Object& mark, std::size_t index);
  void HideFrom(std::size_t first);
  std::span<const Ref<Object>> All() const { return _copies; }

 private:
  std::vector<Ref<Object>> _copies;
};

void PlaceInParent(Part part, Vec2 point);  // whatever it is anchored to

class SpotlightRings : public Component {
 public:
  Ref<Object> ringIndicator;     // its children "Star…" sit on the corners that their names tell
  float ringRotationSpeed = 60;  // degrees a second, clockwise
  float ringPulseAmplitude = 0.08f, ringPulseSpeed = 1.2f;
  float ringSizeMultiplier = 1;
  Vec2 ringSizeOffset;
  FIELDS(SpotlightRings, ringIndicator, ringRotationSpeed, ringPulseAmplitude, ringPulseSpeed, ringSizeMultiplier,
         ringSizeOffset)

  void Surround(const Rect& hole, std::span<const Rect> extraHoles, const std::vector<bool>& hasRing);
  void Animate(float seconds);
  void Hide();

 private:
  void PositionRingForHole(Object& ring, const Rect& hole) const;

  MarkCopies _extraRings;
  float _pulsePhase = 0;
};

struct SpotlightArrow {
  Vec2 target, offset;
  Color color;
};

class SpotlightArrows : public Component {
 public:
  Ref<Object> arrowParent;  // the first picture in it points down
  FIELDS(SpotlightArrows, arrowParent)

  void Point(const std::optional<SpotlightArrow>& main, std::span<const SpotlightArrow> extras);
  void Hide() { Point({}, {}); }
  void Scale(float scale);  // the main one, against its own size
  void RestoreScale();
  Vec2 Tip() const;         // of the main one

 private:
  MarkCopies _extraArrows;
  std::optional<base::Vec3> _arrowBaseScale;
};

// Darkens its rectangle but for some holes. Only there pointers get through.
class TutorialHoleMask : public Graphic {
 public:
  static constexpr bool needsRectangle = true;

  Color darkColor{0, 0, 0, 0.78f};
  FIELDS_AFTER(Graphic, TutorialHoleMask, darkColor)

  void SetHoles(std::span<const Rect> holes);
  void ClearHoles() { SetHoles({}); }
  std::span<const Rect> Holes() const { return _holes; }

  Color Tint() const override { return darkColor; }
  bool IsHit(Vec2 point) const override { return Graphic::IsHit(point) && !IsInHole(point); }

 protected:
  bool HasChanged() override { return std::exchange(_filled, transform().Rect()) != transform().Rect(); }
  void Fill(engine::Mesh& mesh) override;

 private:
  bool IsInHole(Vec2 point) const;

  std::vector<Rect> _holes;
  std::vector<float> _xs, _ys;  // where the dark is cut into cells
  Rect _filled;
};

// Tells a tutorial when the pointer is on a part of the screen.
class TutorialHoverProxy : public Component, public engine::HoverHandler {
 public:
  base::Event<> OnEntered, OnExited;
  bool IsHovered() const { return _isHovered; }

  void PointerEnter(engine::PointerEvent&) override {
    _isHovered = true;
    OnEntered.Raise();
  }
  void PointerExit(engine::PointerEvent&) override {
    _isHovered = false;
    OnExited.Raise();
  }

 private:
  bool _isHovered = false;
};

}  // namespace features
