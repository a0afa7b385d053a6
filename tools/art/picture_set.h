#pragma once
// A folder of drawings that become sprites: icons, tiles, marks.

#include <filesystem>
#include <string>

#include "drawing.h"

namespace art {

struct PictureFile {
  std::string drawing;                     // the picture's own name unless given
  base::OrderedMap<std::string> with;      // what its "{tokens}" are
  Palette::Colors colors;
  std::array<int, 4> border{};             // left, bottom, right, top: keep their size when stretched
  std::array<int, 2> frame{};              // in place of the set's
  FIELDS(PictureFile, drawing, with, colors, border, frame)
};

enum class SetKind { Pictures, Borders, Plates };  // the latter two are taken apart into layers
ENUM(SetKind, Pictures, Borders, Plates)

struct PictureSetFile {
  SetKind kind = SetKind::Pictures;
  std::string path;                        // of its sprites, if that is not the folder's name
  std::array<int, 2> frame{};  // all pictures as large, the drawings' origin in the middle; else cut to size
  float scale = 1;  // painted larger than drawn
  Pen pen;
  int perPage = 0;  // of sets of which players see a few at a time; 0: all share a page
  float haze = 0;  // of the colour "mist" over everything, outlines too: it stands behind others
  std::vector<std::string> parts;  // other folders whose drawings these may use
  Palette::Colors colors;
  base::OrderedMap<Palette::Colors> palettes;  // every picture in each of them, named NAME_PALETTE
  Palette::Colors red;  // of plates: what differs on the red side
  bool paintsAll = true;  // every drawing of the folder, besides those listed
  base::OrderedMap<PictureFile> pictures;
  FIELDS(PictureSetFile, kind, path, frame, scale, pen, perPage, haze, parts, colors, palettes, red, paintsAll,
         pictures)
};

struct Painted {
  std::string name;
  Raster raster;
  std::array<int, 4> border;
  std::array<int, 2> frame;
};
std::vector<Painted> PaintPictureSet(const std::filesystem::path& art, const std::string& set);

// Sprites named SET/PICTURE, from the set's folder below `art`.
void BakePictureSet(const std::filesystem::path& art, const std::string& set, const std::string& out);
// All of them with their names, large and small.
void WritePictureSheet(const std::filesystem::path& art, const std::vector<std::string>& sets, const std::string& file);

}  // namespace art
