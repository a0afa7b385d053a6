#pragma once
// Lays splash art over its parent so that it covers it, with the champion's head where the card wants it.

#include "base/maths.h"
#include "engine/objects/object.h"

namespace ui {

class ProfileCardSplashFrame : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;

  base::Vec2 focus{0.5f, 0.75f};  // the head, in the picture
  base::Vec2 target{0.5f, 0.7f};  // in the parent; high, since a card has its name at the bottom
  float zoom = 1.3f, aspect = 1;
  FIELDS(ProfileCardSplashFrame, focus, target, zoom, aspect)

  void Set(base::Vec2 headFocus, float headZoom, float imageAspect) {
    focus = headFocus;
    zoom = std::max(headZoom, 1.0f);
    aspect = imageAspect > 0 ? imageAspect : 1;
    Late();
  }

  void Late() override {
    base::Vec2 card = object().Parent() ? object().Parent()->transform().Size() : base::Vec2{};
    if (card.x <= 1 || card.y <= 1) return;
    base::Vec2 size = base::Vec2{aspect, 1} * (std::max(card.y, card.x / aspect) * zoom);
    base::Vec2 place = card * target - focus * size, least = card - size;
    transform().SetAnchors({}, {});
    transform().SetPivot({});
    transform().SetSize(size);
    transform().SetAnchoredPosition({base::Clamp(place.x, least.x, 0.0f), base::Clamp(place.y, least.y, 0.0f)});
  }
};

}  // namespace ui
