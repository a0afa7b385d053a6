#pragma once
// The device that the game runs on, and the game's own window on it. See also screen.h and devices.h.

#include <string>

namespace engine {

class Window;

Window* MainWindow();                 // none while nothing runs
void Quit();                          // when this frame is over
void SetFrameLimit(int perSecond);    // 0: as many as the screen shows

std::string SystemLanguage();         // "fr"; empty if unknown
bool OpenAddress(const std::string& address);  // in the player's browser; only https

}  // namespace engine
