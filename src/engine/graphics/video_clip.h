#pragma once
// A film that moves in place of a still picture. Nothing plays films yet: loading one gives none, and whoever wants one
// shows the still picture, as for any film that is missing.

#include "engine/assets/asset.h"

namespace engine {

struct VideoClip : Asset {};

}  // namespace engine
