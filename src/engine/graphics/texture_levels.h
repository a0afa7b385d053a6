#pragma once
// A picture as the graphics processor takes it: whole, half as large, a quarter... Colours are multiplied by their
// alpha.

#include <vector>

#include "engine/graphics/texture.h"

namespace engine {

constexpr int allLevels = 99;  // until a single pixel is left

std::vector<Image> MakeLevels(Image image, int first, int last);
unsigned MakeRoom(const std::vector<Image>& levels, const TextureOptions& options);  // gives its name on the processor
void Fill(unsigned room, const std::vector<Image>& levels);

}  // namespace engine
