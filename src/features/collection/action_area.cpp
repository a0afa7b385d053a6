/*
 * Works out one Case for the champion and skin looked at, then shows the buttons and texts that
 * belong to it. CollectionActions::Show asks Decide, switches the buttons, and lets ShowTexts and
 * ShowOffer fill in the rest. For the cases that sell, CollectionBuyButtons takes over: it shows
 * the prices from the server's catalogue, asks for confirmation and sends the order. Nothing here
 * marks an item as owned after a purchase, so Show has to be called again once the holdings have
 * changed.
 */
#include "features/collection/action_area.h"

#include "content/device/art.h"
#include "features/owned/holdings.h"
#include "features/parts.h"
#include "menu/shell/scene/menu_status.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/connection/outage.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using content::PawnSO, content::SkinSO, ui::Loc, ui::Sounds;
using enum CollectionActions::Case;

namespace {

const net::Ownership& Own() { return net::NetworkManager::Instance().ownership; }

// Not before the server has sent its catalogue.
bool IsKnownNotForSale(const SkinSO& skin) {
  const core::ShopItemInfo* item = Own().PriceFor(skin.skinId.Text());
  // Without a catalogue a missing price means nothing yet, so the answer is false and Decide
  // offers the skin. With one, an item that is missing or has no currency to pay in is not for
  // sale.
  return Own().HasCatalogue() && (!item || CurrenciesOf(*item).empty());
}

}  // namespace

// The order of the tests matters, as the first that fits wins. A wearable skin can be placed on a
// throne slot even when offline, because that is asked first. The champion comes before the skin:
// whoever lacks the champion is offered the champion, whichever skin is looked at.
CollectionActions::Case CollectionActions::Decide(const PawnSO& champion, const SkinSO& skin, bool isForThrone) const {
  if (isForThrone && Holdings::CanWear(champion, skin)) return Place;
  if (Holdings::IsOffline()) return Offline;
  if (!Holdings::Owns(champion)) return Holdings::IsInFreeRotation(champion) ? FreeChampion : LockedChampion;
  if (!Holdings::CanWear(champion, skin)) return IsKnownNotForSale(skin) ? NotForSale : BuySkin;
  // Compares addresses, not ids, so the skin passed in must be the very object that the holdings
  // point to.
  return &skin == Holdings::WornSkin(champion) ? Equipped : Equip;
}

void CollectionActions::Show(const PawnSO* champion, const SkinSO* skin, int throneSlot) {
  // Slot 0 is a valid throne slot, hence >= 0. A missing champion or skin gives None, and the
  // dereferences further down rely on that.
  _case = champion && skin ? Decide(*champion, *skin, throneSlot >= 0) : None;
  bool sells = _case == BuySkin || _case == FreeChampion || _case == LockedChampion;
  SetActive(selectedSkinButton, _case == Equipped);
  SetActive(selectSkinButton, _case == Equip);
  SetActive(placeButton, _case == Place);
  SetActive(freeRotationBanner, _case == FreeChampion);
  // Offline borrows the button of the locked champion; ShowTexts gives it other words.
  SetActive(lockedChampionButton, _case == LockedChampion || _case == Offline);
  SetActive(buyButtons, sells);
  // Each case fills at most one of these two labels, or neither, so both are emptied first;
  // otherwise the text of the case before would stay.
  SetOrHide(buySectionLabel, {});
  SetOrHide(actionHintText, {});
  if (_case != None) ShowTexts(*champion, throneSlot);
  if (sells) ShowOffer(*champion, *skin);
}

void CollectionActions::ShowOffer(const PawnSO& champion, const SkinSO& skin) {
  constexpr auto level = core::EvolutionLevel::Bronze;
  // Only BuySkin sells the skin. FreeChampion and LockedChampion sell the champion itself, with
  // its own portrait.
  if (_case == BuySkin) buyButtons->Show(skin.skinId, skin.GetPortrait(level));
  else buyButtons->Show(champion.pawnId, champion.GetPortrait(level));
}

