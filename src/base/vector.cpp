/*
 * Reads colours from JSON or text, writes them back and converts them to and from hue, saturation
 * and value. A JSON text is tried with findColorRole, if that is set, and then with ParseColor,
 * which knows common names and hex digits; a JSON list gives the channels directly. Writing picks
 * hex text only where it loses nothing, and a list otherwise. The descriptor of Color reaches the
 * reader and the writer through its ops.
 */
#include "base/vector.h"

#include <algorithm>

#include "base/color_names.h"
#include "base/json.h"
#include "base/text.h"

namespace base {
namespace {

int HexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  if (c >= 'a' && c <= 'f') return c - 'a' + 10;
  if (c >= 'A' && c <= 'F') return c - 'A' + 10;
  return -1;
}

std::optional<Color> NamedColor(std::string_view text) {
  static constexpr std::pair<std::string_view, std::uint32_t> names[] = {
      {"white", 0xFFFFFF},   {"black", 0x000000},     {"red", 0xFF0000},     {"green", 0x008000},  {"blue", 0x0000FF},
      {"yellow", 0xFFFF00},  {"orange", 0xFFA500},    {"purple", 0x800080},  {"cyan", 0x00FFFF},   {"aqua", 0x00FFFF},
      {"magenta", 0xFF00FF}, {"fuchsia", 0xFF00FF},   {"lime", 0x00FF00},    {"silver", 0xC0C0C0}, {"grey", 0x808080},
      {"gray", 0x808080},    {"brown", 0xA52A2A},     {"maroon", 0x800000},  {"olive", 0x808000},  {"navy", 0x000080},
      {"teal", 0x008080},    {"lightblue", 0xADD8E6}, {"darkblue", 0x0000A0}};
  for (auto [name, value] : names)
    if (EqualAnyCase(text, name))
      return Color{(value >> 16) / 255.0f, (value >> 8 & 255) / 255.0f, (value & 255) / 255.0f, 1};
  return std::nullopt;
}

bool ReadColor(const Json& from, const Type&, void* value, std::string& error) {
  Color& color = *static_cast<Color*>(value);
  if (from.IsText()) {
    // Roles come first, so a role with the name of a common colour wins over it.
    auto parsed = findColorRole ? findColorRole(from.Text()) : std::nullopt;
    if (!parsed) parsed = ParseColor(from.Text());
    if (parsed) color = *parsed;
    else error = "\"" + std::string(from.Text()) + "\" is no colour";
    return parsed.has_value();
  }
  if (!from.IsArray() || from.Size() < 3 || from.Size() > 4) {
    error = "wants a colour";
    return false;
  }
  auto channel = [&](std::size_t i) { return static_cast<float>(from[i].Number(1)); };
  color = {channel(0), channel(1), channel(2), channel(3)};
  return true;
}

// Tells whether hex text would read back as exactly this colour. 0.5 doesn't fit: it rounds to
// 128, and 128 / 255 is about 0.502. The division must match the one in ParseColor.
bool FitsBytes(Color c) {
  return std::ranges::all_of(std::array{c.r, c.g, c.b, c.a},
                             [](float v) { return v >= 0 && v <= 1 && std::round(v * 255) / 255 == v; });
}

void WriteColor(const Type&, const void* value, JsonWriter& to) {
  const Color& color = *static_cast<const Color*>(value);
  if (FitsBytes(color)) return to.Text(ColorText(color));
  to.BeginArray();
  for (float channel : {color.r, color.g, color.b, color.a}) to.Float(channel);
  to.EndArray();
}

}  // namespace

const CustomOps Describe<Color>::ops{.read = &ReadColor, .write = &WriteColor};

std::optional<Color> ParseColor(std::string_view text) {
  if (auto named = NamedColor(text)) return named;
  if (text.starts_with('#')) text.remove_prefix(1);
  // Up to four digits mean one a channel, more mean two: "F80" and "FF8800" both have three
  // channels. Five digits fail the remainder test, two the count.
  std::size_t digits = text.size() <= 4 ? 1 : 2, count = text.size() / digits;  // a channel, channels
  if (text.size() % digits || count < 3 || count > 4) return std::nullopt;
  float channels[4] = {0, 0, 0, 1};
  for (std::size_t i = 0; i < count; ++i) {
    // With one digit a channel both indexes meet, which doubles the digit: "8" reads as 0x88, 136.
    int high = HexDigit(text[i * digits]), low = HexDigit(text[i * digits + digits - 1]);
    if (high < 0 || low < 0) return std::nullopt;
    channels[i] = static_cast<float>(high * 16 + low) / 255;
  }
  return Color{channels[0], channels[1], channels[2], channels[3]};
}

std::string ColorText(Color color) {
  static constexpr char hex[] = "0123456789ABCDEF";
  std::string text = "#";
  for (float channel : {color.r, color.g, color.b, color.a}) {
    // Tints above 1 are cut to FF here, which is why WriteColor asks FitsBytes first.
    int byte = static_cast<int>(std::round(std::clamp(channel, 0.0f, 1.0f) * 255));
    text += hex[byte >> 4];
    text += hex[byte & 15];
  }
  // The text has nine characters at this point, so the ending is the alpha and never the blue.
  // Full alpha is left out, as ParseColor assumes it.
  if (text.ends_with("FF")) text.resize(7);
  return text;
}

Hsv ToHsv(Color c) {
  float most = std::max({c.r, c.g, c.b}), spread = most - std::min({c.r, c.g, c.b});
  // Greys have no hue, and black would divide by zero below.
  if (spread <= 0) return {0, 0, most};
  float sixths = most == c.r ? (c.g - c.b) / spread : most == c.g ? 2 + (c.b - c.r) / spread : 4 + (c.r - c.g) / spread;
  // Hues between magenta and red come out negative and wrap round: (1, 0, 0.5) gives -0.5 sixths,
  // then 5.5, a hue of about 0.917.
  return {(sixths < 0 ? sixths + 6 : sixths) / 6, spread / most, most};
}

// Each channel follows the same curve round the colour circle, shifted by its own number of
// sixths. A hue of 1/3 at full saturation and value gives k = 1, 5 and 3, so red and blue drop to
// 0 and green stays 1. Hues above 1 wrap; negative ones aren't provided for.
Color FromHsv(float hue, float saturation, float value, float alpha) {
  auto channel = [&](float shift) {
    float k = std::fmod(shift + hue * 6, 6.0f);
    return value - value * saturation * std::clamp(std::min(k, 4 - k), 0.0f, 1.0f);
  };
  return {channel(5), channel(3), channel(1), alpha};
}

}  // namespace base
