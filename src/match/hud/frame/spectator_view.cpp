#include "match/hud/frame/spectator_view.h"

#include "match/hud/plan/energy_display.h"
#include "match/hud/plan/turn_indicator.h"
#include "match/orchestration/game_manager.h"

namespace match {

void SpectatorView::UpdateSpectatorEnergy(const GameManager& game) {
  constexpr float bottom = 16, gap = 10;
  const TurnIndicator* indicator = Hud()->turnIndicator.Get();
  if (!indicator) return;
  float x = indicator->transform().AnchoredPosition().x;
  float y = engine::IsActive(_casterBluePanel) ? indicator->TurnIndicatorTop() + gap : bottom;
  auto show = [&](const Ref<SpectatorEnergy>& badge, float at, const core::Player* player) {
    engine::SetActive(badge, !game.IsReplay);  // its bar lies there
    engine::SetPosition(badge, {at, y});
    if (badge && !game.IsResolving) engine::SetText(badge->value, EnergyText(player));
  };
  show(blueEnergy, x, game.GetLocalPlayer());
  show(redEnergy, -x, FirstOpponent(game));
}

void SpectatorView::SetCasterReady(bool blue, bool red) {
  if (blueEnergy) engine::SetActive(blueEnergy->ready, blue);
  if (redEnergy) engine::SetActive(redEnergy->ready, red);
}

void SpectatorView::ShowCasterTurnPanels(bool visible, Actions blue, Actions red) {
  const TurnIndicator* indicator = Hud()->turnIndicator.Get();
  const GameManager* game = GameManager::Instance();
  bool isShown = visible && indicator && game && game->CurrentState();
  if (isShown && !_casterBluePanel) {
    _casterBluePanel = indicator->CloneTurnIndicator(false);
    _casterRedPanel = indicator->CloneTurnIndicator(true);
  }
  engine::SetActive(_casterBluePanel, isShown);
  engine::SetActive(_casterRedPanel, isShown);
  if (!isShown) return;
  _casterBluePanel->FillTurnIndicatorRows(blue, *game->CurrentState(), false);
  _casterRedPanel->FillTurnIndicatorRows(red, *game->CurrentState(), false);
}

}  // namespace match
