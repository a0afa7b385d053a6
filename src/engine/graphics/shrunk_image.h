#pragma once
// Pictures that are wanted smaller than they are.

#include <functional>

#include "engine/graphics/image.h"

namespace engine {

// Gives a picture, half as large so many times.
using ImageSource = std::function<std::optional<Image>(int halvings)>;

Image Shrunk(Image image, int halvings);

// PNGs are read row by row, so that the whole never lies in memory. None after a log line.
std::optional<Image> ReadShrunk(const std::string& file, int halvings);

}  // namespace engine
