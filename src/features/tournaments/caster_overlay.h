#pragma once
// Shows a caster what both players plan, on the board and in the HUD, with a toolbar to choose what is seen.

#include "features/common.h"
#include "net/wire/tournament_records.h"
#include "ui/widgets/lasting.h"

namespace match {
class GameManager;
}

namespace features {

// What both players of a cast game have planned, and when: a caster who lags behind sees it come at the same pace.
class CasterPlans {
 public:
  void Add(const net::CasterActionsInfo& info, double now);  // one of another game makes it forget the rest
  void DropBefore(int turn);

  // Makes visible those of the turn that had come by then, and gives how many they are.
  int Reveal(int turn, double until);
  void Conceal();
  const std::map<std::string, net::CasterActionsInfo>& Visible() const { return _visible; }  // each player's latest

 private:
  struct TimedPlan {
    double At;
    net::CasterActionsInfo Info;
  };
  std::string _plansGameId;
  std::map<int, std::vector<TimedPlan>> _plansByTurn;
  std::map<std::string, net::CasterActionsInfo> _visible;
  std::pair<int, int> _revealed{-1, -1};  // the turn, and how many
};

struct CasterToolbarView : Component {
  Ref<Button> leftToggle, rightToggle, cleanToggle, delayButton;
  Ref<Text> delayLabel;
  base::Rect boardRoom;  // that it leaves on small screens, in parts of them
  FIELDS(CasterToolbarView, leftToggle, rightToggle, cleanToggle, delayButton, delayLabel, boardRoom)
};

class CasterOverlay : public ui::Lasting<CasterOverlay> {
 public:
  static constexpr std::string_view ObjectName = "CasterOverlay";
  static bool Active();

  void Created() override;
  void Frame() override;

 private:
  void ShowToolbar();
  void MakeToolbar();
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
