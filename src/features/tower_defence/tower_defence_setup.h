#pragma once

namespace features {

void RegisterTowerDefence();

}  // namespace features
