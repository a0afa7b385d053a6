#pragma once
// The row of large buttons along the bottom of the menu.

#include "menu/common.h"

namespace menu {

class BottomBarController : public Component {
 public:
  Ref<Button> buttonChateau, buttonShop, buttonQuests, buttonCollection, buttonLeaderboard, buttonTournaments;
  FIELDS(BottomBarController, buttonChateau, buttonShop, buttonQuests, buttonCollection, buttonLeaderboard,
         buttonTournaments)

  void SetVisible(bool visible);
  static void SetOpen(Ref<Button> button, bool open);

  void Started() override;
  void Frame() override;

 private:
  bool _hiddenForCollection = false;
  double _nextOpenPoll = 0;
};

}  // namespace menu
