#pragma once
// The selected pawn: portrait, name, numbers, level, effects and how it can evolve.

#include "match/board/parts/effect_icon_strip.h"
#include "match/hud/pawns/evolution_buttons.h"
#include "match/hud/pawns/pawn_stats.h"

namespace match {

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
