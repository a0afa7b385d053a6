/*
 * Fits the hint bubble to its step and works out where it can stand. HintBubble handles the look
 * and size, while BubblePlacement only calculates, in a space where y grows upwards. Best first
 * lets BubbleSearch try a short list of likely places, and turns to the finer grid of Near when
 * each of them covers something. Places are compared by their covered score, where less is better.
 */
#include "features/tutorials/spotlight/hint_bubble.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "base/maths.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace features {
namespace {

using enum TutorialRidozSide;

// The button hangs this many of the bubble's heights below its middle; the narrator is this high for its width.
constexpr float footRoom = 0.8f, narratorHeight = 0.2f;

float OverlapArea(const Rect& a, const Rect& b) {
  float width = std::min(a.Right(), b.Right()) - std::max(a.x, b.x);
  float height = std::min(a.Top(), b.Top()) - std::max(a.y, b.y);
  return width > 0 && height > 0 ? width * height : 0;
}

Rect Around(Rect all, std::span<const Rect> others) {
  for (const Rect& other : others) {
    Vec2 min{std::min(all.x, other.x), std::min(all.y, other.y)};
    all = {min.x, min.y, std::max(all.Right(), other.Right()) - min.x, std::max(all.Top(), other.Top()) - min.y};
  }
  return all;
}

Vec2 WithRoom(const BubblePlacement& bubble, Vec2 center, bool hasNarrator = true) {
  const auto& [area, size, margin] = bubble;
  // A bubble of 400 by 200 keeps its middle at least 160 above the area's bottom, for the button,
  // and 180 below its top: 100 for its own half and 80 for the narrator.
  float headRoom = size.y / 2 + (hasNarrator ? narratorHeight * size.x : 0);
  return {bubble.Inside(center).x, base::Clamp(center.y, area.y + footRoom * size.y, area.Top() - headRoom)};
}

// With the button below the bubble and the narrator on its corner.
float Covered(Vec2 size, BubblePlace place, const Rect& what) {
  auto [w, h] = size;
  float air = 0.03f * w;
  Rect body{place.center.x - w / 2, place.center.y - h / 2, w, h};
  // The narrator reaches 0.12 of the width out of the body and 0.25 into it. What lies under both
  // counts twice, so the sum is a score for comparing places, not an exact area.
  Rect narrator{place.side == Left ? body.x - 0.12f * w : body.Right() - 0.25f * w, body.Top() - 0.3f * h, 0.37f * w,
                0.3f * h + narratorHeight * w + air};
  Rect foot{place.center.x - 0.22f * w, body.y - 0.32f * h, 0.44f * w, 0.32f * h};
  return OverlapArea(body, what) + OverlapArea(narrator, what) + OverlapArea(foot, what);
}

class BubbleSearch {
 public:
  BubbleSearch(const BubblePlacement& bubble, const Rect& hole, std::span<const Rect> extraHoles,
               std::span<const Rect> avoided)
      : _bubble(bubble), _hole(hole), _extraHoles(extraHoles), _avoided(avoided) {}

  BubblePlace Run() {
    const Rect& area = _bubble.area;
    Rect all = Around(_hole, _extraHoles);
    // The order of tries is the order of preference. In an area from 0 to 1000, a hole centred
    // above 780 has the place below it tried first, one centred under 220 the place above it.
    if (_hole.Center().y > area.Top() - 0.22f * area.height) {
      Below(_hole);
      Below(all);
    } else if (_hole.Center().y < area.y + 0.22f * area.height) {
      Above(_hole);
      Above(all);
    }
    Side(_hole);
    Below(_hole);
    Above(_hole);
    Diag(_hole);
    for (const Rect& extra : _extraHoles) Side(extra);
    Below(all);
    Above(all);
    Grid();
    return _best;
  }

