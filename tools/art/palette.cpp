/*
 * Resolves colour names, including shades, lights and names that stand for other names, and fills
 * them into the text of drawings.
 */
#include "palette.h"

#include <stdexcept>

namespace art {

namespace {

const base::Color night = *base::ParseColor("#1B1D38"), sun = *base::ParseColor("#FFF0C2");

}  // namespace

// Alpha stays that of `from`; a share of 0.25 takes 0.2 to 0.4 on the way to 1.
base::Color Mix(base::Color from, base::Color to, float share) {
  return {from.r + (to.r - from.r) * share, from.g + (to.g - from.g) * share, from.b + (to.b - from.b) * share, from.a};
}

void Palette::Add(const Colors& colors) {
  for (const auto& [name, color] : colors) _colors[name] = color;
}

// Suffixes peel off from the end, so "base--" is the shade of the shade.
base::Color Palette::Find(std::string_view name) const {
  if (name.ends_with('-')) return Mix(Find(name.substr(0, name.size() - 1)), night, 0.35f);
  if (name.ends_with('+')) return Mix(Find(name.substr(0, name.size() - 1)), sun, 0.3f);
  // A known name goes before a written colour, and short words are not tried as colours.
  if (auto written = !Has(name) && name.size() >= 6 ? base::ParseColor(name) : std::nullopt) return *written;
  const std::string* color = _colors.Find(name);
  if (!color) throw std::runtime_error("no colour '" + std::string(name) + "'");
  return color->starts_with('#') ? base::ParseColor(*color).value() : Find(*color);
}

// Text outside the braces is copied unchanged, and an unknown name throws through Find.
std::string Palette::Fill(std::string_view drawing) const {
  std::string filled;
  while (true) {
    std::size_t open = drawing.find('{');
    filled += drawing.substr(0, open);
    if (open == drawing.npos) return filled;
    std::size_t close = drawing.find('}', open);
    if (close == drawing.npos) throw std::runtime_error("a '{' without '}'");
    filled += base::ColorText(Find(drawing.substr(open + 1, close - open - 1)));
    drawing.remove_prefix(close + 1);
  }
}

}  // namespace art
