#pragma once
// Text services. All texts are UTF-8; a broken byte reads as U+FFFD.

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace base {

class Name;

// --- characters -------------------------------------------------------------------------------------

char32_t ReadCharacter(std::string_view text, std::size_t& at);  // moves `at` behind the character
void AppendCharacter(std::string& to, char32_t character);
std::u32string Characters(std::string_view text);
std::string FromCharacters(std::u32string_view characters);

bool IsLetter(char32_t character);
bool IsDigit(char32_t character);
bool IsSpace(char32_t character);  // no-break spaces and line ends too
bool IsCombiningMark(char32_t character);
bool IsUpper(char32_t character);
bool IsLower(char32_t character);
char32_t Upper(char32_t character);
char32_t Lower(char32_t character);

// Peers count lengths and hash texts in UTF-16 units.
std::u16string Utf16(std::string_view text);
std::size_t Utf16Length(std::string_view text);
std::string_view CutToUtf16(std::string_view text, std::size_t units);  // the longest start of whole characters

// --- whole texts ------------------------------------------------------------------------------------

// The same in every language.
std::string Upper(std::string_view text);
std::string Lower(std::string_view text);
std::string UpperFirst(std::string_view text);
std::string LowerFirst(std::string_view text);

std::string Decompose(std::string_view text);       // accents become characters of their own, behind their letter
std::string Compose(std::string_view text);
std::string WithoutAccents(std::string_view text);

bool EqualAnyCase(std::string_view a, std::string_view b);
bool ContainsLoosely(std::string_view text, std::string_view part);  // neither case nor accents matter
// As names stand in a list for people: accents and case decide only between otherwise equal texts.
int CompareAlphabetically(std::string_view a, std::string_view b);

std::string_view Trim(std::string_view text);
std::vector<std::string_view> Split(std::string_view text, std::string_view separator);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);

// Of texts, or of what `textOf` makes of each item.
template <class Items, class TextOf = std::identity>
std::string Join(const Items& items, std::string_view separator, TextOf textOf = {}) {
  std::string joined;
  bool first = true;
  for (const auto& item : items) {
    if (!first) joined += separator;
    joined += std::invoke(textOf, item);
    first = false;
  }
  return joined;
}

// --- numbers ----------------------------------------------------------------------------------------

// How a language writes numbers; code and files use the default.
struct NumberMarks {
  std::string_view decimal = ".";
  std::string_view group = ",";
};

// Patterns: "" (as short as exact), "F2" (decimals), "N0" (grouped thousands, decimals), "D2" (whole digits), or drawn
// as in "0", "00", "0.0", "0.##", "#,0". Halves round away from zero, as people expect of a shown number.
// A pattern of another kind counts as "".
std::string FormatNumber(double value, std::string_view pattern = {}, NumberMarks marks = {});

// The whole text must be the number, white space around it aside. For int, int64, float and double.
template <class Number>
std::optional<Number> ParseNumber(std::string_view text);

// --- composite formats ------------------------------------------------------------------------------

// A value for a placeholder.
class Argument {
 public:
  Argument(bool value) : _text(value ? "True" : "False") {}
  Argument(char value) : _text(1, value) {}
  template <std::integral Integer>
  Argument(Integer value) : _text(std::to_string(value)), _isNumber(true) {}
  Argument(float value);
  Argument(double value);
  Argument(std::string value) : _text(std::move(value)) {}
  Argument(std::string_view value) : _text(value) {}
  Argument(const char* value) : _text(value) {}
  Argument(Name value);

  const std::string& Text() const { return _text; }
  bool IsNumber() const { return _isNumber; }

 private:
  std::string _text;  // numbers with all their digits
  bool _isNumber = false;
};

// "{1} of {0:D2}" takes the arguments by number, "{{" and "}}" are braces.
// None for a broken pattern or an argument that isn't there.
std::optional<std::string> TryFormat(std::string_view pattern, std::span<const Argument> arguments,
                                     NumberMarks marks = {});

// A broken pattern comes back as it is.
template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
  const Argument arguments[] = {Argument(values)..., Argument(0)};
  return TryFormat(pattern, std::span(arguments, sizeof...(values))).value_or(std::string(pattern));
}

}  // namespace base
