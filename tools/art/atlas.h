#pragma once
// Packs pictures into one page, with an index beside it.

#include <string>
#include <vector>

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

  // Writes NAME.png and NAME.atlas.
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
  void Pack();

  std::vector<Entry> _entries;
  int _width = 0, _height = 0;
};

}  // namespace art
