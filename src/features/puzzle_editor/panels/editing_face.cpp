/*
 * Runs the frame around the puzzle editor's tools and the layout of its two sidebars. Wire spawns
 * the optional brush panels and subscribes to the session; from then on its signals lead to
 * RefreshStatus, which validates the draft anew and sets the texts and buttons from the result.
 * Tabs only switch which content is active. PuzzleEditorSidebarLayout works apart from this: it
 * recomputes all positions in Apply whenever it is enabled, resized, folded or unfolded.
 */
#include "features/puzzle_editor/panels/editing_face.h"

#include "engine/text/rich_text.h"
#include "features/parts.h"
#include "features/puzzle_editor/editor_assets.h"
#include "features/puzzle_editor/panels/rules_panel.h"
#include "features/puzzle_editor/panels/tile_brushes.h"
#include "features/puzzle_editor/puzzle_saving.h"
#include "features/puzzle_editor/states/state_brush_view.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace features {
namespace {

using core::PuzzleStatus, ui::Loc, ui::Rgb;

// Wiring and styling both walk this list, and Tab uses the enum value as an index into `tabs`, so
// a new tab needs an entry here and a slot there.
constexpr SidebarTab allTabs[] = {SidebarTab::General, SidebarTab::Tiles, SidebarTab::Pawns, SidebarTab::States};

// Any status other than hidden or validated reads as published; SolutionStatus asks only for
// locked puzzles.
std::string StatusWord(PuzzleStatus status) {
  if (status == PuzzleStatus::Hidden) return Loc::T("code.puzzleeditorui.masque");
  return status == PuzzleStatus::Validated ? Loc::T("code.puzzleeditorui.valide")
                                           : Loc::T("code.puzzleeditorui.publie");
}

// Moves only the left and right edges; the vertical offsets are read back and kept.
void SetSides(Ref<Object> part, float left, float right) {
  if (!part) return;
  engine::Transform& rect = part->transform();
  rect.SetOffsets({left, rect.OffsetMin().y}, {right, rect.OffsetMax().y});
}

}  // namespace

void EditorTabView::StyleTab(bool isSelected) const {
  if (button) SetColor(button->object().Get<Graphic>(), Rgb(isSelected ? 0x16205C : 0x2B2D42));
  SetBorder(goldFrame, Rgb(isSelected ? 0xF0CF7A : 0x37427A));
  SetColor(label, Rgb(isSelected ? 0xF0CF7A : 0xD6DDF2));
}

// --- wiring -----------------------------------------------------------------------------------------------------

void EditingFace::Wire() {
  EnsureBoardUi();
  EnsureStatesUi();
  WireIdentity();
  for (SidebarTab tab : allTabs) WhenClicked(Tab(tab).button, *this, [this, tab] { session().SetTab(tab); });
  if (sidebars) WhileAlive(session().inspected, [this] { sidebars->ShowRight(); });
  // Each opened puzzle may tell of its lock once again.
  WhileAlive(session().opened, [this] { _isLockTold = false; });
  WhileAlive(session().edited, &EditingFace::RefreshStatus);
  WhileAlive(session().tileChanged, [this](core::Position) { RefreshStatus(); });
  // A notice takes the place of the validation text until the next RefreshStatus writes over it.
  WhileAlive(session().noticed, [this](const std::string& notice) { SetText(validationText, notice); });
}

// If the brush panel can't be spawned, the General tab and the older tile section stay in use.
// Otherwise that tab's button goes and the rules get a panel of their own in `rulesPlace`.
void EditingFace::EnsureBoardUi() {
  const PuzzleEditorBoardSO& board = PuzzleEditorBoardSO::Load();
  auto* brushes = SpawnPart<PuzzleBoardBrushPanelView>(board.brushPanelPrefab, tabContents, "PlateauTabContent");
  if (!brushes) return;
  _boardBrushes = brushes->object();
  SetActive(Tab(SidebarTab::General).button, false);
  SpawnPart<PuzzleRulesPanelView>(board.rulesPanelPrefab, rulesPlace, "RulesPanel");
}

void EditingFace::EnsureStatesUi() {
  auto* brushes =
      SpawnPart<PuzzleStateBrushView>(PuzzleEditorStatesSO::Load().brushPrefab, tabContents, "EtatsTabContent");
  if (brushes) _stateBrushes = brushes->object();
  // The States tab can be reached only if there is a panel to show in it.
  SetActive(Tab(SidebarTab::States).button, brushes);
}

// Ties an input to one text of the draft in both directions: opening a puzzle fills the input,
// typing writes to the draft.
void EditingFace::WireIdentity() {
  auto wire = [this](Ref<engine::InputField> input, std::string core::PuzzleData::*field) {
    if (!input) return;
    WhileAlive(session().opened, [this, input, field] { SetText(input, draft().data.*field); });
    WhileAlive(input->changed, [this, field](const std::string& text) {
      draft().data.*field = text;
      session().edited.Raise();
      // A change of text leaves a validated solution standing, and then RefreshStatus doesn't tell
      // of the lock, so it is told here.
      TellLock();
    });
  };
  wire(nameInput, &core::PuzzleData::DisplayName);
  wire(descriptionInput, &core::PuzzleData::Description);
}

