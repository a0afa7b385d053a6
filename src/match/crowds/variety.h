#pragma once
// Keeps a crowd mixed: a type is less likely where others of it stand near.

#include <span>

#include "base/random.h"
#include "match/common.h"

namespace match {

struct PlacedSpectator {
  Vec3 position;
  std::string type;
};

std::string_view PickSpectatorType(std::span<const std::string_view> types, Vec3 position,
                                   std::span<const PlacedSpectator> placed, float radius, base::Random& random);

}  // namespace match
