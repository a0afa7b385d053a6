/*
 * Builds the description of what a lesson step points at. A static function starts a Focus with
 * its main target, and the chained calls add further targets or adjust it. Nothing is drawn here;
 * the result is plain data.
 */
#include "features/lessons/model/focus.h"

namespace features {

Focus Focus::Free(float x, float y) { return {.BubbleCenter = {x, y}}; }
Focus Focus::Dim() { return {.What = Kind::Dim}; }
Focus Focus::OnTile(int x, int y, float radius) { return {.What = Kind::Tile, .Tile = {x, y}, .Radius = radius}; }
// The same kind as a tile, told apart by UnitSize alone.
Focus Focus::OnGhost(int x, int y) { return {.What = Kind::Tile, .Tile = {x, y}, .UnitSize = true}; }

Focus Focus::Arrow(int x, int y, float bubbleX, float bubbleY) {
  return {.What = Kind::ArrowTile, .Tile = {x, y}, .BubbleCenter = {bubbleX, bubbleY}};
}

Focus Focus::OnPawn(base::Name pawnId, float radius) {
  return {.What = Kind::Pawn, .PawnId = pawnId, .Radius = radius};
}
Focus Focus::OnUI(Ref<Object> rect, float padding) { return {.What = Kind::UI, .Rect = rect, .Padding = padding}; }
// A missing rect gives a Free focus at its default place instead of a UI one without a target.
Focus Focus::OnUIOrFree(Ref<Object> rect, float padding) { return rect ? OnUI(rect, padding) : Free(); }

// Chained calls return the same object, so a chain begun on a temporary must be copied within its
// own statement.
Focus& Focus::AndTile(int x, int y) {
  ExtraTiles.push_back({x, y});
  return *this;
}

Focus& Focus::AndGhost(int x, int y) {
  ExtraGhosts.push_back({x, y});
  return *this;
}

Focus& Focus::AndPawn(base::Name pawnId) {
  ExtraPawns.push_back(pawnId);
  return *this;
}

Focus& Focus::AndUI(Ref<Object> rect) {
  // Null is dropped, so HasExtras counts only rects that were there when added.
  if (rect) ExtraRects.push_back(rect);
  return *this;
}

Focus& Focus::WithBadges() {
  ShowsBadges = true;
  return *this;
}

Focus& Focus::Size(float width, float height) {
  HoleSize = {width, height};
  return *this;
}

Focus& Focus::Offset(float x, float y) {
  MessageOffset = {x, y};
  return *this;
}

bool Focus::HasExtras() const {
  return !ExtraTiles.empty() || !ExtraPawns.empty() || !ExtraGhosts.empty() || !ExtraRects.empty();
}

}  // namespace features
