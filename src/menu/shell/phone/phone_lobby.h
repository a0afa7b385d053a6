#pragma once
// The lobby's controls, larger: its button in the corner with the toggle above it, the rail of modes at the left, and
// the players as large as both leave room for.

#include "menu/shell/phone/phone_bars.h"

namespace menu {

class LobbyModeRailView;

class PhoneLobby {
 public:
  PhoneLobby(const PhoneCanvas& canvas, PhoneBars& bars);

  void Place();

 private:
  void PlaceToggle();
  void EnlargeSettings();
  void FindRail();
  void FitRail();
  void FitSlots();

  const PhoneCanvas& _canvas;
  const PhoneBars& _bars;
  Ref<Object> _play, _toggle, _matchSettings, _slots, _heading;
  Ref<LobbyModeRailView> _rail;
  float _toggleGap = 0;
  Vec2 _railPlace;  // as authored
};

}  // namespace menu
