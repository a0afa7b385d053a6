#pragma once
// Where a player of tower-defence versus buys enemies for the others. Each purchase is a planned action, and the shop
// counts nothing but those.
//
//   if (auto* shop = world().Find<TDShopPanel>(engine::Inactive::Include)) shop->Toggle();

#include "core/model/sendable_enemy.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "match/common.h"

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

  using Basket = std::vector<const core::TDSendableEnemy*>;
  void AddOne(Name enemyId);
  void RemoveOne(Name enemyId);
  void RefreshUI();
  int GetAvailableOrbs() const;  // may be negative
  static int GetCurrentSendCount();

  void Enabled() override;

 private:
  Basket UnderWay() const;  // the server has not answered yet
  Basket Bought() const;    // with those

  std::vector<Name> _underWay;
};

// One kind of enemy in the shop: its price, what it earns, and how many of it are bought.
class TDShopEntry : public Component {
 public:
  static constexpr bool needsRectangle = true;
  Name enemyId;
  Ref<engine::Group> infoContainerCG, plusButtonCG, minusButtonCG;
  Ref<engine::Picture> visualGraphic;
  Ref<engine::Text> nameText, costText, incomeText, numberText;
  Ref<engine::Button> plusButton, minusButton;
  FIELDS(TDShopEntry, enemyId, infoContainerCG, plusButtonCG, minusButtonCG, visualGraphic, nameText, costText,
         incomeText, numberText, plusButton, minusButton)

  void Init(const core::TDSendableEnemy& catalogEntry, TDShopPanel& parent);
  void Refresh(int count, int availableOrbs, bool atSendLimit);

 private:
  std::optional<core::TDSendableEnemy> _catalogEntry;
};

}  // namespace match
