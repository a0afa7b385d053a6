/*
 * Works on UTF-8 text by characters: case, accents, UTF-16 lengths, loose search, alphabetical
 * order, trimming and splitting. `ReadCharacter` and `AppendCharacter` are the base: they decode
 * and encode one code point and put U+FFFD in place of what is invalid, so the functions above
 * them accept any bytes. `Fold` reduces text to what a loose comparison looks at, and search and
 * sorting build on it. Functions that return a `string_view` point into the text they were given,
 * which must outlive the result.
 */
#include "base/text.h"

#include <utf8proc.h>

#include <algorithm>
#include <cstdlib>

#include "base/fold.h"

namespace base {
namespace {

constexpr char32_t broken = 0xFFFD;

bool IsAscii(std::string_view text) {
  return std::ranges::all_of(text, [](unsigned char c) { return c < 0x80; });
}

// The type of the parameter picks the overload for one character, though `Upper` and `Lower` also
// exist for strings. Each character becomes exactly one other.
template <char32_t change(char32_t)>
std::string Each(std::string_view text) {
  std::string changed;
  changed.reserve(text.size());
  // `ReadCharacter` moves `at` forward, so the loop needs no step of its own.
  for (std::size_t at = 0; at < text.size();) AppendCharacter(changed, change(ReadCharacter(text, at)));
  return changed;
}

template <char32_t change(char32_t)>
std::string First(std::string_view text) {
  if (text.empty()) return {};
  std::size_t at = 0;
  std::string changed;
  AppendCharacter(changed, change(ReadCharacter(text, at)));
  // Only the first character is decoded; the rest is appended byte for byte.
  return changed.append(text.substr(at));
}

std::string Normalize(std::string_view text, int options) {
  // ASCII has no accents and is the same in every normal form, so the library is spared.
  if (IsAscii(text)) return std::string(text);
  // utf8proc refuses invalid UTF-8, so broken bytes are first replaced by U+FFFD.
  std::string valid = FromCharacters(Characters(text));
  utf8proc_uint8_t* mapped = nullptr;
  auto size =
      utf8proc_map(reinterpret_cast<const utf8proc_uint8_t*>(valid.data()), static_cast<utf8proc_ssize_t>(valid.size()),
                   &mapped, static_cast<utf8proc_option_t>(UTF8PROC_STABLE | options));
  // If the mapping fails, the text comes back valid but otherwise unchanged.
  if (size < 0) return valid;
  std::string result(reinterpret_cast<char*>(mapped), static_cast<std::size_t>(size));
  // utf8proc allocates the result with malloc and leaves it to the caller.
  std::free(mapped);
  return result;
}

// Spaces and signs stand before digits, digits before letters.
int AlphabetRank(char32_t c) { return IsLetter(c) ? 3 : IsDigit(c) ? 2 : IsSpace(c) ? 0 : 1; }

// The first difference decides, by rank and then by code point; a text that is the beginning of
// another stands before it. So "a b" comes before "a-b", that before "a1", and that before "ab".
std::strong_ordering Compare(const std::u32string& a, const std::u32string& b) {
  return std::lexicographical_compare_three_way(a.begin(), a.end(), b.begin(), b.end(), [](char32_t x, char32_t y) {
    if (x == y) return std::strong_ordering::equal;
    auto order = AlphabetRank(x) <=> AlphabetRank(y);
    return order != 0 ? order : x <=> y;
  });
}

}  // namespace

// `at` must be below the size of the text. It moves on by the whole character, or by one byte
// where the bytes are invalid, so loops over broken text end too.
char32_t ReadCharacter(std::string_view text, std::size_t& at) {
  auto byte = static_cast<unsigned char>(text[at]);
  if (byte < 0x80) {
    ++at;
    return byte;
  }
  utf8proc_int32_t character;
  auto size = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()) + at,
                               static_cast<utf8proc_ssize_t>(text.size() - at), &character);
  at += size > 0 ? static_cast<std::size_t>(size) : 1;
  return size > 0 ? static_cast<char32_t>(character) : broken;
}

