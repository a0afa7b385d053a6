/*
 * Maps languages to their codes and native names and decides which one the game starts in. Code
 * and NativeName read one table, and TryParseCode searches it backwards through Code.
 */
#include "ui/loc/game_language.h"

#include <optional>

#include "base/files.h"
#include "base/json.h"
#include "base/storage.h"
#include "engine/app/device.h"
#include "ui/loc/localization_manager.h"

namespace ui {
namespace {

struct Names {
  std::string_view code, native;
};
// In the order of GameLanguage, whose number is the index here. A new language needs its entry at
// the same place.
constexpr Names names[] = {{"fr", "Français"}, {"en", "English"},  {"es", "Español"},
                           {"de", "Deutsch"},  {"it", "Italiano"}, {"pt", "Português"}};

const Names& NamesOf(GameLanguage language) {
  auto index = static_cast<std::size_t>(language);
  return names[index < std::size(names) ? index : 0];
}

std::optional<GameLanguage> Parse(std::string_view code) {
  GameLanguage language;
  return GameLanguageExtensions::TryParseCode(code, language) ? std::optional(language) : std::nullopt;
}

// What the desktop launcher leaves for the game.
struct LauncherSettingsDto {
  std::string Language;
  FIELDS(LauncherSettingsDto, Language)
};

std::optional<GameLanguage> LanguageOfLauncher() {
  auto text = base::ReadFile(base::DataFolder() + "/settings.json");
  LauncherSettingsDto settings;
  // ParseJson gives something true when it fails, so a missing or broken file both end here
  // without a language.
  if (!text || base::ParseJson(*text, settings)) return {};
  return Parse(settings.Language);
}

}  // namespace

std::string_view GameLanguageExtensions::Code(GameLanguage language) { return NamesOf(language).code; }
std::string_view GameLanguageExtensions::NativeName(GameLanguage language) { return NamesOf(language).native; }

bool GameLanguageExtensions::TryParseCode(std::string_view code, GameLanguage& language) {
  for (GameLanguage known : LocalizationManager::AllLanguages)
    if (Code(known) == code) return language = known, true;
  // Set even on failure, so a caller that ignores the result goes on in French. Parse exists for
  // those who have to tell the two apart.
  language = GameLanguage::French;
  return false;
}

GameLanguage ResolveLanguage() {
  // A stored text that is no known code counts as no choice, and the next source is asked.
  if (auto chosen = Parse(base::StoredSettings().Text(LocalizationManager::LanguageSetting))) return *chosen;
  if (auto launched = LanguageOfLauncher()) return *launched;
  // An unknown device language, such as "nl", leads to English and not to the French of
  // TryParseCode.
  return Parse(engine::SystemLanguage()).value_or(GameLanguage::English);
}

}  // namespace ui
