#pragma once
// Shows a caster what both players plan, on the board and in the HUD, with a toolbar to choose what is seen.

#include "features/common.h"
#include "features/tournaments/caster_plans.h"
#include "ui/widgets/lasting.h"

namespace match {
class GameManager;
}

namespace features {

struct CasterToolbarView : Component {
  Ref<Button> leftToggle, rightToggle, cleanToggle, delayButton;
  Ref<Text> delayLabel;
  FIELDS(CasterToolbarView, leftToggle, rightToggle, cleanToggle, delayButton, delayLabel)
};

class CasterOverlay : public ui::Lasting<CasterOverlay> {
 public:
  static constexpr std::string_view ObjectName = "CasterOverlay";
  static bool Active();

  void Created() override;
  void Frame() override;

 private:
  void ShowToolbar();
  void AddToggle(Ref<Button> button, bool& flag, bool isLitWhen);
  void RefreshDelayLabel(match::GameManager& game);
  void FollowTurn(match::GameManager& game);
  void FillHud(match::GameManager& game) const;
  void DrawOnBoard(match::GameManager& game) const;

  static constexpr int resolving = -2;
  CasterPlans _plans;
  Ref<CasterToolbarView> _view;
  bool _showLeft = true, _showRight = true, _clean = false, _dirty = false;
  int _shownTurn = -1, _shownCount = -1;
  std::optional<std::pair<bool, int>> _shownDelay;  // whether there is one, and the turns behind
};

}  // namespace features
