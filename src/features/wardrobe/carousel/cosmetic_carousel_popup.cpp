/*
 * Runs a carousel of four cards, filled from the player's loadout, the catalogues and the shop.
 * ShowCards sets the centre, snaps the cards into place, fills them and fades in. Previews, equips
 * and purchases come back from the cards through callbacks made in Fill and Shop. A change of
 * ownership or language fills the cards again, which resets their previews, so both handlers put
 * an item back in view afterwards. _centerIndex alone decides where each card stands.
 */
#include "features/wardrobe/carousel/cosmetic_carousel_popup.h"

#include "base/maths.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "features/owned/purchase/purchase_popups.h"
#include "features/owned/showcase/cosmetic_showcase.h"
#include "features/parts.h"
#include "features/wardrobe/cards/wardrobe_panel.h"
#include "features/wardrobe/carousel/carousel_card.h"
#include "features/wardrobe/carousel/emote_wheel_editor.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/connection/server_questions.h"
#include "ui/identity/rarity_unlock_popup.h"
#include "ui/loc/localization_manager.h"
#include "ui/motion/canvas_group_fader.h"

namespace features {

using net::NetworkManager;
using Carousel = CosmeticCarouselPopup;
using enum CosmeticType;

FIELDS_OF(CosmeticCarouselPopup, closeButton, canvasGroup, ridozCard, kingCard, boatCard, emoteCard, leftSlot,
          centerSlot, rightSlot, purchaseConfirmPopup, purchaseSuccessPopup, animDuration, centerScale, sideScale,
          sideAlpha, fadeDuration)

namespace {

// A position in this table is also the card's index, so the card arrays in Created, CardAt and
// Snap must keep the same order, and Count the same length.
constexpr std::pair<CosmeticType, std::string_view> cardOrder[] = {
    {Ridoz, "RIDOZ"}, {KingSkin, "PAWN_SKIN"}, {Boat, "BOAT"}, {Emote, "EMOTE"}};  // with the shop's words for them

// A type missing from the table would give 4, one past the end of CardAt's array.
int IndexOf(CosmeticType type) {
  return static_cast<int>(std::ranges::find(cardOrder, type, [](auto card) { return card.first; }) - cardOrder);
}

const core::ShopItemInfo* PriceFor(const std::string& itemId) {
  return NetworkManager::Instance().ownership.PriceFor(itemId);
}

void ShowSkeleton(Ref<CosmeticCardUI> card, const content::ScenicItem* item) {
  if (!card || !card->rig || !item || !item->skeletonDataAsset) return;
  SetSkeletonData(card->rig, content::Load(item->skeletonDataAsset), item->lobbyAnimation);
  SetPosition(card->rig, item->previewOffset);
  auto [x, y, z] = item->previewScale;
  // A scale whose squared length is below 1e-10, such as (0, 0, 0), counts as not set and becomes
  // (1, 1, 1); otherwise the skeleton would be shrunk to nothing.
  card->rig->transform().SetLocalScale(x * x + y * y + z * z < 1e-10f ? base::Vec3{1, 1, 1} : item->previewScale);
  CosmeticShowcase::Play(card->rig, item->lobbyAnimation, true);
}

}  // namespace

void Carousel::Created() {
  WhileAlive(WardrobePanel::Equipped, [this] { OnSkinEquippedEvent.Raise(); });
  Part cards[] = {ridozCard, kingCard, boatCard, emoteCard};
  // A click on a side card brings it to the centre; on the centre card TurnTo returns at once.
  for (int i = 0; i < Count; ++i)
    if (cards[i]) WhenClicked(cards[i]->Get<Button>(), *this, [this, i] { TurnTo(i); });
  SetActive(*this, false);
}

void Carousel::Enabled() {
  WhileEnabled(NetworkManager::Instance().ownership.OnOwnershipChanged, &Carousel::OnOwnershipChanged);
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &Carousel::WriteAnew);
}

// --- opening and closing ----------------------------------------------------------------------------

void Carousel::Open(CosmeticType type, const std::string& itemId) {
  if (!WardrobePanel::TryOpen(type, itemId)) ShowCards(type, itemId);
}

void Carousel::ShowCards(CosmeticType type, const std::string& itemId) {
  // Kept in fields because FillCards ends by focusing them, also when it runs later for a change
  // of ownership or language.
  _focusType = type;
  _focusItemId = itemId;
  _centerIndex = IndexOf(type);
  SetActive(*this, true);
  ui::AskServer(*this, [] { NetworkManager::Instance().ownership.GetShop(); });
  // A turn still running would go on striking its own in-between poses over the ones that Snap
  // sets.
  _turn.Stop();
  Snap();
  FillCards();
  _fade.Restart(*this, Fade(true));
}

