#pragma once
// What is too small or too near the edge on a phone's screen, measured as it stands there after all scales.

#include <string>
#include <vector>

namespace engine {
class World;
}

namespace ui {

// All authored files as both kinds of device read them. On phones a window that its screen may be too small for has to
// fit itself between notch and home bar.
std::vector<std::string> LintFilesOfAllDevices();

// A line for each text and control: its path, what it says, what is wrong. Sizes are only judged on long phones, whose
// shape they were chosen for; they are given at 1080 lines, which are 65 mm high.
std::vector<std::string> LintPhoneScreen(engine::World& world);

}  // namespace ui
