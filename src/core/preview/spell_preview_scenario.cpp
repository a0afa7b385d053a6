/*
 * Looks up a scene's units and its first matching cast by linear search; both hand out pointers
 * into the scene's own vectors, good until those change, and null on a miss.
 */
#include "core/preview/spell_preview_scenario.h"

namespace core {

const SpellPreviewUnit* SpellPreviewScenario::FindUnit(std::string_view key) const {
  auto unit = std::ranges::find(Units, key, &SpellPreviewUnit::Key);
  return unit == Units.end() ? nullptr : &*unit;
}

// A cast that names no spell counts as the scene's own, the same rule by which BuildTurn fills in
// the id.
const SpellPreviewAction* SpellPreviewScenario::FirstCast() const {
  for (const auto& turn : Turns)
    for (const SpellPreviewAction& action : turn)
      if (action.Unit == "C" && action.Type == ActionType::CastSpell && (!action.SpellId || action.SpellId == SpellId))
        return &action;
  return nullptr;
}

}  // namespace core
