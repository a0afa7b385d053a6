#include "app/benches/speed.h"
#include "core/scenario/middle_game.h"

namespace app {

void MeasureRules(engine::Figures& figures) { figures.Add("turns.per_second", core::MeasureTurnsPerSecond(2), "turns"); }

}  // namespace app
