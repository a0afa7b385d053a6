/*
 * Steers a replay from its start to the way back into the menus. Begin makes the one controller
 * and starts the game's replay; Frame waits until that is ready, builds the bar and lets PlayOn
 * queue turn after turn. The buttons work on the same few fields: _shown is the turn last queued
 * or jumped to, and _nextAt is the time before which PlayOn queues nothing. Since the controller
 * outlives scenes, each way out has to destroy it.
 */
#include "match/orchestration/history/replay_controller.h"

#include "base/culture.h"
#include "base/date.h"
#include "match/match_scene.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/history/replay_bar_view.h"
#include "match/orchestration/history/replays.h"
#include "match/orchestration/turns/resolution_speed.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

// In real seconds, so the replay's speed doesn't shorten them.
constexpr double pauseAtStart = 1.2, pauseAfterJump = 0.6, pauseAfterPlay = 0.2;

Replays* RunningReplays() {
  GameManager& game = GameManager::Instance();
  return game.IsReplay ? &game.replays() : nullptr;
}

}  // namespace

// --- the start --------------------------------------------------------------------------------------------------

bool ReplayController::Begin(Session session, Name viewerId, std::string returnProfileUserId, Line context) {
  // Without players there would be no one to fall back on as the viewer below.
  if (!session || session->TurnCount() == 0 || session->StartState().Players.empty()) return false;
  // The old controller goes first, so that two don't steer the same replay.
  engine::Destroy(_instance);
  Object& object = engine::World::Current().Create("ReplayController");
  object.SurviveScenes();
  ReplayController& replay = object.Add<ReplayController>();
  _instance = replay;
  const GameState& start = session->StartState();
  replay._session = session;
  replay._viewerId = start.GetPlayer(viewerId) ? viewerId : start.Players.front().Id;
  replay._returnProfileUserId = std::move(returnProfileUserId);
  replay._context = std::move(context);
  GameManager& game = GameManager::Instance();
  replay.Subscribe(game.replays());
  game.replays().StartReplay(start, replay._viewerId);
  return true;
}

std::string ReplayController::Context(std::string_view modeLabel, std::int64_t endedUtc, int turns) {
  const base::Culture& culture = ui::CultureInUse();
  // The day is the local one, which near midnight can differ from the UTC day.
  return base::Format("{0} · {1} · {2}", modeLabel, culture.Text(base::LocalDate(endedUtc), "d MMMM"),
                      ui::Loc::TOr("replay.turns", "{0} tours", turns));
}

void ReplayController::Subscribe(Replays& replays) {
  // Frame calls this again and again; the flag keeps the handler from being attached more than
  // once.
  if (!std::exchange(_subscribed, true)) WhileAlive(replays.ReplayReachedEnd, &ReplayController::OnReachedEnd);
}

void ReplayController::BuildBar() {
  _bar = engine::Spawn<ReplayBarView>(BarPrefabPath, object());
  if (!_bar) return base::LogWarning(base::Format("[Replay] {0} is missing", BarPrefabPath));
  _bar->object().Rename("ReplayBar");
  WhenClicked(_bar->quitButton, *this, &ReplayController::Quit);
  WhenClicked(_bar->prevButton, *this, &ReplayController::Prev);
  WhenClicked(_bar->nextButton, *this, &ReplayController::Next);
  WhenClicked(_bar->playButton, *this, &ReplayController::TogglePlay);
  WhenClicked(_bar->speedButton, *this, &ReplayController::CycleSpeed);
  WhenClicked(_bar->sideButton, *this, &ReplayController::SwapSide);
  if (_bar->timelineClick) WhileAlive(_bar->timelineClick->Picked, &ReplayController::Pick);
  _bar->Show(*_session, _viewerId);
  // The context is a function, so another language gets a newly made line. Without one the text is
  // empty.
  ui::KeepTranslated(*_bar, [this] { SetText(_bar->contextText, _context ? _context() : ""); });
}

// --- turn after turn --------------------------------------------------------------------------------------------

void ReplayController::Frame() {
  // After Quit the controller may still have to reopen a profile. Going on here would destroy it
  // as soon as the replay stops running.
  if (_leaving) return;
  Replays* replays = RunningReplays();
  if (!replays) {
    // Before there is a bar, the match scene may still be on its way to a replay. Otherwise the
    // replay is over and the controller goes too.
    bool mayStillBegin = !_bar && InMatch();
    if (!mayStillBegin) engine::Destroy(object());
    return;
  }
  Subscribe(*replays);
  if (!replays->ReplayReady()) return;
  if (!_bar) {
    BuildBar();
    _playing = true;
    WaitFor(pauseAtStart);
  }
  if (_playing) PlayOn(*replays);
  if (_bar) _bar->ShowProgress({_shown, base::Round(replays->ReplaySpeed()), _playing});
}

