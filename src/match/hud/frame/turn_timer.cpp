/*
 * Shows the time left to plan as a fill, a clock and a number, with sounds towards the end.
 * BeginTurn resets the count; after that UpdateTimer either puts the display to rest or asks
 * SecondsLeft, shows the result through ShowRemaining and passes the whole seconds to PlayTicks.
 * SecondsLeft counts down by itself when the state has no deadline and otherwise compares the
 * deadline with the server's time. Spectators go through UpdateSpectatorTimer, which neither plays
 * sounds nor asks for a resync.
 */
#include "match/hud/frame/turn_timer.h"

#include "base/log.h"
#include "base/maths.h"
#include "base/text.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/match_clock.h"
#include "match/orchestration/turns/turn_playback.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

using ui::SoundManager, ui::Sounds;

// Without a deadline there is nothing to show yet, so the server is asked more often.
constexpr double ResyncSeconds = 10, ResyncSecondsWithoutDeadline = 2;

// The result is always positive, which ShowRemaining relies on when it divides by it.
int FullSeconds(const GameState& state) {
  return state.TurnDurationSeconds > 0 ? state.TurnDurationSeconds : TurnTimer::DefaultSeconds;
}

bool IsTimedByServer(const GameManager& game) { return game.Kind().hasOpponents; }

float SecondsUntil(std::int64_t deadlineUtc, GameManager& game) {
  constexpr std::int64_t day = 86'400'000;
  // Deadlines are in milliseconds: one 12,500 ahead gives 12.5. The cap of a day keeps a far
  // deadline small enough for the later conversion to int. One that has passed gives a negative
  // value, which ShowRemaining raises to 0.
  return static_cast<float>(std::min(deadlineUtc - game.clock().ServerNowUtc(), day)) / 1000;
}

using Track = Ref<engine::TrackEntry>;

Track Play(const TurnTimerDisplay::Layer& layer, const std::string& animation) {
  if (!layer || animation.empty() || !layer->State()) return nullptr;
  // The animation is looked up first, so that a wrong name ends in a warning and a null track,
  // which SyncTo and Late accept.
  if (layer->skeleton->Data()->FindAnimation(animation)) return engine::Play(layer, animation, true, 0);
  base::LogWarning(
      base::Format("[TurnTimerDisplay] Animation '{0}' absente de {1}.", animation, layer->object().Name()));
  return nullptr;
}

void SyncTo(const Track& track, float time) {
  constexpr float tolerance = 0.002f;
  if (track && std::abs(track->time - time) >= tolerance) track->time = time;
}

}  // namespace

// --- the clock --------------------------------------------------------------------------------------------------

void TurnTimerDisplay::Enabled() {
  RestartAnimations();
  ResetColor();
}

void TurnTimerDisplay::RestartAnimations() {
  _mainTrack = Play(mainLayer, mainAnimation);
  _coloTrack = Play(coloLayer, coloAnimation);
  _frontTrack = Play(frontLayer, frontAnimation);
}

void TurnTimerDisplay::SetUrgent(bool isUrgent) {
  // Real time keeps the change of colour independent of the game's speed. With 1.2 seconds for the
  // whole way, a frame of 0.06 moves it by 0.05; a duration of 0 switches at once.
  float step = colorTransitionSeconds > 0 ? static_cast<float>(engine::Time().realDelta) / colorTransitionSeconds : 1;
  _urgency = base::MoveTowards(_urgency, isUrgent ? 1 : 0, step);
  ApplyColor();
}

void TurnTimerDisplay::ResetColor() {
  _urgency = 0;
  ApplyColor();
}

void TurnTimerDisplay::ApplyColor() { engine::SetColor(coloLayer, base::Lerp(normalColor, urgentColor, _urgency)); }

void TurnTimerDisplay::Late() {
  // The main layer leads; without its track there is no time to copy to the others.
  if (!_mainTrack) return;
  SyncTo(_coloTrack, _mainTrack->time);
  SyncTo(_frontTrack, _mainTrack->time);
}

// --- the time that is left --------------------------------------------------------------------------------------

bool TurnTimer::HasTurnTimer() {
  const GameManager& game = GameManager::Instance();
  return game.Kind().hasClock;
}

void TurnTimer::SetTimerVisible(bool visible) {
  engine::SetActive(timerProgressBar, visible);
  engine::SetActive(timerRoot, visible);
  engine::SetActive(timerValueText, visible);
  // Once hidden, the timer forgets that it was urgent, so the sound for its appearance can play
  // again when it returns.
  if (!visible) _timerUrgentWasActive = false;
}

void TurnTimer::BeginTurn(const GameState* state) {
  _soloTimerRemaining = static_cast<float>(state ? state->TurnDurationSeconds : DefaultSeconds);
  _lastTimerSeconds = -1;
  _timerUrgentWasActive = false;
}

