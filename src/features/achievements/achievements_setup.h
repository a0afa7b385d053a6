#pragma once

namespace features {

void RegisterAchievements();

}  // namespace features
