/*
 * Ties a button to the speed at which turns are played: a click cycles the speed and writes the
 * label again. InitSpeedButton can be called each frame and finishes once the match turns out to
 * be of a kind that has the button. The opponent's speed arrives as a network event, which updates
 * a text in the turn bar and then the speed of the match.
 */
#include "match/hud/frame/speed_button.h"

#include "base/text.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/hud/widgets/hud_icon_button.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/turns/resolution_speed.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"

namespace match {

void SpeedButton::Enabled() {
  if (button) WhileEnabled(button->clicked, &SpeedButton::OnCycleSpeed);
  WhileEnabled(net::NetworkManager::Instance().match.OnOpponentSpeed, &SpeedButton::OnOpponentSpeed);
  UpdateSpeedButtonText();
}

void SpeedButton::Bind(const TurnInfoBar& bar) {
  if (bar.ActiveRed) _opponentSpeedText = bar.ActiveRed->opponentSpeed;
  // Written at once, since the opponent may have chosen a speed before the bar was bound.
  UpdateOpponentSpeedText();
}

// Whether it shows in puzzles is for their own panels to say; a recorded match has one in its bar.
void SpeedButton::InitSpeedButton(GameManager& game) {
  if (_speedButtonReady) return;
  bool isOffered = game.IsTowerDefenseMode() || game.IsOnlineDuel() || (game.IsLiveSpectator() && !game.IsReplay);
  bool isPuzzle = game.IsPuzzleMode() || game.IsPuzzleEditMode();
  if (!isPuzzle) object().SetActive(isOffered);
  // Stays false while neither applies, so the next call tries again.
  _speedButtonReady = isOffered || isPuzzle;
  if (!_speedButtonReady) return;
  UpdateSpeedButtonText();
  game.speed().AnnounceResolutionSpeed();
  UpdateOpponentSpeedText();
}

void SpeedButton::OnCycleSpeed() {
  GameManager::Instance().speed().CyclePuzzleSpeed();
  UpdateSpeedButtonText();
}

void SpeedButton::UpdateSpeedButtonText() {
  GameManager& game = GameManager::Instance();
  // Watchers have a speed of their own, apart from the one that players cycle.
  float speed = game.IsLiveSpectator() ? game.speed().SpectatorResolutionSpeed() : game.speed().PuzzleSpeedMultiplier();
  engine::SetText(speedButtonText, base::Format("x{0:0}", speed));
  DimSpeedButton(button, speed);
}

void SpeedButton::DimSpeedButton(engine::Part button, float speed) {
  // Dimmed at 1 or below, lit from 2 on.
  if (auto* look = button ? button->Get<HudIconButton>() : nullptr) look->SetDimmed(speed <= 1);
}

void SpeedButton::OnOpponentSpeed(int) {
  UpdateOpponentSpeedText();
  GameManager::Instance().speed().ApplyLiveOnlineResolutionSpeed();
}

void SpeedButton::UpdateOpponentSpeedText() {
  const GameManager& game = GameManager::Instance();
  int speed = net::NetworkManager::Instance().match.OpponentResolutionSpeed();
  // Only a speed above 1 is worth telling, and only in a duel that is not against a bot on demand.
  engine::SetActive(_opponentSpeedText, game.IsOnlineDuel() && !game.IsOnDemandBotDuel() && speed > 1);
  engine::SetText(_opponentSpeedText, base::Format("x{0}", speed));
}

}  // namespace match
