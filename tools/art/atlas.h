#pragma once
// Packs pictures into pages, with an index beside them.

#include <span>
#include <string>
#include <vector>

#include "engine/graphics/atlas_file.h"
#include "raster.h"

namespace art {

class Atlas {
 public:
  // The picture's box is what is drawn, its pivot the drawing's origin.
  void Add(std::string path, const Raster& raster, std::array<int, 4> border = {});
  // In a frame that several pictures share: `left` and `top` of it from the drawing's origin, in pixels.
  void AddFramed(std::string path, const Raster& raster, int width, int height, base::Vec2 upperLeft,
                 std::array<int, 4> border = {});

  float pixelsPerUnit = 100;
  int perPage = 0;  // pictures, as they follow each other; 0: all on one

  // Writes NAME.atlas and NAME.png; further pages are NAME_2.png, NAME_3.png...
  void Write(const std::string& name);

 private:
  struct Entry {
    std::string path;
    Raster raster;
    int width, height;         // of the frame
    base::Vec2 origin, pivot;  // of the drawing in it, from its upper left corner; what sprites turn around
    std::array<int, 4> border;
    int x = 0, y = 0;
  };
  struct Page {
    int width = 0, height = 0;
  };
  static Page Pack(std::span<Entry> entries);
  static Page PackAlone(const Entry& entry);
  static void Paint(std::span<const Entry> entries, const Page& page, const std::string& file);
  static engine::AtlasSprite Describe(const Entry& entry, const Page& page);

  std::vector<Entry> _entries;
};

}  // namespace art
