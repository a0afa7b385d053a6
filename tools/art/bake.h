#pragma once
// What the build asks for: pictures, indexes and skeletons, below a folder that ships with the game.

#include <filesystem>
#include <string>

namespace art {

// All skins of a figure: skeletons, parts, portraits for each level, card and splash.
void BakeFigure(const std::filesystem::path& figures, const std::string& id, const std::string& out);

}  // namespace art
