/*
 * Supplies a colour for each phase of the resolution. ReadPhaseColors asks the phase order panel
 * first and turns to the given fallbacks for any phase that it has no colour for.
 */
#include "match/hud/resolution/phase_colors.h"

#include "match/hud/resolution/spell_phase_order_panel.h"
#include "match/playback/resolution_phase_feed.h"
#include "ui/style/rgb.h"

namespace match {

// Both rounds of duels share one colour, as do the spells before and after the first; that of the
// auras is the caller's.
std::vector<PhaseColor> DefaultPhaseColors(Color auras) {
  using ui::Rgb;
  const Color spells = Rgb(0xB491F7), duels = Rgb(0xF5C24C);
  return {{"moves", Rgb(0x6EE7A8)}, {"evolutions", Rgb(0x5CC8F5)}, {"spells_pre", spells}, {"duel1", duels},
          {"spells_post", spells},  {"revive", Rgb(0xE8E3D4)},     {"duel2", duels},       {"auras", auras},
          {"energy", Rgb(0x7FA8F5)}};
}

std::vector<PhaseColor> ReadPhaseColors(std::span<const PhaseColor> fallbacks) {
  // Inactive objects are searched too, so a closed panel still gives its colours.
  const auto* window = engine::World::Current().Find<SpellPhaseOrderPanel>(engine::Inactive::Include);
  std::vector<PhaseColor> colors;
  for (std::string_view phase : ResolutionPhaseFeed::AllPhases) {
    std::optional<Color> color = window ? window->TryGetPhaseColor(phase) : std::nullopt;
    colors.push_back({std::string(phase), color ? *color : ColorOfPhase(phase, fallbacks)});
  }
  return colors;
}

// The first match wins, and an unknown phase gets a default Color.
Color ColorOfPhase(std::string_view phase, std::span<const PhaseColor> colors) {
  auto known = std::ranges::find(colors, phase, &PhaseColor::phase);
  return known == colors.end() ? Color{} : known->color;
}

}  // namespace match
