/*
 * Draws a type at random by weight, where placed spectators of the same type within the radius
 * take weight away.
 */
#include "match/crowds/variety.h"

#include <cmath>

namespace match {
namespace {

float WeightOf(std::string_view type, Vec3 position, std::span<const PlacedSpectator> placed, float radius) {
  constexpr float least = 0.05f;
  float weight = 1;
  for (const PlacedSpectator& other : placed) {
    Vec3 apart = other.position - position;
    // With radius 4, one at distance 1 takes 0.75 away; from the radius outwards it takes nothing.
    if (other.type == type) weight -= std::max(0.0f, 1 - std::hypot(apart.x, apart.y, apart.z) / radius);
  }
  return std::max(weight, least);
}

}  // namespace

std::string_view PickSpectatorType(std::span<const std::string_view> types, Vec3 position,
                                   std::span<const PlacedSpectator> placed, float radius, base::Random& random) {
  float sum = 0;
  for (std::string_view type : types) sum += WeightOf(type, position, placed, radius);
  float left = random.Real() * sum;
  for (std::string_view type : types)
    if ((left -= WeightOf(type, position, placed, radius)) <= 0) return type;
  // Rounding can leave a sliver above zero here; `types` must not be empty.
  return types.back();
}

}  // namespace match
