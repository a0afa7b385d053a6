#pragma once
// Pictures of whole figures for the interface, made from the same parts.

#include "figure.h"

namespace art {

enum class Level { Bronze, Silver, Gold };
std::string_view NameOf(Level level);  // "gold"
std::string_view SkinOf(Level level);  // the skeleton's skin that shows it

Raster Portrait(const Figure& figure, const Palette& colors, Level level);       // a head on a disc
Raster Emblem(const Figure& figure, const Palette& colors);                      // anything else, whole, on a disc
Raster Card(const Figure& figure, const Raster& scene);                          // for the duel cut-in
Raster Splash(const Figure& figure, const Raster& scene, const HomeFile& home);  // as tall as a screen

}  // namespace art
