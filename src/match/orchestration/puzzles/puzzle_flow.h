#pragma once
// Puzzles: one after another, each until it is solved or failed.

#include "content/puzzles/puzzle_match.h"
#include "core/rules/turn_resolver.h"
#include "match/orchestration/match_session.h"
#include "match/orchestration/planning/tile_marks.h"
#include "match/orchestration/puzzles/opponent_search.h"
#include "match/orchestration/puzzles/solution_log.h"
#include "match/orchestration/turns/hidden_pawns.h"

namespace match {

class ResolutionSpeed;
class TurnPlanning;
class TurnPlayback;
using content::PuzzleMedal, content::PuzzleSO, content::PuzzleListSO, content::PuzzleOutcome;

// A look for the maps of puzzles in place of their own.
struct PuzzleLook {
  const content::TileTheme* theme = nullptr;
  content::MapEnvironment environment = content::MapEnvironment::None;
};

class PuzzleFlow : public MatchFlow {
 public:
  struct Parts {
    TurnPlayback& playback;
    ResolutionSpeed& speed;
    TurnPlanning& planning;
  };
  PuzzleFlow(MatchSession& match, Parts parts) : MatchFlow(KindOf(GameMode::Puzzle)), _match(match), _parts(parts) {}

  // Puzzles and lists must outlive their time on the board.
  void StartPuzzleList(const PuzzleListSO& list, int startIndex);
  void LoadPuzzle(const PuzzleSO& puzzle);  // without a list
  void LoadNextPuzzle() { Step(HasNextPuzzle(), 1); }
  void LoadPreviousPuzzle() { Step(HasPreviousPuzzle(), -1); }
  void RestartPuzzle();
  void Forget();  // the match is left

  const PuzzleSO* CurrentPuzzle() const { return _puzzle; }
  const PuzzleListSO* CurrentPuzzleList() const { return _list; }
  int CurrentPuzzleIndex() const { return _index; }
  bool HasNextPuzzle() const { return _list && _index + 1 < static_cast<int>(_list->puzzles.size()); }
  bool HasPreviousPuzzle() const { return _list && _index > 0; }
  int PuzzleTurnCount() const { return _turnCount; }  // turns played
  int OrbsCollected() const;
  int PuzzleActionsPerTurn() const { return _puzzle ? _puzzle->actionsPerTurn : 3; }
  int PuzzleActionsPerTurnBot() const { return _puzzle ? _puzzle->EffectiveActionsPerTurnBot() : 3; }
  PuzzleMedal LastPuzzleMedal = PuzzleMedal::None, PreviousBestMedal = PuzzleMedal::None;
  static int GetFirstUncompletedIndex(const PuzzleListSO& list);

  base::Event<> OnPuzzleStarted;
  base::Event<bool /*isSolved*/> OnPuzzleComplete;

  // The player's plans of the current attempt, while the editor tries a puzzle.
  bool IsPuzzleSolutionRecording = false;
  std::vector<content::PuzzleSolutionTurn> CapturedPuzzleSolution;

  void ResolveTurn() override;
  int TurnLimit() const override { return _puzzle ? _puzzle->turnLimit : 0; }
  OpponentSearch opponent;

  // For runs through many puzzles: they bring their own look and pace, and say what follows a result.
  struct Run {
    virtual bool IsRunning() const = 0;
    virtual PuzzleLook Look() const = 0;
    virtual float TimeScale() const = 0;
    virtual bool IsTimeOver() const = 0;
    virtual void End() = 0;
    virtual void Take(bool isSolved) = 0;
    virtual void Leave() = 0;  // without an end
   protected:
    ~Run() = default;
  };
  Run* run = nullptr;
  void StartAgain(const PuzzleSO& puzzle);  // from whatever was going on

 private:
  bool IsInRun() const { return run && run->IsRunning(); }
  void Step(bool isPossible, int by);
  void StartPuzzle(const PuzzleSO& puzzle);
  void LoadMap(const PuzzleSO& puzzle);
  void MarkGoals();
  Sequence ResolveTurnWithDelay();
  void PrepareNextTurn();
  void Decide(bool isSolved);
  void KeepMedal();

  MatchSession& _match;
  const Parts _parts;
  const PuzzleSO* _puzzle = nullptr;
  const PuzzleListSO* _list = nullptr;
  int _index = 0;
  int _turnCount = 0;
  std::unique_ptr<content::MapData> _map;  // on the board, in its look
  TileMarks _goals;                        // the tiles that have to be reached
  core::TurnResolver _resolver;
  HiddenPawns _hidden;
  SolutionLog _log;
};

}  // namespace match
