/*
 * Runs a timed series of puzzles: it keeps the clock, gets the next puzzle from the server or the
 * local pool, hands it to the puzzle flow and records the attempts. Take receives the outcome of a
 * try and either scores it and moves on, or locks play until the next try. While `_isSolved` is
 * set the run waits for a puzzle, and only then is one from the server accepted. Whether a run is
 * online is settled at its start and holds until Stop.
 */
#include "match/orchestration/puzzles/puzzle_sprint.h"

#include <cmath>

#include "base/clock.h"
#include "base/log.h"
#include "base/storage.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/puzzles/puzzle_data_converter.h"
#include "engine/objects/application.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/progress/progress.h"
#include "match/orchestration/puzzles/sprint_post.h"
#include "match/playback/cues/countdown_audio_manager.h"
#include "net/network_manager.h"
#include "net/puzzles/sprint_channel.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

constexpr std::string_view bestScoreKey = "SprintBestScore";
constexpr int HardestDifficulty = 100, HarderBy = 2;

int Rounded(double value) { return static_cast<int>(std::nearbyint(value)); }  // halves to the even neighbour

}  // namespace

// The flow and its opponent keep a pointer to this run and callbacks that capture it, so it has to
// outlive their use. Through the two hooks the opponent's thinking costs the player no time.
PuzzleSprint::PuzzleSprint(MatchSession& match, PuzzleFlow& puzzles) : _match(match), _puzzles(puzzles) {
  puzzles.run = this;
  puzzles.opponent.onSearchBegins = [this] { PauseSprintTimer(); };
  puzzles.opponent.onSearchEnds = [this] { ResumeSprintTimer(); };
}

// --- the clock --------------------------------------------------------------------------------------------------

float PuzzleSprint::SprintTimeRemaining() const {
  if (!_match.isPuzzleSprint) return 0;
  // `_elapsed` holds the finished stretches, the rest is the stretch still running. With 40 s
  // stored and a resume 5 s ago, 45 s are gone and 255 of 300 remain.
  double elapsed = _elapsed + (_isTimerRunning ? base::Uptime() - _resumedAt : 0);
  return std::max(0.0f, duration - static_cast<float>(elapsed));
}

void PuzzleSprint::PauseSprintTimer() {
  // A second pause in a row must do nothing, or the same stretch would be added twice. Pauses
  // don't nest: one resume ends them all.
  if (!_match.isPuzzleSprint || !_isTimerRunning) return;
  _elapsed += base::Uptime() - _resumedAt;
  _isTimerRunning = false;
}

void PuzzleSprint::ResumeSprintTimer() {
  // Resuming a running clock would move `_resumedAt` forward and lose the time since the first
  // resume.
  if (!_match.isPuzzleSprint || _isTimerRunning) return;
  _resumedAt = base::Uptime();
  _isTimerRunning = true;
}

// A turn that was submitted is played to its end. After it a puzzle only waits for the next one, or for another try.
void PuzzleSprint::Update() {
  if (!_match.isPuzzleSprint) return;
  if (IsSprintTimerExpired() && (!_match.TurnSubmitted || _isSolved || _match.IsPuzzlePlayLocked)) return EndSprint();
  if (!_isSolved || !_isOnline) return;
  // NotAsked is -10, so with a connection back the difference is above 10 at once and the request
  // goes out without a further wait.
  if (!ConnectedServer()) _askedAt = NotAsked;  // the answer is lost with the connection
  else if (base::Uptime() - _askedAt > AskAgainSeconds) RequestNextSprintPuzzle();
  if (net::NetworkManager::Instance().IsInTrouble()) TellOutage();
}

void PuzzleSprint::TellOutage() {
  // At most one notice in ten seconds, although Update may call this every frame.
  if (base::Uptime() - _toldAt < AskAgainSeconds) return;
  _toldAt = base::Uptime();
  ui::ErrorToast::ShowMessage(
      ui::Loc::TOr("toast.title.offline", "Connexion perdue"),
      ui::Loc::TOr("sprint.waits_for_connection", "Le prochain puzzle arrive dès qu'elle revient."), false);
}

