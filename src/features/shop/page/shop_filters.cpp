/*
 * Keeps the player's two filter choices and draws them through either of two sets of controls.
 * Wire binds the page's own toggles and, where a switch template loads, builds header switches
 * that flip the same fields and replace those toggles. A click changes _chosen and raises changed;
 * the controls look the same until Show is called again. For gives the filter as it applies to a
 * category, which can differ from what was chosen.
 */
#include "features/shop/page/shop_filters.h"

#include "features/owned/holdings.h"
#include "features/shop/shop_offer_screen.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void ShopFilters::Wire(Object* scrollView, ShopPageLayout& layout) {
  FlipWith(showOwnedButton, &ShopFilter::showOwned);
  FlipWith(showAllSkinsButton, &ShopFilter::showAllSkins);
  if (scrollView && scrollView->Parent()) BuildHeaderSwitches(*scrollView, layout);
}

// The member pointer says which field to flip, so old toggles and new switches can share one
// choice.
void ShopFilters::FlipWith(Ref<Button> button, bool ShopFilter::*filter) {
  WhenClicked(button, *this, [this, filter] {
    _chosen.*filter = !(_chosen.*filter);
    changed.Raise();
  });
}

void ShopFilters::BuildHeaderSwitches(Object& scrollView, ShopPageLayout& layout) {
  Ref<ShopOfferScreenSO> screen = ShopOfferScreenSO::Load();
  if (!screen || !screen->ownedSwitchPrefab) return;
  auto build = [&](std::string_view name, bool ShopFilter::*filter) {
    Object& made = SpawnNeeded(screen->ownedSwitchPrefab, scrollView.Parent());
    ShopOwnedSwitchView& view = made.GetOrAdd<ShopOwnedSwitchView>();
    bool isFirst = filter == &ShopFilter::showOwned;
    made.Rename(name);
    // The second switch is moved left by its own width plus 24: at 200 wide it stands 224 further
    // in than the first.
    ShopPageLayout::PlaceInHeader(made, scrollView, isFirst ? 0 : made.transform().Size().x + 24);
    // Comes after PlaceInHeader, because on a phone it moves the switch to the column and replaces
    // the anchors just set.
    layout.DockInColumn(view, isFirst);
    FlipWith(view.button, filter);
    return &view;
  };
  _ownedSwitch = build("OwnedSwitch", &ShopFilter::showOwned);
  _allSkinsSwitch = build("AllSkinsSwitch", &ShopFilter::showAllSkins);
  SetActive(showOwnedButton, false);
  SetActive(showAllSkinsButton, false);
}

ShopFilter ShopFilters::For(ShopCategory category) const {
  // The sale category masks showOwned without clearing it, so the choice returns with the next
  // category.
  return {_chosen.showOwned && category != ShopCategory::Reduction, _chosen.showAllSkins};
}

void ShopFilters::Show(ShopCategory category, int ownedCount) {
  bool listsSkins = category == ShopCategory::ChampionSkins;
  if (_ownedSwitch) ShowOwnedSwitch(category, ownedCount);
  if (_allSkinsSwitch) {
    SetActive(_allSkinsSwitch, listsSkins);
    SetText(_allSkinsSwitch->label, Loc::TOr("shop.switch.all_skins", "Champions non possédés"));
    SetText(_allSkinsSwitch->count, Loc::TOr("shop.switch.all_skins_hint", "Leurs skins aussi"));
    _allSkinsSwitch->SetOn(_chosen.showAllSkins);
  }
  SetInteractable(showOwnedButton, category != ShopCategory::Reduction);
  SetActive(showOwnedCheckmark, For(category).showOwned);
  SetActive(showAllSkinsCheckmark, _chosen.showAllSkins);
  SetActive(showAllSkinsRoot, !_allSkinsSwitch && listsSkins);
}

void ShopFilters::ShowOwnedSwitch(ShopCategory category, int ownedCount) {
  SetActive(_ownedSwitch, category != ShopCategory::Reduction);
  _ownedSwitch->SetOn(For(category).showOwned);
  bool isBox = _ownedSwitch->IsCheckbox();
  SetText(_ownedSwitch->label, isBox ? Loc::TOr("shop.switch.show_owned", "Afficher ce que je possède")
                                     : Loc::TOr("shop.switch.owned", "Objets possédés"));
  SetActive(_ownedSwitch->count, !Holdings::IsOffline());
  SetText(_ownedSwitch->count, isBox ? Loc::TOr("shop.switch.owned_count_short", "({0})", ownedCount)
                                     : Loc::TOr("shop.switch.owned_count", "{0} dans ta collection", ownedCount));
}

}  // namespace features
