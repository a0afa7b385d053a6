#include "features/tutorials/spotlight/hint_bubble.h"

#include "base/maths.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace features {

void HintBubble::Dress(std::string_view message, bool showContinue, TutorialRidozSide side,
                       std::string_view animation) {
  bool isLeft = side == TutorialRidozSide::Left, hasNarrator = isLeft || side == TutorialRidozSide::Right;
  SetActive(noRidoz, !hasNarrator);
  SetActive(ridozLeft, isLeft);
  SetActive(ridozRight, hasNarrator && !isLeft);
  Ref<Object> stand = isLeft ? ridozLeft : ridozRight;
  if (hasNarrator && stand && !animation.empty())
    engine::Play(stand->InChildren<engine::SkeletonGraphic>(engine::Inactive::Include), animation, true);

  SetActive(continueButton, showContinue);
  if (!hintText) return;
  SetText(hintText, message);
  float sides = hasNarrator ? hintTextRidozMargin : hintTextSideMargin;
  float bottom = showContinue ? hintTextBottomMarginWithButton : hintTextBottomMarginNoButton;
  hintText->transform().SetOffsets({sides, bottom}, {-sides, hintText->transform().OffsetMax().y});
  ScaleCornerDecos();
}

Vec2 HintBubble::AuthoredSize() {
  if (!_authoredSize) _authoredSize = transform().Size();
  return *_authoredSize;
}

void HintBubble::Resize(Vec2 sizeOverride) {
  Vec2 authored = AuthoredSize();
  SetSize(object(),
          {sizeOverride.x > 0 ? sizeOverride.x : authored.x, sizeOverride.y > 0 ? sizeOverride.y : authored.y});
  ScaleCornerDecos();
}

Vec2 HintBubble::ScaledSize() const {
  base::Vec3 scale = transform().LocalScale();
  return transform().Size() * Vec2{std::abs(scale.x), std::abs(scale.y)};
}

void HintBubble::ScaleCornerDecos() {
  if (cornerDecoReferenceHeight <= 0) return;
  float scale = base::Clamp(transform().Size().y / cornerDecoReferenceHeight, cornerDecoMinScale, 1.0f);
  for (Ref<Object> stand : {noRidoz, ridozLeft, ridozRight})
    if (stand)
      for (Object* child : stand->Children())
        if (child->Name().starts_with("Corner") && child->Name().ends_with("Deco")) SetScale(child, scale);
}

}  // namespace features