void AppendCharacter(std::string& to, char32_t character) {
  if (character < 0x80) {
    to += static_cast<char>(character);
    return;
  }
  auto value = static_cast<utf8proc_int32_t>(character);
  // Halves of surrogate pairs and values above 0x10FFFF have no UTF-8 form.
  if (!utf8proc_codepoint_valid(value)) value = broken;
  utf8proc_uint8_t bytes[4];
  to.append(reinterpret_cast<char*>(bytes), static_cast<std::size_t>(utf8proc_encode_char(value, bytes)));
}

std::u32string Characters(std::string_view text) {
  std::u32string characters;
  // A character takes at least one byte, so this is enough room.
  characters.reserve(text.size());
  for (std::size_t at = 0; at < text.size();) characters += ReadCharacter(text, at);
  return characters;
}

std::string FromCharacters(std::u32string_view characters) {
  std::string text;
  text.reserve(characters.size());
  for (char32_t c : characters) AppendCharacter(text, c);
  return text;
}

bool IsLetter(char32_t c) {
  auto category = utf8proc_category(static_cast<utf8proc_int32_t>(c));
  // Relies on utf8proc numbering its five letter categories in a row, from LU to LO.
  return category >= UTF8PROC_CATEGORY_LU && category <= UTF8PROC_CATEGORY_LO;
}
bool IsDigit(char32_t c) { return utf8proc_category(static_cast<utf8proc_int32_t>(c)) == UTF8PROC_CATEGORY_ND; }
bool IsSpace(char32_t c) {
  // Tab, line breaks and U+0085 count as control characters in Unicode, so the categories below
  // would miss them.
  if ((c >= 9 && c <= 13) || c == 0x85) return true;
  auto category = utf8proc_category(static_cast<utf8proc_int32_t>(c));
  return category >= UTF8PROC_CATEGORY_ZS && category <= UTF8PROC_CATEGORY_ZP;
}
bool IsCombiningMark(char32_t c) { return utf8proc_category(static_cast<utf8proc_int32_t>(c)) == UTF8PROC_CATEGORY_MN; }
bool IsUpper(char32_t c) { return utf8proc_isupper(static_cast<utf8proc_int32_t>(c)); }
bool IsLower(char32_t c) { return utf8proc_islower(static_cast<utf8proc_int32_t>(c)); }
char32_t Upper(char32_t c) {
  if (c == U'ß') return c;  // its capital is in no font
  return static_cast<char32_t>(utf8proc_toupper(static_cast<utf8proc_int32_t>(c)));
}
char32_t Lower(char32_t c) { return static_cast<char32_t>(utf8proc_tolower(static_cast<utf8proc_int32_t>(c))); }

std::u16string Utf16(std::string_view text) {
  std::u16string units;
  for (std::size_t at = 0; at < text.size();) {
    char32_t c = ReadCharacter(text, at);
    if (c < 0x10000) {
      units += static_cast<char16_t>(c);
    } else {
      // The high half is 0xD800 + ((c - 0x10000) >> 10), with the subtraction drawn into the
      // constant. U+1F600 gives 0xD7C0 + 0x7D = 0xD83D, then 0xDC00 + 0x200 = 0xDE00.
      units += static_cast<char16_t>(0xD7C0 + (c >> 10));
      units += static_cast<char16_t>(0xDC00 + (c & 0x3FF));
    }
  }
  return units;
}

std::size_t Utf16Length(std::string_view text) {
  std::size_t units = 0;
  // Counts as `Utf16` would write, without building the string.
  for (std::size_t at = 0; at < text.size();) units += ReadCharacter(text, at) < 0x10000 ? 1 : 2;
  return units;
}

