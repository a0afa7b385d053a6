#pragma once

namespace features {

void RegisterVoices();
void CreateVoiceDirector();  // after the first scene: matches look for it in the world

}  // namespace features
