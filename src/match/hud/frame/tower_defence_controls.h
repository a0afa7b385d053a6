#pragma once
// What tower defence adds while it is played: the enemies' spells over their heads, a way to skip a turn's playback,
// and against others the button that sends enemies.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "match/hud/frame/hud_texts.h"
#include "match/hud/game_hud.h"

namespace match {

class TDShopPanel;

class TowerDefenceControls : public HudPanel {
 public:
  Ref<engine::Button> skipResolutionButton, buttonSendUnits;
  Ref<engine::Text> buttonSendUnitsText;
  FIELDS(TowerDefenceControls, skipResolutionButton, buttonSendUnits, buttonSendUnitsText)

  void Update(GameManager& game);
  void BeginResolution(const GameManager& game);
  void HideSkip() { engine::SetActive(skipResolutionButton, false); }
  void ShowShop();
  void HideShop();
  void ShowTDEnemySpellIcons();
  void RefreshTDEnemySpellIcons() { _tdEnemyIconsInitialized = false; }  // in the next frame

  void Enabled() override;

 private:
  void OnSkipResolution();
  void OnButtonSendUnitsClicked();
  void UpdateSendUnitsButton(GameManager& game);
  TDShopPanel* Shop() const;

  InLanguage<std::pair<int, int>> _sends;  // planned and allowed
  bool _tdEnemyIconsInitialized = false;
};

}  // namespace match
