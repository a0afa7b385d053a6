/*
 * Fills one slot for each spell of a pawn and ties it to the board, where a click selects the
 * spell and pointing at it shows its reach. ShowSpells assigns the slots' spells before Fill and
 * Explain read them, and Late marks the spell being aimed. Labels and tooltip texts come from the
 * pawn given to ShowSpells, while clicks and previews ask the input for the pawn selected at that
 * moment.
 */
#include "match/hud/pawns/spell_panel.h"

#include "content/device/art.h"
#include "match/hud/pawns/champions.h"
#include "match/input/hover_feedback.h"
#include "match/input/player_input_controller.h"
#include "match/input/selection_marks.h"
#include "match/input/spell_planning.h"
#include "match/input/spell_preview.h"
#include "ui/sound/ui_sfx.h"
#include "ui/tooltip/history_tooltip_trigger.h"
#include "ui/tooltip/rich_tooltip_builder.h"

namespace match {
namespace {

using content::SpellSO, ui::HistoryTooltipTrigger;

// Too low a level, a missing required effect or a running countdown is each enough to lock. A
// spell that names neither effect depends on its level alone.
bool IsLocked(const SpellSO& spell, const Pawn& pawn) {
  bool isCountingDown = spell.CountdownEffectType && pawn.HasEffect(*spell.CountdownEffectType);
  return pawn.Level < spell.RequiredLevel || (spell.RequiresEffect && !pawn.HasEffect(*spell.RequiresEffect)) ||
         isCountingDown;
}

bool IsSilenced(const Pawn& pawn) {
  return pawn.HasEffect(StatusEffectType::Silence) || pawn.HasEffect(StatusEffectType::Stun);
}

bool UsesBombMarks(const SpellSO& spell) {
  return spell.LeavesBombMark || spell.ReactivatesBombMarks || spell.MovesToBombMarks;
}

enum class Preview { None, OnSelf, Charge, Aura, Range };

// A lock takes the preview from a passive spell only; an active one still shows its reach while
// locked. SelfTarget is asked before revival, so a revival spell aimed at its own caster would
// preview on itself.
Preview PreviewOf(const SpellSO& spell, const Pawn& pawn, bool isRevival) {
  if (!spell.IsPassive) return spell.SelfTarget ? Preview::OnSelf : isRevival ? Preview::None : Preview::Range;
  if (IsLocked(spell, pawn)) return Preview::None;
  return spell.IsSummonCharge ? Preview::Charge : HasPassiveAuraZone(&spell) ? Preview::Aura : Preview::None;
}

}  // namespace

// Takes null and answers false. One of the five traits is enough, and a negative mobility modifier
// counts as well.
bool HasPassiveAuraZone(const SpellSO* spell) {
  return spell && spell->IsPassive &&
         (spell->MobilityModifier != 0 || spell->EnergyStealPerEnemy > 0 || spell->CleansesControlEffects ||
          spell->GrantsAllyShield || spell->AdjacentDuel);
}

// The handler keeps the slot's index and not its spell, so it stays right when ShowSpells puts
// another pawn's spells into the slots.
void SpellPanel::Created() {
  for (std::size_t i = 0; i < slots.size(); ++i)
    WhenClicked(slots[i].spellButton, *this, [this, i] { OnSpellButtonClicked(i); });
}

// The selection belongs to the input and can change without a new ShowSpells, so the mark is
// compared here again. Without an input no slot is marked.
void SpellPanel::Late() {
  const PlayerInputController* input = Input();
  for (const Slot& slot : slots) SetActive(slot.aimed, input && slot.spell && slot.spell->Id == input->selectedSpellId);
}

// A button that goes while it is pointed at never hears the pointer leave.
void SpellPanel::Disabled() { BombMarkHover::SpellHoverPawnId = {}; }

const SpellPanel::Slot* SpellPanel::SlotAt(int index) const {
  return index >= 0 && index < std::ssize(slots) ? &slots[static_cast<std::size_t>(index)] : nullptr;
}

bool SpellPanel::IsRevival(const SpellSO& spell) const { return Hud() && spell.Id == Hud()->lyeGaiaResurrectSpellId; }

// --- the buttons ------------------------------------------------------------------------------------------------

void SpellPanel::ShowSpells(const Pawn& pawn) {
  object().SetActive(true);
  _offersRevival = false;
  std::vector<const SpellSO*> spells = GetAllSpellSOs(pawn);
  // Matches the list to the slots: with four slots and two spells the last two entries become null
  // and their buttons are hidden; spells beyond the slots are dropped.
  spells.resize(slots.size());
  for (std::size_t i = 0; i < slots.size(); ++i) {
    slots[i].spell = spells[i];
    SetActive(slots[i].spellButton, spells[i]);
    if (!spells[i]) continue;
    Fill(slots[i], pawn);
    Explain(slots[i], pawn);
    // One usable revival spell is enough. The answer holds until the next ShowSpells, which resets
    // it first.
    _offersRevival |= IsRevival(*spells[i]) && !IsLocked(*spells[i], pawn) && !IsSilenced(pawn);
  }
}

void SpellPanel::Fill(const Slot& slot, const Pawn& pawn) {
  const SpellSO& spell = *slot.spell;
  // Silence touches active spells only, and where a spell is also locked just the lock is shown.
  bool isLocked = IsLocked(spell, pawn), isSilenced = !spell.IsPassive && IsSilenced(pawn);
  if (spell.icon) SetSprite(slot.icon, content::Load(spell.icon));
  SetText(slot.nameText, spell.LocalizedName());
  SetActive(slot.lock, isLocked);
  SetActive(slot.silenced, isSilenced && !isLocked);
  SetActive(slot.passive, spell.IsPassive);
  SetActive(slot.passiveBorder, spell.IsPassive && !isLocked);
  SetInteractable(slot.spellButton, !spell.IsPassive && !isSilenced && !isLocked && !IsRevival(spell));
}

void SpellPanel::Explain(const Slot& slot, const Pawn& pawn) {
  Object* host = slot.TooltipHost();
  if (!host) return;
  const SpellSO* spell = slot.spell;
  auto& tooltip = host->GetOrAdd<HistoryTooltipTrigger>();
  // The builder runs later, so it holds a copy of the pawn. The spell is held by pointer and has
  // to outlive the tooltip.
  tooltip.SetupRich(spell->LocalizedName(), spell->LocalizedDescription(),
                    [spell, pawn] { return ui::RichTooltipBuilder::Spell(*spell, &pawn); });
  // With a hover zone the tooltip sits on another object than the button, so clicks that land
  // there are passed on to it.
  tooltip.SetForwardClickTarget(slot.hoverZone ? slot.spellButton : nullptr);
  tooltip.onHoverEnter = [this, spell] { ShowPreview(*spell); };
  tooltip.onHoverExit = [this, spell] { ClearPreview(*spell); };
}

void SpellPanel::OnSpellButtonClicked(std::size_t index) {
  PlayerInputController* input = Input();
  const Pawn* pawn = input ? input->SelectedPawn() : nullptr;
  // Silence is asked again, since the selected pawn may have been silenced after Fill set the
  // button.
  if (pawn && !IsSilenced(*pawn) && slots[index].spell) input->spells().SelectSpellById(slots[index].spell->Id);
}

// --- on the board -----------------------------------------------------------------------------------------------

void SpellPanel::ShowPreview(const SpellSO& spell) {
  ui::UiSfx::ReplaceHover(&ui::Sounds::spellButtonHover);
  PlayerInputController* input = Input();
  const Pawn* pawn = input ? input->SelectedPawn() : nullptr;
  if (!pawn) return;
  if (UsesBombMarks(spell)) BombMarkHover::SpellHoverPawnId = pawn->Id;
  // The pawn's own version of the spell goes before the authored one when the range is drawn.
  const core::Spell* own = pawn->Spells.Find(spell.Id);
  switch (PreviewOf(spell, *pawn, IsRevival(spell))) {
    case Preview::OnSelf: return input->previews().ShowOnSelf(*pawn, spell.ToSpellModel());
    case Preview::Charge: return input->ShowPassiveChargePreview();
    case Preview::Aura: return input->previews().ShowPassiveAura(*pawn, spell.ToSpellModel());
    case Preview::Range: return input->marks().ShowRangeHover(*pawn, own ? *own : spell.ToSpellModel());
    case Preview::None: return;
  }
}

void SpellPanel::ClearPreview(const SpellSO& spell) {
  PlayerInputController* input = Input();
  const Pawn* pawn = input ? input->SelectedPawn() : nullptr;
  if (!pawn) return;
  // Cleared only while it still names this pawn, so that a mark set for another pawn stays.
  if (UsesBombMarks(spell) && BombMarkHover::SpellHoverPawnId == pawn->Id) BombMarkHover::SpellHoverPawnId = {};
  Preview shown = PreviewOf(spell, *pawn, IsRevival(spell));
  if (shown == Preview::OnSelf || shown == Preview::Aura) input->previews().Clear();
  if (shown == Preview::Range) input->marks().ClearRangeHover();
}

}  // namespace match
