#pragma once
// What those see who only watch: whom, how to leave, who is ready and who has lost the connection; a caster both plans.

#include <array>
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

  void Update(const GameManager& game);
  void SetReady(bool blue, bool red);
  void ShowCasterTurnPanels(bool visible, Actions blue, Actions red);

  void Enabled() override;

 private:
  struct Side {
    bool isReady = false;
    std::int64_t awayUntilUtc = 0;  // 0 while the player is there
  };
  void LineUp();
  Side* SideOf(std::string_view playerId);
  std::string Sentence(const GameManager& game) const;

  std::array<Side, 2> _sides;  // blue, red
  InLanguage<std::string> _shown;
  Ref<TurnIndicator> _casterBluePanel, _casterRedPanel;  // made on first use
};

}  // namespace match