// --- the run ----------------------------------------------------------------------------------------------------

void PuzzleSprint::StartPuzzleSprint(std::span<const PuzzleListSO* const> lists, PuzzleLook look) {
  OnSprintStarting.Raise();
  _look = look;
  _score = _index = _targetDifficulty = 0;
  _attempts.clear();
  _puzzle = nullptr;
  _runId.clear();
  _elapsed = 0;
  _resumedAt = base::Uptime();
  _match.isPuzzleSprint = _isTimerRunning = true;
  _isSolved = false;
  net::NetworkManager* network = ConnectedServer();
  _isOnline = network != nullptr;
  // Stop leaves this connection in place, so the handler has to check that a run is still on.
  auto leave = [this] {
    if (IsRunning()) Leave();
  };
  _match.orchestrator.WhileAlive(engine::Application().quitting, leave, "sprintQuit");
  if (network) {
    _match.orchestrator.WhileAlive(
        network->sprint.OnSprintPuzzleReceived,
        [this](const base::Shared<core::PuzzleData>& data, bool isExhausted) {
          OnSprintPuzzleReceivedFromServer(data.get(), isExhausted);
        },
        "sprintPuzzle");
    base::LogInfo("Puzzle Sprint started (ONLINE)! 5 minutes — server-picked puzzles.");
    return RequestNextSprintPuzzle();
  }
  FillPool(lists);
  if (_pool.empty()) {
    base::LogWarning("StartPuzzleSprint: no puzzles found in lists");
    // Nothing was played, so the run stops without a score, a post or OnSprintComplete.
    return Stop();
  }
  base::LogInfo(base::Format("Puzzle Sprint started (LOCAL FALLBACK)! {0} puzzles, 5 minutes.", _pool.size()));
  Next();
}

void PuzzleSprint::FillPool(std::span<const PuzzleListSO* const> lists) {
  _pool.clear();
  // A null list counts as empty and null entries are dropped, so Next can dereference what it
  // takes from the pool.
  for (const PuzzleListSO* list : lists)
    for (const PuzzleSO* puzzle : list ? list->puzzles : decltype(list->puzzles)())
      if (puzzle) _pool.push_back(puzzle);
  // Easiest first; puzzles of equal difficulty keep the order of the lists.
  std::stable_sort(_pool.begin(), _pool.end(),
                   [](const PuzzleSO* a, const PuzzleSO* b) { return a->difficulty < b->difficulty; });
}

void PuzzleSprint::Next() {
  if (_isOnline) return RequestNextSprintPuzzle();
  // Only solved puzzles advance `_index`, so in a pool of 12 the run ends early after the twelfth
  // solution.
  if (_index >= SprintPuzzleTotal()) return EndSprint();
  const PuzzleSO& puzzle = *_pool[static_cast<std::size_t>(_index)];
  BeginSprintPuzzle(puzzle, puzzle.puzzleId.String(), puzzle.difficulty, {});
}

void PuzzleSprint::RequestNextSprintPuzzle() {
  // Also set for the very first puzzle, when nothing is solved yet: Update repeats the request and
  // the answer is accepted only while this holds.
  _isSolved = true;
  net::NetworkManager* network = ConnectedServer();
  _askedAt = network ? base::Uptime() : NotAsked;
  if (!network) return;
  // The first request carries an empty run id and no attempt, later ones the id and the latest
  // attempt. If attempts exist but no id ever came, the target difficulty and the puzzles already
  // played are sent instead.
  if (_attempts.empty() || !_runId.empty())
    return network->sprint.SendGetSprintPuzzle(_runId, _attempts.empty() ? nullptr : &_attempts.back());
  std::vector<std::string> played;
  for (const core::SprintPuzzleAttempt& attempt : _attempts) played.push_back(attempt.PuzzleId);
  network->sprint.SendGetSprintPuzzle(_targetDifficulty, played);
}