void Carousel::Close() {
  _focusItemId.clear();
  _turn.Stop();
  _fade.Restart(*this, Fade(false));
}

Sequence Carousel::Fade(bool isComing) {
  auto show = [this, isComing](float part) { SetAlpha(canvasGroup, isComing ? part : 1 - part); };
  // Sets the starting alpha before the first wait: 0 when coming, 1 when going, whatever an
  // interrupted fade had left.
  show(0);
  co_await ui::RealTween(fadeDuration, show);
  if (canvasGroup) canvasGroup->blocksPointer = canvasGroup->isInteractable = isComing;
  // On closing, the object is switched off only here, after the tween has run to its end.
  SetActive(*this, isComing);
}

// --- the cards --------------------------------------------------------------------------------------

ICarouselCard* Carousel::CardAt(int index) const {
  ICarouselCard* cards[] = {ridozCard.Get(), kingCard.Get(), boatCard.Get(), emoteCard.Get()};
  return cards[index];
}

// Populating a card moves its preview back to what is worn. The Focus at the end then shows the
// requested item again, or changes nothing when no item was asked for.
void Carousel::FillCards() {
  Fill(kingCard, KingSkin, Loadout().GetPersistedKingSkinId());
  Fill(ridozCard, Ridoz, Loadout().GetPersistedRidozId());
  Fill(boatCard, Boat, Loadout().GetPersistedBoatId());
  if (emoteCard) emoteCard->Populate(Shop());
  Focus(_focusType, _focusItemId);
}

void Carousel::WriteAnew() {
  // The previews are noted before FillCards resets them and are put back after it. A card that had
  // none yet gives an empty id, which PreviewItem ignores.
  std::vector<std::pair<Ref<CosmeticCardUI>, std::string>> looked;
  for (Ref<CosmeticCardUI> card : {ridozCard, kingCard, boatCard})
    if (card) looked.emplace_back(card, card->PreviewedId());
  FillCards();
  for (const auto& [card, id] : looked) card->PreviewItem(id);
}

void Carousel::Fill(Ref<CosmeticCardUI> card, CosmeticType type, const std::string& equippedId) {
  auto preview = [this, type](const std::string& id) { OnSkinPreviewed(type, id); };
  auto equip = [this, type](const std::string& id) { Equip(type, id); };
  if (card) card->PopulateSkins(EntriesOf(type), equippedId, preview, equip, Shop());
}

void Carousel::Focus(std::optional<CosmeticType> type, const std::string& itemId) const {
  // No type, or a card that isn't set, leaves everything as it is.
  if (ICarouselCard* card = type ? CardAt(IndexOf(*type)) : nullptr) card->PreviewItem(itemId);
}

void Carousel::OnSkinPreviewed(CosmeticType type, const std::string& id) {
  const content::Catalogues& all = content::Get();
  if (type == Ridoz) ShowSkeleton(ridozCard, all.ridoz.GetById(id));
  if (type == Boat) ShowSkeleton(boatCard, all.boats.GetById(id));
  // A king's rig and animation come from its entry; the other two kinds are looked up in their
  // catalogues above.
  if (type != KingSkin || !kingCard) return;
  for (const CosmeticEntry& king : EntriesOf(KingSkin))
    if (king.id == id) SetSkeletonData(kingCard->rig, king.rig, king.anim);
}

// Emotes have no branch here, since their card stores the wheel itself.
void Carousel::Equip(CosmeticType type, const std::string& id) {
  if (type == KingSkin) Loadout().SetKingSkin(id);
  if (type == Ridoz) Loadout().SetRidoz(id);
  if (type == Boat) Loadout().SetBoat(id);
  OnSkinEquippedEvent.Raise();
}

// --- turning ----------------------------------------------------------------------------------------

Carousel::Pose Carousel::PoseOf(int index) const {
  const Ref<Object> places[] = {centerSlot, rightSlot, nullptr, leftSlot};
  // Counts steps to the right of the centre; adding Count keeps the remainder from going negative.
  // With the centre at 1, card 0 gives (0 - 1 + 4) % 4 = 3, the left slot, card 2 gives 1, the
  // right slot, and card 3 gives 2, the back.
  Ref<Object> place = places[(index - _centerIndex + Count) % Count];
  // The card at the back has no slot and gets the empty pose, with scale 0 and alpha 0.
  if (!place) return {};
  bool isCentre = index == _centerIndex;
  return {PositionOf(place), place->transform().Pivot(), isCentre ? centerScale : sideScale, isCentre ? 1 : sideAlpha};
}

