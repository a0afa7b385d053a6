/*
 * Shows one offer of the shop and passes clicks on to the shop panel, which does the buying. Init
 * has to come first: it stores the offer, writes the fixed texts and binds the buttons. Refresh
 * then decides from the count, the orbs and the send limit what can be clicked.
 */
#include "match/hud/tower_defence/td_shop_entry.h"

#include "base/text.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "match/hud/tower_defence/td_shop_panel.h"
#include "ui/tooltip/tooltip_manager.h"

namespace match {
namespace {

void Offer(Ref<engine::Button> button, Ref<engine::Group> group, bool isPossible) {
  SetInteractable(button, isPossible);
  SetAlpha(group, isPossible ? 1 : 0.25f);
  if (group) group->isInteractable = isPossible;
}

}  // namespace

// The champion is looked up by enemyId. Without one the catalogue's display name is used, and the
// description stays empty, which keeps PointerEnter from showing a tooltip.
void TDShopEntry::Init(const core::TDSendableEnemy& catalogEntry, TDShopPanel& parent) {
  _catalogEntry = catalogEntry;
  const content::PawnSO* champion = content::Get().pawns.GetPawnById(enemyId);
  SetText(nameText, champion ? champion->LocalizedName() : catalogEntry.DisplayName);
  SetText(costText, std::to_string(catalogEntry.SendCost));
  SetText(incomeText, base::Format("+{0}", catalogEntry.IncomeBonus));
  _description = champion ? champion->LocalizedDescription() : "";
  if (champion) SetSprite(visualGraphic, content::Load(champion->GetPortrait(EvolutionLevel::Bronze)));
  auto buy = [this, &parent] { parent.AddOne(enemyId); };
  WhenClicked(object().Get<engine::Button>(), *this, buy, "entry");
  WhenClicked(plusButton, *this, buy, "plus");
  WhenClicked(minusButton, *this, [this, &parent] { parent.RemoveOne(enemyId); }, "minus");
  Refresh(0, 0, false);
}

void TDShopEntry::Refresh(int count, int availableOrbs, bool atSendLimit) {
  bool canBuy = _catalogEntry && availableOrbs >= _catalogEntry->SendCost && !atSendLimit;
  // An entry that has been bought stays bright even when no more can be had; only one that is
  // neither bought nor affordable fades to half.
  float alpha = canBuy || count > 0 ? 1 : 0.5f;
  SetAlpha(infoContainerCG, alpha);
  SetAlpha(visualGraphic, alpha);
  SetText(numberText, std::to_string(count));
  SetActive(numberText, count > 0);
  SetInteractable(object().Get<engine::Button>(), canBuy);
  Offer(plusButton, plusButtonCG, canBuy);
  Offer(minusButton, minusButtonCG, count > 0);
}

void TDShopEntry::PointerEnter(engine::PointerEvent&) {
  ui::TooltipManager* tooltips = ui::TooltipManager::Instance();
  if (!tooltips || !nameText || _description.empty()) return;
  auto corners = transform().Corners();
  tooltips->ShowSpellTooltip(nameText->text, _description, base::Vec3((corners[1] + corners[2]) / 2), true);
  _showsTooltip = true;
}

void TDShopEntry::PointerExit(engine::PointerEvent&) { HideTooltip(); }
void TDShopEntry::Disabled() { HideTooltip(); }

void TDShopEntry::HideTooltip() {
  ui::TooltipManager* tooltips = ui::TooltipManager::Instance();
  // The flag is cleared even if the manager is gone. Without it, disabling an entry could hide a
  // tooltip that another element had opened.
  if (std::exchange(_showsTooltip, false) && tooltips) tooltips->Hide();
}

}  // namespace match