void PuzzleSprint::OnSprintPuzzleReceivedFromServer(const core::PuzzleData* data, bool isExhausted) {
  if (!_match.isPuzzleSprint || !_isSolved) return;  // an answer that came twice
  if (!data || isExhausted) {
    base::LogWarning(
        base::Format("Sprint puzzle pool exhausted (attempts so far: {0}); ending early.", _attempts.size()));
    return EndSprint();
  }
  std::optional<PuzzleSO> puzzle =
      content::PuzzleDataConverter::ToPuzzleSO(data, &content::Get().pawns, ResolveTheme());
  if (!puzzle) {
    base::LogError("Sprint: failed to convert PuzzleData '" + data->PuzzleId + "' to PuzzleSO; skipping.");
    ++_index;
    return RequestNextSprintPuzzle();
  }
  const net::SprintChannel& sprint = net::NetworkManager::Instance().sprint;
  // An answer without an id leaves the known one in place.
  if (!sprint.LastSprintRunId().empty()) _runId = sprint.LastSprintRunId();
  float difficulty = sprint.LastSprintDifficulty() > 0 ? sprint.LastSprintDifficulty() : data->RatingDifficulty;
  // `_puzzle` still points into `_received` here. The new puzzle therefore begins first, and only
  // then is the old one freed.
  auto received = std::make_unique<PuzzleSO>(std::move(*puzzle));
  BeginSprintPuzzle(*received, data->PuzzleId, Rounded(difficulty), data->OwnerUsername);
  _received = std::move(received);  // the one before was on the board until now
}

// The server's puzzles come without one.
const content::TileTheme* PuzzleSprint::ResolveTheme() {
  // The theme of the run's look wins, then that of the current map, then the last one found; it is
  // null if there has never been any.
  const content::MapData* map = _match.mapManager ? _match.mapManager->CurrentMap() : nullptr;
  if (Look().theme) _lastResolvedTheme = Look().theme;
  else if (map && map->theme) _lastResolvedTheme = map->theme;
  return _lastResolvedTheme;
}

void PuzzleSprint::BeginSprintPuzzle(const PuzzleSO& puzzle, const std::string& puzzleId, int difficulty,
                                     const std::string& author) {
  _puzzle = &puzzle;
  _isSolved = false;
  // Hides the outage notice if it was raised less than ten seconds ago, and resets the mark so
  // that the next outage is told without delay.
  if (base::Uptime() - std::exchange(_toldAt, NotAsked) < AskAgainSeconds) ui::ErrorToast::Hide();
  // Measured on the sprint's own clock, so pauses don't count towards the solving time.
  _puzzleBeganAt = SprintElapsedSeconds();
  // One record for each puzzle begun; further tries only raise its `Attempts`. The difficulty is
  // kept within 0 to 100, so 130 is recorded as 100, and a puzzle without win conditions gets
  // objective -1.
  _attempts.push_back(
      {.PuzzleId = puzzleId,
       .Difficulty = std::clamp(difficulty, 0, HardestDifficulty),
       .Title = puzzle.LocalizedName(),
       .Author = author,
       .Objective = puzzle.winConditions.empty() ? -1 : static_cast<int>(puzzle.winConditions[0].Condition),
       .Turns = puzzle.turnLimit,
       .TargetDifficulty = _targetDifficulty});
  OnSprintAttemptsChanged.Raise();
  _puzzles.StartAgain(puzzle);
}

