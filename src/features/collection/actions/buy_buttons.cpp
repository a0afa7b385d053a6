/*
 * Keeps a copy of the shop's catalogue and sells the one item that is shown. SetCatalogue fills
 * the map that prices and the question of sale are answered from; Show picks the item; Buy asks
 * for confirmation where it can, and StartPurchase sends the order.
 */
#include "features/collection/actions/buy_buttons.h"

#include "content/device/art.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using ui::Sounds;

void CollectionBuyButtons::SetCatalogue(const std::vector<core::ShopItemInfo>& items) {
  // Replaces the whole catalogue, so pointers that PriceFor gave out before are no longer valid.
  _shopItems.clear();
  // Items without an id are left out, and of two with the same id the later one stays.
  for (const core::ShopItemInfo& item : items)
    if (!item.ItemId.empty()) _shopItems[item.ItemId] = item;
}

const core::ShopItemInfo* CollectionBuyButtons::PriceFor(base::Name itemId) const {
  auto found = _shopItems.find(itemId.String());
  return found == _shopItems.end() ? nullptr : &found->second;
}

bool CollectionBuyButtons::IsKnownNotForSale(base::Name itemId) const {
  const core::ShopItemInfo* item = PriceFor(itemId);
  // An empty map counts as a catalogue that has not come yet, so nothing is called unsaleable
  // then.
  return !_shopItems.empty() && (!item || CurrenciesOf(*item).empty());
}

void CollectionBuyButtons::Show(base::Name itemId, content::SpriteId icon) {
  _itemId = itemId;
  _icon = icon;
  gold.Show(PriceFor(itemId), Currency::Gold);
  diamonds.Show(PriceFor(itemId), Currency::Diamonds);
}

void CollectionBuyButtons::Buy(std::string_view currency) {
  if (!_itemId) return;
  Ref<Sprite> icon = content::Load(_icon);
  const core::ShopItemInfo* item = PriceFor(_itemId);
  // Without a popup, or without a known item to show in it, the purchase starts unconfirmed.
  if (!purchaseConfirmPopup || !item) return StartPurchase(_itemId, icon, currency);
  // Holds the item by value, so a later Show does not change what is bought; the currency is the
  // one chosen in the popup.
  auto confirmed = [this, icon, itemId = _itemId](const std::string& chosen) {
    purchaseConfirmPopup->Hide();
    StartPurchase(itemId, icon, chosen);
  };
  purchaseConfirmPopup->Show(item, icon, BalanceOf(Currency::Gold), BalanceOf(Currency::Diamonds), confirmed, currency);
}

// What is owned then follows from the inventory, which the connection asks for by itself.
void CollectionBuyButtons::StartPurchase(base::Name itemId, Ref<Sprite> icon, std::string_view currency) {
  if (!PurchaseOrder::CheckOnline()) return;
  ui::UiSfx::Replace(&Sounds::purchaseClick);
  _order.Send(itemId.Text(), currency, [this, icon](bool success) {
    ui::SoundManager::Sfx(success ? &Sounds::purchaseSuccess : &Sounds::purchaseFail);
    // A failure is only heard here, through the sound above.
    if (success && purchaseSuccessPopup) purchaseSuccessPopup->Show(icon);
  });
}

void CollectionBuyButtons::Abandon() {
  _order.Forget();
  if (purchaseConfirmPopup) purchaseConfirmPopup->Hide();
  if (purchaseSuccessPopup) purchaseSuccessPopup->Hide();
}

}  // namespace features
