#include "match/board/contents/coordinate_overlay.h"

#include "engine/text/text.h"
#include "match/board/tile_label.h"

namespace match {

void CoordinateOverlay::ShowCoordinateOverlay() {
  if (std::exchange(_isVisible, true)) return;
  for (int y = 0; y < _grid.Height(); ++y)
    for (int x = 0; x < _grid.Width(); ++x) {
      if (!_grid.IsWalkable({x, y})) continue;
      Ref<engine::Template> field = (x + y) % 2 == 0 ? _look.coordOverlayBlackPrefab : _look.coordOverlayWhitePrefab;
      Object* label = field ? engine::Spawn(field, _board) : nullptr;
      if (!label) continue;
      label->Rename("CoordOverlay_" + std::to_string(x) + "_" + std::to_string(y));
      label->transform().SetPosition(_grid.GridToWorld({x, y}));
      engine::SetText(label->InChildren<engine::Text>(), PositionToChessNotation({x, y}, _grid.Height()));
      _labels.push_back(label);
    }
}

void CoordinateOverlay::HideCoordinateOverlay() {
  _isVisible = false;
  for (const auto& label : std::exchange(_labels, {})) engine::Destroy(label);
}

}  // namespace match
