#pragma once
// The frame of the editing face: the puzzle's name, the tabs, what is still missing, and what may be done with it.

#include <array>

#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/panel.h"
#include "engine/ui/picture.h"
#include "features/puzzle_editor/editor_part.h"

namespace features {

// Shares the screen's width between the editor's two sidebars and the board between them. On phones each can be folded
// away by the handle at its edge.
struct PuzzleEditorSidebarLayout : Component {
  static constexpr bool needsRectangle = true;

  Ref<Object> leftSidebar, rightSidebar, gridArea;
  Ref<Button> leftHandle, rightHandle;
  Ref<Object> leftArrow, rightArrow;
  float leftFraction = 0.24f, leftMin = 380, leftMax = 560;
  float rightFraction = 0.27f, rightMin = 420, rightMax = 620;
  float gap = 8;
  bool isLeftFolded = false, isRightFolded = false;
  FIELDS(PuzzleEditorSidebarLayout, leftSidebar, rightSidebar, gridArea, leftHandle, rightHandle, leftArrow, rightArrow,
         leftFraction, leftMin, leftMax, rightFraction, rightMin, rightMax, gap, isLeftFolded, isRightFolded)

  void Apply();
  void ShowRight();

  void Created() override;
  void Enabled() override { Apply(); }
  void Resized() override { Apply(); }
};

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
  void TellLock();  // once: no change of it is kept
  std::string SolutionStatus() const;
  const EditorTabView& Tab(SidebarTab tab) const { return tabs[static_cast<std::size_t>(tab)]; }

  Ref<Object> _boardBrushes, _stateBrushes;
  bool _isLockTold = false;
};

}  // namespace features
