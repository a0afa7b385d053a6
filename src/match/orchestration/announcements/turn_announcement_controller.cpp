#include "match/orchestration/announcements/turn_announcement_controller.h"

#include <algorithm>

#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

// Spectators and finished matches hear nothing.
void Play(ui::SoundPicker sound) {
  const GameManager* game = GameManager::Instance();
  bool isOver = game && game->CurrentState() && game->CurrentState()->Phase == core::GamePhase::Finished;
  if (game && !game->IsLiveSpectator() && !isOver) ui::SoundManager::Sfx(sound);
}

float Between(float from, float to, float time) { return to > from ? std::clamp((time - from) / (to - from), 0.0f, 1.0f) : 0; }

}  // namespace

void TurnAnnouncementController::ShowPreparation() {
  Announce(ui::Loc::TOr("turn.announce.preparation", "PHASE DE PRÉPARATION"));
  Play(&ui::Sounds::turnStart);
}

void TurnAnnouncementController::ShowResolution() {
  Announce(ui::Loc::TOr("turn.announce.resolution", "PHASE DE RÉSOLUTION"));
  Play(&ui::Sounds::turnResolutionStart);
}

Sequence TurnAnnouncementController::WhileHolding() {
  double begun = engine::Time().realTime;
  co_await engine::Until([begun] { return !IsHolding() || engine::Time().realTime - begun > 4; });
}

bool TurnAnnouncementController::IsHolding() {
  const TurnAnnouncementController* banner = _instance.Get();
  return banner && banner->_showing.IsRunning() && banner->IsOn() && banner->_elapsed < banner->fadeOutStart &&
         engine::Time().realTime - banner->_startedAt < banner->totalDuration + 1;
}

void TurnAnnouncementController::Announce(std::string text) {
  _instance = *this;
  _startedAt = engine::Time().realTime;
  object().SetActive(true);
  _elapsed = object().IsActive() ? 0 : totalDuration;
  if (object().IsActive()) _showing.Restart(*this, Show(std::move(text)));
}

Sequence TurnAnnouncementController::Show(std::string text) {
  engine::SetText(phaseText, text);
  for (Place(); _elapsed < totalDuration; Place()) _elapsed += co_await engine::NextFrame();
  object().SetActive(false);
}

void TurnAnnouncementController::Place() {
  engine::SetAlpha(backgroundCanvasGroup, Between(0, fadeInStart, _elapsed) * (1 - Between(fadeOutStart, totalDuration, _elapsed)));
  engine::SetAlpha(textCanvasGroup, Between(fadeInStart, fadeInEnd, _elapsed) * (1 - Between(fadeOutStart, totalDuration, _elapsed)));
}

}  // namespace match
