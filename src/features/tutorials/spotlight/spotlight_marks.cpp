/*
 * Marks the holes and darkens what lies around them, with rings that turn and pulse, arrows, and a
 * mesh left open at the holes. Rings and arrows for extra holes are clones from a MarkCopies pool,
 * addressed by index and hidden rather than destroyed when not needed. Points come in the overlay
 * root's space and pass through PlaceInParent(), so a mark's parent has to share that space.
 * Surround() and Point() set places; Animate() then only turns and scales the rings that show.
 */
#include "features/tutorials/spotlight/spotlight_marks.h"

#include <algorithm>
#include <numbers>

#include "base/maths.h"
#include "base/text.h"

namespace features {

// Fills the pool up to index, so index 2 on an empty pool makes three copies but shows just the
// third. The rest stay hidden, which lets callers skip indices.
Object& MarkCopies::Shown(Object& mark, std::size_t index) {
  while (_copies.size() <= index) {
    Object* copy = Clone(mark, mark.Parent(), base::Format("{0}_extra{1}", mark.Name(), _copies.size()));
    copy->SetActive(false);
    copy->MoveAfter(mark);  // below the bubble
    _copies.push_back(copy);
  }
  _copies[index]->SetActive(true);
  return *_copies[index];
}

void MarkCopies::HideFrom(std::size_t first) {
  for (std::size_t i = first; i < _copies.size(); ++i) SetActive(_copies[i], false);
}

// Positions count from the anchor, so the anchor's share is taken out. In a parent from -500 to
// 500, x = 100 becomes 100 for an anchor at 0.5 and 600 for one at 0. Both anchors must coincide.
void PlaceInParent(Part part, Vec2 point) {
  if (!part) return;
  Rect parent = part->Parent()->transform().Rect();
  SetPosition(part, point - parent.Min() - parent.Size() * part->transform().AnchorMin());
}

// --- rings ---

static bool SameLetter(char32_t a, char32_t b) { return base::Lower(a) == base::Lower(b); }

static void ScaleRingStars(Object& ring, Vec2 holeSize) {
  // Grows with the hole's shorter side: 100 gives 0.5, 250 gives 1, 400 gives 1.5. At scale 1
  // "StarTopLeft" goes to (-20, 20), and a name without a side word stays at 0 on that axis.
  float scale = std::max(0.01f, (std::min(holeSize.x, holeSize.y) - 100) / 300 + 0.5f);
  for (Object* star : ring.Children()) {
    std::string_view name = star->Name();
    if (!name.starts_with("Star")) continue;
    auto says = [&](std::string_view side) { return !std::ranges::search(name, side, SameLetter).empty(); };
    auto way = [&](auto more, auto less) { return says(more) ? 1.0f : says(less) ? -1.0f : 0.0f; };
    SetScale(star, scale);
    SetPosition(star, Vec2{way("Right", "Left"), way("Top", "Bot")} * (20 * scale));
  }
}

void SpotlightRings::PositionRingForHole(Object& ring, const Rect& hole) const {
  PlaceInParent(ring, hole.Center());
  if (hole.width <= 0 || hole.height <= 0) return;
  Vec2 size = ringSizeOffset + hole.Size() * std::max(ringSizeMultiplier, 0.01f);
  SetSize(ring, {std::max(size.x, 0.0f), std::max(size.y, 0.0f)});
  ScaleRingStars(ring, hole.Size());
}

void SpotlightRings::Surround(const Rect& hole, std::span<const Rect> extraHoles, const std::vector<bool>& hasRing) {
  if (!ringIndicator) return;
  SetActive(ringIndicator, true);
  PositionRingForHole(*ringIndicator, hole);
  for (std::size_t i = 0; i < extraHoles.size(); ++i) {
    // A hole without a set flag, or past the end of the flags, gets no ring. A copy left at its
    // index is hidden, but none is made for it.
    if (i < hasRing.size() && hasRing[i]) PositionRingForHole(_extraRings.Shown(*ringIndicator, i), extraHoles[i]);
    else if (i < _extraRings.All().size()) SetActive(_extraRings.All()[i], false);
  }
  _extraRings.HideFrom(extraHoles.size());
}

void SpotlightRings::Animate(float seconds) {
  // One phase serves all rings, so they pulse together. Speed 1.2 means 1.2 pulses a second, and
  // amplitude 0.08 a scale from 0.92 to 1.08.
  _pulsePhase += 2 * std::numbers::pi_v<float> * ringPulseSpeed * seconds;
  auto turn = [&](Ref<Object> ring) {
    if (!IsActive(ring)) return;
    SetAngle(ring, std::fmod(ring->transform().LocalRotation().z - ringRotationSpeed * seconds, 360.0f));
    SetScale(ring, 1 + ringPulseAmplitude * std::sin(_pulsePhase));
  };
  turn(ringIndicator);
  for (Ref<Object> ring : _extraRings.All()) turn(ring);
}

void SpotlightRings::Hide() {
  SetActive(ringIndicator, false);
  _extraRings.HideFrom(0);
}

// --- arrows ---

static Picture* ArtOf(const Object& arrow) { return arrow.InChildren<Picture>(engine::Inactive::Include); }

static void Aim(Object& arrow, const SpotlightArrow& aim) {
  PlaceInParent(arrow, aim.target + aim.offset);
  SetColor(ArtOf(arrow), aim.color);
}

void SpotlightArrows::Point(const std::optional<SpotlightArrow>& main, std::span<const SpotlightArrow> extras) {
  if (!arrowParent) return;
  SetActive(arrowParent, main.has_value());
  if (main) Aim(*arrowParent, *main);
  for (std::size_t i = 0; i < extras.size(); ++i) Aim(_extraArrows.Shown(*arrowParent, i), extras[i]);
  _extraArrows.HideFrom(extras.size());
}

void SpotlightArrows::Scale(float scale) {
  if (!arrowParent) return;
  // Kept from the first call, so scales don't pile up: 2 and then 1.5 ends at 1.5 times the
  // arrow's own scale.
  if (!_arrowBaseScale) _arrowBaseScale = arrowParent->transform().LocalScale();
  arrowParent->transform().SetLocalScale(*_arrowBaseScale * scale);
}

void SpotlightArrows::RestoreScale() {
  if (_arrowBaseScale) Scale(1);
  _arrowBaseScale.reset();
}

Vec2 SpotlightArrows::Tip() const {
  if (!arrowParent) return {};
  Picture* art = ArtOf(*arrowParent);
  // Corners 0 and 3 end the lower edge, where art that points down has its tip.
  auto corners = (art ? art->transform() : arrowParent->transform()).Corners();
  return transform().FromWorld((corners[0] + corners[3]) / 2).Flat();
}

static void SortCuts(std::vector<float>& cuts) {
  constexpr float hair = 0.001f;
  // The first two cuts must be the mask's own bounds. With 0 and 100, a hole from -20 to 30 leaves
  // the cuts 0, 30 and 100.
  for (float& cut : std::span(cuts).subspan(2)) cut = base::Clamp(cut, cuts[0], cuts[1]);
  std::ranges::sort(cuts);
  cuts.erase(std::unique(cuts.begin(), cuts.end(), [](float a, float b) { return b - a < hair; }), cuts.end());
}

void TutorialHoleMask::SetHoles(std::span<const Rect> holes) {
  if (std::ranges::equal(holes, _holes)) return;
  _holes.assign(holes.begin(), holes.end());
  MarkMesh();
}

bool TutorialHoleMask::IsInHole(Vec2 point) const {
  return std::ranges::any_of(_holes, [&](const Rect& hole) { return hole.Contains(point); });
}

// Cut along all edges of all holes, no cell lies partly in one: nothing is drawn twice, and no seam shows.
void TutorialHoleMask::Fill(engine::Mesh& mesh) {
  Rect whole = transform().Rect();
  _xs = {whole.x, whole.Right()};
  _ys = {whole.y, whole.Top()};
  for (const Rect& hole : _holes) {
    _xs.insert(_xs.end(), {hole.x, hole.Right()});
    _ys.insert(_ys.end(), {hole.y, hole.Top()});
  }
  SortCuts(_xs);
  SortCuts(_ys);

  mesh.Use(nullptr, material);
  for (std::size_t x = 1; x < _xs.size(); ++x)
    for (std::size_t y = 1; y < _ys.size(); ++y) {
      Rect cell{_xs[x - 1], _ys[y - 1], _xs[x] - _xs[x - 1], _ys[y] - _ys[y - 1]};
      if (!IsInHole(cell.Center())) mesh.AddQuad(cell, {}, {});
    }
}

}  // namespace features
