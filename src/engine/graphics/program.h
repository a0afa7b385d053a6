#pragma once
// Shaders as the graphics processor runs them. Only the batch needs these.

#include <array>

#include "engine/graphics/material.h"

namespace engine {

// Picture units: the mesh's texture, the shapes of two clips, then the pictures of material properties.
enum : int { mainUnit = 0, shapeUnit = 1, propertyUnit = 3 };

struct PassValues {
  Vec2 size;  // of the target, in pixels
  float time = 0;
  bool operator==(const PassValues&) const = default;
};

// The program for a material, ready to draw: made on first use and again after a lost context.
// Missing when its shader is missing or broken; that was logged once.
enum class Compiled { Missing, Now, ByDrawing, Before };  // drivers do half of it when something is drawn first
Compiled UseProgram(const Material& material, const Properties* own, bool clips, Vec2 textureSize,
                    const PassValues& pass);
bool BindTexture(int unit, const Texture* texture);  // none: plain white; false: it is missing, and may be

}  // namespace engine
