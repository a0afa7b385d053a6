#pragma once

namespace engine {

// Makes the asset store know textures, materials and fonts, and templates the components that draw.
void RegisterGraphics();

}  // namespace engine
