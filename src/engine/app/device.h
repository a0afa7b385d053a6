#pragma once
// The device that the game runs on, and the game's own window on it. See also screen.h and devices.h.

#include <string>

#include "base/vector.h"

namespace engine {

using base::Vec2;
class Window;

Window* MainWindow();                 // none while nothing runs
void Quit();                          // when this frame is over
void SetFrameLimit(int perSecond);    // 0: as many as the screen shows
void SetWindowSize(Vec2 size);        // before the next frame, as when its player drags it

std::string SystemLanguage();         // "fr"; empty if unknown
bool OpenAddress(const std::string& address);  // in the player's browser; only https

// Of the game that runs.
bool UseLanguage(std::string_view code);  // false: it doesn't speak that one
std::string ListPlaces();                 // what stands where on its screen

}  // namespace engine
