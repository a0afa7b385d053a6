#pragma once
// The player's gold and diamonds. They stand apart from the player card, which is gone on the pages that spend them.

#include "menu/common.h"

namespace menu {

class CurrencyDisplay : public Component {
 public:
  static constexpr std::string_view Loading = "…";

  Ref<Text> goldText, diamondText;
  Ref<Object> balances, offlineNote;
  Ref<Object> connectionNotice;  // while the server can't be reached
  FIELDS(CurrencyDisplay, goldText, diamondText, (balances, MayMiss), (offlineNote, MayMiss),
         (connectionNotice, MayMiss))

  int Gold() const { return _gold; }
  int Diamonds() const { return _diamonds; }
  Object* GoldAnchor() const { return Part(goldText).Get(); }  // where rewards fly to
  Object* DiamondAnchor() const { return Part(diamondText).Get(); }

  void Enabled() override;
  void Frame() override;

 private:
  void FollowServer();
  void Show(int gold, int diamonds);

  int _gold = 0, _diamonds = 0;
  bool _hasShown = false;
};

}  // namespace menu
