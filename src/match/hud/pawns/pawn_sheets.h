#pragma once
// Opens the sheet of the selected pawn below the board, or the king's own, and hands what is picked there to the input.

#include "match/hud/pawns/king_revive_panel.h"
#include "match/hud/pawns/lyegaia_spell3_panel.h"
#include "match/hud/pawns/pawn_info_panel.h"
#include "match/hud/pawns/spell_panel.h"

namespace match {

class PawnSheets : public HudPanel {
 public:
  Ref<PawnInfoPanel> infoPawnPanel;
  Ref<SpellPanel> panelSpell;
  Ref<KingRevivePanel> kingRevivePanel;
  Ref<LyeGaiaSpell3Panel> lyeGaiaSpell3Panel;
  Ref<EffectIconStrip> kingEffectStrip;
  Ref<engine::Button> cancelActionButton, cancelButtonRoi;
  static std::span<const base::Field> DescribedFields();

  void RefreshPawnInfoAfterEvolve();
  void UpdateUpgradeInteractable();
  void HidePawnInfo();
  void HideSpells();
  void ApplySpectatorMode();  // pawns can be looked at, and nothing can be done with them

  void Enabled() override;
  void Started() override;

 private:
  void OnPawnSelected(const Pawn& pawn);
  void OnPawnDeselected();
  void OnReviveTileConfirmed();
  void ShowKing(const Pawn& king);
  void RefreshKing();
  void ShowChampion(const Pawn& pawn);
  void ShowSpells(const Pawn& pawn);
  const Pawn* SelectedPawn() const;
};

}  // namespace match
