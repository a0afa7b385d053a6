#pragma once

namespace features {

void RegisterLadder();
void AwaitSeasonRewards();  // after the first scene

}  // namespace features
