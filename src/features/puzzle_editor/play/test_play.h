#pragma once
// A puzzle played from the editor, with every turn recorded: the author's own, which a win gives its solution, or one
// of the community, whose win is reported to the server.

#include "content/puzzles/puzzle_so.h"
#include "features/puzzle_editor/editor_part.h"
#include "features/puzzle_editor/play/play_huds.h"
#include "features/puzzle_editor/rating/puzzle_rating.h"

namespace features {

struct PuzzleSolutionView;

class PuzzleTestPlay : public EditorPart {
 public:
  Ref<OlderTestHud> testHUDPanel;
  Ref<PuzzleRating> rating;
  FIELDS(PuzzleTestPlay, testHUDPanel, rating)

  void OnTestClicked();
  bool PlayPublicPuzzle(const core::PuzzleData& puzzle);  // false for one that no match can start from
  const core::PuzzleData* PublicPuzzleBeingPlayed() const { return _public ? &*_public : nullptr; }
  void OnTestRetryClicked();
  void OnTestReturnClicked();

  base::Event<> began;  // before the puzzle comes onto the board
  base::Event<> returnedToEditing, returnedToCatalog, publishWanted;
  base::Event<const core::PuzzleData&> commentsWanted;

  void Destroyed() override;

 private:
  void Wire() override;
  const core::PuzzleData& Played() const { return _public ? *_public : draft().data; }
  bool IsOnBoard() const;
  bool Prepare(const core::PuzzleData& puzzle);
  void EnterTestMode();
  void LaunchTest();
  void OnTestComplete(bool didWin);
  bool TryReportWin(int turns);
  bool KeepSolution(int turns);  // whether a card tells of it
  void ExitTestMode();

  void ShowHud(PlayResult result);
  PuzzlePlayHud* EnsureHud();
  PuzzleSolutionView* EnsureSolution();
  void WireHud(PuzzlePlayHud* hud);
  void HidePlayScreens();

  std::unique_ptr<content::PuzzleSO> _testPuzzle;  // the orchestrator only points to it
  std::optional<core::PuzzleData> _public;
  Ref<PuzzleOwnTestHudView> _ownHud;
  Ref<PuzzleCommunityHudView> _communityHud;
  Ref<PuzzleSolutionView> _solution;
};

}  // namespace features