// Needs a puzzle that has begun, since it writes to the last attempt.
void PuzzleSprint::Take(bool isSolved) {
  ui::SoundManager::Sfx(isSolved ? &ui::Sounds::sprintSuccess : &ui::Sounds::sprintFail);
  core::SprintPuzzleAttempt& attempt = _attempts.back();
  if (isSolved) {
    attempt.Success = true;
    // Failed tries are included, because a retry doesn't move `_puzzleBeganAt`: begun at 40 s and
    // solved at 65.5 s gives 25.5.
    attempt.SolveSeconds = std::max(0.0f, SprintElapsedSeconds() - static_cast<float>(_puzzleBeganAt));
    ++_score;
    ++_index;
    // Two more with each solution: 0, 2, 4, until 100 is reached after fifty.
    _targetDifficulty = std::min(_targetDifficulty + HarderBy, HardestDifficulty);
  } else {
    ++attempt.Attempts;
    _match.IsPuzzlePlayLocked = true;  // until the next try
  }
  OnSprintAttemptsChanged.Raise();
  // Checked after the outcome is recorded, so a turn that ran past the end of the clock still
  // scores.
  if (IsSprintTimerExpired()) return EndSprint();
  if (isSolved) Next();
  else OnSprintPuzzleFailed.Raise();
}

void PuzzleSprint::RetryCurrentSprintPuzzle() {
  if (!_match.isPuzzleSprint || !_puzzle || _isSolved) return;
  if (IsSprintTimerExpired()) return EndSprint();
  _puzzles.StartAgain(*_puzzle);
}

void PuzzleSprint::RestartCurrentSprintPuzzle() {
  if (!_match.isPuzzleSprint || !_puzzle || _isSolved) return;
  // Restarting a puzzle in which no turn was submitted or played costs no try.
  if (!IsSprintTimerExpired() && (_match.TurnSubmitted || _puzzles.PuzzleTurnCount() > 0)) {
    ++_attempts.back().Attempts;
    OnSprintAttemptsChanged.Raise();
  }
  RetryCurrentSprintPuzzle();
}

void PuzzleSprint::EndSprint() {
  CountdownAudioManager::SilenceAll(_match.orchestrator.world());
  ui::SoundManager::Sfx(&ui::Sounds::sprintTimeUp);
  ui::SoundManager::Instance().PlayMenuMusic();
  engine::SetTimeScale(1);
  // Has to come before Stop, which clears `_isOnline` and `isPuzzleSprint`: without them the run
  // wouldn't be posted and the clock couldn't be settled.
  CountRun();
  Stop();
  _match.IsPuzzlePlayLocked = true;
  OnSprintComplete.Raise(_score);
}

// What was solved counts, whatever broke the run off.
void PuzzleSprint::Leave() {
  // Leaving with nothing solved records nothing, whereas EndSprint counts a score of 0 too.
  if (_score > 0) CountRun();
  Stop();
}

void PuzzleSprint::CountRun() {
  // Moves the running stretch into `_elapsed`, which then holds the whole duration. That may
  // exceed `duration`, as a submitted turn is played out.
  PauseSprintTimer();
  int seconds = Rounded(_elapsed), best = GetSprintBestScore();
  if (_score > best) {
    base::StoredSettings().SetInt(bestScoreKey, _score);
    base::StoredSettings().Flush();
  }
  if (_isOnline && !_attempts.empty())
    SprintPost::Instance().Post({.RunId = _runId, .Score = _score, .DurationSeconds = seconds, .Attempts = _attempts});
  base::LogInfo(
      base::Format("Sprint ended! Score: {0}, Duration: {1}s, Best: {2}", _score, seconds, std::max(best, _score)));
}

// Score, attempts and puzzle stay as they are, so they can still be read after the run.
void PuzzleSprint::Stop() {
  _match.isPuzzleSprint = _isOnline = _isTimerRunning = _isSolved = false;
  _look = {};
  _match.orchestrator.Disconnect("sprintPuzzle");
}

PuzzleLook PuzzleSprint::Look() const {
  // The look for the current score goes first; theme and environment are filled in separately from
  // the look given at the start.
  PuzzleLook look = biomeAt ? biomeAt(_score) : PuzzleLook();
  if (!look.theme) look.theme = _look.theme;
  if (look.environment == content::MapEnvironment::None) look.environment = _look.environment;
  return look;
}

int PuzzleSprint::GetSprintBestScore() { return base::StoredSettings().Int(bestScoreKey); }

}  // namespace match
