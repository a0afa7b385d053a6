#pragma once
// What those see who only watch: the energy of both sides, and for a caster their plans and who is ready.

#include <span>

#include "core/model/action.h"
#include "engine/text/text.h"
#include "match/hud/game_hud.h"

namespace match {

struct SpectatorEnergy : Component {
  Ref<engine::Text> value, ready;
  FIELDS(SpectatorEnergy, value, ready)
};

class SpectatorView : public HudPanel {
 public:
  using Actions = std::span<const core::GameAction>;
  Ref<SpectatorEnergy> blueEnergy, redEnergy;
  FIELDS(SpectatorView, blueEnergy, redEnergy)

  void UpdateSpectatorEnergy(const GameManager& game);
  void SetCasterReady(bool blue, bool red);
  void ShowCasterTurnPanels(bool visible, Actions blue, Actions red);

 private:
  Ref<TurnIndicator> _casterBluePanel, _casterRedPanel;  // made on first use
};

}  // namespace match
