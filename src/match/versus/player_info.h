#pragma once

#include "engine/graphics/sprite.h"

namespace match {

// One side of the versus band.
struct PlayerInfo {
  std::string name;
  engine::Ref<engine::Sprite> avatar;
  std::string borderId, nameStyleId, plateId;
  bool red = false;  // the opponent
  std::string sub;   // the line under the name
};

}  // namespace match
