#pragma once
// Each phase of a turn has one colour everywhere: the one in which its name glows in the window of the spells' order.

#include <span>

#include "match/common.h"

namespace match {

struct PhaseColor {
  std::string phase;
  Color color;
  FIELDS(PhaseColor, phase, color)
};

// For scenes without that window. The bar and the history differ in the auras.
std::vector<PhaseColor> DefaultPhaseColors(Color auras);

// All phases as that window has them now.
std::vector<PhaseColor> ReadPhaseColors(std::span<const PhaseColor> fallbacks);

// White for a phase that nobody knows.
Color ColorOfPhase(std::string_view phase, std::span<const PhaseColor> colors);

}  // namespace match
