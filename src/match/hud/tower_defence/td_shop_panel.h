#pragma once
// Where a player of tower-defence versus buys enemies for the others. Each purchase is a planned action, and the shop
// counts nothing but those.
//
//   if (auto* shop = world().Find<TDShopPanel>(engine::Inactive::Include)) shop->Toggle();

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "match/common.h"

namespace core {
struct TDSendableEnemy;
}

namespace match {

class TDShopPanel : public Component {
 public:
  static constexpr bool needsRectangle = true;
  Ref<engine::Text> incomeText, pendingCostText;
  Ref<engine::Button> closeButton;
  FIELDS(TDShopPanel, incomeText, pendingCostText, closeButton)

  void Show();
  void Hide();
  void Toggle() { IsOpen() ? Hide() : Show(); }
  bool IsOpen() const { return object().IsActiveSelf(); }

  void AddOne(Name enemyId);
  void RemoveOne(Name enemyId);
  void RefreshUI();
  int GetAvailableOrbs() const;  // may be negative
  static int GetCurrentSendCount();

  void Enabled() override;

 private:
  std::vector<const core::TDSendableEnemy*> Bought() const;
  int CountOf(Name enemyId) const;
  int Sum(int core::TDSendableEnemy::* value) const;
  bool IsAtSendLimit() const;

  std::vector<Name> _underWay;  // the server has not answered yet
};

}  // namespace match
