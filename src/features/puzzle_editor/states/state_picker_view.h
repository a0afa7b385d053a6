/*
 * Declares the picker and the two pieces it copies: a group with a header and a grid, and an item
 * that turns pointer input into events. The item knows nothing of states; the window listens to
 * its events and decides what they do. What is listed and what is selected are private to the
 * window and renewed on each opening with a pawn selected.
 */
#pragma once
// The window in which another state is chosen for the selected pawn.

#include "engine/ui/panel.h"
#include "engine/ui/pointer_event.h"
#include "features/puzzle_editor/draft/puzzle_state_catalog.h"
#include "features/puzzle_editor/editor_part.h"
#include "ui/escape/escape_router.h"

namespace features {

struct PuzzleStatePickerGroupView : Component {
  Ref<Text> headerText;
  Ref<Object> grid;
  FIELDS(PuzzleStatePickerGroupView, headerText, grid)
};

struct PuzzleStatePickerItemView : Component, engine::HoverHandler, engine::ClickHandler {
  Ref<engine::Panel> background;  // with the border
  Ref<Picture> icon;
  Ref<Text> nameText, noteText;
  FIELDS(PuzzleStatePickerItemView, background, icon, nameText, noteText)

  base::Event<> hovered, clicked, doubleClicked;

  void PointerEnter(engine::PointerEvent&) override { hovered.Raise(); }
  // The first click of a double click raises clicked and the second doubleClicked, so the item is
  // selected before it is added. A third quick click counts as another double click.
  void PointerClick(engine::PointerEvent& event) override { (event.clicks > 1 ? doubleClicked : clicked).Raise(); }
};

class PuzzleStatePickerView : public EditorPart, public ui::Closable {
 public:
  Ref<Button> dimButton, closeButton, addButton;
  Ref<Picture> unitPortrait, detailIcon;
  Ref<engine::Panel> unitRing;
  Ref<Text> titleText, subtitleText, detailName, detailFamily, detailDescription, detailHint;
  Ref<Object> groupsContainer;
  Ref<PuzzleStatePickerGroupView> groupTemplate;
  Ref<PuzzleStatePickerItemView> itemTemplate;
  FIELDS(PuzzleStatePickerView, dimButton, closeButton, addButton, unitPortrait, detailIcon, unitRing, titleText,
         subtitleText, detailName, detailFamily, detailDescription, detailHint, groupsContainer, groupTemplate,
         itemTemplate)

  void Open() { Open({}); }
  // Hides the window but keeps its items and selection, which Open clears the next time.
  void CloseStatePicker() { object().SetActive(false); }
  void CloseOnEscape() override { CloseStatePicker(); }

 private:
  // Holds its own copy of the state, so handlers can keep a choice by value.
  struct Choice {
    Ref<PuzzleStatePickerItemView> view;
    PuzzleStateDef state;
    // Taken when the item is made; it follows later changes to the pawn once Refresh builds the
    // items again.
    bool isWorn;
  };
  void Wire() override;
  void Refresh() override;
  // The argument is a wish: a worn type gives way to the first free one.
  void Open(std::optional<core::StatusEffectType> chosen);
  void ShowPawn(const core::PuzzlePawnData& pawn);
  void AddGroup(PuzzleStateFamily family, core::PuzzlePawnData& pawn);
  void AddChoice(Choice choice);
  void SelectPickerItem(const Choice& chosen);
  void ShowPickerDetail(const Choice& choice);
  void AddPickedState(core::StatusEffectType type);

  // In the order shown, family by family, which decides what counts as the first free state.
  std::vector<Choice> _pickerItems;
  std::optional<core::StatusEffectType> _pickerSelection;
};

}  // namespace features
