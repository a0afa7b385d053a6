#pragma once
// The plate with a tutorial's words, its narrator on one of the upper corners, and the button that goes on.

#include <optional>

#include "features/tutorials/tutorial_step.h"

namespace features {

class HintBubble : public Component {
 public:
  static constexpr bool needsRectangle = true;

  Ref<Text> hintText;
  Ref<Button> continueButton;
  Ref<Object> noRidoz, ridozLeft, ridozRight;  // one of them shows; each has its own "Corner…Deco"
  float hintTextBottomMarginWithButton = 60, hintTextBottomMarginNoButton = 16;
  float hintTextSideMargin = 24, hintTextRidozMargin = 64;
  float cornerDecoReferenceHeight = 350, cornerDecoMinScale = 0.45f;
  FIELDS(HintBubble, hintText, continueButton, noRidoz, ridozLeft, ridozRight, hintTextBottomMarginWithButton,
         hintTextBottomMarginNoButton, hintTextSideMargin, hintTextRidozMargin, cornerDecoReferenceHeight,
         cornerDecoMinScale)

  void Dress(std::string_view message, bool showContinue, TutorialRidozSide side, std::string_view animation);
  Vec2 AuthoredSize();
  void Resize(Vec2 sizeOverride);  // an axis at 0 has the authored size
  Vec2 ScaledSize() const;

 private:
  void ScaleCornerDecos();

  std::optional<Vec2> _authoredSize;
};

}  // namespace features
