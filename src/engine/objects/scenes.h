#pragma once
// The program's places: logo, sign-in, menu, match. A load is a request, carried out at the end of the frame.

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/event.h"
#include "engine/objects/object.h"

namespace engine {

class Scenes {
 public:
  enum class Mode { Single, Additive };  // in place of all that is there, or beside it

  explicit Scenes(World& world) : _world(world) {}

  void Add(std::string name, std::function<void(World&)> build);  // in the order of their indexes
  void Load(std::string_view name, Mode mode = Mode::Single);
  void Load(std::size_t index);
  const std::string& Active() const { return _active; }
  std::vector<std::string> Names() const;

  // A scene's objects all exist before the first of them is called. `started` follows with the next frame.
  base::Event<const std::string&, Mode> loaded;
  void CarryOut();  // the frame does it; the program, once, for its first scene

 private:
  struct Scene {
    std::string name;
    std::function<void(World&)> build;
  };
  World& _world;
  std::vector<Scene> _scenes;
  std::string _active;
  const Scene* _wanted = nullptr;
  Mode _mode = Mode::Single;
};

void LoadScene(std::string_view name);
const std::string& ActiveScene();

}  // namespace engine
