#pragma once
// Pages of packed pictures, made at build time.

#include <string_view>

namespace engine {

// Makes every sprite of every atlas below the folder known to the asset store. Pixels are read when first drawn.
void ProvideAtlases(std::string_view folder = {});

}  // namespace engine
