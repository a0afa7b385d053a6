/*
 * Declares the component that binds the chest window's parts and offers calls to fill them in,
 * while the order of an opening is left to its caller.
 */
#pragma once
// The chest window's words and buttons, around its stage and its cards.

#include "features/shop/chests/chest_stage.h"
#include "features/shop/chests/loot_carousel.h"

namespace features {

class ChestOpeningView : public Component {
 public:
  static constexpr int MostQueuePips = 8;

  Ref<ChestStage> stage;
  Ref<LootCarousel> carousel;
  Ref<Button> chestButton, actionButton, skipButton;
  Ref<Text> captionText, titleText, tierText, actionLabel, actionCountText, hintText;
  Ref<Object> tierRow, queueRoot, queuePips, actionCount;
  Ref<Graphic> tierPlate, tierPlateEdge;
  Ref<Picture> queuePipTemplate;
  Ref<Sprite> queuePipFilled, queuePipEmpty;
  FIELDS(ChestOpeningView, stage, carousel, chestButton, captionText, titleText, tierRow, tierPlate, tierPlateEdge,
         tierText, queueRoot, queuePips, queuePipTemplate, queuePipFilled, queuePipEmpty, actionButton, actionLabel,
         actionCount, actionCountText, hintText, skipButton)

  void ShowClosed(const ChestLook& look, std::string_view source);
  // Hides the tier row too, which ShowClosed then shows again.
  void SetHeader(std::string_view caption, std::string_view title);
  // With the default count of 0 the badge on the button stays hidden.
  void SetAction(std::string_view label, std::function<void()> onClick, int count = 0);
  void HideButtons();
  void ShowQueue(int count);  // with the chest on screen

  void Frame() override;

 private:
  void ShowTier(const ChestLook& look);

  // Grows up to MostQueuePips and never shrinks; ShowQueue hides the pips it doesn't need.
  std::vector<Ref<Picture>> _queuePips;
};

}  // namespace features
