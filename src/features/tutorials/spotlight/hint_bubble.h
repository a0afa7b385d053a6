#pragma once
// The plate with a tutorial's words, its narrator on one of the upper corners, and the button that goes on.

#include <optional>
#include <span>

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

// Where a hint stands so that it hides nothing of what it speaks of. All in the overlay's own space.
struct BubblePlace {
  Vec2 center;
  TutorialRidozSide side = TutorialRidozSide::Right;  // for the narrator
  float covered = 0;                                  // of what should stay in sight
};

struct BubblePlacement {
  Rect area;  // that it may use
  Vec2 size;
  float margin = 24;  // between it and a hole

  Vec2 Inside(Vec2 center) const;
  bool Covers(Vec2 center, const Rect& what) const;
  BubblePlace At(Vec2 center, TutorialRidozSide side, std::span<const Rect> avoided) const;
  // Right of the hole where there is room, else left of it.
  BubblePlace Beside(const Rect& hole, Vec2 offset, bool hasNarrator) const;
  // Of many places around the holes, the first that covers least of them and of what should stay in sight. Where none
  // of them is free, any other.
  BubblePlace Best(const Rect& hole, std::span<const Rect> extraHoles, std::span<const Rect> avoided) const;
  // The nearest to a wished place, without any hole, that covers least of those; the narrator sits where he covers
  // less.
  BubblePlace Near(Vec2 wished, TutorialRidozSide side, std::span<const Rect> avoided) const;
};

}  // namespace features
