/*
 * Declares the component that maps a champion, a skin and a throne slot to one Case and shows the
 * matching buttons. Show has to be called again whenever one of them or the holdings change, since
 * nothing here watches them.
 */
#pragma once
// What the player can do with the champion and the skin that are looked at: wear, place or buy them.

#include "features/collection/actions/buy_buttons.h"

namespace features {

class CollectionActions : public Component {
 public:
  // Exactly one case holds at a time; BuySkin, FreeChampion and LockedChampion are those that
  // bring up the buy buttons.
  enum class Case { None, Equipped, Equip, Place, NotForSale, BuySkin, FreeChampion, LockedChampion, Offline };

  Ref<Object> selectSkinButton, selectedSkinButton, placeButton, lockedChampionButton, freeRotationBanner;
  Ref<Text> placeButtonLabel, lockedChampionTitle, lockedChampionText, freeRotationTitle, freeRotationText;
  Ref<Text> buySectionLabel, actionHintText;
  // Also answers whether a skin is for sale, so Decide needs it and not only ShowOffer.
  Ref<CollectionBuyButtons> buyButtons;
  FIELDS(CollectionActions, selectSkinButton, selectedSkinButton, placeButton, lockedChampionButton, freeRotationBanner,
         placeButtonLabel, lockedChampionTitle, lockedChampionText, freeRotationTitle, freeRotationText,
         buySectionLabel, actionHintText, buyButtons)

  void Show(const content::PawnSO* champion, const content::SkinSO* skin, int throneSlot);  // -1: for matches
  Case Shown() const { return _case; }

 private:
  Case Decide(const content::PawnSO& champion, const content::SkinSO& skin, bool isForThrone) const;
  void ShowTexts(const content::PawnSO& champion, int throneSlot);
  void ShowOffer(const content::PawnSO& champion, const content::SkinSO& skin);

  // Set by Show alone, before ShowTexts and ShowOffer, which read it.
  Case _case = Case::None;
};

}  // namespace features
