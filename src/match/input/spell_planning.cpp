/*
 * Turns a chosen spell of the selected pawn into a planned cast. Choosing stores the spell's id in
 * the shared planning input and switches it to SpellTargeting; a self-targeted spell then goes
 * straight on to its cast, while another shows its range and waits for CastAt to be given a tile.
 * Both casts end in PlanEditing's Ask, whose callback drops the selection on acceptance. Pawn and
 * spell are read back from the input rather than kept here, so a choice must come before Reaches
 * or CastAt.
 */
#include "match/input/spell_planning.h"

#include <algorithm>

#include "base/log.h"
#include "base/text.h"
#include "match/input/pawn_selection.h"
#include "match/input/plan_editing.h"
#include "match/input/selection_marks.h"
#include "match/input/spell_preview.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/own_plan.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace match {
namespace {

using core::ActionType, core::GameAction, core::Spell, ui::Loc, ui::Sounds, ui::SoundManager, ui::UiSfx;

bool MayPlan() {
  const GameManager& game = GameManager::Instance();
  return game.CurrentState() && !game.IsPuzzlePlayLocked;
}

// Goes through the whole list instead of stopping at the first living summon, because the log line
// names the dead ones too. An owner without summons gives false.
bool HasLivingSummon(const GameState& state, const Pawn& owner) {
  std::vector<std::string> summons;
  bool isAnyAlive = false;
  for (const Pawn& pawn : state.Pawns) {
    if (pawn.SummonOwnerPawnId != owner.Id) continue;
    summons.push_back(base::Format("{0} alive={1} owner={2}", pawn.Id, pawn.IsAlive, owner.Id));
    isAnyAlive |= pawn.IsAlive;
  }
  base::LogInfo(base::Format("[HandleSelfTargetSpell] IsSummonCharge=true, SelectedPawn={0}, summons found={1}: [{2}]",
                             owner.Id, summons.size(), base::Join(summons, ", ")));
  return isAnyAlive;
}

}  // namespace

// --- the choice -------------------------------------------------------------------------------------------------

void SpellPlanning::SelectSpellById(Name spellId) {
  const Pawn* pawn = _input.SelectedPawn();
  if (!pawn || !MayPlan()) return;
  // A silenced or stunned pawn gets the invalid sound in place of the click, and the earlier
  // choice stays, since Choose is not reached.
  if (pawn->HasEffect(StatusEffectType::Silence) || pawn->HasEffect(StatusEffectType::Stun))
    return UiSfx::Replace(&Sounds::actionInvalid);
  const Spell* spell = pawn->FindAvailableSpellById(spellId);
  if (!spell || spell->IsPassive) return;
  // Choose asks for a self-targeted cast at once, and that request brings its own sound, so the
  // click is silenced rather than replaced.
  if (spell->SelfTarget) UiSfx::SuppressClick();
  else UiSfx::Replace(&Sounds::spellSelect);
  Choose(*spell);
}

// Counts the index down along the available spells: with 2 the test sees 2, 1, 0 and takes the
// third. An index past the end, or a negative one, chooses nothing.
void SpellPlanning::SelectSpell(int index) {
  const Pawn* pawn = _input.SelectedPawn();
  if (!pawn || !MayPlan()) return;
  for (const Spell& spell : pawn->AvailableSpells())
    if (index-- == 0) return Choose(spell);
}

void SpellPlanning::Choose(const Spell& spell) {
  const Pawn& pawn = *_input.SelectedPawn();
  // Set before the self cast, whose refusal compares this id with that of the refused spell.
  _input.selectedSpellId = spell.Id;
  _input.SetState(InputState::SpellTargeting);
  _selection.ClearMarks();
  if (spell.SelfTarget) return CastOnSelf(pawn, spell);
  _marks.ShowRange(pawn, spell);
  _input.OnSpellSelected.Raise(spell);
}

void SpellPlanning::DropSpell() {
  _input.selectedSpellId = {};
  _selection.ClearMarks();
  // Raised last, so that listeners find the id already empty.
  _input.OnSpellDeselected.Raise();
}

// --- the cast ---------------------------------------------------------------------------------------------------

bool SpellPlanning::Reaches(Position tile) const {
  // Dereferences both pawn and spell, so it may be asked only while a spell is selected.
  return OwnPlan(GameManager::Instance()).Reaches(*_input.SelectedPawn(), *_input.SelectedSpell(), tile);
}

void SpellPlanning::CastAt(Position tile) {
  const Pawn* caster = _input.SelectedPawn();
  const Spell* spell = _input.SelectedSpell();
  // While a forced target tile is set, a release on another tile does nothing, without a sound.
  // The caster is dereferenced below on the strength of the spell having been found.
  if (!spell || !MayPlan() || (_input.ForcedTargetTile && tile != _input.ForcedTargetTile)) return;
  OwnPlan plan(GameManager::Instance());
  if (!plan.Reaches(*caster, *spell, tile) ||
      core::ActionValidator::IsRepeatedDelayedTarget(plan.state(), caster->Id, *spell, tile))
    return SoundManager::Sfx(&Sounds::actionInvalid);
  GameAction cast{.Type = ActionType::CastSpell, .PawnId = caster->Id, .TargetPosition = tile, .SpellId = spell->Id};
  if (plan.CollidesWith(cast))
    return PlanEditing::Refuse(Loc::TOr("toast.title.action", "Action impossible"), PlanEditing::CollisionText());
  // Carries the turn number held with the selection, not one read now. Nothing here drops the
  // selection on a refusal, so the player can aim again.
  _editing.Ask({.action = cast,
                .title = Loc::TOr("toast.title.spell", "Sort impossible"),
                .sound = &Sounds::spellQueued,
                .turnNumber = _input.selectionTurnNumber,
                .accepted = [this] { _selection.Drop(); }});
}

void SpellPlanning::CastOnSelf(const Pawn& caster, const Spell& spell) {
  std::string title = Loc::TOr("toast.title.spell", "Sort impossible");
  OwnPlan plan(GameManager::Instance());
  if (spell.IsSummonCharge && !HasLivingSummon(plan.state(), caster)) {
    PlanEditing::Refuse(title, Loc::TOr("code.playerinputcontroller.aucune_invocation_en_vie",
                                        "Aucune de tes invocations n'est en vie."));
    return _selection.Drop();
  }
  // Shown before Ask, whose callbacks end the choice; drawn afterwards it could outlast a choice
  // already dropped.
  _preview.ShowOnSelf(caster, spell);
  _editing.Ask({.action = {.Type = ActionType::CastSpell,
                           .PawnId = caster.Id,
                           .TargetPosition = plan.TileOf(caster),
                           .SpellId = spell.Id},
                .title = std::move(title),
                .sound = &Sounds::spellQueued,
                .accepted = [this] { _selection.Drop(); },
                .refused =
                    [this, spellId = spell.Id] {
                      // Another spell may have been chosen by the time a refusal comes. The id is
                      // captured by value and compared, so that newer choice survives.
                      if (_input.selectedSpellId == spellId) DropSpell();
                    }});
}

}  // namespace match
