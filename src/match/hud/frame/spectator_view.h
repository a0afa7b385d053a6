#pragma once
// What those see who only watch: whom, how to leave, who is ready and who has lost the connection; a caster both plans.

#include <span>

#include "core/model/action.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "match/hud/frame/hud_texts.h"
#include "match/hud/game_hud.h"

namespace match {

class SpectatorView : public HudPanel {
 public:
  using Actions = std::span<const core::GameAction>;
  Ref<Object> watchingPlate;
  Ref<engine::Text> watchingText;
  Ref<engine::Button> stopWatchingButton;
  float heightOverToolbar = 84;  // that of the caster
  FIELDS(SpectatorView, watchingPlate, watchingText, stopWatchingButton, heightOverToolbar)

  void Update(GameManager& game);
  void SetCasterReady(bool blue, bool red) { _readyInCast = {blue, red}; }
  void ShowCasterTurnPanels(bool visible, Actions blue, Actions red);

  void Enabled() override;

 private:
  void LineUp();
  using Both = std::pair<bool, bool>;  // blue, red
  static Both WhoIsReady(GameManager& game);
  std::string Sentence(GameManager& game) const;

  std::optional<Both> _readyInCast;  // casters learn it with the plans
  InLanguage<std::string> _shown;
  Ref<TurnIndicator> _casterBluePanel, _casterRedPanel;  // made on first use
};

}  // namespace match
