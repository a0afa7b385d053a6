/*
 * An entry gets its offer through Init and its changing numbers through Refresh, and it reports
 * clicks to the panel instead of keeping a count itself.
 */
#pragma once
// One kind of enemy in the shop: its price, what it earns, and how many of it are bought.

#include "core/model/sendable_enemy.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "match/common.h"

namespace match {

class TDShopPanel;

class TDShopEntry : public Component, public engine::HoverHandler {
 public:
  static constexpr bool needsRectangle = true;
  // The panel finds the offer by this id; an entry whose id is not in the catalogue is not
  // initialised.
  Name enemyId;
  Ref<engine::Group> infoContainerCG, plusButtonCG, minusButtonCG;
  Ref<engine::Picture> visualGraphic;
  Ref<engine::Text> nameText, costText, incomeText, numberText;
  Ref<engine::Button> plusButton, minusButton;
  FIELDS(TDShopEntry, enemyId, infoContainerCG, plusButtonCG, minusButtonCG, visualGraphic, nameText, costText,
         incomeText, numberText, plusButton, minusButton)

  void Init(const core::TDSendableEnemy& catalogEntry, TDShopPanel& parent);
  void Refresh(int count, int availableOrbs, bool atSendLimit);

  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent& event) override;
  void Disabled() override;

 private:
  void HideTooltip();

  // Empty until Init, and nothing can be bought while it is. It is a copy, so it doesn't depend on
  // the catalogue staying in place.
  std::optional<core::TDSendableEnemy> _catalogEntry;
  std::string _description;
  bool _showsTooltip = false;
};

}  // namespace match
