/*
 * Plays the author's draft or a public puzzle on the board and then leads back. Both starts go
 * through `Prepare`, which converts the data into `_testPuzzle`, then through `EnterTestMode` and
 * `LaunchTest`; from there the signals of the puzzle flow show the HUD and handle the end.
 * `_public` is set only for a public puzzle, and it decides which HUD is used, what a win does and
 * where leaving leads.
 */
#include "features/puzzle_editor/play/test_play.h"

#include "content/catalogues.h"
#include "content/puzzles/puzzle_data_converter.h"
#include "features/puzzle_editor/editor_assets.h"
#include "features/puzzle_editor/play/play_huds.h"
#include "features/puzzle_editor/puzzle_post.h"
#include "features/puzzles/play/puzzle_ui.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "match/orchestration/solo/staged_match.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace features {

using core::PuzzleData, match::GameManager, ui::Loc, ui::SoundManager, ui::Sounds;

namespace {

// The editor is only activated where there is an orchestrator.
match::PuzzleFlow& Puzzles() { return GameManager::Instance().puzzles(); }

// One answer for the whole set: without it the older `testHUDPanel` serves, and no solution card
// is shown.
bool UseNewPlayScreens() { return PuzzlePlayScreenSO::Load().IsComplete(); }

template <class View>
View* SpawnPlay(Ref<engine::Template> source) {
  return engine::Spawn(source)->Get<View>();
}

}  // namespace

void PuzzleTestPlay::Wire() {
  // The older HUD is wired here, while the spawned ones are wired when they are made.
  WireHud(testHUDPanel.Get());
  WhileAlive(Puzzles().OnPuzzleStarted, [this] {
    if (IsOnBoard()) ShowHud(std::nullopt);
  });
  WhileAlive(Puzzles().OnPuzzleComplete, &PuzzleTestPlay::OnTestComplete);
  if (!rating) return;
  WhileAlive(rating->finished, &PuzzleTestPlay::OnTestReturnClicked);
  WhileAlive(rating->commentsWanted, [this](const PuzzleData& played) { commentsWanted.Raise(played); });
}

void PuzzleTestPlay::Destroyed() {
  if (!world().Find<GameManager>() || !IsOnBoard()) return;  // at the end of the program it may have gone first
  // The flow still points to `_testPuzzle`, which is destroyed with this component, so the turn is
  // ended and the puzzle forgotten first.
  GameManager::Instance().BreakOffTurn();
  Puzzles().Forget();
}

// The panel of puzzles may have put another one there.
bool PuzzleTestPlay::IsOnBoard() const { return _testPuzzle && Puzzles().CurrentPuzzle() == _testPuzzle.get(); }

// --- its start --------------------------------------------------------------------------------------------------

void PuzzleTestPlay::OnTestClicked() {
  if (!draft().Validate().empty()) return;
  // Acts on the draft, so it has to come before `Prepare` converts the data.
  draft().RequireKillingTheKing();
  if (!Prepare(draft().data)) return;
  _testPuzzle->puzzleId = {};  // an author's test is no progress to keep or to report
  PuzzleUI::StartWithSound(&Sounds::editorTest);
  EnterTestMode();
}

bool PuzzleTestPlay::PlayPublicPuzzle(const PuzzleData& puzzle) {
  if (!Prepare(puzzle)) {
    base::LogError("PuzzleEditorUI: failed to convert public puzzle for play");
    return false;
  }
  // Set after the conversion, so a failure does not leave a public puzzle behind, and before
  // `EnterTestMode`, which reads it for the label.
  _public = puzzle;
  EnterTestMode();
  return true;
}

// Converts first and touches the match only on success, so a puzzle that cannot be converted
// leaves the board as it is.
bool PuzzleTestPlay::Prepare(const PuzzleData& puzzle) {
  auto playable = content::PuzzleDataConverter::ToPuzzleSO(&puzzle, &content::Get().pawns, ResolveSceneTheme(object()));
  if (!playable) return false;
  GameManager::Instance().staged().EnterPuzzleEditMode();  // it lets go of the one before
  // The assignment destroys the previous puzzle, which is why it had to be let go of first.
  _testPuzzle = std::make_unique<content::PuzzleSO>(std::move(*playable));
  _testPuzzle->hideInfoPanel = UseNewPlayScreens();
  return true;
}

void PuzzleTestPlay::EnterTestMode() {
  began.Raise();
  if (testHUDPanel)
    SetText(testHUDPanel->returnLabel,
            _public ? Loc::T("code.puzzleeditorui.retour_a_la_liste") : Loc::T("code.puzzleeditorui.retour_edition"));
  LaunchTest();
}

void PuzzleTestPlay::LaunchTest() {
  // Set before each load, retries included: the captured moves are what a win reports or offers as
  // the solution.
  Puzzles().IsPuzzleSolutionRecording = true;
  Puzzles().LoadPuzzle(*_testPuzzle);
}

// Loads the puzzle already converted, without reading the draft again. The HUD comes back through
// `OnPuzzleStarted`.
void PuzzleTestPlay::OnTestRetryClicked() {
  if (!_testPuzzle) return;
  PuzzleUI::StartWithSound(&Sounds::puzzleRetry);
  LaunchTest();
}

// --- its end ----------------------------------------------------------------------------------------------------

