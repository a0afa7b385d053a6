/*
 * Keeps named build functions and turns a load into a request. Load notes the scene and mode;
 * CarryOut leaves the old scene for a single load, builds the wanted one and raises `loaded`. Of
 * several requests before a CarryOut, the last valid one counts.
 */
#include "engine/objects/scenes.h"

#include "base/log.h"
#include "engine/objects/callbacks.h"
#include "engine/objects/world.h"

namespace engine {

void Scenes::Add(std::string name, std::function<void(World&)> build) {
  _scenes.push_back({std::move(name), std::move(build)});
}

std::vector<std::string> Scenes::Names() const {
  std::vector<std::string> names;
  for (const Scene& scene : _scenes) names.push_back(scene.name);
  return names;
}

void Scenes::Load(std::string_view name, Mode mode) {
  for (const Scene& scene : _scenes) {
    if (scene.name != name) continue;
    _wanted = &scene;
    _mode = mode;
    return;
  }
  base::LogError("There is no scene \"" + std::string(name) + "\"");
}

void Scenes::Load(std::size_t index) {
  if (index < _scenes.size()) Load(_scenes[index].name);
  else base::LogError("There is no scene " + std::to_string(index));
}

void Scenes::CarryOut() {
  // Cleared before foreign code runs, so a Load from a build or a listener stays as the next
  // request. The mode is copied because such a Load overwrites `_mode`.
  const Scene* scene = std::exchange(_wanted, nullptr);
  if (!scene) return;
  Mode mode = _mode;
  if (mode == Mode::Single) {
    _world.LeaveScene();
    _active = scene->name;
  }
  _world.Build(scene->name, [&] {
    try {
      scene->build(_world);
    } catch (...) { base::LogError("Scene \"" + scene->name + "\": " + WhatOf(std::current_exception())); }
  });
  loaded.Raise(scene->name, mode);
}

void LoadScene(std::string_view name) { World::Current().scenes().Load(name); }
const std::string& ActiveScene() { return World::Current().scenes().Active(); }

}  // namespace engine
