#pragma once
// What stands around the board: one root for each environment. A small puzzle in the observatory gets a small room.

#include "content/maps/map_data.h"
#include "match/common.h"

namespace match {

// On the root of an environment's scenery.
struct EnvironmentBackground : Component {
  content::MapEnvironment environment = content::MapEnvironment::None;
  FIELDS(EnvironmentBackground, environment)
};

class MapScenery {
 public:
  using Roots = std::vector<Ref<EnvironmentBackground>>;
  explicit MapScenery(const Roots& roots) : _roots(roots) {}

  void Show(content::MapEnvironment environment);
  void RestorePlacements();
  // Shrinks what is shown around the middle of the board, but never so far that the camera sees past its walls.
  void Fit(float scale, Vec2 middle);

  // The walls of the room that was fitted: cameras stay inside.
  const std::optional<base::Rect>& ShrunkRoomBounds() const { return _shrunkRoom; }

 private:
  struct Placement {
    Ref<Object> root;
    Vec3 position, scale;
  };
  const Roots& _roots;
  std::vector<Placement> _authored;
  std::optional<base::Rect> _shrunkRoom;
};

}  // namespace match
