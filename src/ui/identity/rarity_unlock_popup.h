#pragma once
// Celebrates what the player has got, over whatever screen there is:
//
//   if (!RarityUnlockPopup::Show(CosmeticIconResolver::Resolve(itemId), next)) next();

#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "ui/escape/escape_router.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/identity/rarity_reveal_fx.h"

namespace ui {

class RarityUnlockPopup : public engine::Component, public Closable {
 public:
  using Closed = std::function<void()>;

  engine::Ref<engine::Group> group;
  engine::Ref<RarityRevealFx> fx;
  engine::Ref<engine::Object> card, badgeSlot;
  engine::Ref<engine::Picture> cardImage;
  engine::Ref<engine::SkeletonGraphic> cardSkeleton;
  engine::Ref<engine::Text> typeText, nameText, titleText;
  engine::Ref<engine::Button> continueButton, backdropButton;
  FIELDS(RarityUnlockPopup, group, fx, card, badgeSlot, cardImage, cardSkeleton, typeText, nameText, titleText,
         continueButton, backdropButton)

  static bool IsAvailable();
  static bool Show(const CosmeticInfo& item, Closed onClose = {});  // false also for an item without a rarity
  static bool ShowUnranked(const CosmeticInfo& item, Closed onClose = {});  // such as a champion
  static bool ShowPreview(const CosmeticInfo& item, std::string_view title, Closed onClose = {});
  static engine::Ref<RarityUnlockPopup> Instance() { return _instance; }  // none before the first one
  void Close();

  // A mascot or a boat stands on the card, in its resting animation: the collection makes it arrive and react.
  static base::Event<engine::SkeletonGraphic&, const std::string& /*animation*/>& OnSkeletonShown();

  void Frame() override;
  void CloseOnEscape() override { Close(); }

 private:
  using Title = std::optional<std::string_view>;  // of a preview
  static bool OpenShared(const CosmeticInfo& item, Closed onClose, Title title);
  void Open(const CosmeticInfo& item, Closed onClose, Title title);
  void ShowPicture(const CosmeticInfo& item);
  void ShowTexts(const CosmeticInfo& item, Title title);
  void ShowBadge(const CosmeticInfo& item);
  void MoveCard();
  engine::Sequence ShowSkeleton(engine::Ref<engine::SkeletonAsset> skeleton, std::string animation);

  static inline engine::Ref<RarityUnlockPopup> _instance;
  Closed _onClose;
  CosmeticRarity _rarity = CosmeticRarity::Common;
  float _t = 0;
  bool _isOpen = false;
};

}  // namespace ui
