#pragma once
// What a surface looks like: a shader by name, values for its properties, and its features.

#include <array>
#include <string>
#include <vector>

#include "base/name.h"
#include "engine/graphics/texture.h"
#include "engine/objects/reference.h"

namespace engine {

struct Shader;

// Values by property name. A renderer can hold its own, which then stand before its material's.
class Properties {
 public:
  using Value = std::array<float, 4>;

  void Set(base::Name property, float value) { Put(property, {value, 0, 0, 0}); }
  void Set(base::Name property, Vec2 value) { Put(property, {value.x, value.y, 0, 0}); }
  void Set(base::Name property, Color value) { Put(property, {value.r, value.g, value.b, value.a}); }
  void Set(base::Name property, Rect value) { Put(property, {value.x, value.y, value.width, value.height}); }
  void Set(base::Name property, Ref<Texture> texture);

  const Value* Find(base::Name property) const;
  Ref<Texture> FindTexture(base::Name property) const;
  bool Empty() const { return _values.empty() && _textures.empty(); }
  bool SameValues(const Properties& other) const { return _values == other._values && _textures == other._textures; }
  unsigned Changes() const { return _changes; }  // grows with every value that became another one

 protected:
  void Put(base::Name property, Value value);

  std::vector<std::pair<base::Name, Value>> _values;
  std::vector<std::pair<base::Name, Ref<Texture>>> _textures;
  unsigned _changes = 0;
};

// Belongs to whoever made it; everybody else holds a `Ref`. Copies are new materials with the same values.
class Material : public Asset, public Properties {
 public:
  Material(base::Name shader, std::string name);
  Material(const Material& source, std::string name);

  const std::string& Name() const { return _name; }
  base::Name ShaderName() const { return _shaderName; }
  void SetShader(base::Name shader);
  const Shader* GetShader() const { return _shader; }  // none when the name is unknown: then nothing is drawn with it

  float Float(base::Name property) const { return Get(property)[0]; }
  Color GetColor(base::Name property) const;
  Value Get(base::Name property) const;  // the shader's default where nothing was set

  void SetFeature(base::Name feature, bool on);
  bool HasFeature(base::Name feature) const;
  unsigned Features() const { return _features; }

  void Prepare() const;  // for drawing: else the first frame with it waits for its shader

  static Material& Plain();  // draws the texture in the vertices' colours; shared, so leave it as it is

 private:
  std::string _name;
  base::Name _shaderName;
  const Shader* _shader = nullptr;
  unsigned _features = 0;  // a bit each, in the shader's order
};

}  // namespace engine
