#pragma once
// The languages that the game speaks.

#include <string_view>

#include "base/descriptor.h"

namespace ui {

enum class GameLanguage { French, English, Spanish, German, Italian, Portuguese };
ENUM(GameLanguage, French, English, Spanish, German, Italian, Portuguese)

// French stands in for what is no language.
struct GameLanguageExtensions {
  static std::string_view Code(GameLanguage language);        // "fr"
  static std::string_view NativeName(GameLanguage language);  // "Français"
  static bool TryParseCode(std::string_view code, GameLanguage& language);
};

// With which language a player begins: the one chosen before, that of the launcher, that of the device.
GameLanguage ResolveLanguage();

}  // namespace ui
