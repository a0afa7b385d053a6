#pragma once
// The two steps by which the selected champion evolves: each a button with its price, or a mark that it is done.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "match/hud/game_hud.h"

namespace match {

bool HasPendingEvolve(Name pawnId);

class EvolutionButtons : public HudPanel {
 public:
  struct Step {
    Ref<engine::Button> upgrade;
    Ref<Object> done, orbIcon, cristalIcon;
    Ref<Object> later;  // while the step before it is still to be taken
    Ref<engine::Text> costText;
    std::array<Ref<Object>, 2> stars;  // of the button and of the mark
    FIELDS(Step, upgrade, done, orbIcon, cristalIcon, later, costText, stars)
  };
  std::array<Step, 2> steps;  // to silver, to gold; of who crystallises: a first crystal, to silver
  FIELDS(EvolutionButtons, steps)

  void UpdateUpgradePanel(const Pawn& pawn);
  void UpdateUpgradeInteractable(const Pawn& pawn);
  Object* UpgradeRect(int step) const;  // from 1

  void Created() override;

 private:
  void TryQueueEvolve(std::size_t step);
};

}  // namespace match
