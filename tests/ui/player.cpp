// The tests' own player: nobody's settings are read or written.
#include <cstdlib>
#include <filesystem>

#include "base/files.h"

namespace {

struct Player {
  std::string folder = std::filesystem::temp_directory_path() / "quenvale_XXXXXX";
  Player() {
    if (mkdtemp(folder.data())) base::SetDataFolder(folder);
  }
  ~Player() { std::filesystem::remove_all(folder); }
} player;

}  // namespace
