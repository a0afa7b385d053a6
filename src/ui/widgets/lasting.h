#pragma once
// A component that exists once, on an object of its own that is made on first use and survives all scenes. What it
// keeps is one player's: when he leaves, a new one takes its place.
//
//   class QuestToasts : public ui::Lasting<QuestToasts> { public: static constexpr std::string_view ObjectName = ...

#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "net/network_manager.h"

namespace ui {

template <class Self, class Base = engine::Component>
class Lasting : public Base {
 public:
  static bool HasInstance() { return static_cast<bool>(_instance); }
  static Self& Instance() {
    if (_instance) return *_instance;
    engine::Object& object = engine::World::Current().Create(Self::ObjectName);
    object.SurviveScenes();
    object.SetActive(false);  // its first steps may already ask for it
    _instance = object.Add<Self>();
    object.SetActive(true);
    _instance->WhileAlive(net::NetworkManager::Instance().OnPlayerLeft, &Lasting::Renew);
    return *_instance;
  }

 protected:
  template <class View>
  View& SpawnView(engine::Ref<engine::Template> layout) {  // hidden
    engine::Object& made = engine::SpawnNeeded(layout, this->object());
    made.Rename(Self::ObjectName);
    made.SetActive(false);
    return made.GetOrAdd<View>();
  }

 private:
  static void Renew() {
    engine::Destroy(std::exchange(_instance, nullptr)->object());
    Instance();
  }
  static inline engine::Ref<Self> _instance;
};

}  // namespace ui
