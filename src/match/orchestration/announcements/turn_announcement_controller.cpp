/*
 * Shows a banner for each phase and lets playback ask whether it can still be read. Announce sets
 * the text and restarts Show, which advances _elapsed each frame while Place derives both
 * opacities from it. The static questions look at the banner that announced last.
 */
#include "match/orchestration/announcements/turn_announcement_controller.h"

#include <algorithm>

#include "engine/skeleton/skeleton_graphic.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

// Spectators and finished matches hear nothing.
void Sound(ui::SoundPicker sound) {
  const GameManager& game = GameManager::Instance();
  bool isOver = game.CurrentState() && game.CurrentState()->Phase == core::GamePhase::Finished;
  if (!isOver && !(game.IsLiveSpectator())) ui::SoundManager::Sfx(sound);
}

// Share of the way from one time to another: Between(0.5, 1, 0.75) is 0.5. An empty span becomes a
// step, which avoids dividing by zero.
float Between(float from, float to, float time) {
  return to > from ? std::clamp((time - from) / (to - from), 0.0f, 1.0f) : time > from;
}

}  // namespace

void TurnAnnouncementController::ShowPreparation() {
  Announce("turn.announce.preparation", preparationText);
  Sound(&ui::Sounds::turnStart);
}

void TurnAnnouncementController::ShowResolution() {
  Announce("turn.announce.resolution", resolutionText);
  Sound(&ui::Sounds::turnResolutionStart);
}

// Measured in real time, so slowed or halted game time cannot hold playback for good.
Sequence TurnAnnouncementController::WhileHolding() {
  double begun = engine::Time().realTime;
  co_await engine::Until([begun] { return !IsHolding() || engine::Time().realTime - begun > 4; });
}

// The real-time limit, 3.667 s with the defaults, stops a banner from counting as shown when its
// game time stands still.
bool TurnAnnouncementController::IsShowing() {
  const TurnAnnouncementController* banner = _instance.Get();
  return banner && banner->_showing.IsRunning() && banner->IsOn() &&
         engine::Time().realTime - banner->_startedAt < banner->totalDuration + 1;
}

bool TurnAnnouncementController::IsHolding() { return IsShowing() && _instance->_elapsed < _instance->fadeOutStart; }

void TurnAnnouncementController::Announce(std::string_view key, const std::string& french) {
  _instance = *this;
  _startedAt = engine::Time().realTime;
  // The lambda copies only the view of the key, so callers must pass text that lasts, as the two
  // literals do.
  ui::KeepTranslated(*this, [=, this] { engine::SetText(phaseText, ui::Loc::TOr(key, french)); });
  object().SetActive(true);
  // Under an inactive parent the banner stays inactive. Counting it as finished keeps IsHolding
  // false.
  _elapsed = object().IsActive() ? 0 : totalDuration;
  if (object().IsActive()) _showing.Restart(*this, Show());
}

Sequence TurnAnnouncementController::Show() {
  if (auto entry = engine::Play(object().InChildren<engine::SkeletonGraphic>(), rigAnimationName, false, 0))
    entry->timeScale = animTimeScale;
  // Place runs before the first wait, so no frame shows the opacities left from last time.
  // Disabled sets _elapsed to the end, which also ends this loop.
  for (Place(); _elapsed < totalDuration; Place()) _elapsed += co_await engine::NextFrame();
  engine::SetAlpha(backgroundCanvasGroup, 0);
  engine::SetAlpha(textCanvasGroup, 0);
  object().SetActive(false);
}

// The background stays to the end: its own animation closes it.
void TurnAnnouncementController::Place() {
  engine::SetAlpha(backgroundCanvasGroup, Between(0, fadeInStart, _elapsed));
  engine::SetAlpha(textCanvasGroup,
                   Between(fadeInStart, fadeInEnd, _elapsed) * (1 - Between(fadeOutStart, totalDuration, _elapsed)));
}

}  // namespace match
