#pragma once
// What a line of a lesson is about.
//
//   Focus::OnPawn(sakor).AndUI(hud->EnergyRect())

#include "base/name.h"
#include "core/model/position.h"
#include "features/common.h"

namespace features {

struct Focus {
  enum class Kind { Free, Dim, Tile, Pawn, UI, ArrowTile };

  Kind What = Kind::Free;
  core::Position Tile{0, 0};
  base::Name PawnId;
  Ref<Object> Rect;
  float Radius = 1;          // in the world
  bool UnitSize = false;     // the hole on a tile has room for a pawn
  Vec2 HoleSize;             // none: as large as its subject
  bool ShowsBadges = false;  // holes around pawns reach down to the icons of their states
  std::vector<core::Position> ExtraGhosts;
  float Padding = 10;
  Vec2 BubbleCenter{0.5f, 0.8f};  // parts of the screen
  Vec2 MessageOffset;
  std::vector<core::Position> ExtraTiles;
  std::vector<base::Name> ExtraPawns;
  std::vector<Ref<Object>> ExtraRects;

  static Focus Free(float x = 0.76f, float y = 0.5f);
  static Focus Dim();
  static Focus OnTile(int x, int y, float radius = 0.9f);
  static Focus Arrow(int x, int y, float bubbleX = 0.76f, float bubbleY = 0.5f);
  static Focus OnGhost(int x, int y);
  static Focus OnPawn(base::Name pawnId, float radius = 1.35f);
  static Focus OnUI(Ref<Object> rect, float padding = 12);        // without it, the whole screen is dimmed
  static Focus OnUIOrFree(Ref<Object> rect, float padding = 12);  // without it, the board stays in view

  Focus& AndTile(int x, int y);
  Focus& AndGhost(int x, int y);
  Focus& AndPawn(base::Name pawnId);
  Focus& AndUI(Ref<Object> rect);
  Focus& WithBadges();
  Focus& Size(float width, float height);
  Focus& Offset(float x, float y);

  bool HasExtras() const;
};
ENUM(Focus::Kind, Free, Dim, Tile, Pawn, UI, ArrowTile)

}  // namespace features
