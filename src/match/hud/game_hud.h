#pragma once
// The controls over the board. This front refreshes the panels in a fixed order and hands the moments of a turn on to
// them; each panel is a component with a template of its own, placed by assets/hud/hud.xml.
//
//   if (GameHUD* hud = GameHUD::Live()) PointAt(hud->SubmitTurnRect());

#include "match/common.h"
#include "match/hud/hud_focus.h"

namespace match {

class ActionArrowRenderer;
class BoardRenderer;
class GameManager;
class PlayerInputController;

class GameHUD : public Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr int stepOrder = 20;  // behind the input of the same frame
  static GameHUD* Live() { return _live.Get(); }

  // Looked for where the scene does not set them.
  Ref<PlayerInputController> inputController;
  Ref<ActionArrowRenderer> arrowRenderer;
  Ref<BoardRenderer> boardRenderer;
  static std::span<const base::Field> DescribedFields();

  HudFocus focus;

  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  static inline Ref<GameHUD> _live;
};

// What the panels have in common. Any of them may be missing.
class HudPanel : public Component {
 public:
  static constexpr bool needsRectangle = true;

 protected:
  GameHUD* Hud() const;  // the one that it lies in; none where it is shown alone
};

}  // namespace match
