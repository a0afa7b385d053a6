#pragma once
// Texts for the player, in the player's language.
//
//   SetText(title, Loc::TOr("shop.title", "BOUTIQUE"));         French where the language lacks the key
//   SetText(left, LocFormat::Plural(turns, "tip.remaining"));   its keys end in ".one" and ".other"
//
// The texts stand in assets/Localization; the file beside them tells how to add one.

#include "content/loc_keys.h"
#include "ui/loc/localization_manager.h"

namespace ui {

using content::LocKeys;

struct Loc : private LocalizationManager {
  using LocalizationManager::Has, LocalizationManager::T, LocalizationManager::TOr;
};

struct LocFormat {
  // French wants spaces before "!", ":", ";", "?" and inside "« »": lines never break there.
  static std::string KeepPunctuation(std::string text);
  // The key of the feminine form, if the language has one.
  static std::string Gendered(std::string_view key, bool feminine);
  static std::string Ordinal(int rank);
  static std::string Plural(int count, std::string_view key);
};

}  // namespace ui