std::string_view CutToUtf16(std::string_view text, std::size_t units) {
  for (std::size_t at = 0, used = 0; at < text.size();) {
    std::size_t start = at;
    used += ReadCharacter(text, at) < 0x10000 ? 1 : 2;
    // Cuts before the character that no longer fits, so a surrogate pair is not split: "a" and
    // U+1F600 cut to 2 units leave "a".
    if (used > units) return text.substr(0, start);
  }
  return text;
}

std::string Upper(std::string_view text) { return Each<Upper>(text); }
std::string Lower(std::string_view text) { return Each<Lower>(text); }
std::string UpperFirst(std::string_view text) { return First<Upper>(text); }
std::string LowerFirst(std::string_view text) { return First<Lower>(text); }

std::string Decompose(std::string_view text) { return Normalize(text, UTF8PROC_DECOMPOSE); }
std::string Compose(std::string_view text) { return Normalize(text, UTF8PROC_COMPOSE); }
// Decomposing splits é into e and a mark, and the mark is then dropped.
std::string WithoutAccents(std::string_view text) { return Normalize(text, UTF8PROC_DECOMPOSE | UTF8PROC_STRIPMARK); }

bool EqualAnyCase(std::string_view a, std::string_view b) {
  // Two positions, because the same letter may take a different number of bytes in its other case.
  std::size_t i = 0, j = 0;
  while (i < a.size() && j < b.size())
    if (Lower(ReadCharacter(a, i)) != Lower(ReadCharacter(b, j))) return false;
  // Both must be used up, or a mere beginning would count as equal.
  return i == a.size() && j == b.size();
}

std::u32string Fold(std::string_view text) {
  std::u32string folded;
  for (char32_t c : Characters(WithoutAccents(text))) {
    // Put in lower case first, so that Œ and Æ are caught as well. Œuvre becomes oeuvre: the
    // result can be longer than the text, so positions in it don't fit the original.
    switch (c = Lower(c)) {
      case U'œ': folded += U"oe"; break;
      case U'æ': folded += U"ae"; break;
      case U'ß': folded += U"ss"; break;
      default: folded += c;
    }
  }
  return folded;
}

bool ContainsLoosely(std::string_view text, std::string_view part) {
  // An empty part is found in every text.
  return Fold(text).find(Fold(part)) != std::u32string::npos;
}

int CompareAlphabetically(std::string_view a, std::string_view b) {
  // Accents and case count only between texts that are otherwise equal. "cote" and "côte" fold to
  // the same and are told apart in the second step; "Polish" and "polish" only in the third. The
  // result is 0 only for identical bytes.
  auto order = Compare(Fold(a), Fold(b));
  if (order == 0) order = Compare(Characters(Lower(a)), Characters(Lower(b)));
  if (order == 0) order = b <=> a;  // small letters first
  return order < 0 ? -1 : order > 0 ? 1 : 0;
}

std::string_view Trim(std::string_view text) {
  // Starts with `from` behind `to`, so text of nothing but spaces ends up empty. For two spaces,
  // "a b" and a space, `from` becomes 2 and `to` 5.
  std::size_t from = text.size(), to = 0;
  for (std::size_t at = 0; at < text.size();) {
    std::size_t start = at;
    if (IsSpace(ReadCharacter(text, at))) continue;
    from = std::min(from, start);
    to = at;
  }
  return from < to ? text.substr(from, to - from) : std::string_view{};
}

std::vector<std::string_view> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string_view> parts;
  for (;;) {
    auto end = separator.empty() ? text.npos : text.find(separator);
    // There is at least one part, and empty ones are kept: "a,,b" gives three, and empty text
    // gives one. An empty separator gives the whole text, as searching for it would not get ahead.
    parts.push_back(text.substr(0, end));
    if (end == text.npos) return parts;
    text.remove_prefix(end + separator.size());
  }
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
  // What is put in is not searched again, and an empty `what` replaces nothing.
  return Join(Split(text, what), with);
}

}  // namespace base
