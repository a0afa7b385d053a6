#pragma once
// Materials as files: {"shader": "Text", "features": ["GLOW_ON"], "_GlowColor": "#33FF99", "_GlowOuter": 0.8}

#include <memory>

#include "engine/graphics/material.h"

namespace engine {

// None for a broken file. Wrong entries are logged with their line and left out.
std::unique_ptr<Material> ReadMaterial(const std::string& file);

}  // namespace engine
