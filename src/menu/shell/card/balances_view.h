#pragma once
// The player's gold and diamonds. They stand apart from the card, which is gone on the very pages that spend them.

#include "menu/common.h"

namespace menu {

class BalancesView : public Component {
 public:
  Ref<Text> goldText, diamondText;
  FIELDS(BalancesView, goldText, diamondText)

  void Started() override;

 private:
  void Show(int gold, int diamonds);
  int _gold = 0, _diamonds = 0;
};

}  // namespace menu