 private:
  // Where the bubble's middle may go around a hole.
  Rect Orbit(const Rect& hole) const {
    // With a bubble of 400 by 200 and a margin of 24, the orbit lies 224 beside the hole and 124
    // above and below it, which leaves exactly the margin between their edges.
    Vec2 gap = _bubble.size / 2 + Vec2{_bubble.margin, _bubble.margin};
    return {hole.x - gap.x, hole.y - gap.y, hole.width + 2 * gap.x, hole.height + 2 * gap.y};
  }
  TutorialRidozSide Inwards(const Rect& hole) const { return hole.Center().x < _bubble.area.Center().x ? Right : Left; }

  void Side(const Rect& hole) {
    Try({Orbit(hole).Right(), _hole.Center().y}, Right);
    Try({Orbit(hole).x, _hole.Center().y}, Left);
  }
  void Below(const Rect& hole) { Try({hole.Center().x, Orbit(hole).y}, Inwards(hole)); }
  void Above(const Rect& hole) { Try({hole.Center().x, Orbit(hole).Top()}, Inwards(hole)); }
  void Diag(const Rect& hole) {
    Rect orbit = Orbit(hole);
    Try({orbit.Right(), orbit.y}, Left);
    Try({orbit.x, orbit.y}, Right);
    Try({orbit.Right(), orbit.Top()}, Left);
  }
  void Grid() {
    std::array<Vec2, 20> points;
    for (int n = 0; n < 20; ++n) {
      int column = n % 5, row = n / 5;
      points[n] = _bubble.area.Min() + _bubble.area.Size() * Vec2{0.18f + 0.16f * column, 0.22f + 0.19f * row};
    }
    // Nearest to the hole first, so that among equally good points the bubble stays close to what
    // it explains.
    std::ranges::sort(points, {}, [&](Vec2 point) { return (point - _hole.Center()).Length(); });
    for (Vec2 point : points) Try(point, point.x < _hole.Center().x ? Left : Right);
  }

  void Try(Vec2 center, TutorialRidozSide side) {
    if (_best.covered <= 0) return;
    BubblePlace place{WithRoom(_bubble, center), side};
    float score = Covered(_bubble.size, place, _hole);
    for (const Rect& extra : _extraHoles) score += Covered(_bubble.size, place, extra);
    for (const Rect& kept : _avoided) score += Covered(_bubble.size, place, kept);
    // A later place must be better by more than half a unit, so rounding noise can't displace an
    // earlier, preferred one.
    if (score >= _best.covered - 0.5f) return;
    _best = place;
    _best.covered = score;
  }

  const BubblePlacement& _bubble;
  Rect _hole;
  std::span<const Rect> _extraHoles, _avoided;
  BubblePlace _best{.covered = std::numeric_limits<float>::max()};
};

}  // namespace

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
  // Read once, before Resize changes anything; a later reading would take an override for the
  // authored size.
  if (!_authoredSize) _authoredSize = transform().Size();
  return *_authoredSize;
}

void HintBubble::Resize(Vec2 sizeOverride) {
  Vec2 authored = AuthoredSize();
  // Each axis falls back on its own: {500, 0} gives a width of 500 and the authored height,
  // whatever the last step had set.
  SetSize(object(),
          {sizeOverride.x > 0 ? sizeOverride.x : authored.x, sizeOverride.y > 0 ? sizeOverride.y : authored.y});
  ScaleCornerDecos();
}

Vec2 HintBubble::ScaledSize() const {
  // A mirrored bubble has a negative scale, but its size must stay positive.
  base::Vec3 scale = transform().LocalScale();
  return transform().Size() * Vec2{std::abs(scale.x), std::abs(scale.y)};
}

void HintBubble::ScaleCornerDecos() {
  if (cornerDecoReferenceHeight <= 0) return;
  // The decorations shrink with a low bubble but never grow: with a reference height of 300, a
  // height of 150 gives 0.5, unless the minimum is higher, and 600 gives 1. A reference of zero
  // has returned above, before the division.
  float scale = base::Clamp(transform().Size().y / cornerDecoReferenceHeight, cornerDecoMinScale, 1.0f);
  for (Ref<Object> stand : {noRidoz, ridozLeft, ridozRight})
    if (stand)
      for (Object* child : stand->Children())
        if (child->Name().starts_with("Corner") && child->Name().ends_with("Deco")) SetScale(child, scale);
}

