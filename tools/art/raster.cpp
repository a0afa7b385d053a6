/*
 * Makes cairo images, changes their pixels and packs them as PNG. Cairo keeps each pixel as a
 * 32-bit word with alpha on top and the colours already multiplied by it; tinting can work on that
 * directly, while writing a file has to divide the alpha out again. Code that reads the memory
 * itself flushes the surface first, and code that writes it marks it dirty afterwards. Surfaces
 * are shared, not copied, when passed around.
 */
#include "raster.h"

#include <zlib.h>

#include <algorithm>
#include <cstdint>
#include <stdexcept>

#include "base/files.h"

namespace art {

Surface MakeSurface(int width, int height) {
  // The last holder of the pointer destroys the surface. A new one starts fully transparent.
  return {cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), &cairo_surface_destroy};
}

Context Draw(const Surface& surface) { return {cairo_create(surface.get()), &cairo_destroy}; }

namespace {

// Row by row as pictures are kept in files: red first, and not multiplied by alpha.
std::string StraightPixels(cairo_surface_t* surface) {
  cairo_surface_flush(surface);
  int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
  const unsigned char* pixels = cairo_image_surface_get_data(surface);
  std::ptrdiff_t stride = cairo_image_surface_get_stride(surface);
  std::string rows;
  // One filter byte per row and four bytes per pixel: 192 by 192 takes 769 * 192 = 147648 bytes.
  rows.reserve((static_cast<std::size_t>(width) * 4 + 1) * static_cast<std::size_t>(height));
  for (int y = 0; y < height; ++y) {
    auto row = reinterpret_cast<const std::uint32_t*>(pixels + y * stride);
    rows += '\0';  // no filter
    for (int x = 0; x < width; ++x) {
      std::uint32_t alpha = row[x] >> 24;
      // Divides the alpha out, rounding to the nearest: red 64 at alpha 128 gives (64 * 255 + 64)
      // / 128 = 128. Alpha 0 would divide by zero, so such a pixel becomes black.
      for (int shift : {16, 8, 0})
        rows += static_cast<char>(alpha ? ((row[x] >> shift & 0xFF) * 255 + alpha / 2) / alpha : 0);
      rows += static_cast<char>(alpha);
    }
  }
  return rows;
}

std::string Number(std::uint32_t value) {
  // PNG wants the highest byte first: 320 becomes 0, 0, 1, 64.
  return {static_cast<char>(value >> 24), static_cast<char>(value >> 16), static_cast<char>(value >> 8),
          static_cast<char>(value)};
}

std::string Chunk(std::string content) {  // its type comes first
  // The checksum covers the type and the data, but the length counts the data alone, hence the 4
  // taken off below. A chunk of just a type has length 0.
  auto sum = crc32(0, reinterpret_cast<const Bytef*>(content.data()), static_cast<uInt>(content.size()));
  return Number(static_cast<std::uint32_t>(content.size() - 4)) + content + Number(static_cast<std::uint32_t>(sum));
}

}  // namespace

// Written here, as the usual filters make flat drawings larger, and four times slower to unpack.
void WritePng(const Surface& surface, const std::string& file) {
  std::string rows = StraightPixels(surface.get());
  // Room for the worst case; compress2 then puts the true length into size, and the rest is cut
  // off.
  uLongf size = compressBound(rows.size());
  std::string packed(size, '\0');
  compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()), rows.size(),
            9);
  packed.resize(size);
  auto side = [](int pixels) { return Number(static_cast<std::uint32_t>(pixels)); };
  // The length is given because the text contains zero bytes, at which it would otherwise end.
  const std::string eightBitsStraight("\x08\x06\0\0\0", 5);
  std::string head =
      side(cairo_image_surface_get_width(surface.get())) + side(cairo_image_surface_get_height(surface.get()));
  std::string png =
      "\x89PNG\r\n\x1A\n" + Chunk("IHDR" + head + eightBitsStraight) + Chunk("IDAT" + packed) + Chunk("IEND");
  if (!base::WriteFile(file, png)) throw std::runtime_error("cannot write " + file);
}

Surface Tinted(const Surface& surface, base::Color color) {
  // With the default colour, whatever its alpha, the caller gets the very same surface back, so
  // painting on the result would change the source too.
  if (color.WithAlpha(1) == base::Color()) return surface;
  cairo_surface_flush(surface.get());
  int width = cairo_image_surface_get_width(surface.get()), height = cairo_image_surface_get_height(surface.get());
  int stride = cairo_image_surface_get_stride(surface.get());
  Surface tinted = MakeSurface(width, height);
  const unsigned char* from = cairo_image_surface_get_data(surface.get());
  unsigned char* to = cairo_image_surface_get_data(tinted.get());
  // Blue, green, red, alpha is the byte order on little-endian machines. The factor 1 leaves alpha
  // as it is.
  const float tints[] = {color.b, color.g, color.r, 1};  // as cairo keeps them in memory
  // Runs over the padding of the rows too. A stride is a multiple of four, so i % 4 names the
  // channel in every row. Tints above 1 stop at 255: 200 * 1.5 gives 255, not 300.
  for (std::ptrdiff_t i = 0, count = static_cast<std::ptrdiff_t>(stride) * height; i < count; ++i)
    to[i] = static_cast<unsigned char>(std::min(from[i] * tints[i % 4], 255.f));
  cairo_surface_mark_dirty(tinted.get());
  return tinted;
}

void Veil(const Surface& surface, base::Color color) {
  Context to = Draw(surface);
  // This operator keeps the alpha of what is below, so empty pixels stay empty and soft edges stay
  // soft.
  cairo_set_operator(to.get(), CAIRO_OPERATOR_ATOP);
  cairo_set_source_rgba(to.get(), color.r, color.g, color.b, color.a);
  cairo_paint(to.get());
}

Raster Trim(const Surface& surface, base::Vec2 origin, float scale) {
  cairo_surface_flush(surface.get());
  int width = cairo_image_surface_get_width(surface.get()), height = cairo_image_surface_get_height(surface.get());
  int stride = cairo_image_surface_get_stride(surface.get());
  const unsigned char* pixels = cairo_image_surface_get_data(surface.get());
  // An inside-out box: the first painted pixel sets all four sides, and right stays -1 if there is
  // none.
  int left = width, right = -1, top = height, bottom = -1;
  for (int y = 0; y < height; ++y) {
    auto row = reinterpret_cast<const std::uint32_t*>(pixels + static_cast<std::ptrdiff_t>(y) * stride);
    for (int x = 0; x < width; ++x)
      if (row[x] >> 24) {
        left = std::min(left, x);
        right = std::max(right, x);
        top = std::min(top, y);
        // Rows come in rising order, so the latest one is the lowest.
        bottom = y;
      }
  }
  // Nothing painted: the result has no surface, and callers can tell by IsEmpty.
  if (right < 0) return {};
  // The origin moves along with the corner: (50, 60) with 10 columns and 20 rows cut off becomes
  // (40, 40). It turns negative if it lay in the part cut away.
  Raster raster{MakeSurface(right - left + 1, bottom - top + 1),
                right - left + 1,
                bottom - top + 1,
                {origin.x - left, origin.y - top},
                scale};
  Context to = Draw(raster.surface);
  cairo_set_source_surface(to.get(), surface.get(), -left, -top);
  cairo_paint(to.get());
  return raster;
}

}  // namespace art
