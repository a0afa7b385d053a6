#include "raster.h"

#include <algorithm>
#include <cstdint>
#include <stdexcept>

namespace art {

Surface MakeSurface(int width, int height) {
  return {cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), &cairo_surface_destroy};
}

Context Draw(const Surface& surface) { return {cairo_create(surface.get()), &cairo_destroy}; }

void WritePng(const Surface& surface, const std::string& file) {
  cairo_status_t status = cairo_surface_write_to_png(surface.get(), file.c_str());
  if (status != CAIRO_STATUS_SUCCESS) throw std::runtime_error(file + ": " + cairo_status_to_string(status));
}

Surface Tinted(const Surface& surface, base::Color color) {
  if (color.WithAlpha(1) == base::Color()) return surface;
  cairo_surface_flush(surface.get());
  int width = cairo_image_surface_get_width(surface.get()), height = cairo_image_surface_get_height(surface.get());
  int stride = cairo_image_surface_get_stride(surface.get());
  Surface tinted = MakeSurface(width, height);
  const unsigned char* from = cairo_image_surface_get_data(surface.get());
  unsigned char* to = cairo_image_surface_get_data(tinted.get());
  const float tints[] = {color.b, color.g, color.r, 1};  // as cairo keeps them in memory
  for (std::ptrdiff_t i = 0, count = static_cast<std::ptrdiff_t>(stride) * height; i < count; ++i)
    to[i] = static_cast<unsigned char>(std::min(from[i] * tints[i % 4], 255.f));
  cairo_surface_mark_dirty(tinted.get());
  return tinted;
}

Raster Trim(const Surface& surface, base::Vec2 origin, float scale) {
  cairo_surface_flush(surface.get());
  int width = cairo_image_surface_get_width(surface.get()), height = cairo_image_surface_get_height(surface.get());
  int stride = cairo_image_surface_get_stride(surface.get());
  const unsigned char* pixels = cairo_image_surface_get_data(surface.get());
  int left = width, right = -1, top = height, bottom = -1;
  for (int y = 0; y < height; ++y) {
    auto row = reinterpret_cast<const std::uint32_t*>(pixels + static_cast<std::ptrdiff_t>(y) * stride);
    for (int x = 0; x < width; ++x)
      if (row[x] >> 24) {
        left = std::min(left, x);
        right = std::max(right, x);
        top = std::min(top, y);
        bottom = y;
      }
  }
  if (right < 0) return {};
  Raster raster{MakeSurface(right - left + 1, bottom - top + 1), right - left + 1, bottom - top + 1,
                {origin.x - left, origin.y - top}, scale};
  Context to = Draw(raster.surface);
  cairo_set_source_surface(to.get(), surface.get(), -left, -top);
  cairo_paint(to.get());
  return raster;
}

}  // namespace art
