#include "app/benches/speed.h"
#include "app/quenvale.h"

namespace app {

std::span<const engine::Bench> Benches() {
  static constexpr engine::Bench benches[] = {
      {"engine", "frames, layouts, drawing, start", nullptr, &MeasureEngine},
      {"rules", "turns that the rules resolve", nullptr, &MeasureRules},
  };
  return benches;
}

}  // namespace app
