#pragma once
// Dear ImGui windows over the game, for those who make it. They cost nothing while none is open.
//
//   world.System<DeveloperWindows>().Add({.isOpen = …, .describe = [] { ImGui::Begin("Mine"); …; ImGui::End(); }});

#include <functional>
#include <list>
#include <memory>

namespace engine {

class Desk;
class World;

class DeveloperWindows {
 public:
  static constexpr int overEverything = 1'000'000;  // their order in the steps of a frame
  struct Window {
    std::function<bool()> isOpen;
    std::function<void()> describe;  // in each frame while it is open
  };

  explicit DeveloperWindows(World& world);
  ~DeveloperWindows();

  void Add(Window window) { _windows.push_back(std::move(window)); }

 private:
  void Describe();
  void Draw();

  World& _world;
  std::list<Window> _windows;
  std::unique_ptr<Desk> _desk;
  bool _isTyping = false;
};

}  // namespace engine
