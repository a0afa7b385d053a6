#pragma once
// Rises into its place while it fades in, each time it is switched on. Not for what a row or column places.

#include "engine/objects/object.h"

namespace menu {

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

}  // namespace menu
