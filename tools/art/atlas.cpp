/*
 * Collects pictures, packs them into pages and writes each page as a PNG, with one index for them
 * all. Adding only stores entries; Write cuts their list into groups, finds places, paints and
 * describes. Packing leaves the places in the entries, where painting and describing read them, so
 * it has to come first. Places count from the top of the page, while the index counts from the
 * bottom.
 */
#include "atlas.h"

#include <algorithm>
#include <filesystem>
#include <numeric>
#include <stdexcept>

#include "base/files.h"
#include "base/json.h"

namespace art {

namespace {

// At a quarter of the size one pixel of it is left between neighbours. Places in a packed page are
// multiples of it too, so corners stay on whole pixels in those copies.
constexpr int gap = 4;  // for copies at half and quarter size

// The lowest free place in a page, whose used height is known for each column.
struct Skyline {
  explicit Skyline(int width) : heights(width) {}

  // A box rests on the highest column beneath it, and the leftmost of the lowest places wins. With
  // columns 0 to 7 used up to 8 and the rest empty, a box 8 wide and 12 high goes to x = 8, y = 0,
  // and columns 8 to 15 then stand at 12. Holes below a box are lost. A box wider than the page
  // gives false and leaves x and y alone.
  bool Place(int width, int height, int& x, int& y) {
    int best = INT32_MAX;
    for (int from = 0; from + width <= static_cast<int>(heights.size()); from += gap) {
      int top = *std::max_element(heights.begin() + from, heights.begin() + from + width);
      if (top < best) {
        best = top;
        x = from;
      }
    }
    if (best == INT32_MAX) return false;
    y = best;
    std::fill(heights.begin() + x, heights.begin() + x + width, best + height);
    return true;
  }
  int Height() const { return *std::max_element(heights.begin(), heights.end()); }

  std::vector<int> heights;
};

// All four bytes of each pixel have to be 255, so one soft or clear pixel is enough for a no.
// Cairo has to be flushed before its bytes are read, and a row can be longer in memory than its
// pixels, hence the stride.
bool IsWhite(const Raster& raster) {
  cairo_surface_flush(raster.surface.get());
  const unsigned char* pixels = cairo_image_surface_get_data(raster.surface.get());
  std::ptrdiff_t stride = cairo_image_surface_get_stride(raster.surface.get());
  for (int y = 0; y < raster.height; ++y)
    if (std::any_of(pixels + y * stride, pixels + y * stride + 4 * raster.width,
                    [](auto value) { return value != 255; }))
      return false;
  return true;
}

// To the next multiple of the gap: 13 becomes 16, and 16 stays.
int RoundUp(int value) { return (value + gap - 1) / gap * gap; }

}  // namespace

void Atlas::Add(std::string path, const Raster& raster, std::array<int, 4> border) {
  _entries.push_back({std::move(path), raster, raster.width, raster.height, raster.origin, raster.origin, border});
}

void Atlas::AddFramed(std::string path, const Raster& raster, int width, int height, base::Vec2 upperLeft,
                      std::array<int, 4> border) {
  // The corner is given from the origin, the entry wants the origin from the corner. A frame of
  // 100 by 60 with its corner at (-50, -40) has its origin at (50, 40) and turns around (50, 30).
  base::Vec2 origin = -upperLeft, middle{width / 2.f, height / 2.f};
  _entries.push_back({std::move(path), raster, width, height, origin, middle, border});
}

// Its sides can be halved four times, so that it may be shrunk that far.
Atlas::Page Atlas::PackAlone(const Entry& entry) {
  constexpr int unit = 16;
  // A length of 100 gives 119 / 16 * 16 = 112. The entry keeps its x and y of 0, so the picture
  // lies in the upper left corner.
  auto side = [](int length) { return (length + gap + unit - 1) / unit * unit; };
  return {side(entry.raster.width), side(entry.raster.height)};
}

Atlas::Page Atlas::Pack(std::span<Entry> entries) {
  std::vector<Entry*> order;
  for (Entry& entry : entries) order.push_back(&entry);
  // Tall ones first wastes less room. Pointers are sorted, so the entries keep their order but
  // still receive their places; equal heights stay in order, which makes the result repeatable.
  std::stable_sort(order.begin(), order.end(), [](auto a, auto b) { return a->raster.height > b->raster.height; });
  // The first width that isn't exceeded by more than a quarter in height wins: 64 allows up to 80.
  // Each try starts empty and overwrites the places of the one before.
  for (int width = 64; width <= 4096; width *= 2) {
    Skyline skyline(width);
    bool fits = true;
    for (Entry* entry : order)
      fits = fits &&
             skyline.Place(RoundUp(entry->raster.width + gap), RoundUp(entry->raster.height + gap), entry->x, entry->y);
    if (fits && skyline.Height() <= width * 5 / 4) return {width, skyline.Height()};
  }
  throw std::runtime_error("too many pictures for one page");
}

void Atlas::Paint(std::span<const Entry> entries, const Page& page, const std::string& file) {
  Surface surface = MakeSurface(page.width, page.height);
  {
    // The context ends with this block, before the surface is written.
    Context to = Draw(surface);
    for (const Entry& entry : entries) {
      cairo_set_source_surface(to.get(), entry.raster.surface.get(), entry.x, entry.y);
      cairo_paint(to.get());
    }
  }
  WritePng(surface, file);
}

engine::AtlasSprite Atlas::Describe(const Entry& entry, const Page& page) {
  const Raster& raster = entry.raster;
  // With the frame's origin at (50, 40) and the picture's at (20, 30), the pixels start at (30,
  // 10) in the frame. If they are 25 high in a frame of 60, their offset from below is 60 - 10 -
  // 25 = 25.
  base::Vec2 corner = entry.origin - raster.origin;  // of the pixels in the frame, from above
  int left = static_cast<int>(std::lround(corner.x)), top = static_cast<int>(std::lround(corner.y));
  return {
      .pixels = {entry.x, page.height - entry.y - raster.height, raster.width, raster.height},
      .size = {entry.width, entry.height},
      .offset = {left, entry.height - top - raster.height},
      .pivot = {entry.pivot.x / entry.width, 1 - entry.pivot.y / entry.height},
      .border = entry.border,
      .isPlain = IsWhite(raster),
  };
}

void Atlas::Write(const std::string& name) {
  std::filesystem::path path(name);
  std::filesystem::create_directories(path.parent_path());
  engine::AtlasFile index{.pixelsPerUnit = pixelsPerUnit};
  // This is 0 only without entries, and then the loop that steps by it doesn't run.
  std::size_t most = perPage > 0 ? perPage : _entries.size();
  for (std::size_t first = 0; first < _entries.size(); first += most) {
    std::span entries(&_entries[first], std::min(most, _entries.size() - first));
    Page page = perPage == 1 ? PackAlone(entries[0]) : Pack(entries);
    int number = static_cast<int>(index.pages.size());
    std::string picture = path.filename().string() + (number > 0 ? "_" + std::to_string(number + 1) : "") + ".png";
    Paint(entries, page, path.parent_path() / picture);
    index.pages.push_back({.picture = picture, .size = {page.width, page.height}});
    for (const Entry& entry : entries) (index.sprites[entry.path] = Describe(entry, page)).page = number;
  }
  // Comes last, so that a failure in packing or painting leaves no new index behind.
  if (!base::WriteFile(name + ".atlas", base::WriteJson(index)))
    throw std::runtime_error("cannot write " + name + ".atlas");
}

}  // namespace art
