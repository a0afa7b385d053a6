/*
 * Runs the window that adds a state to the selected pawn. Open rebuilds its contents, with a group
 * per family and an item per state, then selects a free state. Hovering an item shows its details,
 * a click selects it, and a double click or the add button closes the window and applies the state
 * through the session. The selection is kept as a type and not as an item, so it can be found
 * again after Refresh has replaced the items.
 */
#include "features/puzzle_editor/states/state_picker_view.h"

#include "features/parts.h"
#include "features/puzzle_editor/panels/pawn_palette.h"
#include "features/puzzle_editor/states/state_brush_view.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"
#include "ui/style/rgb.h"

namespace features {

using ui::Loc;
using Catalog = PuzzleStateCatalog;

namespace {

std::string FreeSlots(int count) {
  // Zero takes the second form along with the larger counts.
  return count == 1 ? Loc::TOr("puzzleeditor.state.slots_one", "Encore 1 emplacement libre.")
                    : Loc::TOr("puzzleeditor.state.slots_other", "Encore {0} emplacements libres.", count);
}

// Being worn comes first, as the other hints speak of adding. Their value of 1 and single turn are
// written out in the text, so they have to be kept in step with the catalog's defaults that
// AddPickedState applies.
std::string HintFor(const PuzzleStateDef& state, bool isWorn) {
  if (isWorn) return Loc::TOr("puzzleeditor.state.hint_already", "Cette unité a déjà cet état.");
  if (state.HasValue())
    return Loc::TOr("puzzleeditor.state.hint_value", "Ajouté avec une valeur de 1 pour 1 tour, réglable ensuite.");
  return Loc::TOr("puzzleeditor.state.hint_plain", "Ajouté pour 1 tour, réglable ensuite (ou infini).");
}

}  // namespace

void PuzzleStatePickerView::Wire() {
  for (Ref<Button> button : {dimButton, closeButton})
    WhenClicked(button, *this, &PuzzleStatePickerView::CloseStatePicker);
  WhenClicked(addButton, *this, [this] {
    // Nothing is selected when the pawn wears all the listed states, and the button then does
    // nothing.
    if (_pickerSelection) AddPickedState(*_pickerSelection);
  });
}

void PuzzleStatePickerView::Refresh() {
  // A closed window is left alone, since Open would bring it up.
  if (IsOn()) Open(_pickerSelection);
}

// Taken by value because Refresh passes _pickerSelection itself, which is reset below before the
// wish is looked up.
void PuzzleStatePickerView::Open(std::optional<core::StatusEffectType> chosen) {
  core::PuzzlePawnData* pawn = session().GetSelectedPawn();
  if (!pawn) return CloseStatePicker();
  object().SetActive(true);
  ShowPawn(*pawn);
  _pickerItems.clear();
  _pickerSelection.reset();
  if (groupsContainer) groupsContainer->ClearChildren();
  for (PuzzleStateFamily family : Catalog::FamilyOrder) AddGroup(family, *pawn);
  // The wished state is taken if it is still free. One that was added in the meantime is worn by
  // now, so the first free state takes its place. The same happens without a wish, because no type
  // equals an empty optional.
  auto wished =
      std::ranges::find_if(_pickerItems, [&](const Choice& one) { return !one.isWorn && one.state.Type == chosen; });
  if (wished == _pickerItems.end()) wished = std::ranges::find(_pickerItems, false, &Choice::isWorn);
  if (wished != _pickerItems.end()) SelectPickerItem(*wished);
}

void PuzzleStatePickerView::ShowPawn(const core::PuzzlePawnData& pawn) {
  std::string name = base::Upper(draft().summons.PawnDisplayName(pawn.PawnId));
  SetText(titleText, Loc::TOr("puzzleeditor.state.picker_title", "AJOUTER UN ÉTAT À {0}", name));
  SetText(subtitleText, Loc::TOr("puzzleeditor.state.picker_subtitle", "Actif dès le premier tour du puzzle.") + " " +
                            FreeSlots(Catalog::MaxStatesPerPawn - static_cast<int>(pawn.StatusEffects.size())));
  Ref<Sprite> portrait = EditorPortrait(draft().summons, pawn.PawnId, pawn.Level);
  SetSprite(unitPortrait, portrait);
  // Without a portrait the picture is hidden, so it can't show an empty frame or the pawn before.
  SetActive(unitPortrait, static_cast<bool>(portrait));
  SetBorder(unitRing, EditorTeamColor(session().Selection().isPlayer));
}

void PuzzleStatePickerView::AddGroup(PuzzleStateFamily family, core::PuzzlePawnData& pawn) {
  auto* group = ShowCopy(groupTemplate, groupsContainer, "Group");
  if (!group) return;
  SetText(group->headerText, Catalog::FamilyName(family));
  SetColor(group->headerText, Catalog::FamilyColor(family));
  // The whole catalog is walked for each family, which keeps the catalog's order within a group.
  for (const PuzzleStateDef& state : Catalog::All())
    if (state.Family == family)
      AddChoice({ShowCopy(itemTemplate, group->grid, "Pick_" + std::string(base::NameOf(state.Type))), state,
                 PuzzleDraft::FindState(pawn, state.Type) != nullptr});
}

void PuzzleStatePickerView::AddChoice(Choice choice) {
  if (!choice.view) return;
  PuzzleStatePickerItemView& view = *choice.view;
  _pickerItems.push_back(choice);
  Catalog::ShowIcon(view.icon, choice.state.Type);
  SetText(view.nameText, Catalog::Name(choice.state.Type));
  SetActive(view.noteText, choice.isWorn);
  GroupOf(view.object()).alpha = choice.isWorn ? 0.4f : 1;
  // Wired before the return below, so worn states can still be read about. The handlers hold a
  // copy of the choice, since _pickerItems may move its elements as it grows.
  view.WhileAlive(view.hovered, [this, choice] { ShowPickerDetail(choice); });
  if (choice.isWorn) return;
  view.WhileAlive(view.clicked, [this, choice] { SelectPickerItem(choice); });
  view.WhileAlive(view.doubleClicked, [this, choice] { AddPickedState(choice.state.Type); });
}

void PuzzleStatePickerView::SelectPickerItem(const Choice& chosen) {
  _pickerSelection = chosen.state.Type;
  // Repainting the whole list takes the highlight off the former item without having to remember
  // which one it was.
  for (const Choice& choice : _pickerItems) {
    Ref<engine::Panel> background = choice.view->background;
    if (!background) continue;
    bool isChosen = choice.view == chosen.view;
    background->color = ui::Rgb(isChosen ? 0x1C2A63 : 0x101A3D);
    background->borderColor = StateBorderColor(isChosen);
  }
  ShowPickerDetail(chosen);
}

// Hovering changes the details and not the selection, so the add button still adds the highlighted
// state while another is being read about.
void PuzzleStatePickerView::ShowPickerDetail(const Choice& choice) {
  const PuzzleStateDef& state = choice.state;
  Catalog::ShowIcon(detailIcon, state.Type);
  SetText(detailName, base::Upper(Catalog::Name(state.Type)));
  SetText(detailFamily, Catalog::FamilyName(state.Family));
  SetColor(detailFamily, Catalog::FamilyColor(state.Family));
  SetText(detailDescription, Catalog::Describe(state.Type, Catalog::DefaultValue, Catalog::DefaultDuration));
  SetText(detailHint, HintFor(state, choice.isWorn));
}

void PuzzleStatePickerView::AddPickedState(core::StatusEffectType type) {
  // Closed first, so that a Refresh set off by the new state finds the window off and doesn't
  // rebuild it.
  CloseStatePicker();
  // The sound is kept for a state that was really added; a refusal closes the window silently.
  if (session().ApplyState(type, Catalog::DefaultValue, Catalog::DefaultDuration))
    ui::UiSfx::Replace(&ui::Sounds::editorStateAdd);
}

}  // namespace features
