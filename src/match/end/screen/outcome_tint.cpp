/*
 * Walks a tree, inactive parts included, and recolours the fill of each marked graphic and the
 * border of each marked panel.
 */
#include "match/end/screen/outcome_tint.h"

#include "engine/ui/panel.h"

namespace match {
namespace {

void Tint(Color& color, OutcomeTint::Shade shade, const ResultTheme& theme) {
  // In the order of Shade, which indexes it. None finds the colour itself and so changes nothing.
  const Color shades[] = {color, theme.accent, theme.light, Soft(theme.light), theme.deep, theme.dark};
  color = shades[static_cast<std::size_t>(shade)].WithAlpha(color.a);
}

}  // namespace

void OutcomeTint::Dress(Object& root, const ResultTheme& theme) {
  for (OutcomeTint* tint : root.AllInChildren<OutcomeTint>(engine::Inactive::Include)) {
    if (auto* graphic = tint->object().Get<engine::Graphic>()) Tint(graphic->color, tint->outcomeFill, theme);
    if (auto* panel = tint->object().Get<engine::Panel>()) Tint(panel->borderColor, tint->outcomeRim, theme);
  }
}

}  // namespace match
