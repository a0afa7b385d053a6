/*
 * Fills the preview side of the picker for one item: `Show` switches on the widgets of the mode,
 * draws the item together with what else the player wears, then writes name, status, origin rows
 * and equip button. Ownership and equipment are asked of `Identities` again in each step, so the
 * panel follows them whenever `Show` runs. The one thing remembered between calls is the id of the
 * last plate drawn. An id may have no `IdentityItem`; the code then falls back to the avatar
 * catalogue.
 */
#include "features/wardrobe/picker/picker_preview.h"

#include "content/catalogues.h"
#include "features/parts.h"
#include "features/wardrobe/picker/rarity_stage.h"
#include "features/wardrobe/words.h"
#include "net/account/player_profile.h"
#include "net/network_manager.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/identity/plate_composite.h"
#include "ui/identity/rarity_badge.h"
#include "ui/identity/styled_name.h"

namespace features {
namespace {

using content::IdentityItem, ui::Loc;
using enum PickerMode;

// In French a border is feminine.
struct Wording {
  // The tables below fill these by position, so a new field needs its entry at the same place in
  // both. One left out at the end would compile to an empty key and text. The first three go to
  // the status line, the two buttons to the disabled equip button, the how-titles above the rows,
  // and the last three into them.
  Words equipped, owned, locked, equippedButton, lockedButton, howOwned, howLocked, free, earned, chests;
};
constexpr Wording usualWording{{"avatar.equipped_button", "ÉQUIPÉ"},
                               {"avatar.status_owned", "DÉBLOQUÉ"},
                               {"avatar.status_locked", "VERROUILLÉ"},
                               {"avatar.equipped_button", "ÉQUIPÉ"},
                               {"avatar.locked_button", "VERROUILLÉ"},
                               {"avatar.how_owned", "COMMENT TU L'AS EU"},
                               {"avatar.how_locked", "COMMENT L'AVOIR"},
                               {"avatar.how_free", "Offert à tout le monde"},
                               {"cosmetic.how_earned", "Gagné en coffre, en tournoi ou en récompense"},
                               {"avatar.how_chests", "Dans les coffres"}};
// Status and button have separate keys here, while the usual table shares `avatar.equipped_button`
// between them.
constexpr Wording borderWording{{"border.status_equipped", "ÉQUIPÉE"},
                                {"border.status_owned", "DÉBLOQUÉE"},
                                {"border.status_locked", "VERROUILLÉE"},
                                {"border.equipped_button", "ÉQUIPÉE"},
                                {"border.locked_button", "VERROUILLÉE"},
                                {"border.how_owned", "COMMENT TU L'AS EUE"},
                                {"border.how_locked", "COMMENT L'AVOIR"},
                                {"border.how_free", "Offerte à tout le monde"},
                                {"border.how_earned", "Gagnée en coffre, en tournoi ou en récompense"},
                                {"border.how_chests", "Dans les coffres"}};

const Wording& WordingOf(PickerMode mode) { return mode == Borders ? borderWording : usualWording; }

// All three must hold. A free item that also counts as earned is no gift, and its rows then go on
// to the other origins.
bool IsGift(const std::string& id) {
  return Identities::MayWear(id) && Identities::IsFree(id) && !Identities::IsEarned(id);
}

// Without an item there is no rarity, and `RarityStage::Show` then hides the stage.
std::optional<content::CosmeticRarity> RarityOf(const IdentityItem* item) {
  return item ? std::optional(item->Rarity) : std::nullopt;
}

// An item with both flags shows the Kill the King tag, the same precedence as in `RenderHowRows`.
// With neither flag the tag is empty.
std::string TagOf(const IdentityItem* item) {
  if (item && item->KillTheKing) return Loc::TOr("cosmetic.ktk_badge", "Kill the King");
  return item && item->Tournament ? Loc::TOr("border.exclusive", "Exclusif") : "";
}

// Meant for avatars that come with a cosmetic. Any kind other than skin or ridoz reads as a boat,
// so a further kind needs its own branch before the last return.
std::string OriginOf(const content::AvatarEntry& avatar) {
  using content::AvatarDatabase;
  std::string name = content::Get().avatars.NameOf(avatar.id);
  if (avatar.kind == AvatarDatabase::KindSkin)
    return Loc::TOr("avatar.from_skin", "Vient du skin de roi « {0} »", name);
  if (avatar.kind == AvatarDatabase::KindRidoz) return Loc::TOr("avatar.from_ridoz", "Vient du ridoz « {0} »", name);
  return Loc::TOr("avatar.from_boat", "Vient du bateau « {0} »", name);
}

}  // namespace

void PickerPreview::Show(PickerMode mode, const std::string& id) {
  const IdentityItem* item = Identities::ItemOf(mode, id);
  // From here on the found item's own Id is drawn and compared; the id passed in serves only when
  // there is no item.
  const std::string& shown = item ? item->Id : id;
  // Must run before the switch: it hides the lock icon, which `RenderAvatar` turns on again for a
  // locked avatar.
  ShowCosmeticPreviews(mode);
  RarityStage::Show(_view.previewArea, RarityOf(item), StageSize);
  switch (mode) {
    case Avatars: RenderAvatar(shown, Identities::EquippedId(Borders), !Identities::MayWear(shown)); break;
    // A border is previewed around the avatar now worn, and never as locked, even if the player
    // lacks it. The status text and the button tell that instead.
    case Borders: RenderAvatar(Identities::EquippedId(Avatars), shown, false); break;
    case Names: RenderNameStylePreview(shown); break;
    case Plates: RenderPlatePreview(shown); break;
  }
  RenderInfo(mode, shown);
  // Rows are copies added one by one, so those of the last item have to go first or they would
  // pile up.
  if (_view.howRows) _view.howRows->ClearChildren();
  if (item) RenderHowRows(*item);
  else RenderHowRows(shown);
  RenderEquipButton(mode, shown);
}

void PickerPreview::ShowCosmeticPreviews(PickerMode mode) {
  SetActive(_view.previewHolder, mode == Avatars || mode == Borders);
  SetActive(_view.previewLockIcon, false);
  SetActive(_view.previewNameRoot, mode == Names);
  // The drawn plate and the remembered id are dropped together. If the id stayed, coming back to
  // the same plate would make `RenderPlatePreview` return early and leave the root empty.
  if (mode != Plates && _view.previewPlateRoot) {
    _view.previewPlateRoot->ClearChildren();
    _lastPlatePreview.clear();
  }
  SetActive(_view.previewPlateRoot, mode == Plates);
}

void PickerPreview::RenderAvatar(const std::string& avatarId, const std::string& borderId, bool isLocked) {
  ui::AvatarImageUtil::Apply(_view.previewImage, avatarId);
  // Set in both cases, so that the tint of a locked avatar does not stay on the next one.
  SetColor(_view.previewImage, isLocked ? _view.lockedIconTint : Color{});
  SetScale(_view.previewHolder, PreviewScale);
  ui::AvatarBorderView::AttachAround(_view.previewImage, borderId, true);
  SetActive(_view.previewLockIcon, isLocked);
}

void PickerPreview::RenderNameStylePreview(const std::string& id) {
  SetText(_view.previewStyledName, Identities::LocalUsername());
  ui::StyledName::Apply(_view.previewStyledName, id, true);
}

void PickerPreview::RenderPlatePreview(const std::string& id) {
  // `exchange` stores the new id and hands back the old one. With "a" remembered, "b" is stored
  // and drawn; a second "b" equals the stored id and returns. Without a root nothing is stored, as
  // the test stops before the exchange.
  if (!_view.previewPlateRoot || std::exchange(_lastPlatePreview, id) == id) return;
  ui::PlayerLook look{Identities::LocalUsername(), Identities::EquippedId(Avatars), Identities::EquippedId(Borders),
                      Identities::EquippedId(Names), id};
  look.sub = Loc::TOr("intro.versus.elo", "ELO {0}", net::NetworkManager::Instance().profile.Cached().EloRating);
  if (auto block = ui::PlateComposite::Build(_view.previewPlateRoot, look, false, true, _view.previewNameText))
    block->Replay(0.1f);
}

void PickerPreview::RenderInfo(PickerMode mode, const std::string& id) {
  const IdentityItem* item = Identities::ItemOf(mode, id);
  const Wording& words = WordingOf(mode);
  // Only an id with an item can say equipped in the status line; an avatar without one reads as
  // owned even when worn.
  bool isOwned = Identities::MayWear(id), saysEquipped = item && Identities::IsEquipped(id);
  SetText(_view.previewNameText, item ? item->Name() : content::Get().avatars.NameOf(id));
  ui::RarityBadge::AttachBelow(_view.previewNameText, RarityOf(item), ui::BadgeSize::Medium, TagOf(item));
  SetText(_view.previewStatusText, saysEquipped ? words.equipped() : isOwned ? words.owned() : words.locked());
  SetColor(_view.previewStatusText, isOwned ? _view.statusOwnedColor : _view.statusLockedColor);
  SetText(_view.howTitleText, isOwned ? words.howOwned() : words.howLocked());
}

// Rows for an avatar without an item. A source cosmetic is named first, whether or not the avatar
// is owned, and a locked one gets a second row on how to unlock it. Then come gifts, other owned
// avatars, and last the two ways to win a locked one.
void PickerPreview::RenderHowRows(const std::string& avatarId) {
  const content::AvatarEntry* avatar = content::Get().avatars.Find(avatarId);
  bool isOwned = Identities::MayWear(avatarId);
  if (avatar && avatar->FromCosmetic()) {
    HowRow(_view.giftIcon, OriginOf(*avatar));
    if (!isOwned)
      HowRow(_view.chestIcon,
             Loc::TOr("avatar.unlock_with_cosmetic", "Il est a toi des que tu debloques ce cosmetique."));
  } else if (IsGift(avatarId) || avatarId == content::Get().avatars.fallbackAvatarId) {  // known offline, too
    HowRow(_view.giftIcon, usualWording.free());
  } else if (isOwned) {
    HowRow(_view.chestIcon, Loc::TOr("avatar.how_chest_or_tournament", "Gagné en coffre ou en tournoi"));
  } else {
    HowRow(_view.chestIcon, usualWording.chests());
    HowRow(_view.trophyIcon, Loc::TOr("avatar.how_tournament", "Ou en récompense de tournoi"));
  }
}

// The first match wins, and each case gives one row, except for a locked item without flags, which
// gets two. Ownership is tested before the flags, so an owned tournament item shows the general
// earned text. The wording follows the kind of the item's id, not the picker's mode.
void PickerPreview::RenderHowRows(const IdentityItem& item) {
  const Wording& words = WordingOf(Identities::KindOf(item.Id));
  if (IsGift(item.Id)) return HowRow(_view.giftIcon, words.free());
  if (Identities::MayWear(item.Id)) return HowRow(_view.chestIcon, words.earned());
  if (item.KillTheKing)
    return HowRow(_view.trophyIcon, Loc::TOr("cosmetic.how_ktk", "Récompense des paliers d'étoiles de Kill the King"));
  if (item.Tournament)
    return HowRow(_view.trophyIcon, Loc::TOr("border.how_tournament", "Récompense de tournoi uniquement"));
  HowRow(_view.chestIcon, words.chests());
  HowRow(_view.trophyIcon, Loc::TOr("border.how_rewards", "Ou en récompense (quêtes, niveaux, tournois, saisons)"));
}

void PickerPreview::HowRow(Ref<Sprite> icon, const std::string& text) {
  AvatarHowRowView* row = ShowCopy(_view.howRowTemplate, _view.howRows);
  // Without a copy the row is left out and the others still show.
  if (!row) return;
  ShowSprite(row->icon, icon);
  SetText(row->label, ui::LocFormat::KeepPunctuation(text));
}

void PickerPreview::RenderEquipButton(PickerMode mode, const std::string& id) {
  Ref<PickerButtonView> equip = _view.equipButton;
  if (!equip) return;
  const Wording& words = WordingOf(mode);
  // An owned item not yet worn gives an active button with "ÉQUIPER". A worn one is disabled with
  // "ÉQUIPÉ" or "ÉQUIPÉE", and one not owned is disabled as locked.
  bool isOwned = Identities::MayWear(id), mayEquip = isOwned && !Identities::IsEquipped(id);
  SetInteractable(equip->button, mayEquip);
  if (mayEquip) {
    equip->Paint(_view.equipBackgroundColor, _view.equipBorderColor, _view.equipLabelColor, true);
    SetText(equip->label, Loc::TOr("avatar.equip", "ÉQUIPER"));
  } else {
    equip->Paint(_view.equipDisabledBackgroundColor, _view.equipDisabledBorderColor, _view.equipDisabledLabelColor,
                 false);
    // Here the item is either not owned or already worn, so ownership alone picks the label.
    SetText(equip->label, isOwned ? words.equippedButton() : words.lockedButton());
  }
}

}  // namespace features
