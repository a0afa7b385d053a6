/*
 * Makes the configured pages fit between the larger bars and within the safe width. The
 * constructor records how each page it finds was authored, and Fit first puts those values back,
 * since the steps after it change offsets and scale relative to what they find. Then pages are
 * pushed down from the top bar, lifted off the bottom bar, shrunk to the width and at last shifted
 * sideways. Each step measures what the one before it left, so their order matters.
 */
#include "menu/shell/phone/phone_pages.h"

#include <algorithm>

#include "base/maths.h"
#include "engine/ui/canvas.h"

namespace menu {

constexpr float smallestPage = 0.5f;

// Differing anchors tie the two edges to different heights of the parent, so moving one offset
// changes the page's height.
static bool IsStretchedUpwards(const engine::Transform& place) {
  return !base::Approximately(place.AnchorMin().y, place.AnchorMax().y);
}

PhonePages::PhonePages(const PhoneCanvas& canvas, const PhoneBars& bars) : _canvas(canvas), _bars(bars) {
  const MobileMenuChromeSO& cfg = canvas.cfg;
  // A path may stand in several lists, as Lobby/Lobby does in three by default; its page is still
  // recorded once.
  for (const auto* paths :
       {&cfg.pushedBelowTopbar, &cfg.pushedAboveBottomBar, &cfg.fittedInsideSafeWidth, &cfg.keptInsideSafeArea})
    for (const std::string& path : *paths)
      if (Object* page = canvas.Find(path); page && std::ranges::count(_authored, page, &Authored::page) == 0)
        _authored.push_back(
            {page, page->transform().OffsetMin(), page->transform().OffsetMax(), page->transform().LocalScale()});
}

void PhonePages::Fit() {
  for (const Authored& authored : _authored) {
    if (!authored.page) continue;
    // Without this reset a second Fit would push the page down by ExtraTop again and multiply its
    // earlier shrinking.
    authored.page->transform().SetLocalScale(authored.scale);
    authored.page->transform().SetOffsets(authored.offsetMin, authored.offsetMax);
  }
  for (const std::string& path : _canvas.cfg.pushedBelowTopbar)
    if (Object* page = _canvas.Find(path)) PushBelowTopbar(*page);
  FitBetweenBars();
}

void PhonePages::PushBelowTopbar(Object& page) const {
  engine::Transform& place = page.transform();
  Vec2 drop{0, _bars.ExtraTop()};
  // With an ExtraTop of 60, a stretched page loses 60 at its top and keeps its lower edge; another
  // one moves down whole.
  if (IsStretchedUpwards(place)) place.SetOffsets(place.OffsetMin(), place.OffsetMax() - drop);
  else place.SetAnchoredPosition(place.AnchoredPosition() - drop);
}

void PhonePages::FitBetweenBars() const {
  std::optional<float> barTop = _bars.BottomBarTop();
  for (const std::string& path : _canvas.cfg.pushedAboveBottomBar)
    if (Object* page = _canvas.Find(path); page && barTop && !path.starts_with("PageCollection"))
      LiftAboveBottomBar(*page, *barTop);
  for (const std::string& path : _canvas.cfg.fittedInsideSafeWidth)
    if (Object* page = _canvas.Find(path)) {
      // Shrinking comes first, as it changes the span that the shift then brings inside.
      ShrinkIntoSafeWidth(*page);
      ShiftIntoSafeWidth(*page);
    }
  for (const std::string& path : _canvas.cfg.keptInsideSafeArea)
    if (Object* page = _canvas.Find(path)) ShiftIntoSafeWidth(*page);
}

void PhonePages::LiftAboveBottomBar(Object& page, float barTop) const {
  engine::Transform& place = page.transform();
  float floor = barTop + _canvas.cfg.gapAboveBottomBar;
  Rect before = PlaceOf(page);
  // A page already clear of the bar stays as it is; this step doesn't pull pages down.
  if (before.y >= floor) return;
  if (IsStretchedUpwards(place))
    return place.SetOffsets(place.OffsetMin() + Vec2{0, floor - before.y}, place.OffsetMax());
  // A page of fixed height shrinks to what lies between the bars: canvas top 1080, top bar 120,
  // gap 8 and floor 200 leave 752, so a page 940 high is scaled by 0.8. It never loses more than
  // half here.
  float room = _canvas.Bounds().Top() - _bars.TopHeight() - _canvas.cfg.gapAboveBottomBar - floor;
  if (before.height > room && before.height >= 1) ZoomBy(page, std::max(smallestPage, room / before.height));
  // The zoom has moved the lower edge, so it is measured anew.
  _canvas.Shift(page, {0, floor - PlaceOf(page).y});
}

void PhonePages::ShrinkIntoSafeWidth(Object& page) const {
  std::optional<Rect> span = ChildrenSpan(page);
  if (!span) return;
  Rect safe = SafeWidth();
  // Scaling leaves the pivot in place, so only the distances from it to the edges count. Pivot
  // 500, right edge 1100 and safe edge 980 give 480 / 600 = 0.8. The left side may ask for less,
  // and the smaller factor wins. A distance of 1 or less is skipped, as dividing by it would give
  // wild factors.
  float pivot = engine::LocalToLocal(page, {}, _canvas.root).x, factor = 1;
  if (span->Right() > safe.Right() && span->Right() - pivot > 1)
    factor = (safe.Right() - pivot) / (span->Right() - pivot);
  if (span->x < safe.x && pivot - span->x > 1) factor = std::min(factor, (pivot - safe.x) / (pivot - span->x));
  ZoomBy(page, std::clamp(factor, smallestPage, 1.0f));
}

void PhonePages::ShiftIntoSafeWidth(Object& page) const {
  std::optional<Rect> span = ChildrenSpan(page);
  if (!span) return;
  Rect safe = SafeWidth();
  // If both sides stick out, the right edge is the one brought in line. Right edge 1000 against
  // 980 moves the page by -20.
  float way = span->Right() > safe.Right() ? safe.Right() - span->Right() : std::max(0.0f, safe.x - span->x);
  if (std::abs(way) >= 0.5f) _canvas.Shift(page, {way, 0});
}

Rect PhonePages::SafeWidth() const {
  float margin = _canvas.cfg.safeAreaMargin;
  return engine::Edges{.left = margin, .right = margin}.Inside(_canvas.Insets().Inside(_canvas.Bounds()));
}

Rect PhonePages::PlaceOf(Object& element) const {
  base::Affine toCanvas = _canvas.root.transform().FromWorld().Flat() * element.transform().ToWorld().Flat();
  return engine::BoundsOf(element.transform().Rect(), toCanvas);
}

std::optional<Rect> PhonePages::ChildrenSpan(Object& page) const {
  std::optional<Rect> span;
  for (Object* child : page.Children()) {
    // Hidden children don't widen the span; a page with no active rectangle has none, and callers
    // leave it alone.
    if (!child->IsActiveSelf() || !child->transform().IsRectangle()) continue;
    Rect own = PlaceOf(*child), before = span.value_or(own);
    float left = std::min(before.x, own.x);
    span = {.x = left, .width = std::max(before.Right(), own.Right()) - left};
  }
  return span;
}

}  // namespace menu
