/*
 * Measures, in the canvas's space, how far the visible parts of the plate reach, and lowers the
 * card by what intrudes on the top bar. Late repeats this from the card's remembered resting
 * position, so a new plate or a moved bar is followed without any event. PlateBottom uses the same
 * measure to tell others where the card ends.
 */
#include "menu/shell/card/profile_plate_clearance.h"

#include "menu/shell/phone/mobile_menu_chrome.h"

namespace menu {
namespace {

// Goes through world space, so the two objects need not be parent and child.
Rect BoundsIn(const Object& space, const Object& rectangle) {
  base::Affine toSpace = space.transform().FromWorld().Flat() * rectangle.transform().ToWorld().Flat();
  return engine::BoundsOf(rectangle.transform().Rect(), toSpace);
}

}  // namespace

std::optional<ProfilePlateClearance::Span> ProfilePlateClearance::PlateSpan() {
  const Object *plate = object().Find("Plate"), *canvas = object().Parent();
  if (!plate || !canvas) return std::nullopt;
  // The list keeps its memory between calls, since this runs every frame; it has to be emptied
  // first.
  _graphics.clear();
  plate->CollectInChildren(_graphics);
  std::optional<Span> span;
  for (const Graphic* graphic : _graphics) {
    bool isLight = graphic->object().Parent()->Get<engine::Clip>();  // larger than what is seen of it
    if (!graphic->IsOn() || !graphic->isVisible || graphic->color.a < 0.05f || isLight) continue;
    Rect bounds = BoundsIn(*canvas, graphic->object());
    // The first visible graphic starts the span. Starting from zero would stretch it to the
    // canvas's origin. If nothing is visible, there is no span at all.
    if (!span) span = {bounds.y, bounds.Top()};
    span = {std::min(span->bottom, bounds.y), std::max(span->top, bounds.Top())};
  }
  return span;
}

float ProfilePlateClearance::Overshoot() {
  std::optional<Span> plate = PlateSpan();
  const Object* topbar = plate ? object().Parent()->Find("TopbarParentSafeScreen/Topbar") : nullptr;
  // With the bar's lower edge at 500 and a gap of 6, the plate may reach 494: a top at 510 gives
  // 16, one at 480 gives 0.
  return topbar ? std::max(0.0f, plate->top - (BoundsIn(*object().Parent(), *topbar).y - gapBelowTopbar)) : 0;
}

std::optional<Vec2> ProfilePlateClearance::PlateBottom() {
  std::optional<Span> plate = PlateSpan();
  if (!plate) return std::nullopt;
  const Object& canvas = *object().Parent();
  Rect card = BoundsIn(canvas, object());
  float bottom = std::min(card.y, plate->bottom);
  // The guest button counts only while it is shown, as it can hang lower than both card and plate.
  if (Object* guestButton = object().Find("CreateAccountButton"); IsActive(guestButton))
    bottom = std::min(bottom, BoundsIn(canvas, *guestButton).y);
  return canvas.transform().ToWorld({card.x, bottom}).Flat();
}

void ProfilePlateClearance::Late() {
  if (MobileMenuChrome::Instance) return;  // it places the card itself
  if (!_basePos) _basePos = transform().AnchoredPosition();
  // The card goes back to its resting place before it is measured. Measured while lowered, it
  // would seem clear, and would jump up and down on alternate frames.
  if (_applied != 0) transform().SetAnchoredPosition(*_basePos);
  _applied = Overshoot();
  if (_applied != 0) transform().SetAnchoredPosition(*_basePos - Vec2{0, _applied});
}

}  // namespace menu
