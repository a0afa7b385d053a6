#pragma once
// Where a hint stands so that it hides nothing of what it speaks of. All in the overlay's own space.

#include <span>

#include "features/tutorials/tutorial_step.h"

namespace features {

struct BubblePlace {
  Vec2 center;
  TutorialRidozSide side = TutorialRidozSide::Right;  // for the narrator
};

struct BubblePlacement {
  Rect area;  // that it may use
  Vec2 size;
  float margin = 24;  // between it and a hole

  Vec2 Inside(Vec2 center) const;
  // Right of the hole where there is room, else left of it.
  BubblePlace Beside(const Rect& hole, Vec2 offset, bool hasNarrator) const;
  // Of many places around the holes, the first that covers least of them and of what should stay in sight.
  BubblePlace Best(const Rect& hole, std::span<const Rect> extraHoles, std::span<const Rect> avoided) const;
};

}  // namespace features
