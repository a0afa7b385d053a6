#pragma once
// A window that exists once, on an object of its own that is made on first use and goes with its scene. Closing only
// hides its view.

#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "features/common.h"

namespace features {

template <class Self, class View>
class CommunityWindow : public Component {
 public:
  static constexpr float RequestTimeoutSec = 10;

  static bool IsOpen() { return _instance && IsActive(_instance->_view); }

 protected:
  static Self* Existing() { return _instance.Get(); }
  static Self& Instance() {
    if (!_instance) _instance = engine::World::Current().Create(Self::ObjectName).template Add<Self>();
    return *_instance;
  }
  void SpawnView(Ref<engine::Template> layout) {  // hidden
    Object& root = engine::SpawnNeeded(layout, object());
    root.SetActive(false);
    _view = root.GetOrAdd<View>();
  }

  Ref<View> _view;

 private:
  static inline Ref<Self> _instance;
};

}  // namespace features
