#pragma once
// The sheet of the selected king: his numbers, and the champions of his team, of whom he can bring a fallen one back.

#include "engine/skeleton/skeleton_graphic.h"
#include "match/hud/pawns/pawn_info_panel.h"
#include "match/hud/pawns/revive_slot.h"

namespace match {

class KingRevivePanel : public HudPanel {
 public:
  enum class LinkState { InvalidLink, ValidLinked, Selected };
  struct Choice {
    Ref<ReviveSlot> slot;
    Ref<Object> selectable, active;
    Ref<engine::Graphic> link;  // below the portrait, with a look for each state
    Ref<Object> invalidLink, validLinked, selected;
    Ref<engine::Text> costText;  // a finger cannot hover to ask for it
    FIELDS(Choice, slot, selectable, active, link, invalidLink, validLinked, selected, costText)
  };
  Ref<Object> panelRoot;  // the panel itself stays active: it counts down to its closing
  Ref<PawnCard> card;
  std::vector<Choice> championChoices;
  Ref<engine::Picture> selectionPawnIcon, orbeImage;
  Ref<engine::SkeletonGraphic> closeWingsAnimation, boutonReviveActive;
  Ref<engine::Text> priceText, blockedText;
  Ref<Object> pricePill, blockedLine;  // around their texts
  static std::span<const base::Field> DescribedFields();

  base::Event<const Pawn& /*fallen*/> OnRevivePawnSelected;
  base::Event<> OnReviveCancelled;  // by every `Close`

  void Open(std::vector<Pawn> teamPawns, int availableEnergy, const Pawn* king);
  void Close();
  void OnReviveTileConfirmed();
  bool IsOpen() const { return _isOpen; }
  void UpdateAvailableEnergy(int energy) { _availableEnergy = energy; }
  void PickChampion(int index);  // as a click does

  static int GetReviveCost(const Pawn& pawn) { return pawn.RespawnCost; }
  static std::string BlockedReason(const Pawn* king);  // empty when he can revive

  int SlotOf(Name pawnId) const;  // -1 for none
  Object* PanelRect() const { return panelRoot ? panelRoot.Get() : &object(); }
  Object* PriceRect() const { return engine::Part(priceText).Get(); }
  Object* ChampionSlotRect(int index) const;

  void Created() override;

 private:
  const Pawn* FallenAt(int index) const;
  const Choice* ChoiceAt(int index) const;
  void FillChoice(int index);
  void RestorePlannedRevival(const Pawn* king);
  void SetLinkState(int index, LinkState state);
  void ShowChoice();
  void Preview(const Pawn* fallen);
  void OnChampionHoverEnter(int index);
  void OnChampionHoverExit();
  Sequence PulseRed(int index);

  std::vector<Pawn> _teamPawns;
  int _selectedIndex = -1, _availableEnergy = 0;
  bool _isOpen = false;
  std::string _blockedReason;
  engine::SequenceHandle _pulse, _closing;
};

}  // namespace match
