#pragma once
// What `--lint` finds in the interface. Each gives a line for a fault.

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Object;
class World;
}// namespace engine

namespace ui {

// Keys without a text in some language, texts that nobody asks for, other values than French has, files out of order.
// Keys come from the catalogues, the content, the templates and, in a checkout, the code.
std::vector<std::string> LintTexts();

// Texts of templates that don't fit their place in some language.
std::vector<std::string> LintTextFits();

// Art that a listed border, name style, plate or chest lacks. Their names in all languages are the business of the
// texts' linter, and the pictures of avatars that of the content's.
std::vector<std::string> LintIdentity();

// Skeletons are drawn apart from the code and the data that name their animations, slots and events: names that a
// skeleton lacks, and animations that nobody plays.
std::vector<std::string> LintRigs();

// Sounds that players miss: slots without any, and those that only large loudspeakers give.
std::vector<std::string> LintSounds();

// All authored files as both kinds of device read them. On phones a window that its screen may be too small for has to
// fit itself between notch and home bar.
std::vector<std::string> LintFilesOfAllDevices();

// What is too small or too near the edge on a phone's screen, measured as it stands there after all scales, and fields
// that the keyboard hides: its path, what it says, what is wrong. Sizes are only judged on long phones, whose shape
// they were chosen for; they are given at 1080 lines, which are 65 mm high.
std::vector<std::string> LintPhoneScreen(engine::World& world);

// What something that floats over a screen covers of it: texts, and what takes taps. Short notices may lie over small
// print, not over headlines.
struct Floating {
  std::string_view name;
  engine::Object* object = nullptr;
  bool isShort = false;
};
std::vector<std::string> LintCovered(engine::World& world, const Floating& floating);

// Texts and controls that the edge of the screen cuts, and texts that touch each other or their frame.
std::vector<std::string> LintCrowded(engine::World& world);

// Texts on the screen with a line that ends inside a word, without a hyphen.
std::vector<std::string> LintBrokenWords(engine::World& world);

// A fault with the line of the template that the object comes from.
std::string FaultAt(const engine::Object& object, std::string_view what);

}  // namespace ui
