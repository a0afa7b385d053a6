#pragma once

namespace features {

void RegisterThroneRoom();
void TrackNewThroneItems();  // after the first scene

}  // namespace features
