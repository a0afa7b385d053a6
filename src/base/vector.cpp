#include "base/vector.h"

#include <algorithm>

#include "base/json.h"

namespace base {
namespace {

int HexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  if (c >= 'a' && c <= 'f') return c - 'a' + 10;
  if (c >= 'A' && c <= 'F') return c - 'A' + 10;
  return -1;
}

bool ReadColor(const Json& from, void* value, std::string& error) {
  Color& color = *static_cast<Color*>(value);
  if (from.IsText()) {
    auto parsed = ParseColor(from.Text());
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

bool FitsBytes(Color c) {
  return std::ranges::all_of(std::array{c.r, c.g, c.b, c.a}, [](float v) { return v >= 0 && v <= 1 && std::round(v * 255) / 255 == v; });
}

void WriteColor(const void* value, JsonWriter& to) {
  const Color& color = *static_cast<const Color*>(value);
  if (FitsBytes(color)) return to.Text(ColorText(color));
  to.BeginArray();
  for (float channel : {color.r, color.g, color.b, color.a}) to.Float(channel);
  to.EndArray();
}

}  // namespace

const CustomOps Describe<Color>::ops{.read = &ReadColor, .write = &WriteColor};

std::optional<Color> ParseColor(std::string_view text) {
  if (text.starts_with('#')) text.remove_prefix(1);
  if (text.size() != 6 && text.size() != 8) return std::nullopt;
  float channels[4] = {0, 0, 0, 1};
  for (std::size_t i = 0; i < text.size() / 2; ++i) {
    int high = HexDigit(text[2 * i]), low = HexDigit(text[2 * i + 1]);
    if (high < 0 || low < 0) return std::nullopt;
    channels[i] = static_cast<float>(high * 16 + low) / 255;
  }
  return Color{channels[0], channels[1], channels[2], channels[3]};
}

std::string ColorText(Color color) {
  static constexpr char hex[] = "0123456789ABCDEF";
  std::string text = "#";
  for (float channel : {color.r, color.g, color.b, color.a}) {
    int byte = static_cast<int>(std::round(std::clamp(channel, 0.0f, 1.0f) * 255));
    text += hex[byte >> 4];
    text += hex[byte & 15];
  }
  if (text.ends_with("FF")) text.resize(7);
  return text;
}

}  // namespace base
