#pragma once
// The shaders that materials name. Each is one entry in a table: code, properties, features.

#include <array>
#include <span>
#include <string_view>
#include <vector>

#include "base/name.h"

namespace engine {

struct ShaderProperty {
  enum Kind { Float, Vector, Texture };
  base::Name name;
  Kind kind = Float;
  std::array<float, 4> initial{};
};

struct Shader {
  base::Name name;
  std::vector<ShaderProperty> properties;
  std::vector<base::Name> features;  // true in the code while a material has them on
  // Gives `vec4 Paint()`: the colour of the fragment, multiplied by its alpha, before clips.
  const char* code;

  int FeatureIndex(base::Name feature) const;  // -1 when it has none of that name
};

const Shader* FindShader(base::Name name);
std::span<const Shader> AllShaders();

}  // namespace engine
