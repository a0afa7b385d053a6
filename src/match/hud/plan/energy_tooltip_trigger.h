/*
 * Keeps a function rather than a finished account: Setup stores it and Show calls it, so each
 * showing can read the values of that moment.
 */
#pragma once
// Explains the energy that it stands beside.

#include "match/hud/plan/energy_breakdown.h"
#include "ui/tooltip/tooltip_trigger.h"

namespace match {

class EnergyTooltipTrigger : public ui::TooltipTrigger {
 public:
  using Provider = std::function<EnergyBreakdown()>;
  void Setup(Provider breakdownProvider) { _breakdownProvider = std::move(breakdownProvider); }

 protected:
  bool Show(ui::TooltipManager& tooltips) override;

 private:
  Provider _breakdownProvider;
};

}  // namespace match
