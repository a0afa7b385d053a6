/*
 * Measures how fast the rules resolve turns and how the computer opponents perform, and adds the
 * results to the caller's figures.
 */
#include "app/benches/speed.h"
#include "core/ai/opponent_speed.h"
#include "core/scenario/middle_game.h"

namespace app {

void MeasureRules(engine::Figures& figures) {
  figures.Add("turns.per_second", core::MeasureTurnsPerSecond(2), "turns");
}

void MeasureOpponents(engine::Figures& figures) {
  core::MeasureOpponents([&figures](auto name, double value, auto unit) { figures.Add(name, value, unit); });
}

}  // namespace app
