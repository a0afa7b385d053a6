#pragma once
// Drawings as text: the inside of an SVG picture, its origin where the part is fastened. Everything has a thick dark
// outline unless it says otherwise. Beyond SVG:
//   fill="{base}"            colours by name; such a shape gets a shade and a light, unless lit="0"
//   lit="14"                 how wide shade and light are
//   <part src="eye" .../>    another drawing in this place; the other attributes fill its "{tokens}" and `transform`
//   in="open blink"          drawn only in these moods of a face

#include <filesystem>
#include <string>
#include <vector>

#include "palette.h"
#include "raster.h"

namespace art {

class Artist {
 public:
  // Drawings are looked for in the folders, first to last.
  Artist(std::vector<std::filesystem::path> folders, Palette palette);

  bool Has(std::string_view drawing) const;
  // In a mood, or without any part that names moods.
  Raster Paint(std::string_view drawing, float scale = 1, std::string_view mood = {}) const;
  const Palette& Colors() const { return _palette; }

 private:
  std::filesystem::path Find(std::string_view drawing) const;

  std::vector<std::filesystem::path> _folders;
  Palette _palette;
};

}  // namespace art
