/*
 * Asks the provider for the account on each showing and opens a tooltip beside its own rectangle
 * only if that yields text.
 */
#include "match/hud/plan/energy_tooltip_trigger.h"

#include "ui/loc/loc.h"
#include "ui/tooltip/tooltip_manager.h"

namespace match {

bool EnergyTooltipTrigger::Show(ui::TooltipManager& tooltips) {
  std::string text = _breakdownProvider ? _breakdownProvider().ToTooltipText() : "";
  if (text.empty()) return false;
  tooltips.ShowSpellTooltip(ui::Loc::T("code.energytooltiptrigger.energie"), text, PointOfRectangle({1, 0.5f}));
  return true;
}

}  // namespace match
