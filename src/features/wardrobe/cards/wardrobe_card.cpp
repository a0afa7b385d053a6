/*
 * Runs one wardrobe card: it loads the entries of its type, remembers which id is selected and
 * redraws the whole card from that state. Wire comes first, since it sets the type and the view
 * that the rest relies on; Open or Load then fills the entries, and Render shows them. Changing
 * the filter, tapping a thumb or leaving the king viewer changes the state and renders again.
 * Equip writes to the loadout and raises an event without rendering, and Buy hands over to the
 * purchase popup.
 */
#include "features/wardrobe/cards/wardrobe_card.h"

#include "base/text.h"
#include "content/catalogues.h"
#include "features/owned/new_throne_item_tracker.h"
#include "features/owned/showcase/cosmetic_showcase.h"
#include "features/owned/showcase/king_splash_viewer.h"
#include "features/parts.h"
#include "features/shop/purchase/shop_purchase_popup.h"
#include "features/wardrobe/cards/wardrobe_effects.h"
#include "features/wardrobe/words.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/identity/rarity_icon.h"
#include "ui/rig/animated_splash.h"
#include "ui/sound/ui_sfx.h"

namespace features {
namespace {

using content::CosmeticRarityInfo, ui::AnimatedSplash, ui::Loc, ui::Rgb, ui::Sounds, ui::UiSfx;
using enum CosmeticType;

constexpr Color gold = Rgb(0xF0CF7A), lockedTint{0.5f, 0.5f, 0.55f, 1};
// Render indexes this with the numeric value of the type, so the order has to follow CosmeticType.
constexpr Words titles[] = {{"wardrobe.title.king", "SKIN DU ROI"},
                            {"wardrobe.title.ridoz", "RIDOZ"},
                            {"wardrobe.title.boat", "BATEAU"},
                            {"wardrobe.title.emote", "TA ROUE D'EMOTES"}};
// In the order of WardrobeCard::Filter, because RenderFilters compares the index with _filter.
constexpr Words filterLabels[] = {
    {"wardrobe.filter.all", "Tous"}, {"wardrobe.filter.owned", "À moi"}, {"wardrobe.filter.locked", "À débloquer"}};

std::string BadgeText(CosmeticType type, content::CosmeticRarity rarity) {
  // A king skin's rarity has a complete name of its own. The others put the upper-case rarity into
  // a phrase: with the fallback text, a boat whose rarity is called Rare reads "BATEAU RARE".
  if (type == KingSkin) return CosmeticRarityInfo::SkinName(rarity);
  std::string name = base::Upper(CosmeticRarityInfo::Name(rarity));
  return type == Boat ? Loc::TOr("wardrobe.badge.boat", "BATEAU {0}", name)
                      : Loc::TOr("wardrobe.badge.ridoz", "RIDOZ {0}", name);
}

}  // namespace

void WardrobeCard::Wire(CosmeticType type, WardrobeView& wardrobe) {
  _type = type;
  _wardrobe = wardrobe;
  _view = object().GetOrAdd<WardrobeCardView>();
  // Taken before SetupRig moves the rig. Each later placement starts from this point, so offsets
  // of successive skins don't add up.
  _rigHome = PositionOf(_view->rig);
  ShowSprite(_view->headerIcon, WardrobeScreenSO::Load()->IconFor(type));
  WhenClicked(_view->sideButton, *this, [this] { frontWanted.Raise(); });
  // The enum value is also the index of the chip; a view with fewer chips simply leaves the later
  // filters without a button.
  for (Filter filter : {All, Owned, Locked})
    if (filter < _view->filters.size())
      WhenClicked(_view->filters[filter]->button, *this, [this, filter] { SetFilter(filter); });
  WhenClicked(_view->sortButton, *this, [this] {
    _sortByRarity = !_sortByRarity;
    Render();
  });
  WhenClicked(_view->buyButton, *this, &WardrobeCard::Buy);
  SetActive(_view->zoomButton, type == KingSkin && WardrobeScreenSO::Load()->kingSplashViewer);
  // The emote card trades the pedestal and the name for the wheel, the automatic slots and the
  // hint.
  for (Part part : {Part(_view->pedestal), Part(_view->nameText)}) SetActive(part, type != Emote);
  for (Part part : {Part(_view->wheel), Part(_view->autoPanel), Part(_view->hintText)}) SetActive(part, type == Emote);
  // Comes last because overrides use _view, _wardrobe and the type set above.
  WireOwnParts();
}

// The emote card replaces this without calling it, so neither button is wired there.
void WardrobeCard::WireOwnParts() {
  WhenClicked(_view->zoomButton, *this, &WardrobeCard::OpenKingViewer);
  WhenClicked(_view->equipButton, *this, &WardrobeCard::Equip);
}

// --- what it lists ----------------------------------------------------------------------------------

void WardrobeCard::Open(const std::string& itemId, bool keepsNews) {
  // Settles on a default selection first; itemId then replaces it only if the list has it, so an
  // unknown id does no harm.
  Load(false);
  if (Find(itemId)) _selected = itemId;
  // With keepsNews the earlier pips stay and further ones are added; otherwise the set starts
  // afresh. Thumbs read this set and not the tracker, so a pip doesn't vanish halfway through a
  // visit.
  if (!keepsNews) _shownNew.clear();
  for (const Entry& entry : _entries)
    if (NewThroneItemTracker::IsNew(_type, entry.id)) _shownNew.insert(entry.id);
}

void WardrobeCard::Load(bool keepSelection) {
  _entries = EntriesOf(_type);
  // The selection falls back in steps: the kept id if it is still listed, then FirstSelection(),
  // then the first entry, and an empty id when there are no entries.
  if (!keepSelection || !Find(_selected)) _selected = FirstSelection();
  if (!Find(_selected)) _selected = _entries.empty() ? "" : _entries.front().id;
}

// The result points into _entries and is valid only until the next Load. Keep the id for longer
// use and look it up again.
const CosmeticEntry* WardrobeCard::Find(const std::string& id) const {
  auto found = std::ranges::find(_entries, id, &Entry::id);
  return found == _entries.end() ? nullptr : &*found;
}

std::string WardrobeCard::EquippedId() const {
  // Emotes sit in several slots at once, so no single one counts as equipped.
  if (_type == Emote) return "";
  std::string stored = _type == Boat    ? Loadout().GetPersistedBoatId()
                       : _type == Ridoz ? Loadout().GetPersistedRidozId()
                                        : Loadout().GetPersistedKingSkinId();
  // The stored id may name something that isn't in the list. The first entry without a rarity,
  // which everybody has, then counts as worn.
  if (Find(stored)) return stored;
  auto everybodys = std::ranges::find_if(_entries, [](const Entry& entry) { return !entry.rarity; });
  return everybodys == _entries.end() ? "" : everybodys->id;
}

const core::ShopItemInfo* WardrobeCard::PriceFor(const Entry* entry) const {
  // Null for a missing entry and for an owned one, so a price is looked up only for what can still
  // be bought.
  return entry && !entry->owned ? net::NetworkManager::Instance().ownership.PriceFor(entry->id) : nullptr;
}

std::vector<const CosmeticEntry*> WardrobeCard::Shown() const {
  std::vector<const Entry*> shown;
  // For Owned the bracket is true and for Locked it is false, so one comparison serves both
  // filters.
  for (const Entry& entry : _entries)
    if (_filter == All || entry.owned == (_filter == Owned)) shown.push_back(&entry);
  // Highest rarity first. Entries without a rarity come last, since an empty optional compares
  // below any value, and the stable sort keeps the loaded order among equals.
  if (_sortByRarity) std::ranges::stable_sort(shown, std::greater{}, &Entry::rarity);
  return shown;
}

// --- how it looks -----------------------------------------------------------------------------------

void WardrobeCard::Render() {
  const Entry* selected = Find(_selected);
  auto owned = std::ranges::count_if(_entries, &Entry::owned);
  SetText(_view->title, titles[static_cast<int>(_type)]());
  SetText(_view->count, std::to_string(owned) + " / " + std::to_string(_entries.size()));
  // Has to run before RenderGrid: the emote card's override reads the wheel and the automatic
  // emotes here, and its RenderMarks uses them for each thumb.
  RenderPreview(selected);
  // Passing null hides the name, the free label and the badge on the emote card.
  RenderName(_type == Emote ? nullptr : selected);
  RenderFilters();
  RenderGrid();
  RenderAction(selected);
  // Runs after RenderGrid, which may have added new thumbs.
  if (_view->wardrobePerspective) _view->wardrobePerspective->Rescan();
}

void WardrobeCard::RenderPreview(const Entry* selected) {
  // A rig takes precedence over pictures, then the splash over the portrait. With nothing selected
  // both the picture and the rig are hidden.
  bool isSkeletal = selected && selected->rig && _view->rig;
  Ref<Sprite> still = !selected || isSkeletal ? nullptr : selected->splash ? selected->splash : selected->portrait;
  SetActive(_view->splash, static_cast<bool>(still));
  SetSprite(_view->splash, still);
  AnimatedSplash::Refresh(_view->splash, 0, 0, _isFront);
  AnimatedSplash::SetInteractive(_view->splash, _isFront);
  SetActive(_view->rig, isSkeletal);
  // Rendering again with the same skin must not restart its animation, so setup starts only when
  // the id differs from the last rig set up. Coming back from a still picture to that same skin
  // just reactivates the rig.
  if (isSkeletal && std::exchange(_shownRigId, selected->id) != selected->id) Start(SetupRig(*selected));
  CosmeticShowcase::SetInteractive(_view->rig, _isFront);
}

// It stands on its home, as large as its box allows.
Sequence WardrobeCard::SetupRig(Entry entry) {
  Ref<engine::SkeletonGraphic> rig = _view->rig;
  std::string animation = entry.anim.empty() ? "idle" : entry.anim;
  SetSkeletonData(rig, entry.rig, animation);
  SetScale(rig, 0);  // its bounds are known once it has been posed
  co_await engine::NextFrame();
  // Back to full scale before measuring, so that the size below is the unscaled one that fit is
  // computed from.
  SetScale(rig, 1);
  SetPosition(rig, _rigHome);
  // A rig that can't be posed or measured is not fitted, and its animation isn't played here.
  if (!rig || !rig->Pose() || !rig->FitRectangle()) co_return;
  Vec2 size = rig->transform().Size(), box = _view->rigBox;
  // The size is a divisor below; a value near zero would give an enormous scale.
  if (size.x <= 1 || size.y <= 1) co_return;
  PreviewFraming framing = PreviewFraming::For(entry.rig);
  // The tighter direction decides. A skeleton of 800 x 1000 in a box of 400 x 600 gives min(0.5,
  // 0.6) = 0.5 before the framing's own scale.
  float fit = std::min(box.x / size.x, box.y / size.y) * framing.scale;
  SetScale(rig, fit);
  // The last term makes the middle of the bottom edge the standing point, whatever the pivot. With
  // a pivot of (0.5, 0.5), a height of 1000 and a fit of 0.5 the rig is raised by 250, half its
  // scaled height.
  SetPosition(rig, _rigHome + box * framing.offset + size * (rig->transform().Pivot() - Vec2{0.5f, 0}) * fit);
  CosmeticShowcase::Play(rig, animation, _isFront);
  CosmeticShowcase::SetInteractive(rig, _isFront);
}

void WardrobeCard::PlayAppear() {
  if (IsActive(_view->rig)) CosmeticShowcase::PlayAppear(_view->rig);
  if (IsActive(_view->splash)) AnimatedSplash::PlayAppear(_view->splash);
}

void WardrobeCard::Pop() {
  Start(wardrobe_effects::Pop(_view->previewPop));
  Start(wardrobe_effects::Wave(_view->wave));
}

void WardrobeCard::RenderName(const Entry* selected) {
  SetText(_view->nameText, selected ? selected->name : "");
  // The free label and the badge exclude each other: what has no rarity is free, and without a
  // selection neither shows.
  SetActive(_view->freeLabel, selected && !selected->rarity);
  SetActive(_view->badgeHolder, selected && selected->rarity);
  if (!selected || !selected->rarity) return;
  ui::BadgeSize size = engine::IsPhone() ? ui::BadgeSize::Large : ui::BadgeSize::Medium;
  // Made at the first need and reused after that, so the size chosen here stays for the card's
  // life.
  if (!_badge) _badge = ui::RarityBadge::Create(_view->badgeHolder, *selected->rarity, size);
  if (!_badge) return;
  _badge->Set(*selected->rarity, BadgeText(_type, *selected->rarity));
  ui::RarityBadge::Align(_badge, _view->badgeHolder, engine::Align::Right);
}

void WardrobeCard::RenderFilters() {
  // Stops at the shorter of the two lists, as the view may have a different number of chips.
  for (std::size_t i = 0; i < std::min(_view->filters.size(), std::size(filterLabels)); ++i) {
    WardrobeChipView& chip = *_view->filters[i];
    SetText(chip.label, filterLabels[i]());
    if (i == _filter) chip.Paint(gold, gold, Rgb(0x231806));
    else chip.Paint(Rgb(0, 0), Rgb(0x2E3B78), Rgb(0xC9D3FF));
  }
  SetText(_view->sortLabel, _sortByRarity ? Loc::TOr("wardrobe.sort.rarity", "Par rareté")
                                          : Loc::TOr("wardrobe.sort.default", "Par défaut"));
}

void WardrobeCard::RenderGrid() {
  if (!_view->thumbTemplate || !_view->gridContent) return;
  std::vector<const Entry*> shown = Shown();
  std::string equippedId = EquippedId();
  while (_thumbs.size() < shown.size()) _thumbs.push_back(ShowCopy(_view->thumbTemplate, _view->gridContent));
  // Thumbs are reused and never removed. If 12 exist and the filter leaves 5, the first 5 are
  // filled again and the other 7 are hidden.
  for (std::size_t i = 0; i < _thumbs.size(); ++i) {
    SetActive(_thumbs[i], i < shown.size());
    if (i < shown.size()) RenderThumb(*_thumbs[i], *shown[i], shown[i]->id == equippedId);
  }
  SetActive(_view->emptyText, shown.empty());
}

void WardrobeCard::RenderThumb(WardrobeThumbView& thumb, const Entry& entry, bool isEquipped) {
  bool isSelected = entry.id == _selected;
  thumb.object().Rename("Thumb_" + entry.id);
  ShowSprite(thumb.portrait, entry.portrait);
  if (thumb.portrait) thumb.portrait->keepsAspect = _type != KingSkin;
  SetColor(thumb.portrait, entry.owned ? Color{} : lockedTint);
  // Selection wins over equipped for the border; a thumb that is both still shows its equipped
  // mark.
  SetColor(thumb.border, isSelected ? Color{} : isEquipped ? gold : Rgb(0x2A3566));
  SetScale(thumb, isSelected ? 1.04f : 1);
  SetActive(thumb.lockMark, !entry.owned);
  SetActive(thumb.equippedMark, isEquipped && entry.owned);
  RenderMarks(thumb, entry);
  ui::RarityIcon::AttachCorner(thumb.rarityCorner, entry.rarity, 18);
  NewThroneItemTracker::ShowPip(thumb, _shownNew.contains(entry.id), 20, {-12, -12}, false);
  // Captures the id, not the entry, because Load can replace _entries before the tap comes. On a
  // card that isn't in front, the tap only asks for the front and selects nothing.
  auto tap = [this, id = entry.id] {
    if (!_isFront) frontWanted.Raise();
    else if (const Entry* tapped = Find(id)) OnThumb(*tapped);
  };
  WhenClicked(thumb.button, thumb, tap, "tap");
}

// What is sold for both currencies shows its diamonds.
void WardrobeCard::RenderAction(const Entry* selected) {
  // Emotes are placed through the wheel, so this card's equip button and plate stay hidden for
  // them.
  bool mayWear = _type != Emote && selected && selected->owned;
  bool isEquipped = mayWear && selected->id == EquippedId();
  SetActive(_view->equippedPlate, isEquipped);
  SetActive(_view->equipButton, mayWear && !isEquipped);
  const core::ShopItemInfo* item = PriceFor(selected);
  int diamonds = item ? PriceIn(*item, Currency::Diamonds) : 0;
  // 50 diamonds and 900 gold give 50; no diamonds and 900 gold give 900; no item gives 0, which
  // means not for sale.
  int price = diamonds > 0 ? diamonds : item ? PriceIn(*item, Currency::Gold) : 0;
  // What is locked but not for sale keeps the button, disabled and with its own label, and only
  // the price disappears.
  SetActive(_view->buyButton, selected && !selected->owned);
  SetInteractable(_view->buyButton, price > 0);
  SetText(_view->buyLabel,
          price > 0 ? Loc::TOr("wardrobe.unlock", "DÉBLOQUER") : Loc::TOr("wardrobe.not_for_sale", "PAS EN VENTE"));
  SetActive(_view->buyPriceGroup, price > 0);
  SetText(_view->buyPrice, ShopPurchasePopup::Fmt(price));
  Ref<WardrobeScreenSO> screen = WardrobeScreenSO::Load();
  ShowSprite(_view->buyCurrencyIcon, diamonds > 0 ? screen->diamondIcon : screen->goldIcon);
}

// --- what the player does ---------------------------------------------------------------------------

void WardrobeCard::SetFilter(Filter filter) {
  // The tab sound is kept for a real change; tapping the active filter renders silently.
  if (std::exchange(_filter, filter) != filter) UiSfx::Replace(&Sounds::uiTab);
  Render();
}

void WardrobeCard::OnThumb(const Entry& entry) {
  // Tapping the selected thumb again neither renders nor replays the pop.
  if (std::exchange(_selected, entry.id) == entry.id) return;
  Render();
  Pop();
}

void WardrobeCard::Equip() {
  const Entry* entry = Find(_selected);
  // Equipping is refused here too, without relying on the button having been hidden.
  if (!entry || !entry->owned) return;
  UiSfx::Replace(&Sounds::equip);
  if (_type == KingSkin) Loadout().SetKingSkin(entry->id);
  if (_type == Ridoz) Loadout().SetRidoz(entry->id);
  if (_type == Boat) Loadout().SetBoat(entry->id);
  // Raised after the loadout has changed, so listeners already read the new id.
  equipped.Raise();
  Start(wardrobe_effects::Wave(_view->wave));
  Start(wardrobe_effects::Stamp(_view->equippedPlate));
}

void WardrobeCard::Buy() {
  const core::ShopItemInfo* item = PriceFor(Find(_selected));
  // Also covers an entry that is missing or already owned, since PriceFor gives null for both.
  if (!item) return;
  PurchaseRequest request = PurchaseRequestFor(ShopKindOf(_type), _selected, item);
  request.typeIcon = WardrobeScreenSO::Load()->IconFor(_type);
  ShopPurchasePopup::TryShow(request);
}

void WardrobeCard::OpenKingViewer() {
  if (!_isFront) return;
  std::vector<KingSplashViewer::Item> items;
  // Takes the full list, whatever filter or sorting the grid has.
  for (const Entry& entry : _entries)
    items.push_back({entry.id, entry.splash, entry.portrait, entry.rarity, entry.owned,
                     content::Get().pawns.kingPawn->GetSkin(entry.id)->collectionBackLight});
  KingSplashViewer::Open(_wardrobe, WardrobeScreenSO::Load()->kingSplashViewer, std::move(items), _selected,
                         [card = Ref<WardrobeCard>(*this)](const std::string& shownId) {
                           // The viewer can outlast the card, so the callback holds a Ref and
                           // checks it before touching anything.
                           if (!card) return;
                           // The card moves on to the skin reported by the viewer, unless that id
                           // is no longer listed.
                           if (card->Find(shownId)) card->_selected = shownId;
                           card->Render();
                         });
}

}  // namespace features
