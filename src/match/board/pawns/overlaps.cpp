#include "match/board/pawns/overlaps.h"

#include "engine/skeleton/skeleton_copy.h"
#include "match/board/parts/pawn_effect_display.h"
#include "match/board/parts/pawn_view.h"
#include "match/board/pawns/pawn_effects.h"

namespace match {
namespace {

// Where nobody hides the figure, the copy lies on what it shows and can't be told from it.
class ShownThrough : public engine::SkeletonCopy {
 public:
  static constexpr float Alpha = 0.42f;

 protected:
  bool HasChanged() override { return SkeletonCopy::HasChanged() || (source && _flattened.IsLost()); }
  void Fill(engine::Mesh& mesh) override {
    constexpr float pixelsPerUnit =
        engine::skeletonPixelsPerUnit / 2;  // figures on boards are drawn at half their size
    if (source) _flattened.Paint(source->CurrentMesh(), pixelsPerUnit, mesh, nullptr, Alpha);
  }

 private:
  engine::Flattened _flattened;  // else the parts behind others would shine through, too
};

int OrderOf(const BoardPawn& pawn) {
  auto* view = pawn.object->Get<PawnView>();
  return view && view->skeletonRenderer ? view->skeletonRenderer->sortingOrder : 0;
}

// From one pawn to another, in tiles of the screen: right, and towards the viewer.
Vec2 Way(const BoardPawn& from, const BoardPawn& to, Vec2 tile) {
  Vec2 way = (to.object->transform().Position() - from.object->transform().Position()).Flat();
  return {way.x / tile.x, -way.y / tile.y};
}

bool HidesPartly(Vec2 way) { return std::abs(way.x) < 0.6f && way.y > 0.2f && way.y < 2.2f; }
bool HidesFeet(Vec2 way) { return std::abs(way.x) < 0.25f && way.y > 0.2f && way.y < 1.3f; }

}  // namespace

void ShowThroughOthers(Object& pawnObject) {
  auto* figure = pawnObject.InChildren<engine::SkeletonGraphic>();
  if (figure) figure->object().AddChild("ShownThrough").Add<ShownThrough>().source = figure;
}

// Most frames nobody has moved.
void Overlaps::Follow() {
  _figures.clear();
  for (const BoardPawn& pawn : _pawns.All())
    if (pawn.object) _figures.push_back({pawn.object.Get(), pawn.object->transform().Position().Flat()});
  if (_figures == _figuresBefore) return;
  std::swap(_figures, _figuresBefore);
  Arrange();
}

void Overlaps::Arrange() {
  constexpr int overFigure = 12;  // with its ring and its stars
  Vec2 tile = _grid.GetTileDiamondSize();
  for (const BoardPawn& pawn : _pawns.All()) {
    if (!pawn.object) continue;
    int highest = OrderOf(pawn);
    bool areFeetHidden = false;
    for (const BoardPawn& other : _pawns.All()) {
      if (!other.object) continue;
      Vec2 way = Way(pawn, other, tile);
      if (HidesPartly(way)) highest = std::max(highest, OrderOf(other));
      areFeetHidden |= HidesFeet(way);
    }
    // No higher than it must be: badges of those behind it lie above their pawns only.
    if (auto* copy = pawn.object->InChildren<ShownThrough>(engine::Inactive::Include))
      copy->sortingOrder = highest + overFigure;
    if (PawnEffectDisplay* badges = EffectDisplayOf(pawn)) badges->HangBesideHead(areFeetHidden);
  }
}

}  // namespace match
