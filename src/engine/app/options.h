#pragma once
// The command line.

#include <optional>
#include <span>
#include <stdexcept>
#include <string>

#include "base/vector.h"

namespace engine {

// What is wrong with the arguments, for whoever typed them.
struct UsageFault : std::runtime_error {
  using std::runtime_error::runtime_error;
};

struct Options {
  // What to show; nothing: the first scene.
  std::string scene, window, bench;
  std::string benchOf;              // what the bench is to show, if it can show several things
  std::string actions;              // a script of input
  double seconds = 0.5;             // to wait after it before the picture is taken
  std::string shot;                 // a file for that picture: no window opens then
  std::string lintOf;  // empty for all subjects
  bool list = false, lint = false, help = false;

  std::optional<base::Vec2> size;   // pixels
  bool isPhone = false;
  std::string language;
  std::string dataFolder;

  // Whom the game talks to. Unless told: the network when it is played, nobody when something is only looked at.
  enum class Online { Nobody, Network, StandIn };
  std::optional<Online> online;
  bool NamesScreen() const { return !scene.empty() || !window.empty() || !bench.empty(); }
  bool IsOnlyLookedAt() const { return !window.empty() || !bench.empty() || online == Online::StandIn; }
};

std::optional<base::Vec2> ParseSize(std::string_view text);  // "1920x1080"
Options ParseOptions(std::span<const char* const> arguments);
std::string Usage();

}  // namespace engine
