#include "match/hud/resolution/phase_colors.h"

#include "match/hud/resolution/spell_phase_order_panel.h"
#include "ui/tooltip/rich_tooltip_config.h"

namespace match {

std::vector<PhaseColor> DefaultPhaseColors(Color auras) {
  using ui::ColorOf;
  const Color spells = ColorOf(0xB491F7), duels = ColorOf(0xF5C24C);
  return {{"moves", ColorOf(0x6EE7A8)},  {"evolutions", ColorOf(0x5CC8F5)},
          {"spells_pre", spells},        {"duel1", duels},
          {"spells_post", spells},       {"revive", ColorOf(0xE8E3D4)},
          {"duel2", duels},              {"auras", auras},
          {"energy", ColorOf(0x7FA8F5)}};
}

Color ColorOfPhase(std::string_view phase, std::span<const PhaseColor> fallbacks) {
  if (auto* window = engine::World::Current().Find<SpellPhaseOrderPanel>(engine::Inactive::Include))
    if (std::optional<Color> color = window->TryGetPhaseColor(phase)) return *color;
  auto fallback = std::ranges::find(fallbacks, phase, &PhaseColor::phase);
  return fallback == fallbacks.end() ? Color{} : fallback->color;
}

}  // namespace match
