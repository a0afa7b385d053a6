/*
 * Runs puzzles from loading to verdict. The public ways in choose a puzzle and go through
 * StartAgain, which clears the turn under way before StartPuzzle sets up state, opponent, map and
 * marks. ResolveTurn then waits for the opponent's plan, resolves both plans, plays the result and
 * checks the conditions, which leads to another turn or to Decide. A Run, if one is active,
 * supplies look and pace and takes over the result. The puzzle and list are held as plain
 * pointers, and _turnCount counts the resolved turns of the current attempt.
 */
#include "match/orchestration/puzzles/puzzle_flow.h"

#include "base/log.h"
#include "base/random.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/maps/map_theme_sync.h"
#include "core/rules/energy_tiles.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/crowd.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/preloading.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "match/orchestration/turns/resolution_speed.h"
#include "match/orchestration/turns/turn_playback.h"
#include "match/playback/cues/countdown_audio_manager.h"
#include "ui/sound/sound_manager.h"

namespace match {

using base::Format;

namespace {

float HappyShare(const PuzzleSO& puzzle, PuzzleMedal medal) {
  base::Random& random = base::SharedRandom();
  // A puzzle without medals falls to the default, so solving it pleases between 75 and 100 percent
  // of the crowd, more than a Silver does.
  switch (puzzle.HasMedals() ? medal : PuzzleMedal::None) {
    case PuzzleMedal::Bronze: return random.Between(0.1f, 0.2f);
    case PuzzleMedal::Silver: return random.Between(0.5f, 0.6f);
    case PuzzleMedal::Gold: return random.Between(0.9f, 1);
    default: return random.Between(0.75f, 1);
  }
}

}  // namespace

// --- which puzzle -----------------------------------------------------------------------------------------------

void PuzzleFlow::StartPuzzleList(const PuzzleListSO& list, int startIndex) {
  if (list.puzzles.empty()) return base::LogWarning("StartPuzzleList: list is null or empty");
  _list = &list;
  // An index outside the list is pulled in: 9 in a list of four starts the last puzzle, 3.
  _index = std::clamp(startIndex, 0, static_cast<int>(list.puzzles.size()) - 1);
  Step(true, 0);
}

void PuzzleFlow::LoadPuzzle(const PuzzleSO& puzzle) {
  _list = nullptr;
  _index = 0;
  StartAgain(puzzle);
}

void PuzzleFlow::Step(bool isPossible, int by) {
  if (!isPossible) return;
  _index += by;
  // A null entry starts nothing, but _index already points at it, so another step in the same
  // direction gets past it.
  if (const PuzzleSO* puzzle = _list->puzzles[static_cast<std::size_t>(_index)]) StartAgain(*puzzle);
}

void PuzzleFlow::RestartPuzzle() {
  if (!_puzzle) return;
  // The run is left first because StartAgain asks IsInRun when it picks the look of the map.
  if (IsInRun()) run->Leave();
  StartAgain(*_puzzle);
}

// Null entries are passed over. When all are solved the last index is returned, such as 2 for
// three puzzles, and an empty list gives 0.
int PuzzleFlow::GetFirstUncompletedIndex(const PuzzleListSO& list) {
  PuzzleProgress progress;
  int count = static_cast<int>(list.puzzles.size());
  for (int i = 0; i < count; ++i)
    if (const PuzzleSO* puzzle = list.puzzles[static_cast<std::size_t>(i)];
        puzzle && !progress.IsPuzzleCompleted(puzzle->puzzleId.Text()))
      return i;
  return std::max(0, count - 1);
}

void PuzzleFlow::Forget() {
  opponent.Cancel();
  _goals.Clear();
  _puzzle = nullptr;
  _list = nullptr;
  _index = _turnCount = 0;
  _log.Clear();
  IsPuzzleSolutionRecording = false;
  CapturedPuzzleSolution.clear();
  _parts.planning.maxActingPawns = 0;
  if (IsInRun()) run->Leave();
}

int PuzzleFlow::OrbsCollected() const {
  const core::Player* player = _match.CurrentState() ? _match.CurrentState()->GetPlayer("player1") : nullptr;
  return player ? player->TotalOrbsCollected : 0;
}

// --- its start --------------------------------------------------------------------------------------------------

void PuzzleFlow::StartAgain(const PuzzleSO& puzzle) {
  // The turn sequence reads actionServer, so it has to be broken off before the server is dropped.
  _match.BreakOffTurn();
  _match.actionServer.reset();
  StartPuzzle(puzzle);
}

void PuzzleFlow::StartPuzzle(const PuzzleSO& puzzle) {
  opponent.Cancel();
  ui::SoundManager::Instance().PlayGameMusic();
  _puzzle = &puzzle;
  _turnCount = 0;
  _log.Clear();
  CapturedPuzzleSolution.clear();
  TurnHistoryManager::ClearInScene();
  _match.Run(*this);
  _match.localPlayerId = "player1";
  LastPuzzleMedal = PuzzleMedal::None;
  // Read before play, so that the result can be compared with the best medal from earlier
  // attempts.
  PreviousBestMedal = PuzzleProgress().GetBestMedal(puzzle.puzzleId.Text());
  _match.IsPuzzlePlayLocked = _match.TurnSubmitted = false;

  std::optional<GameState> state = puzzle.ToGameState(SavedKingSkinId());
  if (!state) return base::LogError("Failed to create GameState from puzzle!");
  // The size is taken here because the state is moved into the match below; from then on
  // CurrentState is the one to use.
  _match.mirror = {.BoardWidth = state->Width(), .BoardHeight = state->Height()};
  core::TurnResolver::EnsurePassiveSpellEffects(*state);
  _match.SetCurrentState(std::move(*state));
  _match.PlanOffline();
  _parts.planning.maxActingPawns = puzzle.actionsPerTurn;
  opponent.Begin(puzzle, *_match.CurrentState());
  LoadMap(puzzle);
  _match.HideCompanions();
  core::SpawnEnergyPickups(*_match.State());
  PreloadMatch(_match);
  _match.DrawBoard();
  MarkGoals();
  _match.OnTurnResolved.Raise();
  TellCrowds(_match.orchestrator, &Crowd::StartIdling);
  base::LogInfo(Format("Puzzle '{0}' started - {1} pawns, turn limit: {2}", puzzle.displayName,
                       _match.CurrentState()->Pawns.size(), puzzle.turnLimit));
  OnPuzzleStarted.Raise();
}

// Theme and environment are chosen separately: the run comes first, the list fills what the run
// left open, and otherwise the map keeps its own. A run with a theme but no environment thus still
// gets the list's environment. The changes go into a copy, so the puzzle's map data stays as it
// was.
void PuzzleFlow::LoadMap(const PuzzleSO& puzzle) {
  if (!_match.mapManager || !puzzle.mapData) return;
  PuzzleLook look;
  if (IsInRun()) look = run->Look();
  if (_list && !look.theme) look.theme = _list->themeOverride;
  if (_list && look.environment == content::MapEnvironment::None) look.environment = _list->environmentOverride;
  auto map = std::make_unique<content::MapData>(*puzzle.mapData);
  if (look.theme) content::MapThemeSync::RemapToTheme(map.get(), look.theme);
  if (look.environment != content::MapEnvironment::None) map->environment = look.environment;
  if (look.theme || look.environment != content::MapEnvironment::None) map->displayName += " (OverrideClone)";
  _match.mapManager->LoadMap(*map);
  _map = std::move(map);  // the one before was on the board until now
}

void PuzzleFlow::MarkGoals() {
  _goals.Clear();
  for (const content::PuzzleWinRule& rule : _puzzle->winConditions)
    if (rule.Condition == content::PuzzleWinCondition::ReachTileWithPawn)
      _goals.Add(rule.TargetTile, content::Get().indicators.goalHighlight, {.boost = 3});  // above the moves
}

// --- its turns --------------------------------------------------------------------------------------------------

void PuzzleFlow::ResolveTurn() { _match.orchestrator.Start(ResolveTurnWithDelay()); }

// Plays one turn in full. Planning, resolving and the verdict work on the complete state with the
// hidden pawns put back, and the playback alone gets the result with pawns hidden. `before` lives
// in this coroutine because FindPlan reads it through a pointer across its waits.
Sequence PuzzleFlow::ResolveTurnWithDelay() {
  co_await engine::Seconds(IsInRun() ? 0.2 : 1.0);
  const GameState before = _hidden.PutBack(*_match.CurrentState());
  co_await opponent.FindPlan(&before, *_match.actionServer->GetPendingActions(), _turnCount);
  // No plan means that the search was called off or failed, and the puzzle begins anew.
  // StartPuzzle is called directly because this sequence is itself the turn that StartAgain would
  // break off.
  if (!opponent.plan) co_return StartPuzzle(*_puzzle);

  const core::PlayerActions& mine = *_match.actionServer->GetPendingActions();
  if (IsPuzzleSolutionRecording) CapturedPuzzleSolution.push_back(content::PuzzleMatch::ToSolution(mine));
  core::TurnResult result = _resolver.Resolve(before, mine, *opponent.plan);
  opponent.SeeTurn(result.NewState);
  _log.Add({before, mine, *opponent.plan, result.NewState});
  // Raised after the search and before the verdict: in the first turn the opponent is asked with 0
  // and the conditions are checked with 1.
  ++_turnCount;

  _match.OnPreTurnResolution.Raise(*_match.CurrentState());
  co_await _parts.playback.PlayTurn(_hidden.Hide(result, _match.localPlayerId, before),
                                    IsInRun() ? run->TimeScale() : _parts.speed.PuzzleSpeedMultiplier());
  // Time is checked before the conditions, so a puzzle solved in a turn that ends after time ran
  // out isn't handed to Take.
  if (IsInRun() && run->IsTimeOver()) co_return run->End();
  content::PuzzleVerdict verdict = content::PuzzleMatch::CheckConditions(*_puzzle, result.NewState, _turnCount);
  if (!verdict.reason.empty()) base::LogInfo("[Puzzle] " + verdict.reason);
  switch (verdict.outcome) {
    case PuzzleOutcome::Undecided: PrepareNextTurn(); break;
    case PuzzleOutcome::Won: Decide(true); break;
    case PuzzleOutcome::Lost: Decide(false); break;
  }
}

void PuzzleFlow::PrepareNextTurn() {
  base::LogInfo(Format("Puzzle turn {0} complete", _turnCount));
  _parts.playback.PrepareNextTurn();
  TellCrowds(_match.orchestrator, &Crowd::StartIdling);
}

// The turn stays submitted: there is no next one.
void PuzzleFlow::Decide(bool isSolved) {
  // The medal has to be set first, since the crowd's share and the listeners of OnPuzzleComplete
  // may depend on it. After a loss it is still None from the start of the attempt.
  if (isSolved) KeepMedal();
  CountdownAudioManager::SilenceAll(_match.orchestrator.world());
  // A run decides what follows, so the lock, the sounds, the crowd and OnPuzzleComplete below are
  // left out.
  if (IsInRun()) return run->Take(isSolved);
  _match.IsPuzzlePlayLocked = true;
  base::LogInfo(isSolved ? "Puzzle solved!" : "Puzzle failed!");
  ui::SoundManager::Sfx(isSolved ? &ui::Sounds::puzzleSuccess : &ui::Sounds::puzzleFail);
  TellCrowds(_match.orchestrator, &Crowd::StopIdling);
  int limit = _puzzle->turnLimit;
  if (isSolved) TellCrowds(_match.orchestrator, &Crowd::Cheer, HappyShare(*_puzzle, LastPuzzleMedal));
  else TellCrowds(_match.orchestrator, &Crowd::Mourn, limit > 0 ? limit - _turnCount : 0, limit);
  OnPuzzleComplete.Raise(isSolved);
}

void PuzzleFlow::KeepMedal() {
  LastPuzzleMedal = _puzzle->GetMedal(_turnCount);
  // Inside a run the medal is worked out but neither stored nor sent.
  if (std::string id = _puzzle->puzzleId.String(); !id.empty() && !IsInRun()) {
    PuzzleProgress progress;
    progress.SavePuzzleCompleted(id);
    // Read again because a server answer may have changed the stored medal during play, and read
    // before saving so that it still holds the former best.
    PreviousBestMedal = progress.GetBestMedal(id);
    PuzzleMedal best = std::max(PreviousBestMedal, LastPuzzleMedal);
    if (best != PreviousBestMedal) progress.SaveBestMedal(id, best);
    // Sent even when the best is unchanged: a Bronze after an earlier Silver saves no medal and
    // submits Silver.
    progress.SyncPuzzleProgress(id, best);
  }
  base::LogInfo(
      Format("[Puzzle] WIN: All conditions met! Turns: {0}, Medal: {1}", _turnCount, base::NameOf(LastPuzzleMedal)));
  _log.Dump();
}

}  // namespace match
