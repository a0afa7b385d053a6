#pragma once

namespace features {

void RegisterShop();
void CreateRewardWindows();  // after the first scene

}  // namespace features
