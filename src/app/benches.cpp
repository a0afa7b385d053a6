#include "app/benches/pages.h"
#include "app/benches/speed.h"
#include "app/quenvale.h"

namespace app {

std::span<const engine::Bench> Benches() {
  static constexpr engine::Bench benches[] = {
      {"engine", "frames, layouts, drawing, start", nullptr, &MeasureEngine},
      {"rules", "turns that the rules resolve", nullptr, &MeasureRules},
      {"widgets", "widgets that code builds and draws", &ShowWidgets},
  };
  return benches;
}

}  // namespace app
