/*
 * Keeps the first _count pills of a row lit and animates those that a change adds.
 */
#include "match/hud/frame/pill_row.h"

#include <algorithm>

#include "engine/skeleton/skeleton_graphic.h"

namespace match {

void PillRow::Bind(Pills pills) {
  _pills = std::move(pills);
  DeactivateAllPills();
}

bool PillRow::UpdatePills(int target) {
  // With 3 pills a target of 5 lights 3, and a negative one lights none.
  target = std::clamp(target, 0, static_cast<int>(_pills.size()));
  for (int i = _count; i < target; ++i) {
    engine::SetActive(_pills[i], true);
    Play(_pills[i].Get(), "VALIDED_");
  }
  for (int i = target; i < _count; ++i) engine::SetActive(_pills[i], false);
  // Stores the new count and compares it with the old: 1 to 3 gives true, 3 to 2 false.
  return target > std::exchange(_count, target);
}

void PillRow::PlayReadyBurst() {
  for (int i = 0; i < _count; ++i)
    if (engine::IsActive(_pills[i])) Play(_pills[i].Get(), "FULL_VALIDED_");
}

void PillRow::DeactivateAllPills() {
  for (const auto& pill : _pills) engine::SetActive(pill, false);
  _count = 0;
}

void PillRow::Play(Object* pill, const std::string& once) const {
  auto* skeleton = pill ? pill->InChildren<engine::SkeletonGraphic>(engine::Inactive::Include) : nullptr;
  engine::Play(skeleton, once + _color, false);
  engine::Queue(skeleton, "PILLS_" + _color, true);
}

}  // namespace match
