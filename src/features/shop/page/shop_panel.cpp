/*
 * Runs the shop's page: it keeps the active category, asks ShopListing for the entries and spawns
 * a card for each. Created wires buttons, tabs and filters; Enabled starts a visit by clearing the
 * last one's choices, subscribing to events, asking the server and drawing what is known so far.
 * Tab clicks, filter flips and language changes lead to Refresh, which does the tabs before the
 * list because that step may change _activeCategory. _listed holds what the cards were built from,
 * so an answer that changes nothing can leave them alone.
 */
#include "features/shop/page/shop_panel.h"

#include "engine/ui/scroll_view.h"
#include "features/collection/champion_collection_panel.h"
#include "features/owned/holdings.h"
#include "features/parts.h"
#include "features/shop/page/shop_page_views.h"
#include "features/shop/purchase/shop_purchase_popup.h"
#include "features/wardrobe/open_wardrobe.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/scene/game_scene.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {
namespace {

using menu::MenuNavigator;

engine::ScrollView* ScrollViewOf(Part content) {
  return content ? content->InParents<engine::ScrollView>(engine::Inactive::Include) : nullptr;
}

PurchaseRequest BuildPurchaseRequest(const ShopEntry& entry) {
  return PurchaseRequestFor(entry.kind, entry.itemId, entry.price ? &*entry.price : nullptr, entry.champion);
}

// The other fields of an entry come from the catalogues, so these three tell whether a card is out
// of date.
bool LooksSame(const ShopEntry& one, const ShopEntry& other) {
  return one.itemId == other.itemId && one.owned == other.owned && base::Same(one.price, other.price);
}

}  // namespace

void ShopPanel::Show() {
  if (MenuNavigator* navigator = MenuNavigator::Instance()) navigator->OpenPage(PageName);
  else object().SetActive(true);
}

void ShopPanel::Hide() {
  if (MenuNavigator* navigator = MenuNavigator::Instance()) navigator->GoBack();
  else object().SetActive(false);
}

void ShopPanel::Created() {
  WhenClicked(closeButton, *this, &ShopPanel::Hide);
  WhenClicked(dimBackground, *this, &ShopPanel::Hide);
  for (Ref<ShopCategoryTab> tab : tabs)
    if (tab->TabImage()) WireTab(*tab);
  if (!filters) return;
  _layout.ApplyMobileColumn({filters->showOwnedButton, filters->showAllSkinsButton});
  filters->Wire(Part(ScrollViewOf(listContent)).Get(), _layout);
  WhileAlive(filters->changed, &ShopPanel::Refresh);
}

// The tabs' authored colours serve as the palette: the Reduction tab gives the selected colour and
// the others the unselected one, the last one wired winning. Tabs with a ShopCategoryTabSkin don't
// use it.
void ShopPanel::WireTab(ShopCategoryTab& tab) {
  (tab.category == ShopCategory::Reduction ? _selectedTabColor : _unselectedTabColor) = tab.TabImage()->color;
  WhenClicked(tab.object().GetOrAdd<Button>(), *this, [this, category = tab.category] {
    // Compared before SetCategory overwrites it. A click on the open tab makes no sound but still
    // redraws and scrolls back.
    if (category != _activeCategory) ui::UiSfx::Replace(&ui::Sounds::uiTab);
    _userPickedCategory = true;
    SetCategory(category);
  });
}

void ShopPanel::Enabled() {
  _layout.FitMobileSafeArea();
  WhileEnabled(engine::ScreenChanged(), [this] { _layout.FitMobileSafeArea(); });
  _userPickedCategory = false;
  if (filters) filters->Reset();
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &ShopPanel::Refresh);
  net::NetworkManager& network = net::NetworkManager::Instance();
  WhileEnabled(network.ownership.OnShopReceived, [this](const auto&, const auto&) { OnShopReceived(); });
  WhileEnabled(network.ownership.OnOwnershipChanged, &ShopPanel::OnOwnershipChanged);
  // Asked after subscribing, so that an answer can't arrive unheard.
  ui::AskServer(*this, [&network] { network.ownership.RefreshOwnership(); });
  SetCategory(PickDefaultCategory());
}

void ShopPanel::Late() {
  _layout.FitMobileColumnHeight();
  if (listContent) ShopPageLayout::FitGrid(*listContent);  // the window may change its size at any time
}

ShopCategory ShopPanel::PickDefaultCategory() const {
  // The sale category is the default only while it has something to show; otherwise the page opens
  // on the champions.
  bool isEmpty = defaultCategory == ShopCategory::Reduction && !ShopListing::HasDiscounts(Filter());
  return isEmpty ? ShopCategory::Champions : defaultCategory;
}

// The change of ownership that always follows redraws the page.
void ShopPanel::OnShopReceived() {
  // New prices may bring the first discount or end the last, so the default is worked out again
  // until the player picks a tab.
  if (!_userPickedCategory) _activeCategory = PickDefaultCategory();
}

// Each visit brings two answers, and a card that is made anew misses the click that is under way.
void ShopPanel::OnOwnershipChanged() {
  RefreshOptionVisuals();
  std::vector<ShopEntry> entries = Entries();
  // An empty list is always rebuilt, because the reason it shows may have gone from loading to
  // nothing for sale.
  if (entries.empty() || !std::ranges::equal(entries, _listed, &LooksSame)) RefreshList();
}

