#pragma once

namespace features {

void RegisterWardrobe();
void TrackNewAvatars();  // after the first scene

}  // namespace features
