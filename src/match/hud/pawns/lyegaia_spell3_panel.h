#pragma once
// Where a champion who revives picks a fallen ally: a branch that grows out of the sheet, with a light for each.

#include "engine/skeleton/skeleton_graphic.h"
#include "match/hud/game_hud.h"
#include "match/hud/pawns/revive_slot.h"

namespace match {

class LyeGaiaSpell3Panel : public HudPanel {
 public:
  struct ClickArea {
    Ref<ReviveSlot> slot;
    Ref<Object> noPawn;
    FIELDS(ClickArea, slot, noPawn)
  };
  Ref<engine::SkeletonGraphic> rootLyeGaia, branchesReanim, displayRevive, flowerRevive;
  std::vector<ClickArea> clickAreas;
  Color unselectedAuraColor{0.13f, 0.45f, 0.18f, 1}, selectedAuraColor{1, 0.92f, 0.16f, 1}, hoverAuraColor{1, 1, 1, 1};
  static std::span<const base::Field> DescribedFields();

  base::Event<const Pawn& /*fallen*/> OnRevivePawnSelected;

  void Open(std::vector<Pawn> teamPawns);
  void Close();
  void OnReviveTileConfirmed() { Blossom(); }
  bool IsOpen() const { return _isOpen; }

  void Created() override;

 private:
  const Pawn* FallenAt(std::size_t slot) const;
  void OnSlotClicked(std::size_t slot);
  void Hover(std::size_t slot, Color color);
  void SetAuraTint(std::size_t slot, Color color);
  void Blossom();

  std::vector<Pawn> _slotPawns;
  std::optional<std::size_t> _selectedSlot;
  bool _isOpen = false;
};

}  // namespace match
