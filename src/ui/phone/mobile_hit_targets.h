#pragma once
// On phones every control that is drawn smaller than a fingertip gets an unseen area around it that takes its taps.

#include <unordered_map>

#include "engine/graphics/sprite.h"
#include "engine/ui/selectable.h"

namespace ui {

class MobileHitTargets : public engine::Component {
 public:
  static constexpr float TargetPt = 44;
  static constexpr std::string_view ChildName = "MobileHitArea";

  static void Boot();                         // after the first scene
  static void ApplyTo(engine::Object& root);  // now, also for controls that have only moved
  static float TargetPixels();

  void Created() override;
  void Frame() override;

 private:
  static inline engine::Ref<MobileHitTargets> _instance;
  static constexpr double every = 0.5;  // seconds

  std::unordered_map<std::uint64_t, base::Vec2> _done;  // by control: the size for which its area was made
  std::vector<engine::Selectable*> _controls;           // reused
  double _next = 0;
};

}  // namespace ui
