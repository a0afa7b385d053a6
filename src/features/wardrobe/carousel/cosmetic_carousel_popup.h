/*
 * Declares the popup that owns the carousel's turning, the filling of its cards and the path of a
 * purchase. Open is the usual way in and falls back to ShowCards when the wardrobe doesn't take
 * the request. The cards know nothing of this class and reach it only through the callbacks they
 * are given.
 */
#pragma once
// The older screen of king skins, mascots, boats and emotes, for a game without a wardrobe: four cards on a carousel.

#include "features/owned/purchase/purchase_order.h"
#include "features/wardrobe/carousel/carousel_card.h"
#include "ui/escape/escape_router.h"

namespace features {

class CosmeticCardUI;
class EmoteWheelEditor;
class PurchaseConfirmPopup;
class PurchaseSuccessPopup;

class CosmeticCarouselPopup : public ui::ClosableView {
 public:
  Ref<Group> canvasGroup;
  Ref<CosmeticCardUI> ridozCard, kingCard, boatCard;
  Ref<EmoteWheelEditor> emoteCard;
  Ref<Object> leftSlot, centerSlot, rightSlot;
  Ref<PurchaseConfirmPopup> purchaseConfirmPopup;
  Ref<PurchaseSuccessPopup> purchaseSuccessPopup;
  float animDuration = 0.3f, centerScale = 1, sideScale = 0.5f, sideAlpha = 0.6f, fadeDuration = 0.15f;
  static std::span<const base::Field> DescribedFields();

  base::Event<> OnSkinEquippedEvent;  // also in the wardrobe

  void Open(CosmeticType type, const std::string& itemId = {});  // or the wardrobe, where there is one
  void ShowCards(CosmeticType type, const std::string& itemId = {});
  void Close();
  // Adds 3 instead of taking 1 away, so the index never goes below zero: from 0 it gives 3, from 2
  // it gives 5, which TurnTo reduces to 1.
  void NavigateLeft() { TurnTo(_centerIndex + Count - 1); }
  void NavigateRight() { TurnTo(_centerIndex + 1); }
  OPERATIONS(CosmeticCarouselPopup, Close, NavigateLeft, NavigateRight)

  void OnSkinPreviewed(CosmeticType type, const std::string& id);
  void BuyItem(const std::string& itemId, std::string_view currency);

  void Created() override;
  void Enabled() override;

 private:
  static constexpr int Count = 4;
  // The defaults are themselves a pose: the card at the back is struck with scale 0 and alpha 0.
  struct Pose {
    Vec2 position, pivot;
    float scale = 0, alpha = 0;
  };
  using Poses = std::array<Pose, Count>;

  ICarouselCard* CardAt(int index) const;
  void FillCards();
  void WriteAnew();
  void Fill(Ref<CosmeticCardUI> card, CosmeticType type, const std::string& equippedId);
  void Focus(std::optional<CosmeticType> type, const std::string& itemId) const;
  void Equip(CosmeticType type, const std::string& id);

  Pose PoseOf(int index) const;
  void Strike(int index, const Pose& pose) const;
  void Snap() const;
  void TurnTo(int index);
  Sequence Turn(Poses from);
  Sequence Fade(bool isComing);

  CarouselShop Shop();
  std::optional<CosmeticType> TypeOf(const std::string& itemId) const;
  Ref<Sprite> IconFor(const std::string& itemId) const;
  void StartPurchase(const std::string& itemId, std::string_view currency);
  void ShowPurchaseSuccess(const std::string& itemId);
  void OnOwnershipChanged();

  // The king card's index, in keeping with the default of _focusType.
  int _centerIndex = 1;
  engine::SequenceHandle _turn, _fade;
  PurchaseOrder _order{*this};
  CosmeticType _focusType = CosmeticType::KingSkin;
  // The first lasts until Close and is focused at each filling; the second serves a single change
  // of ownership after a purchase.
  std::string _focusItemId, _restorePreviewId;
};

}  // namespace features
