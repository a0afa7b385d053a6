/*
 * Lays a centred row of icon objects over a pawn, each with a picture, a trigger collider and the
 * tooltip texts for the pointer. Showing icons first clears the pawn's earlier ones, and _icons
 * records which pawn each object belongs to, so that they can be cleared by pawn.
 */
#include "match/board/contents/action_preview_icons.h"

#include <algorithm>

#include "engine/graphics/box_collider.h"
#include "match/board/contents/destroy_where.h"

namespace match {
namespace {

constexpr float side = 1.5f, gap = 0.15f;               // world units
constexpr float lift = 4, liftOfPawnsWithBadges = 3;
constexpr float drawn = 0.7f;  // of its place: the pictures have no margin of their own, and would dwarf the pawn
constexpr int aboveBoard = 3000;

}  // namespace

void ActionPreviewIcons::ShowActionPreviewIcons(Name pawnId, std::span<const ActionIconInfo> icons) {
  ClearActionPreviewIcons(pawnId);
  const BoardPawn* pawn = _pawns.Find(pawnId);
  if (!pawn) return;
  Vec3 place = _grid.GridToWorld(pawn->Tile());
  if (pawn->object) place.y = pawn->object->transform().Position().y;
  place.y += pawn->data.StatusEffects.empty() ? lift : liftOfPawnsWithBadges;
  float width = side * static_cast<float>(icons.size()) + gap * static_cast<float>(icons.size() - 1);
  for (std::size_t i = 0; i < icons.size(); ++i) {
    if (!icons[i].Icon) continue;
    Object& object = _board.AddChild("ActionPreview_" + pawnId.String() + "_" + std::to_string(i));
    // Neighbours sit side + gap = 1.65 apart. Two icons make a width of 3.15, so their centres lie
    // at -0.825 and +0.825 from the pawn's.
    object.transform().SetPosition(
        {place.x + (side - width) / 2 + (side + gap) * static_cast<float>(i), place.y, place.z});
    Vec2 size = icons[i].Icon->WorldSize();
    float longer = std::max(size.x, size.y), scale = longer > 0.001f ? side / longer : side;
    object.transform().SetLocalScale(scale);
    Object& picture = object.AddChild("Picture");
    picture.transform().SetLocalScale(drawn);
    // Lowers the picture by half of what the shrinking took off a full-height one, so that its
    // foot stays where it was: (0.7 - 1) * 1.5 / 2 = -0.225. Dividing by scale undoes the parent's
    // scaling.
    picture.transform().SetLocalPosition({0, (drawn - 1) * side / 2 / scale, 0});
    auto& renderer = picture.Add<engine::SpriteRenderer>();
    renderer.sprite = icons[i].Icon;
    renderer.sortingOrder = aboveBoard;
    auto& collider = object.Add<engine::BoxCollider>();
    // Divided by scale as well, so the area for the pointer stays 1.5 wide whatever the sprite's
    // size.
    collider.size = {side / scale, side / scale};
    collider.isTrigger = true;
    auto& words = object.Add<ActionPreviewIcon>();
    words.TooltipName = icons[i].TooltipName;
    words.TooltipDescription = icons[i].TooltipDescription;
    _icons.push_back({pawnId, object});
  }
}

void ActionPreviewIcons::ClearActionPreviewIcons(Name pawnId) {
  DestroyWhere(_icons, [pawnId](const Icon& icon) { return icon.pawnId == pawnId; });
}

void ActionPreviewIcons::ClearActionPreviewIconsExcept(std::span<const Name> pawnIds) {
  DestroyWhere(_icons, [pawnIds](const Icon& icon) { return !std::ranges::count(pawnIds, icon.pawnId); });
}

}  // namespace match
