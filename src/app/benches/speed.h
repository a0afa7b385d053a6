/*
 * Declares measuring functions of one shape: each takes the same engine::Figures by reference and
 * returns nothing.
 */
#pragma once

#include "engine/app/game.h"

namespace app {

void MeasureEngine(engine::Figures& figures);
void MeasureHud(engine::Figures& figures);
void MeasureMemory(engine::Figures& figures);
void MeasureRules(engine::Figures& figures);
void MeasureOpponents(engine::Figures& figures);
void MeasureNames(engine::Figures& figures);
void MeasureBoard(engine::Figures& figures);

}  // namespace app