// --- showing ----------------------------------------------------------------------------------------------------

void EditingFace::Refresh() {
  RefreshTabs();
  RefreshStatus();
}

void EditingFace::RefreshTabs() {
  SidebarTab shown = session().ActiveTab();
  for (SidebarTab tab : allTabs) Tab(tab).StyleTab(tab == shown);
  SetActive(generalTabContent, shown == SidebarTab::General);
  // Tiles has two possible contents; the older one shows only where the board brushes weren't
  // spawned.
  SetActive(tilesSectionContent, shown == SidebarTab::Tiles && !UseBoardUi());
  SetActive(_boardBrushes, shown == SidebarTab::Tiles);
  SetActive(pionsSectionContent, shown == SidebarTab::Pawns);
  SetActive(_stateBrushes, shown == SidebarTab::States);
}

void EditingFace::RefreshStatus() {
  std::vector<std::string> problems = draft().Validate();
  SetText(validationText, problems.empty() ? "<color=#66ff66>" + Loc::T("puzzleeditor.config_valid") + "</color>"
                                           : "<color=#ffaa66>" + base::Join(problems, "\n") + "</color>");

  auto* saving = object().Get<PuzzleSaving>();
  // Testing doesn't depend on this: a locked puzzle without problems can still be tested.
  // Publishing needs it, plus no problems, a validated solution and no publication under way.
  bool maySave = draft().IsOpen() && !draft().IsLocked();
  SetInteractable(saveButton, maySave);
  SetInteractable(testButton, problems.empty());
  SetInteractable(publishButton,
                  maySave && problems.empty() && draft().IsValidatedSolution() && !(saving && saving->IsPublishing()));
  SetText(solutionStatusText, SolutionStatus());
  if (!draft().IsValidatedSolution()) TellLock();  // all changes but those of the texts take the solution away

  const core::PuzzleData& puzzle = draft().data;
  // A hidden puzzle is not public here, so its ID stays out of sight even if it has one.
  bool isPublic = puzzle.Status == PuzzleStatus::Published || puzzle.Status == PuzzleStatus::Validated;
  SetActive(puzzleIdLabel, isPublic && !puzzle.PuzzleId.empty());
  SetText(puzzleIdLabel, "ID: <b>" + engine::EscapeRich(puzzle.PuzzleId) + "</b>");
}

void EditingFace::TellLock() {
  // The flag is set only when the lock is really told, because the left side is checked first.
  if (draft().IsLocked() && !std::exchange(_isLockTold, true)) ui::ErrorToast::ShowMessage(SolutionStatus());
}

std::string EditingFace::SolutionStatus() const {
  // The lock comes before the solution: a locked puzzle with a validated solution still reports
  // its lock.
  if (draft().IsLocked())
    return Loc::T("code.puzzleeditorui.ce_puzzle_est_0_duplique_le_pour_le_modifi", StatusWord(draft().data.Status));
  if (draft().IsValidatedSolution())
    return Loc::T("code.puzzleeditorui.solution_validee_0_t", draft().data.BestSolutionTurns);
  return Loc::T("code.puzzleeditorui.pas_de_solution_lance_le_test_pour_en_trou");
}

// --- its width --------------------------------------------------------------------------------------------------

void PuzzleEditorSidebarLayout::Created() {
  for (auto [handle, isFolded] : {std::pair(leftHandle, &isLeftFolded), {rightHandle, &isRightFolded}})
    WhenClicked(handle, *this, [this, isFolded] {
      *isFolded = !*isFolded;
      Apply();
    });
}

void PuzzleEditorSidebarLayout::ShowRight() {
  if (std::exchange(isRightFolded, false)) Apply();
}

void PuzzleEditorSidebarLayout::Apply() {
  float width = transform().Size().x;
  // Before the first layout there may be no width yet; Resized calls again when there is one.
  if (width <= 0) return;
  // With the default fractions and limits, a width of 1920 gives 460.8 and 518.4. At 1400 the
  // fractions give 336 and 378, so the minimums of 380 and 420 apply.
  float left = base::Clamp(width * leftFraction, leftMin, leftMax);
  float right = base::Clamp(width * rightFraction, rightMin, rightMax);
  SetSides(leftSidebar, 0, left);
  SetSides(rightSidebar, -right, 0);
  SetActive(leftSidebar, !isLeftFolded);
  SetActive(rightSidebar, !isRightFolded);
  // From here on these are the board's insets, no longer the panels' widths. At 1920 an open left
  // panel gives 468.8 with the gap; a folded one gives 0, so board and handle move to the edge.
  left = isLeftFolded ? 0 : left + gap;
  right = isRightFolded ? 0 : right + gap;
  SetSides(gridArea, left, -right);
  SetPosition(leftHandle, {left, 0});
  SetPosition(rightHandle, {-right, 0});
  SetAngle(leftArrow, isLeftFolded ? 0 : 180);  // it points to where the panel goes
  SetAngle(rightArrow, isRightFolded ? 180 : 0);
}

}  // namespace features
