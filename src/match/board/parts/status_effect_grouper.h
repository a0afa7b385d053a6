#pragma once
// Which status effects of a pawn are shown, how they are put together, and how tooltips tell of them.

#include "content/board/effect_icons.h"
#include "match/common.h"

namespace match {

struct StatusEffectGrouper {
  using Effects = std::vector<StatusEffect>;
  using Groups = std::vector<content::GroupedEffect>;

  // With those that follow from its shield, its bonus to mobility and a passive that steals energy.
  static Effects BuildDisplayEffects(const Pawn& pawn);
  static Groups Group(const Effects& effects);  // one for each type, in the order of their first effects

  // Whether a value means something to players. Without icons only for what changes numbers.
  static bool ShouldShowValue(StatusEffectType type, const content::EffectIconDatabase* icons = nullptr);
  // The number or count beside its icon, empty for none.
  static std::string BadgeText(const content::GroupedEffect& group, const content::EffectIconEntry& icon);

  // "{value}" and "{duration}" in a description; one with "{0}" means the turns, and nothing else.
  static std::string FormatDescription(std::string_view description, int value, int remainingTurns);
  static std::string BuildGroupedTooltipDescription(const content::GroupedEffect& group, std::string_view description);
};

}  // namespace match
