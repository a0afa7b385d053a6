/*
 * Shows a team's fallen pawns as slots on animated branches and reports the one that is clicked.
 * Click area i, pawn i of the copied team and aura name i belong together, so their orders must
 * agree. `Open` takes the copy and resets the looks; a click then stores the slot, recolours the
 * auras, plays the blossom and raises the event. `Close` drops both copy and selection.
 */
#include "match/hud/pawns/lyegaia_spell3_panel.h"

#include "match/hud/pawns/champions.h"

namespace match {
namespace {

// A click area beyond these five still works, but `SetAuraTint` passes it over and it has no
// light.
constexpr std::string_view auraFxSlotNames[] = {"aura_fx01", "aura_fx02", "aura_fx03", "aura_fx04", "aura_fx05"};

// Plays the intro once and queues the idle behind it as a loop.
void ActivateAndPlay(Ref<engine::SkeletonGraphic> element, std::string_view intro, std::string_view idle) {
  SetActive(element, true);
  Play(element, intro, false);
  Queue(element, idle, true);
}

}  // namespace

FIELDS_OF(LyeGaiaSpell3Panel, rootLyeGaia, branchesReanim, displayRevive, flowerRevive, clickAreas, unselectedAuraColor,
          selectedAuraColor, hoverAuraColor)

void LyeGaiaSpell3Panel::Created() {
  for (std::size_t i = 0; i < clickAreas.size(); ++i) {
    Ref<ReviveSlot> slot = clickAreas[i].slot;
    if (!slot) continue;
    WhileAlive(slot->clicked, [this, i] { OnSlotClicked(i); });
    WhileAlive(slot->entered, [this, i] { Hover(i, hoverAuraColor); });
    WhileAlive(slot->left, [this, i] { Hover(i, unselectedAuraColor); });
  }
}

void LyeGaiaSpell3Panel::Open(std::vector<Pawn> teamPawns) {
  _isOpen = true;
  _selectedSlot.reset();
  _slotPawns = std::move(teamPawns);
  object().SetActive(true);
  ActivateAndPlay(rootLyeGaia, "LIANE_ACTIVE", "Liane_STOP");
  ActivateAndPlay(branchesReanim, "DREAD_ACTIVE", "DREAD_IDLE");
  SetActive(displayRevive, false);
  SetActive(flowerRevive, false);
  for (std::size_t i = 0; i < clickAreas.size(); ++i) {
    const ClickArea& area = clickAreas[i];
    const Pawn* fallen = FallenAt(i);
    // The colours sit in the skeleton's own slots, so those of an earlier opening have to be
    // painted over.
    SetAuraTint(i, unselectedAuraColor);
    SetActive(area.noPawn, !fallen);
    if (!area.slot) continue;
    area.slot->isInteractable = fallen;
    SetActive(area.slot->iconPawn, fallen);
    if (fallen) ShowPortrait(area.slot->iconPawn, *fallen);
  }
}

void LyeGaiaSpell3Panel::Close() {
  _isOpen = false;
  _selectedSlot.reset();
  _slotPawns.clear();
  object().SetActive(false);
}

const Pawn* LyeGaiaSpell3Panel::FallenAt(std::size_t slot) const {
  return slot < _slotPawns.size() && !_slotPawns[slot].IsAlive ? &_slotPawns[slot] : nullptr;
}

void LyeGaiaSpell3Panel::OnSlotClicked(std::size_t slot) {
  if (!FallenAt(slot)) return;
  _selectedSlot = slot;
  for (std::size_t i = 0; i < clickAreas.size(); ++i)
    SetAuraTint(i, i == slot ? selectedAuraColor : unselectedAuraColor);
  Blossom();
  // Hands out a copy, because a listener that calls `Open` or `Close` replaces or clears
  // `_slotPawns` while the event is still running.
  OnRevivePawnSelected.Raise(Pawn(*FallenAt(slot)));
}

void LyeGaiaSpell3Panel::Hover(std::size_t slot, Color color) {
  // An empty selection differs from every index, so before the first click all slots react to the
  // pointer. Afterwards the selected one keeps its colour, both on entering and on leaving.
  if (slot != _selectedSlot) SetAuraTint(slot, color);
}

void LyeGaiaSpell3Panel::SetAuraTint(std::size_t slot, Color color) {
  engine::Skeleton* branches = branchesReanim ? branchesReanim->Pose() : nullptr;
  if (!branches || slot >= std::size(auraFxSlotNames)) return;
  if (engine::Slot* aura = branches->FindSlot(auraFxSlotNames[slot])) aura->color = color;
}

void LyeGaiaSpell3Panel::Blossom() {
  ActivateAndPlay(displayRevive, "ORBE_REVIVE", "ORBE_IDLE");
  ActivateAndPlay(flowerRevive, "FLOWER_ACTIVE", "FLOWER_IDLE");
}

}  // namespace match