Vec2 BubblePlacement::Inside(Vec2 center) const {
  return {base::Clamp(center.x, area.x + size.x / 2, area.Right() - size.x / 2),
          base::Clamp(center.y, area.y + size.y / 2, area.Top() - size.y / 2)};
}

BubblePlace BubblePlacement::At(Vec2 center, TutorialRidozSide side, std::span<const Rect> avoided) const {
  BubblePlace place{center, side};
  for (const Rect& kept : avoided) place.covered += Covered(size, place, kept);
  place.covered = std::floor(place.covered);
  return place;
}

bool BubblePlacement::Covers(Vec2 center, const Rect& what) const {
  return OverlapArea({center.x - size.x / 2, center.y - size.y / 2, size.x, size.y}, what) > 0;
}

BubblePlace BubblePlacement::Beside(const Rect& hole, Vec2 offset, bool hasNarrator) const {
  // With the area ending at 1920 and the hole at 1500, a bubble 400 wide would need 1500 + 24 +
  // 400 = 1924, so it goes to the left.
  bool fitsRight = hole.Right() + margin + size.x <= area.Right();
  Vec2 center =
      Inside({fitsRight ? hole.Right() + margin + size.x / 2 : hole.x - margin - size.x / 2, hole.Center().y});
  // The offset is added before WithRoom clamps, so it can't push the bubble out of the area. The
  // side ignores the offset.
  return {WithRoom(*this, center + offset, hasNarrator), center.x >= hole.Center().x ? Right : Left};
}

BubblePlace BubblePlacement::Best(const Rect& hole, std::span<const Rect> extraHoles,
                                  std::span<const Rect> avoided) const {
  // A hole over 60% of the area both ways leaves no room around it, so the bubble stands at the
  // right edge, at mid-height, and accepts the overlap.
  bool isHuge = hole.width > 0.6f * area.width && hole.height > 0.6f * area.height;
  if (isHuge) return At({area.Right() - size.x / 2, area.Center().y}, Right, {&hole, 1});
  BubblePlace best = BubbleSearch(*this, hole, extraHoles, avoided).Run();
  if (best.covered <= 0) return best;
  std::vector<Rect> all(avoided.begin(), avoided.end());
  all.push_back(hole);
  all.insert(all.end(), extraHoles.begin(), extraHoles.end());
  // At rounds its score down, so the search's score is rounded too before they are compared. A
  // leftover of 0.4 becomes 0, which nothing can beat, and the first place stays.
  BubblePlace other = Near(best.center, best.side, all);
  return other.covered < std::floor(best.covered) ? other : best;
}

BubblePlace BubblePlacement::Near(Vec2 wished, TutorialRidozSide side, std::span<const Rect> avoided) const {
  constexpr int columns = 24, rows = 16;
  std::vector<Vec2> points{WithRoom(*this, wished)};
  for (int n = 0; n < columns * rows; ++n) {
    Vec2 share{static_cast<float>(n % columns) / (columns - 1), static_cast<float>(n / columns) / (rows - 1)};
    points.push_back(WithRoom(*this, area.Min() + area.Size() * share));
  }
  // Nearest to the wished place first. As only a strictly lower score replaces the best, ties go
  // to the nearer point and, at one point, to the side asked for.
  std::ranges::stable_sort(points, {}, [&](Vec2 point) { return (point - wished).Length(); });
  BubblePlace best{.covered = std::numeric_limits<float>::max()};
  for (Vec2 point : points)
    for (TutorialRidozSide seat : {side, side == Left ? Right : Left}) {
      BubblePlace place = At(point, seat, avoided);
      if (place.covered < best.covered) best = place;
      if (best.covered <= 0) return best;
    }
  return best;
}

}  // namespace features
