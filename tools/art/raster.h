#pragma once
// Pixels with a known origin, cut to what is drawn.

#include <memory>
#include <string>

#include <cairo.h>

#include "base/vector.h"

namespace art {

using Surface = std::shared_ptr<cairo_surface_t>;
using Context = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;

Surface MakeSurface(int width, int height);
Context Draw(const Surface& surface);
void WritePng(const Surface& surface, const std::string& file);

struct Raster {
  Surface surface;
  int width = 0, height = 0;
  base::Vec2 origin;  // of the drawing, in pixels from the upper left corner; may lie outside
  float scale = 1;    // pixels for one of the drawing's

  bool IsEmpty() const { return width == 0; }
};

Surface Tinted(const Surface& surface, base::Color color);  // its pixels times the colour, alpha aside
void Veil(const Surface& surface, base::Color color);  // where something is painted
Raster Trim(const Surface& surface, base::Vec2 origin, float scale);

}  // namespace art
