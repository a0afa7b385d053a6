// The tests' own player, another in each run: nobody's settings are read or written.
#include <unistd.h>

#include <filesystem>

#include "base/files.h"

namespace {

struct Player {
  std::string folder = std::filesystem::absolute("build/tests/player_" + std::to_string(getpid()));
  Player() {
    std::filesystem::remove_all(folder);  // left by a run that was killed
    base::SetDataFolder(folder);
  }
  ~Player() { std::filesystem::remove_all(folder); }
} player;

}  // namespace
