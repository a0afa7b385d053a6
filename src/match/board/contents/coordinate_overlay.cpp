/*
 * Puts a label with its chess-like name on each walkable tile for which a template is set, and
 * lets a button switch the labels on and off. Showing and hiding keep _isVisible in step with
 * _labels, and the button reads that flag to choose its icon.
 */
#include "match/board/contents/coordinate_overlay.h"

#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "match/board/board_renderer.h"

namespace match {

void CoordinateOverlay::ShowCoordinateOverlay() {
  // A second call while visible would otherwise spawn a second set of labels over the first.
  if (std::exchange(_isVisible, true)) return;
  for (int y = 0; y < _grid.Height(); ++y)
    for (int x = 0; x < _grid.Width(); ++x) {
      if (!_grid.IsWalkable({x, y})) continue;
      // Alternates like a chessboard: (0, 0) takes the black template, (3, 4) with its sum of 7
      // the white one.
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

void CoordinateOverlay::Refresh() {
  if (!_isVisible) return;
  // Hiding first also resets _isVisible, without which showing would return at once.
  HideCoordinateOverlay();
  ShowCoordinateOverlay();
}

void CoordOverlayButton::Started() {
  if (!boardRenderer) boardRenderer = world().Find<BoardRenderer>();
  engine::WhenClicked(object().Get<engine::Button>(), *this, [this] {
    if (boardRenderer) boardRenderer->coordinates().ToggleCoordinateOverlay();
    ShowIcon();
  });
  ShowIcon();
}

void CoordOverlayButton::ShowIcon() {
  bool isShown = boardRenderer && boardRenderer->coordinates().CoordOverlayVisible();
  engine::SetActive(iconShow, !isShown);
  engine::SetActive(iconHide, isShown);
}

}  // namespace match
