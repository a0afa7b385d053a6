#pragma once
// Small icons over a pawn for what it plans: spells, an evolution, a revival.

#include <span>

#include "match/board/contents/planned_views.h"

namespace match {

struct ActionIconInfo {
  Ref<engine::Sprite> Icon;  // without one its place stays free
  std::string TooltipName, TooltipDescription;
};

// On each of them, for the pointer.
struct ActionPreviewIcon : Component {
  std::string TooltipName, TooltipDescription;
  FIELDS(ActionPreviewIcon, TooltipName, TooltipDescription)
};

class ActionPreviewIcons {
 public:
  ActionPreviewIcons(Object& board, BoardPawns& pawns, const BoardGrid& grid)
      : _board(board), _pawns(pawns), _grid(grid) {}

  void ShowActionPreviewIcons(Name pawnId, std::span<const ActionIconInfo> icons);  // instead of those before
  void ClearActionPreviewIcons(Name pawnId);
  void ClearActionPreviewIconsExcept(std::span<const Name> pawnIds);
  void ClearAllActionPreviewIcons() { ClearActionPreviewIconsExcept({}); }

 private:
  struct Icon {
    Name pawnId;
    Ref<Object> object;
  };
  Object& _board;
  BoardPawns& _pawns;
  const BoardGrid& _grid;
  std::vector<Icon> _icons;
};

}  // namespace match