void ReplayController::Late() {
  const Replays* replays = RunningReplays();
  if (_resumeAt < 0 || !_bar || !replays || !replays->ReplayReady()) return;
  // The exchange makes this happen once. Turn 7 is jumped to and stays paused; turn 0 needs no
  // jump, and playback starts as usual.
  if (int turn = std::exchange(_resumeAt, -1); turn > 0) {
    JumpTo(turn);
    _playing = false;
  }
}

void ReplayController::PlayOn(Replays& replays) {
  if (!replays.ReplayBusy() && _shown < _session->TurnCount() && engine::Time().realTime >= _nextAt) {
    // Set to the largest time there is, this blocks further turns until the queued one has played
    // out and the pause after it is known.
    _nextAt = afterThisTurn;
    QueueNextTurn(replays);
  }
  if (replays.ReplayBusy()) return;
  // At speed 2 the pause is 0.55 seconds. Speeds below 1 count as 1, so it doesn't grow past 1.1.
  if (_nextAt == afterThisTurn) WaitFor(PauseBetweenTurns / std::max(1.0f, replays.ReplaySpeed()));
  if (_shown >= _session->TurnCount()) OnReachedEnd();
}

void ReplayController::QueueNextTurn(Replays& replays) {
  // Counted up when the turn is queued, so the playhead moves as the turn begins, not when it
  // ends.
  replays.ReplayEnqueueTurn(_session->ResultForDisplay(++_shown));
}

void ReplayController::WaitFor(double seconds) { _nextAt = engine::Time().realTime + seconds; }

void ReplayController::OnReachedEnd() {
  _playing = false;
  _ended = true;
}

// --- the bar's buttons ------------------------------------------------------------------------------------------

void ReplayController::TogglePlay() {
  // At the end, play starts over. The second test is for an end reached by Next or a jump, where
  // _ended may not be set.
  if (_ended || (!_playing && _shown >= _session->TurnCount())) JumpTo(0);
  _playing = !_playing;
  // Replaces the longer pause that JumpTo may just have set.
  WaitFor(pauseAfterPlay);
}

void ReplayController::JumpTo(int turn) {
  _ended = false;
  // The clamp lets Prev at the start stay at 0. _playing is left as it is, so a running replay
  // goes on from the new turn.
  _shown = std::clamp(turn, 0, _session->TurnCount());
  if (Replays* replays = RunningReplays()) replays->ReplayJumpTo(_session->StateForDisplay(_shown));
  WaitFor(pauseAfterJump);
}

// A drag picks the same turn many times over; the board is only drawn for another one.
void ReplayController::Pick(float fraction) {
  _playing = false;
  // With 20 turns, 0.62 gives 12.4 and so turn 12.
  int turn = base::Round(_session->TurnCount() * static_cast<double>(fraction));
  const Replays* replays = RunningReplays();
  // While a turn plays, the board is somewhere between two states, so even the same turn has to be
  // drawn anew.
  if (turn != _shown || (replays && replays->ReplayBusy())) JumpTo(turn);
}

void ReplayController::Prev() {
  _playing = false;
  // While turn 5 plays, _shown is already 5, so this leads to the state before it.
  JumpTo(_shown - 1);
}

void ReplayController::Next() {
  Replays* replays = RunningReplays();
  if (!replays) return;
  // The first press during a turn cuts it short and shows its outcome; the next one plays a
  // further turn.
  if (replays->ReplayBusy()) return JumpTo(_shown);
  if (_shown >= _session->TurnCount()) return;
  _playing = false;
  QueueNextTurn(*replays);
}

void ReplayController::CycleSpeed() {
  if (RunningReplays()) GameManager::Instance().speed().CyclePuzzleSpeed();
}

// The scene is built anew, turned for the other side. This controller is gone when `Begin` returns.
void ReplayController::SwapSide() {
  std::optional<Name> other = _session->Report.OtherPlayer(_viewerId);
  if (!other) return;
  _leaving = true;
  // Kept in a local, as the fields go with this controller. _instance is static and holds the new
  // one by then.
  int turn = _shown;
  if (Begin(_session, *other, _returnProfileUserId, _context)) _instance->_resumeAt = turn;
}

// --- the way back -----------------------------------------------------------------------------------------------

void ReplayController::Quit() {
  _leaving = true;
  // The bar belongs to an object that survives the scene change and would otherwise stay over the
  // menu.
  SetActive(_bar, false);
  GameManager::Instance().ReturnToMainMenu();
  if (_returnProfileUserId.empty()) engine::Destroy(object());
  else Start(ReopenProfile());
}

Sequence ReplayController::ReopenProfile() {
  constexpr int mostFrames = 90, matchHistoryTab = 1;
  co_await engine::Until([] { return !InMatch(); });
  // Waits at most 90 frames, and not at all where no check is set; the profile is then opened
  // anyway.
  for (int frame = 0; frame < mostFrames && isMenuReady && !isMenuReady(); ++frame) co_await engine::NextFrame();
  co_await engine::NextFrame();
  if (openProfile) openProfile(_returnProfileUserId, matchHistoryTab);
  // Comes last, since this sequence runs on the object it destroys.
  engine::Destroy(object());
}

}  // namespace match
