#pragma once

namespace engine {

void RegisterGraphicsAssets();  // makes the asset store know textures and fonts

}  // namespace engine
