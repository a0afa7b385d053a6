#pragma once
// Where a player of tower-defence versus buys enemies for the others. Each purchase is a planned action.
//
//   if (auto* shop = world().Find<TDShopPanel>(engine::Inactive::Include)) shop->Toggle();

#include "match/common.h"

namespace match {

class TDShopPanel : public Component {
 public:
  static constexpr bool needsRectangle = true;

  void Show();
  void Hide();
  void Toggle() { IsOpen() ? Hide() : Show(); }
  bool IsOpen() const { return object().IsActiveSelf(); }
};

}  // namespace match
