#pragma once
// How the lists of the ladder are moved by code.

#include <functional>

#include "engine/ui/scroll_view.h"
#include "features/common.h"

namespace features {

struct RankingScroll {
  static constexpr double GuardAfterJump = 0.25, GuardAfterCentring = 0.3;  // seconds in which no page is asked for

  static std::string RowName(std::string_view userId) { return "Entry_" + std::string(userId); }
  static float HiddenHeight(const engine::ScrollView& scroll);

  // It stays there in another size, until somebody scrolls. False: there was nothing to move.
  static bool CentreOn(Ref<engine::ScrollView> scroll, Part row);
  // The rows on the screen stay where they are.
  static void GrowAtTop(Part content, const std::function<void()>& addRows);
};

}  // namespace features
