#pragma once
// Contact sheets, for looking at figures.

#include <filesystem>
#include <string>
#include <vector>

namespace art {

// All given figures in one skin each: levels and views, large and as small as on a phone.
void WriteFigureSheet(const std::filesystem::path& figures, const std::vector<std::string>& names,
                      const std::string& file);
// Every animation of one figure as a strip of moments.
void WriteStrips(const std::filesystem::path& figures, const std::string& name, const std::string& file);

// The same for a rig of "assets/rigs", in the given height of its space.
void WriteRigStrips(const std::filesystem::path& assets, const std::string& name, float height,
                    const std::string& file);
// The figures on a board of a theme, as a player sees them.
void WriteBoard(const std::filesystem::path& assets, const std::vector<std::string>& names, const std::string& theme,
                const std::string& file);

}  // namespace art
