#pragma once
// Fits the top of a match's screen to a phone: the players' bar fills the room left of the buttons, and what hangs
// below it follows. The end of the turn keeps clear of the opponent's column. It moves and scales, and hides nothing.

#include "match/common.h"
#include "ui/phone/root_space.h"

namespace match {

class GameHUD;
class TurnInfoBar;

class MobileHudLayout : public Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr int stepOrder = 30;  // behind the bar, which tells how far it makes way

  float topScale = 1.2f;  // at most, of the bar's authored scale
  float gap = 16;
  float puzzlePanelScale = 0.9f;
  FIELDS(MobileHudLayout, topScale, gap, puzzlePanelScale)

  static void Install(GameHUD& hud);  // on phones

  void Late() override;

 private:
  struct Authored {
    Ref<Object> object;
    Vec2 position;
  };
  Authored FindAuthored(std::string_view path) const;
  void Setup();
  void LayoutTop();
  void GrowInfo(float room);
  float OffsetOfInfo(float right) const;
  void PlaceBanner(const Authored& banner, float offset) const;
  void LayoutChip();
  void LayoutPuzzlePanel();
  void LayoutEndTurn();
  void BeginColumnsBelowBar();
  void EndColumnAboveSendButton();
  std::optional<float> ButtonsLeft() const;
  float BarsLeft() const;
  std::optional<float> BarsBottom() const;
  ui::RootSpace space() const { return ui::RootSpace(object()); }

  Authored _info, _endTurn, _chip;
  std::vector<Authored> _followers, _banners;
  Ref<Object> _blueBar, _redBar, _column, _redColumn, _puzzlePanel;
  float _infoBaseScale = 1;
  bool _ready = false;
};

}  // namespace match
