#pragma once
// How catalogues name a sound. Without a clip it is silent.

#include "content/asset_ids.h"

namespace content {

struct SoundEntry {
  ClipId clip;
  float volume = 1;
  bool isVoice = false;  // played at the volume of voices
  FIELDS(SoundEntry, clip, volume, isVoice)
};

}  // namespace content
