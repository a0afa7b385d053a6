#pragma once
// Makes gestures heard: a buzz and some noise, through the resonances of a mouth.

#include "../sounds/mix.h"
#include "gestures.h"

namespace babble {

sounds::Stereo Speak(const std::vector<Gesture>& gestures, const Speaker& speaker);

}  // namespace babble
