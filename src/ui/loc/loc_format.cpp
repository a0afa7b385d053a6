/*
 * Chooses between forms of a key and keeps French punctuation on its line. Ordinals and the
 * singular follow the culture in use, so the same count can take ".one" in one language and
 * ".other" in another.
 */
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"

namespace ui {
namespace {

bool StaysTogether(std::string_view before, std::string_view after) {
  return before.ends_with("«") || after.starts_with("»") || after.find_first_of("!:;?") == 0;
}

}  // namespace

std::string LocFormat::KeepPunctuation(std::string text) {
  constexpr std::string_view noBreakSpace = "\u00A0";
  // The new space takes two bytes. The search goes on at the second, which is no plain space, so
  // nothing is replaced twice.
  for (std::size_t at = text.find(' '); at != text.npos; at = text.find(' ', at + 1))
    if (std::string_view whole = text; StaysTogether(whole.substr(0, at), whole.substr(at + 1)))
      text.replace(at, 1, noBreakSpace);
  return text;
}

std::string LocFormat::Gendered(std::string_view key, bool feminine) {
  std::string ofHers = std::string(key) + ".f";
  return feminine && Loc::Has(ofHers) ? ofHers : std::string(key);
}

std::string LocFormat::Ordinal(int rank) { return CultureInUse().Ordinal(rank); }

std::string LocFormat::Plural(int count, std::string_view key) {
  return Loc::T(std::string(key) + (CultureInUse().IsSingular(count) ? ".one" : ".other"), count);
}

}  // namespace ui
