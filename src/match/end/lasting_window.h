#pragma once
// A window of which there is one: built when it is first shown, kept through all scenes, closed by each new one.

#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "match/common.h"

namespace match {

template <class Self, class View>
class LastingWindow : public Component {
 public:
  static bool IsOpen() { return OpenView(); }
  static View* OpenView() { return _instance && engine::IsActive(_instance->_view) ? _instance->_view.Get() : nullptr; }

  static Self& Instance() {
    if (_instance) return *_instance;
    Object& object = engine::World::Current().Create(Self::ObjectName);
    object.SurviveScenes();
    Self& made = object.Add<Self>();
    made.WhileAlive(object.world().scenes().loaded, [](const auto&...) { Self::Hide(); });
    _instance = &made;
    return made;
  }

 protected:
  // Open, or none without a template.
  View* Open(Ref<engine::Template> desktop, Ref<engine::Template> phone) {
    Object* built = _view ? nullptr : engine::Spawn(engine::IsPhone() && phone ? phone : desktop, object());
    if (built) _view = built->Get<View>();
    engine::SetActive(_view, true);
    return _view.Get();
  }

 private:
  static inline Ref<Self> _instance;
  Ref<View> _view;
};

}  // namespace match
