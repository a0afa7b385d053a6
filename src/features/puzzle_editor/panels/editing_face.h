#pragma once
// The frame of the editing face: the puzzle's name, the tabs, what is still missing, and what may be done with it.

#include "engine/ui/input_field.h"
#include "engine/ui/panel.h"
#include "features/puzzle_editor/editor_part.h"
#include "features/puzzle_editor/panels/sidebar_layout.h"

namespace features {

struct EditorTabView {
  Ref<Button> button;
  Ref<engine::Panel> goldFrame;
  Ref<Text> label;
  FIELDS(EditorTabView, button, goldFrame, label)

  void StyleTab(bool isSelected) const;
};

class EditingFace : public EditorPart {
 public:
  Ref<engine::InputField> nameInput, descriptionInput;
  Ref<Button> saveButton, testButton, publishButton, quitButton;
  Ref<Text> validationText, solutionStatusText, puzzleIdLabel;
  std::array<EditorTabView, 4> tabs;  // in the order of `SidebarTab`
  Ref<Object> tabContents, generalTabContent, tilesSectionContent, pionsSectionContent;
  Ref<Object> rulesPlace;  // beside the pawn's details
  Ref<PuzzleEditorSidebarLayout> sidebars;
  FIELDS(EditingFace, nameInput, descriptionInput, saveButton, testButton, publishButton, quitButton, validationText,
         solutionStatusText, puzzleIdLabel, tabs, tabContents, generalTabContent, tilesSectionContent,
         pionsSectionContent, rulesPlace, sidebars)

  bool UseBoardUi() const { return static_cast<bool>(_boardBrushes); }

 private:
  void Wire() override;
  void EnsureBoardUi();
  void EnsureStatesUi();
  void WireIdentity();
  void Refresh() override;
  void RefreshTabs();
  void RefreshStatus();
  std::string SolutionStatus() const;
  const EditorTabView& Tab(SidebarTab tab) const { return tabs[static_cast<std::size_t>(tab)]; }

  Ref<Object> _boardBrushes, _stateBrushes;
  bool _hadSelection = false;
};

}  // namespace features
