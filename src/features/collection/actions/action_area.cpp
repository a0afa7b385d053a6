/*
 * Chooses one Case from what the player owns and turns it into visible buttons and texts. Show is
 * the entry: it stores the Case that Decide returns, switches the buttons by it, then calls
 * ShowTexts and, when something is for sale, ShowOffer. The prices are kept by the buy buttons,
 * which Decide also asks whether a skin is for sale.
 */
#include "features/collection/actions/action_area.h"

#include "features/collection/holdings.h"
#include "ui/loc/loc.h"

namespace features {

using content::PawnSO, content::SkinSO, ui::Loc;
using enum CollectionActions::Case;

namespace {

// An empty text hides its label, so Say with {} is the way to clear one.
void Say(Ref<Text> label, const std::string& text) {
  SetText(label, text);
  SetActive(label, !text.empty());
}

}  // namespace

// The tests run from the broadest to the narrowest, and later ones rely on the earlier. Until the
// holdings are known no other answer is given, not even for a throne slot. Place, Equip and
// Equipped are thus reached only with an owned champion and a wearable skin.
CollectionActions::Case CollectionActions::Decide(const PawnSO& champion, const SkinSO& skin, bool isForThrone) const {
  if (!Holdings::AreKnown()) return Offline;
  if (!Holdings::Owns(champion)) return Holdings::IsInFreeRotation(champion) ? FreeChampion : LockedChampion;
  // This uses buyButtons without a test, so the reference has to be set before a skin that cannot
  // be worn is shown.
  if (!Holdings::CanWear(champion, skin)) return buyButtons->IsKnownNotForSale(skin.skinId) ? NotForSale : BuySkin;
  if (isForThrone) return Place;
  // The worn skin is recognised by its address, so an equal copy would count as another skin.
  return &skin == Holdings::WornSkin(champion) ? Equipped : Equip;
}

void CollectionActions::Show(const PawnSO* champion, const SkinSO* skin, int throneSlot) {
  // A throneSlot of -1 asks for matches, 0 and up for a throne slot. None stands for a missing
  // champion or skin and keeps the lines below from dereferencing null.
  _case = champion && skin ? Decide(*champion, *skin, throneSlot >= 0) : None;
  bool sells = _case == BuySkin || _case == FreeChampion || _case == LockedChampion;
  SetActive(selectedSkinButton, _case == Equipped);
  SetActive(selectSkinButton, _case == Equip);
  SetActive(placeButton, _case == Place);
  SetActive(freeRotationBanner, _case == FreeChampion);
  SetActive(lockedChampionButton, _case == LockedChampion || _case == Offline);
  SetActive(buyButtons, sells);
  // Cleared before ShowTexts, since no case writes both labels and an old text would remain.
  Say(buySectionLabel, {});
  Say(actionHintText, {});
  if (_case != None) ShowTexts(*champion, throneSlot);
  if (sells) ShowOffer(*champion, *skin);
}

void CollectionActions::ShowOffer(const PawnSO& champion, const SkinSO& skin) {
  constexpr auto level = core::EvolutionLevel::Bronze;
  // The item on sale follows the Case, not the skin in view: a locked champion is sold as a
  // champion even while one of its skins is looked at.
  if (_case == BuySkin) buyButtons->Show(skin.skinId, skin.GetPortrait(level));
  else buyButtons->Show(champion.pawnId, champion.GetPortrait(level));
}

void CollectionActions::ShowTexts(const PawnSO& champion, int throneSlot) {
  auto gendered = [&](std::string_view key, std::string_view french) {
    return Loc::TOr(ui::LocFormat::Gendered(key, champion.IsFeminine()), french, champion.LocalizedName());
  };
  switch (_case) {
    case Equipped:
      return Say(actionHintText, Loc::TOr("collection.equipped_hint", "C'est ce skin que tu portes en partie."));
    case Equip:
      return Say(actionHintText, Loc::TOr("collection.equip_hint", "Remplace {0} en partie.",
                                          champion.GetLocalizedSkinName(Holdings::WornSkin(champion))));
    case Place:
      // The player sees slots counted from 1, so slot 0 reads "SOCLE 1".
      SetText(placeButtonLabel, Loc::TOr("collection.place", "PLACER SUR LE SOCLE {0}", throneSlot + 1));
      return Say(actionHintText, gendered("collection.place_hint", "Il sera exposé dans ta salle du trône."));
    case NotForSale:
      return Say(actionHintText,
                 Loc::TOr("collection.skin_not_for_sale", "Ce skin n'est pas en vente pour le moment."));
    case BuySkin:
      return Say(buySectionLabel, Loc::TOr("collection.unlock_skin", "DÉBLOQUER CE SKIN"));
    case FreeChampion:
      SetText(freeRotationTitle, gendered("collection.free_title", "GRATUIT CETTE SEMAINE"));
      SetText(freeRotationText,
              gendered("collection.free_text",
                       "Tu peux jouer {0} cette semaine. Débloque-le pour le garder et porter ses skins."));
      return Say(buySectionLabel, gendered("collection.keep_forever", "LE GARDER POUR TOUJOURS"));
    case LockedChampion:
      SetText(lockedChampionTitle, gendered("collection.locked_title", "{0} n'est pas encore à toi"));
      return SetText(lockedChampionText,
                     gendered("collection.locked_text", "Débloque-le pour le choisir au draft et porter ses skins."));
    // Writes into the labels of the locked champion, whose button Show also turns on for this
    // case.
    case Offline:
      SetText(lockedChampionTitle, Loc::TOr("menu.offline.title", "Hors ligne"));
      return SetText(lockedChampionText,
                     Loc::TOr("collection.offline", "Connecte-toi au serveur pour voir ce qui est à toi."));
    case None:
      return;
  }
}

}  // namespace features
