#pragma once
// A component that exists once, on an object of its own that is made on first use and survives all scenes. What it keeps
// is one player's: when he leaves, a new one takes its place.

#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "features/common.h"
#include "net/network_manager.h"

namespace features {

template <class Self>
class Lasting : public Component {
 public:
  static bool HasInstance() { return static_cast<bool>(_instance); }
  static Self& Instance() {
    if (_instance) return *_instance;
    Object& object = engine::World::Current().Create(Self::ObjectName);
    object.SurviveScenes();
    _instance = object.Add<Self>();
    _instance->WhileAlive(net::NetworkManager::Instance().OnPlayerLeft, &Lasting::Renew);
    return *_instance;
  }

 protected:
  template <class View>
  View& SpawnView(Ref<engine::Template> layout) {  // hidden
    Object& made = engine::SpawnNeeded(layout, object());
    made.Rename(Self::ObjectName);
    made.SetActive(false);
    return made.GetOrAdd<View>();
  }

 private:
  static void Renew() {
    engine::Destroy(std::exchange(_instance, nullptr)->object());
    Instance();
  }
  static inline Ref<Self> _instance;
};

}  // namespace features
