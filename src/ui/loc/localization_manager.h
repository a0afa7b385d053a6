#pragma once
// The language that the player chose, and the texts in it. Screens ask `Loc`.

#include <array>
#include <span>
#include <string>

#include "base/event.h"
#include "base/text.h"
#include "ui/loc/game_language.h"

namespace ui {

class LocalizationManager {
 public:
  static constexpr GameLanguage SourceLanguage = GameLanguage::French;  // in which texts are written first
  static constexpr std::array AllLanguages{GameLanguage::French, GameLanguage::English, GameLanguage::Spanish,
                                           GameLanguage::German, GameLanguage::Italian, GameLanguage::Portuguese};
  static constexpr std::string_view LanguageSetting = "Quenvale.Language";

  static GameLanguage Language();
  static void SetLanguage(GameLanguage language);  // and keeps the choice
  static inline base::Event<> OnLanguageChanged;

  static bool HasCatalog();
  static void AutoInit() { EnsureInitialized(); }  // before the first scene; else the first question does it
  static void EnsureInitialized();
  static void Reload();                            // the catalogues, after their files changed

  using Arguments = std::span<const base::Argument>;

  // The text in the player's language, else in French, else the key.
  static std::string T(std::string_view key);
  static std::string T(std::string_view key, Arguments args);
  template <class... Values>
    requires(sizeof...(Values) > 0)
  static std::string T(std::string_view key, const Values&... values) {
    const base::Argument args[] = {base::Argument(values)...};
    return T(key, Arguments(args));
  }

  // The text in the player's language, else the caller's, else the French one, else nothing.
  static std::string TOr(std::string_view key, std::string_view fallback);
  static std::string TOr(std::string_view key, std::string_view fallback, Arguments args);
  template <class... Values>
    requires(sizeof...(Values) > 0)
  static std::string TOr(std::string_view key, std::string_view fallback, const Values&... values) {
    const base::Argument args[] = {base::Argument(values)...};
    return TOr(key, fallback, Arguments(args));
  }

  static bool Has(std::string_view key);  // in the player's language, be it an empty text
};

}  // namespace ui
