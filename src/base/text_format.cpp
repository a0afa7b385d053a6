// Numbers as text and back, and composite formats.
#include <algorithm>
#include <charconv>
#include <cmath>

#include "base/name.h"
#include "base/text.h"

namespace base {
namespace {

// All digits that tell the value from its neighbours, without an exponent.
template <class Real>
std::string PlainDigits(Real value) {
  // Even the smallest doubles, with over 300 zeros behind the point, fit in 400 characters, so the
  // error of to_chars isn't looked at.
  char text[400];
  return {text, std::to_chars(text, text + sizeof text, value, std::chars_format::fixed).ptr};
}

// Rounding cuts to mostDecimals, then zeros fill up to decimals: "0.0#" has 1 and 2, so 2 becomes
// "2.0" and 2.345 becomes "2.35".
struct NumberPattern {
  std::size_t whole = 1;  // digits at least
  std::size_t decimals = 0, mostDecimals = 0;
  bool grouped = false;
};

// Only a '0' before the point asks for a digit, so "#.##" writes 0.5 as ".5" and "0.##" writes
// "0.5".
std::optional<NumberPattern> ReadDrawnPattern(std::string_view text) {
  NumberPattern pattern{.whole = 0};
  bool behindPoint = false;
  for (char c : text) {
    if (c == ',' && !behindPoint) pattern.grouped = true;
    else if (c == '.' && !behindPoint) behindPoint = true;
    else if (c != '0' && c != '#') return {};
    else if (!behindPoint) pattern.whole += c == '0';
    else {
      ++pattern.mostDecimals;
      // The last '0' counts, with all places before it: "0.#0" asks for two decimals.
      if (c == '0') pattern.decimals = pattern.mostDecimals;
    }
  }
  return pattern;
}

std::optional<NumberPattern> ReadPattern(std::string_view text) {
  // 400 is more decimals than PlainDigits can make, so nothing is rounded off.
  if (text.empty()) return NumberPattern{.mostDecimals = 400};
  char kind = text[0];
  if (kind != 'F' && kind != 'N' && kind != 'D') return ReadDrawnPattern(text);
  std::size_t digits = kind == 'D' ? 1 : 2;
  if (text.size() > 1) {
    auto number = ParseNumber<int>(text.substr(1));
    // None makes TryFormat fail, while FormatNumber falls back to the empty pattern.
    if (!number || *number < 0 || *number > 99) return {};
    digits = static_cast<std::size_t>(*number);
  }
  // No decimals are allowed here, so "D2" rounds 7.5 to "08".
  if (kind == 'D') return NumberPattern{.whole = digits};
  return NumberPattern{.decimals = digits, .mostDecimals = digits, .grouped = kind == 'N'};
}

// Rounds the decimal digits and not the binary value: 2.675 with two decimals gives 2.68, though
// the double lies slightly below the half.
void RoundTo(std::string& whole, std::string& decimals, std::size_t most) {
  if (decimals.size() <= most) return;
  bool up = decimals[most] >= '5';
  decimals.resize(most);
  // The carry runs from the decimals into the whole digits and stops at the first digit below 9.
  // 9.99 with one decimal turns to "0" and "0", and the 1 put in front makes 10.0.
  for (std::string* digits : {&decimals, &whole})
    for (std::size_t i = digits->size(); up && i-- > 0;) {
      up = (*digits)[i] == '9';
      (*digits)[i] = up ? '0' : static_cast<char>((*digits)[i] + 1);
    }
  if (up) whole.insert(0, "1");
}

std::string Write(std::string_view digits, const NumberPattern& pattern, const NumberMarks& marks) {
  // The sign comes off first, so rounding sees only the magnitude and -2.5 becomes -3 under "0".
  bool negative = digits.starts_with('-');
  if (negative) digits.remove_prefix(1);
  auto point = std::min(digits.find('.'), digits.size());
  std::string whole(digits.substr(0, point)), decimals(digits.substr(std::min(point + 1, digits.size())));
  RoundTo(whole, decimals, pattern.mostDecimals);

  while (decimals.size() > pattern.decimals && decimals.back() == '0') decimals.pop_back();
  decimals.resize(std::max(decimals.size(), pattern.decimals), '0');
  // Leading zeros go before the padding, so that a pattern without a '0' before the point can
  // leave the whole part empty.
  whole.erase(0, std::min(whole.find_first_not_of('0'), whole.size()));
  if (whole.size() < pattern.whole) whole.insert(0, pattern.whole - whole.size(), '0');
  // What rounds to nothing loses its sign: -0.4 under "0" is "0", not "-0".
  if (negative) negative = (whole + decimals).find_first_not_of('0') != whole.npos;
  // Works from the right, so the places still to come don't shift: 1234567 becomes 1234,567 and
  // then 1,234,567. Padding zeros are grouped too.
  if (pattern.grouped)
    for (std::size_t i = whole.size(); i > 3;) whole.insert(i -= 3, marks.group);

  if (!decimals.empty()) whole.append(marks.decimal).append(decimals);
  return negative ? "-" + whole : whole;
}

// One "{index:pattern}", without its braces.
bool AppendPlaceholder(std::string& out, std::string_view placeholder, std::span<const Argument> arguments,
                       const NumberMarks& marks) {
  auto colon = placeholder.find(':');
  auto index = ParseNumber<int>(placeholder.substr(0, colon));
  if (!index || *index < 0 || static_cast<std::size_t>(*index) >= arguments.size()) return false;
  const Argument& argument = arguments[static_cast<std::size_t>(*index)];
  // Texts ignore their pattern, even a broken one. Infinities and NaN come this way too, since
  // they don't count as numbers.
  if (!argument.IsNumber()) {
    out += argument.Text();
    return true;
  }
  auto pattern = ReadPattern(colon == placeholder.npos ? std::string_view{} : placeholder.substr(colon + 1));
  if (pattern) out += Write(argument.Text(), *pattern, marks);
  return pattern.has_value();
}

}  // namespace

Argument::Argument(double value) : _text(PlainDigits(value)), _isNumber(std::isfinite(value)) {}
// Kept apart from double, as widening would show digits the float never had: 0.1f is "0.1" here,
// but 0.10000000149011612 as a double.
Argument::Argument(float value) : _text(PlainDigits(value)), _isNumber(std::isfinite(value)) {}
Argument::Argument(Name value) : _text(value.Text()) {}

std::string FormatNumber(double value, std::string_view pattern, NumberMarks marks) {
  if (!std::isfinite(value)) return PlainDigits(value);
  return Write(PlainDigits(value), ReadPattern(pattern).value_or(*ReadPattern({})), marks);
}

template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
  text = Trim(text);
  // from_chars takes no plus sign. "+-5" keeps its plus and so fails, instead of passing as -5.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  Number number;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // A number out of range gives none, and so does a rest such as ".5" behind an int.
  if (error != std::errc{} || end != text.data() + text.size()) return {};
  return number;
}
// The template's body is visible only in this source file, so other types need a line here to
// link.
template std::optional<std::int32_t> ParseNumber(std::string_view);
template std::optional<std::int64_t> ParseNumber(std::string_view);
template std::optional<float> ParseNumber(std::string_view);
template std::optional<double> ParseNumber(std::string_view);

std::optional<std::string> TryFormat(std::string_view pattern, std::span<const Argument> arguments, NumberMarks marks) {
  std::string out;
  for (std::size_t at = 0; at < pattern.size(); ++at) {
    char c = pattern[at];
    if (c != '{' && c != '}') {
      out += c;
    } else if (at + 1 < pattern.size() && pattern[at + 1] == c) {
      // Doubled braces are tested before placeholders, so "{{0}}" gives "{0}" and uses no
      // argument.
      out += c;
      ++at;
    } else {
      auto end = pattern.find('}', at);
      // A single '}' outside a placeholder breaks the pattern, as in "{0}}".
      if (c == '}' || end == pattern.npos) return {};
      if (!AppendPlaceholder(out, pattern.substr(at + 1, end - at - 1), arguments, marks)) return {};
      at = end;
    }
  }
  return out;
}

}  // namespace base
