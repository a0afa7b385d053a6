/*
 * Chooses the template, plane and animation of a visual step by facing. OfDirection makes the
 * choice for the three getters, which differ in what they fall back on.
 */
#include "content/spells/spell_visual.h"

namespace content {
namespace {

template <class T>
T OfDirection(core::FacingDirection direction, T north, T south, T east, T west, T otherwise) {
  switch (direction) {
    case core::FacingDirection::North: return north;
    case core::FacingDirection::South: return south;
    case core::FacingDirection::East: return east;
    case core::FacingDirection::West: return west;
  }
  // Reached only by a value outside the four directions; the switch has no default, so compilers
  // can warn of a direction left out.
  return otherwise;
}

}  // namespace

FIELDS_OF(SpellVisual, phase, delay, duration, stationary, plane, overridePlanePerDirection, planeNorth, planeSouth,
          planeEast, planeWest, distanceDelayStep, perChildPositionSorting, sound, soundDelay, soundVolume,
          soundIsVoice, prefab, prefabNorth, prefabSouth, prefabEast, prefabWest, tint, animationNorth, animationSouth,
          animationEast, animationWest, useCasterCurrentFacing)

TemplateId SpellVisual::Get(core::FacingDirection direction) const {
  // A direction without a template of its own falls back too: with only prefabNorth set, South
  // gets prefab.
  TemplateId own = OfDirection(direction, prefabNorth, prefabSouth, prefabEast, prefabWest, prefab);
  return own ? own : prefab;
}

SpellVisualPlane SpellVisual::GetPlane(core::FacingDirection direction) const {
  // A plane cannot be empty, so with the override on, an untouched planeNorth means Foreground
  // even if plane is Background.
  return overridePlanePerDirection ? OfDirection(direction, planeNorth, planeSouth, planeEast, planeWest, plane)
                                   : plane;
}

std::string_view SpellVisual::GetAnimationName(core::FacingDirection direction) const {
  // The type is spelled out because strings and {} would not deduce it. The result points into
  // this visual and must not outlive it.
  return OfDirection<std::string_view>(direction, animationNorth, animationSouth, animationEast, animationWest, {});
}

}  // namespace content