void PuzzleTestPlay::OnTestComplete(bool didWin) {
  if (!IsOnBoard()) return;
  int turns = Puzzles().PuzzleTurnCount();
  // A win goes to the rating panel or the solution card first. The HUD shows the result after a
  // loss, or when neither of them could.
  bool isTold = didWin && (_public ? TryReportWin(turns) : KeepSolution(turns));
  if (!isTold) ShowHud(didWin);
}

bool PuzzleTestPlay::TryReportWin(int turns) {
  // The win is reported even without a rating panel; the return value just says whether the player
  // has been told.
  PuzzlePost::Instance().ReportWin(_public->PuzzleId, turns, Puzzles().CapturedPuzzleSolution);
  if (!rating) return false;
  HidePlayScreens();
  rating->ShowRatingPanelWaiting(*_public, turns);
  return true;
}

bool PuzzleTestPlay::KeepSolution(int turns) {
  // Read before the offer, which may replace the best. With a best of 5 and a win in 4 the card
  // must compare 4 with 5; read afterwards, it could compare 4 with 4 and show no improvement. 0
  // means that there was none.
  int previousBest = draft().IsValidatedSolution() ? draft().data.BestSolutionTurns : 0;
  if (draft().OfferSolution(Puzzles().CapturedPuzzleSolution, turns))
    SoundManager::Sfx(&Sounds::editorSolutionValidated);
  if (!UseNewPlayScreens() || !draft().IsValidatedSolution()) return false;
  // Comes before the card, since `ShowHud` hides all the play screens, the card included. After
  // that just the HUD's panel is hidden, to leave the place to the card.
  ShowHud(true);
  if (_ownHud) SetActive(_ownHud->panel, false);
  if (PuzzleSolutionView* card = EnsureSolution()) {
    SetActive(card, true);
    card->Show(draft().data, turns, previousBest);
  }
  return true;
}

void PuzzleTestPlay::OnTestReturnClicked() {
  // Remembered here because `ExitTestMode` clears `_public`.
  bool wasPublic = _public.has_value();
  ExitTestMode();
  (wasPublic ? returnedToCatalog : returnedToEditing).Raise();
}

void PuzzleTestPlay::ExitTestMode() {
  HidePlayScreens();
  _public.reset();
  if (auto* input = world().Find<match::PlayerInputController>()) input->ResetForTeamSwap();  // and its marks go
  GameManager::Instance().HidePlans();
  GameManager::Instance().staged().EnterPuzzleEditMode();
  SoundManager::Instance().PlayMenuMusic();
}

// --- its screens ------------------------------------------------------------------------------------------------

void PuzzleTestPlay::ShowHud(PlayResult result) {
  HidePlayScreens();
  PuzzlePlayHud* hud = EnsureHud();
  if (!hud) return;
  SetActive(hud, true);
  // An earlier win may have hidden the panel in `KeepSolution`, so a retry has to bring it back.
  if (_ownHud) SetActive(_ownHud->panel, true);
  // `Played()` is called inside the lambda, so each run takes the puzzle as it is then.
  ui::KeepTranslated(*this, [this, hud, result] { hud->Fill(Played(), result); });
}

// Spawns a HUD when it is first needed and keeps it, so its buttons are wired once. The result may
// be null, which `ShowHud` allows for.
PuzzlePlayHud* PuzzleTestPlay::EnsureHud() {
  const PuzzlePlayScreenSO& screens = PuzzlePlayScreenSO::Load();
  if (!screens.IsComplete()) return testHUDPanel.Get();
  if (!_public && !_ownHud) {
    _ownHud = SpawnPlay<PuzzleOwnTestHudView>(screens.ownTestHudPrefab);
    WireHud(_ownHud.Get());
  }
  if (_public && !_communityHud) {
    _communityHud = SpawnPlay<PuzzleCommunityHudView>(screens.communityHudPrefab);
    WireHud(_communityHud.Get());
    if (_communityHud) WhenClicked(_communityHud->commentsButton, *this, [this] { commentsWanted.Raise(Played()); });
  }
  // The two HUDs are different types, so one side is cast to their common base to give the
  // expression a type.
  return _public ? static_cast<PuzzlePlayHud*>(_communityHud.Get()) : _ownHud.Get();
}

void PuzzleTestPlay::WireHud(PuzzlePlayHud* hud) {
  if (!hud) return;
  WhenClicked(hud->restartButton, *this, &PuzzleTestPlay::OnTestRetryClicked);
  WhenClicked(hud->quitButton, *this, &PuzzleTestPlay::OnTestReturnClicked);
}

PuzzleSolutionView* PuzzleTestPlay::EnsureSolution() {
  if (_solution) return _solution.Get();
  _solution = SpawnPlay<PuzzleSolutionView>(PuzzlePlayScreenSO::Load().solutionPrefab);
  if (!_solution) return nullptr;
  WhenClicked(_solution->retryButton, *this, &PuzzleTestPlay::OnTestRetryClicked);
  WhenClicked(_solution->editButton, *this, &PuzzleTestPlay::OnTestReturnClicked);
  WhenClicked(_solution->publishButton, *this, [this] {
    // Leaves the play first, so `returnedToEditing` has been raised by the time publishing is
    // asked for.
    OnTestReturnClicked();
    publishWanted.Raise();
  });
  return _solution.Get();
}

// Hides whatever may be showing, so callers run it before they show the next screen.
void PuzzleTestPlay::HidePlayScreens() {
  for (Part screen : std::initializer_list<Part>{testHUDPanel, _ownHud, _communityHud, _solution})
    SetActive(screen, false);
  if (rating) rating->Hide();
}

}  // namespace features
