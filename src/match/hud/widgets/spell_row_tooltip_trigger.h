#pragma once
// The tooltip of a spell's row or chip, always above it. Its owner hears of fingers too.

#include "match/common.h"
#include "ui/tooltip/history_tooltip_trigger.h"

namespace match {

class SpellRowTooltipTrigger : public ui::HistoryTooltipTrigger {
 public:
  // The texts stand in for a spell that nobody knows. The owner is told as it is now.
  void SetupSpell(std::string title, std::string description, Name spellId, const Pawn* owner);

 protected:
  bool TellsOwner() const override { return true; }
  bool IsForcedAbove() const override { return true; }
};

}  // namespace match