void ShopPanel::SetCategory(ShopCategory category) {
  _activeCategory = category;
  Refresh();
  // Refresh puts the old scroll position back, so going to the start of the list has to follow it.
  if (engine::ScrollView* list = ScrollViewOf(listContent)) list->SetPosition({0, 1});
}

void ShopPanel::Refresh() {
  RefreshOptionVisuals();
  RefreshList();
}

void ShopPanel::RefreshOptionVisuals() {
  bool hasDiscounts = ShopListing::HasDiscounts(Filter());
  bool isKnown = net::NetworkManager::Instance().ownership.HasCatalogue();
  // Before the catalogue is there, having no discounts proves nothing, so the page stays on
  // Reduction. This comes ahead of the loop, which marks the tabs by _activeCategory.
  if (!hasDiscounts && isKnown && _activeCategory == ShopCategory::Reduction) _activeCategory = ShopCategory::Champions;
  for (Ref<ShopCategoryTab> tab : tabs) {
    bool isSelected = tab->category == _activeCategory;
    if (auto* skin = tab->object().Get<ShopCategoryTabSkin>()) skin->SetSelected(isSelected);
    else SetColor(tab->TabImage(), isSelected ? _selectedTabColor : _unselectedTabColor);
    if (tab->category == ShopCategory::Reduction) SetActive(tab, hasDiscounts);
    SetActive(tab->header, isSelected);
  }
  if (filters) filters->Show(_activeCategory, ShopListing::CountOwned(_activeCategory, Filter()));
}

std::vector<ShopEntry> ShopPanel::Entries() const {
  std::vector<ShopEntry> entries = ShopListing::BuildEntries(_activeCategory, Filter());
  // Puts what can still be bought first and keeps the catalogues' order within both halves: owned
  // A, B, owned C, D becomes B, D, A, C.
  std::ranges::stable_partition(entries, std::not_fn(&ShopEntry::owned));
  return entries;
}

void ShopPanel::RefreshList() {
  // Remembered before the cards go and restored at the end, so a redraw doesn't move the list
  // under the player.
  Vec2 place = PositionOf(listContent);
  DestroyAll(_spawnedSlots);
  if (!listContent || !slotTemplate) return;
  _listed = Entries();
  // The page is laid out first because FitGrid measures the grid's width, and the cards are added
  // to cells of the final size.
  RebuildLayout(object());
  ShopPageLayout::FitGrid(*listContent);
  for (const ShopEntry& entry : _listed) AddCard(entry);
  SetActive(noResultText, _listed.empty());
  bool isKnown = net::NetworkManager::Instance().ownership.HasCatalogue();
  // Being offline outranks the other reasons; when online, a missing catalogue means that the
  // prices are still loading.
  SetText(noResultReason,
          !menu::IsOnline()
              ? ui::Loc::TOr("shop.offline", "La boutique a besoin du serveur : connecte-toi pour y entrer.")
          : isKnown ? ui::Loc::TOr("shop.no_result", "Rien à acheter ici pour le moment.")
                    : ui::Loc::T("common.loading"));
  RebuildLayout(listContent);
  SetPosition(listContent, place);
}

void ShopPanel::AddCard(const ShopEntry& entry) {
  ShopItemFace face = FaceOf(entry.kind, entry.itemId, entry.champion);
  ShopBuyableSlot& card = *_spawnedSlots.emplace_back(ShowCopy(slotTemplate, listContent, "Card_" + entry.itemId));
  // The click holds its own copy of the entry, since _listed is replaced on the next rebuild.
  card.Populate(face.icon, entry.owned, entry.price ? &*entry.price : nullptr, [this, entry] { Navigate(entry); });
  card.SetRarity(face.rarity);
  SetText(card.caption, face.name);
}

// The server sells skins only to who has their champion. The collection says so, and sells him.
void ShopPanel::Navigate(const ShopEntry& entry) {
  // A champion skin's entry must have its champion set, as it is dereferenced here;
  // AppendChampionSkins sees to that.
  bool isForSale = entry.kind != ShopKind::ChampionSkin || Holdings::Owns(*entry.champion);
  if (!entry.owned && isForSale && ShopPurchasePopup::TryShow(BuildPurchaseRequest(entry))) return;
  // Reached by owned items, by skins whose champion is missing and when the popup declines. Kinds
  // that have a cosmetic type end here, in the wardrobe.
  if (auto cosmetic = CosmeticTypeOf(entry.kind)) return OpenWardrobe(*cosmetic, entry.itemId);
  if (MenuNavigator* navigator = MenuNavigator::Instance()) navigator->OpenPage(CollectionPageName);
  // What is left must have a champion, because its id is read without a test. A champion opens
  // with an empty skin id, a skin with its own.
  if (auto* collection = world().Find<ChampionCollectionPanel>())
    collection->OpenForChampion(entry.champion->pawnId.String(), entry.kind == ShopKind::Champion ? "" : entry.itemId);
}

}  // namespace features
