/*
 * Builds the text keys of a spell's demonstration, such as preview.pawn.spell.variant.title, and
 * looks them up with the scenario's own text as the fallback.
 */
#include "content/spells/preview_texts.h"

#include "content/services.h"

namespace content {

std::string LegendKey(const core::SpellPreviewScenario& scenario) {
  std::string key = "preview." + scenario.PawnId.String() + "." + scenario.SpellId.String();
  return scenario.Variant.empty() ? key : key + "." + scenario.Variant;
}

std::string LocalizedTitle(const core::SpellPreviewScenario& scenario) {
  return Localized(LegendKey(scenario) + ".title", scenario.Title);
}

std::string LocalizedCaption(const core::SpellPreviewScenario& scenario, std::size_t step) {
  // Steps count from 0. One past the last caption throws, even if a translation exists.
  return Localized(LegendKey(scenario) + "." + std::to_string(step), scenario.Captions.at(step));
}

}  // namespace content
