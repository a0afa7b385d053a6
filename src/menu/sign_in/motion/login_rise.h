#pragma once
// The small movements of the sign-in panel's parts.

#include "engine/graphics/graphic.h"
#include "engine/objects/object.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace menu {

// Rises into its place while it fades in, each time it is switched on. Not for what a row or column places.
class LoginRise : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  float delay = 0.2f, duration = 0.55f;  // seconds
  float distance = 34;
  FIELDS(LoginRise, delay, duration, distance)

  void Enabled() override;
  void Disabled() override;

 private:
  void Place(float risen);

  std::optional<base::Vec2> _base;
  engine::SequenceHandle _rise;
};

// Takes the hat off the figure beside it, so that another can be put there.
struct Bareheaded : engine::Component {
  void Created() override {
    auto* figure = object().Get<engine::SkeletonGraphic>();
    if (!figure || !figure->Pose()) return;
    if (engine::Slot* hat = figure->Pose()->FindSlot("front/hat")) hat->attachment = {};
  }
};

// A crown that falls into its place and bounces, each time it is switched on.
class LoginCrownDrop : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  float delay = 0.65f;      // seconds
  float height = 170;       // from which it falls
  float lightUpAfter = -1;  // above 0: it falls unlit, and lights up so long after it has come to rest
  bool staysOff = false;
  base::Color offColor{0.36f, 0.40f, 0.55f, 0.5f};
  FIELDS(LoginCrownDrop, delay, height, lightUpAfter, staysOff, offColor)

  void SetBase(base::Vec2 place);

  void Enabled() override;
  void Disabled() override;

 private:
  engine::Sequence Play();
  void Fall(float u);
  void Paint(float alpha);

  static inline std::int64_t _sfxFrame = -1;  // crowns that land together sound once
  engine::Ref<engine::Graphic> _graphic;
  std::optional<base::Vec2> _base;
  base::Color _onColor;
  bool _hasLanded = false;
  engine::SequenceHandle _drop;
};

// Lets the crown come to rest over the head of the king that is drawn on the page.
void CrownTheKing(engine::Part page, engine::Part crown);

}  // namespace menu
