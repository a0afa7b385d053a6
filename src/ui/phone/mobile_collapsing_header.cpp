/*
 * Blends a header between its open and its collapsed look with one number, _t, from 0 to 1. Each
 * frame Capture stores the open look if that hasn't happened yet, Rescan renews the known lists
 * when it is time, IsScrolledDown picks the goal, and Apply writes the look for the eased _t.
 * Capture has to run before the first Apply, because it reads the open look from the elements that
 * Apply changes.
 */
#include "ui/phone/mobile_collapsing_header.h"

#include <algorithm>

#include "base/maths.h"
#include "ui/motion/canvas_group_fader.h"

namespace ui {

void MobileCollapsingHeader::Frame() {
  Capture();
  Rescan();
  float goal = IsScrolledDown() ? 1 : 0;
  if (base::Approximately(_t, goal)) return;
  // At a speed of 9 and 60 frames a second a step is 0.15, so the whole way takes 7 frames.
  _t = base::MoveTowards(_t, goal, RealDelta() * speed);
  Apply(base::Smoothstep(_t));
}

void MobileCollapsingHeader::ForceState(float collapsed) {
  Capture();
  // The next Frame goes on from here towards the goal that the lists set.
  Apply(_t = base::Clamp01(collapsed));
}

void MobileCollapsingHeader::Capture() {
  // A second reading could take a half collapsed look for the open one.
  if (std::exchange(_captured, true)) return;
  for (Entry& entry : entries) {
    if (!entry.target) continue;
    const engine::Transform& place = entry.target->transform();
    entry.openPosition = place.AnchoredPosition();
    entry.openSize = place.SizeDelta();
    entry.openScale = place.LocalScale().x;
  }
  for (auto element : collapseHeight)
    _openHeights.push_back(element ? OpenHeight{element->preferred.y, element->min.y} : OpenHeight{});
}

void MobileCollapsingHeader::Rescan() {
  constexpr double every = 0.5;
  if (engine::Time().realTime < _nextScan) return;
  _nextScan = engine::Time().realTime + every;
  _found.clear();
  if (scrollRoot) scrollRoot->CollectInChildren(_found);
  // Lists may go before the next scan, so references are kept, not the bare pointers.
  _scrolls.assign(_found.begin(), _found.end());
}

bool MobileCollapsingHeader::IsScrolledDown() const {
  return std::ranges::any_of(_scrolls, [this](const auto& scroll) {
    return scroll && scroll->isVertical && scroll->IsOn() && scroll->content &&
           scroll->content->transform().AnchoredPosition().y > threshold;
  });
}

void MobileCollapsingHeader::Apply(float k) {
  for (const Entry& entry : entries) {
    if (!entry.target) continue;
    engine::Transform& place = entry.target->transform();
    float scale = base::Lerp(entry.openScale, entry.collapsedScale, k);
    if (entry.position) place.SetAnchoredPosition(base::Lerp(entry.openPosition, entry.collapsedPosition, k));
    if (entry.size) place.SetSizeDelta(base::Lerp(entry.openSize, entry.collapsedSize, k));
    if (entry.scale) place.SetLocalScale({scale, scale, 1});
  }
  for (auto group : fadeOut) {
    SetAlpha(group, 1 - k);
    // Pointers pass through from the middle of the way on, before the group has quite faded.
    if (group) group->blocksPointer = k < 0.5f;
  }
  for (std::size_t i = 0; i < std::min(collapseHeight.size(), _openHeights.size()); ++i) {
    if (!collapseHeight[i]) continue;
    collapseHeight[i]->preferred.y = _openHeights[i].preferred * (1 - k);
    // A minimum below 0 is no height to shrink, so it stays as it is.
    if (_openHeights[i].min >= 0) collapseHeight[i]->min.y = _openHeights[i].min * (1 - k);
  }
}

}  // namespace ui
