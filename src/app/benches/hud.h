/*
 * Declares how a moment of the match's interface is shown and how its cost is measured.
 */
#pragma once

#include "engine/app/game.h"

namespace app {

void ShowHud(engine::World& world, const std::string& moment);
void MeasureHud(engine::Figures& figures);

}  // namespace app