void TurnTimer::UpdateTimer(GameManager& game) {
  if (!HasTurnTimer()) return SetTimerVisible(false);
  const GameState& state = *game.CurrentState();
  if (state.NoTurnLimit) {
    Rest(state);
    // This replaces the full time that Rest has just noted, so the next number shown does not
    // tick.
    _lastTimerSeconds = -1;
  } else if (state.Phase != core::GamePhase::Preparation || game.IsReplayingHistory() || game.IsResolving) {
    Rest(state);
    // Moving the resync ahead while the turn is played keeps one from falling due the moment
    // planning starts again.
    _nextTimerResyncTime = engine::Time().realTime + ResyncSeconds;
  } else if (IsTimedByServer(game) && state.TurnDeadlineUtc <= 0) {
    Rest(state);
    ResyncWhenDue(ResyncSecondsWithoutDeadline);
  } else {
    SetTimerVisible(true);
    PlayTicks(ShowRemaining(state, SecondsLeft(game)));
  }
}

void TurnTimer::Rest(const GameState& state) {
  SetTimerVisible(false);
  // The hidden display is left full, so it does not come back with what remained of the last turn.
  engine::SetFill(timerProgressBar, 1);
  _lastTimerSeconds = FullSeconds(state);
  engine::SetText(timerValueText, std::to_string(_lastTimerSeconds));
}

void TurnTimer::ResyncWhenDue(double seconds) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (engine::Time().realTime < _nextTimerResyncTime) return;
  network.match.SendSyncTimer();
  _nextTimerResyncTime = engine::Time().realTime + seconds;
}

float TurnTimer::SecondsLeft(GameManager& game) {
  std::int64_t deadline = game.CurrentState()->TurnDeadlineUtc;
  if (deadline <= 0) {
    // The local count stands still once the turn is submitted or while input is disabled. A
    // missing input controller does not stop it.
    if (!game.TurnSubmitted && (!Input() || Input()->IsEnabled())) _soloTimerRemaining -= engine::Time().delta;
    return _soloTimerRemaining;
  }
  if (IsTimedByServer(game)) {
    // ResyncWhenDue would take the initial -1 as due at once; with a deadline already known, the
    // first request can wait.
    if (_nextTimerResyncTime < 0) _nextTimerResyncTime = engine::Time().realTime + ResyncSeconds;
    ResyncWhenDue(ResyncSeconds);
  }
  return SecondsUntil(deadline, game);
}

int TurnTimer::ShowRemaining(const GameState& state, float remaining) {
  remaining = std::max(remaining, 0.0f);
  // Rounding up keeps 0 for the moment when time is really over: 2.1 seconds left show as 3, and
  // 0.2 as 1.
  int seconds = static_cast<int>(std::ceil(remaining));
  engine::SetFill(timerProgressBar, base::Clamp01(remaining / static_cast<float>(FullSeconds(state))));
  if (timerDisplay) timerDisplay->SetRemaining(remaining);
  engine::SetText(timerValueText, std::to_string(seconds));
  return seconds;
}

void TurnTimer::PlayTicks(int seconds) {
  constexpr int lastSeconds = 3;
  float threshold = timerDisplay ? timerDisplay->urgentThresholdSeconds : 10;
  bool isUrgent = seconds > 0 && static_cast<float>(seconds) <= threshold;
  bool wasUrgent = std::exchange(_timerUrgentWasActive, isUrgent);
  // The previous number decides what is heard. With a threshold of 10, going from 11 to 10 plays
  // the appearance and a tick, and from 4 to 3 a tick and the sound of the last seconds. From 1 to
  // 0 only the expiry sounds, once, because the next frame finds 0 before it. After -1 nothing
  // ticks.
  int before = std::exchange(_lastTimerSeconds, seconds);
  if (isUrgent && !wasUrgent) SoundManager::Sfx(&Sounds::timerAppear);
  if (isUrgent && seconds != before && before >= 0) {
    SoundManager::Sfx(&Sounds::timerTick);
    if (seconds <= lastSeconds) SoundManager::Sfx(&Sounds::timerLastSeconds);
  }
  if (seconds == 0 && before >= 1) SoundManager::Sfx(&Sounds::timerExpired);
}

// Who watches some turns behind sees none: the time that runs is that of a later turn.
void TurnTimer::UpdateSpectatorTimer(GameManager& game) {
  const GameState& state = *game.CurrentState();
  const MatchClock& clock = game.clock();
  bool isRunning = HasTurnTimer() && !game.IsReplay && !state.NoTurnLimit &&
                   state.Phase == core::GamePhase::Preparation && !game.playback().IsPlaybackBusy() &&
                   clock.SpectatorDeadlineUtc > 0 && state.TurnNumber == clock.SpectatorDeadlineTurn;
  SetTimerVisible(isRunning);
  if (isRunning) ShowRemaining(state, SecondsUntil(clock.SpectatorDeadlineUtc, game));
}

}  // namespace match
