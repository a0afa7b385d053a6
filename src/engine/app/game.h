#pragma once
// What the engine is told about the game that it runs.

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/vector.h"

namespace engine {

class Scenes;
class World;
struct Options;

// Measured values, printed one a line: name, tab, value, tab, unit.
class Figures {
 public:
  void Add(std::string_view name, double value, std::string_view unit = "ms");
};

// A small named place in code, to look at or to measure something in:
//
//   ./play --bench gallery                   in a window
//   ./play --shot FILE.png --bench gallery   as a picture
//   ./play --bench engine                    prints figures
struct Bench {
  std::string_view name, about;
  void (*show)(World& world, const std::string& of) = nullptr;  // of many: what the command line says behind the name
  void (*measure)(Figures& figures) = nullptr;  // without a display
};

struct Linting {
  std::string_view subject;
  std::vector<std::string> (*findFaults)();  // a line for each
  bool takesMinutes = false;  // it runs only when its subject is named
};

struct Game {
  std::string title;
  std::string icon;  // a sprite, for title bar and task bar
  void (*registerAll)() = nullptr;  // components and assets
  bool (*useLanguage)(std::string_view code) = nullptr;  // false: it doesn't speak that one
  std::string language;  // of pictures, unless another is asked for
  base::Rect (*phoneSafeArea)(float width, float height) = nullptr;  // of a phone that a desktop pretends to be
  std::span<void (*const)()> beforeFirstScene;
  void (*goOnline)(const Options& options) = nullptr;  // after those
  void (*addScenes)(Scenes& scenes) = nullptr;  // the first one is where the game begins
  std::span<void (*const)()> afterFirstScene;  // none may depend on another's place in the list
  std::span<const Bench> benches;
  std::vector<std::string> (*findUnreadable)() = nullptr;  // faults from which countless others would follow
  std::span<const Linting> linters;
  std::vector<std::string> (*findFaultsOnScreen)(World& world) = nullptr;  // as it stands there
  std::string (*listPlaces)(World& world) = nullptr;  // what stands where on it
};

// The whole program, from its start to its end; what `main` returns.
int Play(const Game& game, int argc, char** argv);

}  // namespace engine
