/*
 * Turns drawn rows into one flat list of tiles, row after row, and back again. Base's serializer
 * reaches both functions through the ops at the end.
 */
#include "content/maps/tile_rows.h"

#include "base/json.h"

namespace content {
namespace {

// A sign's index is the enum's value in both directions: "~" at index 2 is read as value 2, and
// value 2 is written as "~".
constexpr std::string_view signs = "#.~KPkp";  // in the order of TileType

bool ReadRows(const base::Json& from, const base::Type&, void* value, std::string& error) {
  auto& tiles = *static_cast<TileRows*>(value);
  tiles.clear();
  for (const base::Json& row : from.Items()) {
    if (row.Text().empty() || row.Text().size() != from[0].Text().size()) error = "wants rows of equal length";
    for (char sign : row.Text()) {
      if (signs.find(sign) == signs.npos) error = "\"" + std::string(1, sign) + "\" is no tile";
      // Tiles are added even after an error, so the list counts only if this returns true.
      tiles.push_back(static_cast<core::TileType>(signs.find(sign)));
    }
  }
  return error.empty();
}

// One row: where it would break is the map's business.
void WriteRows(const base::Type&, const void* value, base::JsonWriter& to) {
  std::string row;
  for (core::TileType tile : *static_cast<const TileRows*>(value)) row += signs[static_cast<std::size_t>(tile)];
  to.BeginArray();
  to.Text(row);
  to.EndArray();
}

}  // namespace
}  // namespace content

const base::CustomOps base::Describe<content::TileRows>::ops{.read = &content::ReadRows, .write = &content::WriteRows};
