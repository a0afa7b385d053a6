#include "match/hud/resolution/history_section.h"

#include "ui/motion/ease.h"

namespace match {

void HistorySection::SetExpanded(bool isExpanded, float seconds) {
  _isExpanded = isExpanded;
  if (isExpanded) {
    object().SetActive(true);
    if (auto fillOnce = std::exchange(fill, nullptr)) fillOnce();
  }
  if (seconds > 0 && IsOn()) return _folding.Restart(*this, Fold(seconds));
  _folding.Stop();
  _shown = isExpanded ? 1 : 0;
  object().SetActive(isExpanded);
}

Sequence HistorySection::Fold(float seconds) {
  co_await engine::Tween(seconds, [this, from = _shown](float t) {
    _shown = std::lerp(from, _isExpanded ? 1.0f : 0.0f, ui::Ease::OutCubic(t));
  });
  object().SetActive(_isExpanded);
}

engine::Room HistorySection::Wants(engine::Axis axis) {
  if (axis == engine::Horizontal || !column) return {-1, -1, -1};
  float height = column->Wants(axis).preferred * _shown;
  return {height, height, 0};
}

}  // namespace match
