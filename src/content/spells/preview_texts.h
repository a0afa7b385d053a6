#pragma once
// What is said of a spell's demonstration, in the player's language.

#include <string>

#include "core/preview/spell_preview_scenario.h"

namespace content {

std::string LegendKey(const core::SpellPreviewScenario& scenario);
std::string LocalizedTitle(const core::SpellPreviewScenario& scenario);
std::string LocalizedCaption(const core::SpellPreviewScenario& scenario, std::size_t step);

}  // namespace content
