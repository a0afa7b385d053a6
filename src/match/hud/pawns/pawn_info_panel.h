#pragma once
// The selected pawn: portrait, name, numbers, level, effects and how it can evolve.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "match/board/parts/effect_icon_strip.h"
#include "match/hud/game_hud.h"
#include "match/hud/pawns/pawn_stats.h"

namespace match {

bool HasPendingEvolve(Name pawnId);

// The two steps by which the selected champion evolves: each a button with its price, or a mark that it is done.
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

// The left end of a sheet, the same for champions and kings.
struct PawnCard : Component {
  static constexpr bool needsRectangle = true;
  Ref<engine::Picture> pawnIconImage;
  Ref<engine::Text> pawnName;
  PawnStats stats;
  Ref<Object> orbeParent;
  bool hasRichTooltips = true;
  FIELDS(PawnCard, pawnIconImage, pawnName, stats, (orbeParent, engine::MayMiss), hasRichTooltips)

  void Show(const Pawn& pawn);
};

class PawnInfoPanel : public HudPanel {
 public:
  Ref<PawnCard> card;
  Ref<EffectIconStrip> spellPanelEffectStrip;
  Ref<EvolutionButtons> evolutions;
  float widthOfCard = 236;
  FIELDS(PawnInfoPanel, card, spellPanelEffectStrip, evolutions, widthOfCard)

  void ShowPawnInfo(const Pawn& pawn);
  void ShowOnlyCard();  // from now on
  void Hide();
  bool ShowsOtherLevelOf(const Pawn& pawn) const { return pawn.Id == _infoPawnId && pawn.Level != _infoPawnLevel; }

 private:
  Name _infoPawnId;
  EvolutionLevel _infoPawnLevel{};
  bool _showsOnlyCard = false;
};

}  // namespace match