void CollectionActions::ShowTexts(const PawnSO& champion, int throneSlot) {
  // The key depends on whether the champion is feminine, and its name fills {0}.
  auto gendered = [&](std::string_view key, std::string_view french) {
    return Loc::TOr(ui::LocFormat::Gendered(key, champion.IsFeminine()), french, champion.LocalizedName());
  };
  switch (_case) {
    case Equipped:
      return SetOrHide(actionHintText, Loc::TOr("collection.equipped_hint", "C'est ce skin que tu portes en partie."));
    case Equip:
      return SetOrHide(actionHintText, Loc::TOr("collection.equip_hint", "Remplace {0} en partie.",
                                                champion.GetLocalizedSkinName(Holdings::WornSkin(champion))));
    case Place:
      // Slots count from 0 but are shown from 1: slot 2 reads "SOCLE 3".
      SetText(placeButtonLabel, Loc::TOr("collection.place", "PLACER SUR LE SOCLE {0}", throneSlot + 1));
      return SetOrHide(actionHintText, gendered("collection.place_hint", "Il sera exposé dans ta salle du trône."));
    case NotForSale:
      return SetOrHide(actionHintText,
                       Loc::TOr("collection.skin_not_for_sale", "Ce skin n'est pas en vente pour le moment."));
    case BuySkin: return SetOrHide(buySectionLabel, Loc::TOr("collection.unlock_skin", "DÉBLOQUER CE SKIN"));
    case FreeChampion:
      SetText(freeRotationTitle, gendered("collection.free_title", "GRATUIT CETTE SEMAINE"));
      SetText(freeRotationText,
              gendered("collection.free_text",
                       "Tu peux jouer {0} cette semaine. Débloque-le pour le garder et porter ses skins."));
      return SetOrHide(buySectionLabel, gendered("collection.keep_forever", "LE GARDER POUR TOUJOURS"));
    case LockedChampion:
      SetText(lockedChampionTitle, gendered("collection.locked_title", "{0} n'est pas encore à toi"));
      return SetText(lockedChampionText,
                     gendered("collection.locked_text", "Débloque-le pour le choisir au draft et porter ses skins."));
    case Offline:
      SetText(lockedChampionTitle, Loc::TOr("menu.offline.title", "Hors ligne"));
      return SetText(lockedChampionText,
                     Loc::TOr("collection.offline", "Connecte-toi au serveur pour voir ce qui est à toi."));
    case None: return;
  }
}

// --- buy buttons ---

void CollectionBuyButtons::Show(base::Name itemId, content::SpriteId icon) {
  _itemId = itemId;
  _icon = icon;
  gold.Show(Own().PriceFor(itemId.Text()), Currency::Gold);
  diamonds.Show(Own().PriceFor(itemId.Text()), Currency::Diamonds);
}

void CollectionBuyButtons::Buy(std::string_view currency) {
  // There is nothing to buy until Show has named an item.
  if (!_itemId) return;
  Ref<Sprite> icon = content::Load(_icon);
  // The callback keeps its own copies of the item and the icon, so a later Show for another item
  // does not change what is bought by confirming this one.
  PurchaseConfirmPopup::AskFirst(purchaseConfirmPopup, _itemId.Text(), icon, currency,
                                 [this, icon, itemId = _itemId](auto& chosen) { StartPurchase(itemId, icon, chosen); });
}

// What is owned then follows from the inventory, which the connection asks for by itself.
void CollectionBuyButtons::StartPurchase(base::Name itemId, Ref<Sprite> icon, std::string_view currency) {
  // Asked first, so that without a connection neither the click sound nor the order goes out.
  if (!ui::CheckOnline()) return;
  ui::UiSfx::Replace(&Sounds::purchaseClick);
  _order.Send(itemId.Text(), currency, [this, icon](bool success) {
    ui::SoundManager::Sfx(success ? &Sounds::purchaseSuccess : &Sounds::purchaseFail);
    // A failure is told by the order. A success during a draft is told by PurchaseOrder instead of
    // the page's popup, which is used at other times if there is one.
    if (!success) _order.TellFailure();
    else if (menu::MenuStatus::IsDrafting()) PurchaseOrder::TellSuccess();
    else if (purchaseSuccessPopup) purchaseSuccessPopup->Show(icon);
  });
}

void CollectionBuyButtons::Abandon() {
  // The answer to an order could still open the success popup, so the order is forgotten as well
  // as the popups hidden.
  _order.Forget();
  if (purchaseConfirmPopup) purchaseConfirmPopup->Hide();
  if (purchaseSuccessPopup) purchaseSuccessPopup->Hide();
}

}  // namespace features
