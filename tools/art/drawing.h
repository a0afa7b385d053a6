#pragma once
// Drawings as text: the inside of an SVG picture, its origin where the part is fastened. Everything has a thick dark
// outline unless it says otherwise. Beyond SVG:
//   fill="{base}"            colours by name; such a shape gets a shade and a light, unless lit="0"
//   lit="14"                 how wide shade and light are
//   <part src="eye" .../>    another drawing in this place; the other attributes fill its "{tokens}" and `transform`
//   fill="{{c}-}"            the colour that the part was told as "c", by name or as "RRGGBB"
//   <repeat count="8">       its inside around the origin, or by `turn` degrees or a `step` "x y" each, or strewn
//                            `within` "x y width height" in sizes down to `least`; each moves `stagger` seconds later
//   <mirror>                 its inside, and once more from right to left
//   in="open blink"          drawn only in these moods of a face

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "palette.h"
#include "raster.h"

namespace art {

// What a drawing starts with.
struct Pen {
  std::string color = "line";
  float width = 9;
  std::int32_t lit = 9;  // shade and light of shapes that don't say
  FIELDS(Pen, color, width, lit)
};

class Artist {
 public:
  // A drawing is a file of its own or a <drawing id="..."> among others in "drawings.svg". The first folder that has
  // it counts.
  Artist(const std::vector<std::filesystem::path>& folders, Palette palette, Pen pen = {});

  bool Has(std::string_view drawing) const { return _drawings.contains(drawing); }
  std::vector<std::string> Names() const;
  // In a mood, or without any part that names moods. Parameters fill "{tokens}", as a part's attributes do.
  using Parameters = std::map<std::string, std::string>;
  Raster Paint(std::string_view drawing, float scale = 1, std::string_view mood = {},
               const Parameters& with = {}) const;
  // The two steps of that, for those who take the plain SVG between them apart.
  std::string Expand(std::string_view drawing, std::string_view mood = {}, const Parameters& with = {}) const;
  Raster Render(const std::string& svg, float scale) const;
  const Palette& Colors() const { return _palette; }

 private:
  void ReadFolder(const std::filesystem::path& folder);

  std::map<std::string, std::string, std::less<>> _drawings;
  Palette _palette;
  Pen _pen;
};

}  // namespace art