void Carousel::Strike(int index, const Pose& pose) const {
  ICarouselCard* card = CardAt(index);
  if (!card) return;
  card->Rectangle().SetPivot(pose.pivot);
  card->Rectangle().SetAnchoredPosition(pose.position);
  card->SetScale(pose.scale);
  card->SetAlpha(pose.alpha);
}

void Carousel::Snap() const {
  for (int i = 0; i < Count; ++i) Strike(i, PoseOf(i));
  Part cards[] = {ridozCard, kingCard, boatCard, emoteCard};
  if (cards[_centerIndex]) cards[_centerIndex]->MoveLast();
}

void Carousel::TurnTo(int index) {
  // The starting poses come from PoseOf and not from where the cards are, so a turn begun midway
  // through another would make them jump.
  if (_turn.IsRunning() || index % Count == _centerIndex) return;
  Poses from;
  // Has to be done before _centerIndex changes, because PoseOf reads it.
  for (int i = 0; i < Count; ++i) from[i] = PoseOf(i);
  _centerIndex = index % Count;
  _turn = Start(Turn(from));
}

Sequence Carousel::Turn(Poses from) {
  co_await ui::RealTween(animDuration, [this, from](float part) {
    using base::Lerp;
    float eased = base::Smoothstep(part);
    for (int i = 0; i < Count; ++i) {
      // Worked out with the new centre already set. Turning right from centre 1, card 2 grows from
      // sideScale 0.5 to centerScale 1 and stands at 0.75 halfway.
      Pose to = PoseOf(i);
      Strike(i, {Lerp(from[i].position, to.position, eased), Lerp(from[i].pivot, to.pivot, eased),
                 Lerp(from[i].scale, to.scale, eased), Lerp(from[i].alpha, to.alpha, eased)});
    }
  });
  // Lands on the exact poses and moves the new centre card last among its siblings, which the
  // tween leaves undone.
  Snap();
}

// --- buying -----------------------------------------------------------------------------------------

CarouselShop Carousel::Shop() {
  return {&PriceFor, [this](const std::string& itemId, std::string_view currency) { BuyItem(itemId, currency); }};
}

std::optional<CosmeticType> Carousel::TypeOf(const std::string& itemId) const {
  const core::ShopItemInfo* item = PriceFor(itemId);
  // The type is found through the shop's word for it, so an item without shop data, or with a word
  // not in the table, has none.
  for (auto [type, word] : cardOrder)
    if (item && item->ItemType == word) return type;
  return std::nullopt;
}

Ref<Sprite> Carousel::IconFor(const std::string& itemId) const {
  std::vector<CosmeticEntry> entries = TypeOf(itemId) ? EntriesOf(*TypeOf(itemId)) : std::vector<CosmeticEntry>();
  const CosmeticEntry* entry = FindEntry(entries, itemId);
  return entry ? entry->portrait : nullptr;
}

void Carousel::BuyItem(const std::string& itemId, std::string_view currency) {
  if (itemId.empty()) return;
  // The order is sent with the currency that the dialog hands back, not necessarily the one
  // pressed on the card.
  PurchaseConfirmPopup::AskFirst(purchaseConfirmPopup, itemId, IconFor(itemId), currency,
                                 [this, itemId](auto& chosen) { StartPurchase(itemId, chosen); });
}

void Carousel::StartPurchase(const std::string& itemId, std::string_view currency) {
  _order.Send(itemId, currency, [this, itemId](bool success) {
    // The assignment also remembers the item, so that the next change of ownership can bring it
    // back into view. With the popup off, neither happens.
    if (success && IsOn()) ShowPurchaseSuccess(_restorePreviewId = itemId);
  });
}

void Carousel::ShowPurchaseSuccess(const std::string& itemId) {
  ui::CosmeticInfo info = ui::CosmeticIconResolver::Resolve(itemId);
  // The rarity popup comes first; the plain one is for an unknown item or when the first reports
  // that it didn't show.
  if (info.Known && ui::RarityUnlockPopup::Show(info)) return;
  if (purchaseSuccessPopup) purchaseSuccessPopup->Show(IconFor(itemId));
}

// It follows every catalogue, too.
void Carousel::OnOwnershipChanged() {
  FillCards();
  // Taken out of the field so that a purchase is returned to once. It is focused after FillCards
  // and so wins over the item the popup was opened for.
  std::string bought = std::exchange(_restorePreviewId, "");
  Focus(TypeOf(bought), bought);
}

}  // namespace features
