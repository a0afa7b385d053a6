/*
 * Stores property values in short lists searched by name, and ties them to a shader. `Properties`
 * counts real changes in `_changes`, which `Material` also raises for a new shader or feature, so
 * one number tells whether anything differs. Lookups in a material fall back from its own value to
 * the shader's default.
 */
#include "engine/graphics/material.h"

#include <algorithm>

#include "base/log.h"
#include "engine/graphics/shader.h"

namespace engine {
namespace {

template <class T>
const T* FindIn(const std::vector<std::pair<base::Name, T>>& list, base::Name name) {
  auto found = std::ranges::find(list, name, &std::pair<base::Name, T>::first);
  return found == list.end() ? nullptr : &found->second;
}

// True if the list differs afterwards; the callers add that to their counter as 0 or 1. Writing
// the same value again thus doesn't count as a change.
template <class T>
bool PutIn(std::vector<std::pair<base::Name, T>>& list, base::Name name, const T& value) {
  if (auto* present = const_cast<T*>(FindIn(list, name))) {
    if (*present == value) return false;
    *present = value;
  } else {
    list.emplace_back(name, value);
  }
  return true;
}

}  // namespace

void Properties::Put(base::Name property, Value value) { _changes += PutIn(_values, property, value); }
void Properties::Set(base::Name property, Ref<Texture> texture) { _changes += PutIn(_textures, property, texture); }
// The pointer leads into the list, so it holds only until another property is added.
const Properties::Value* Properties::Find(base::Name property) const { return FindIn(_values, property); }

Ref<Texture> Properties::FindTexture(base::Name property) const {
  const Ref<Texture>* found = FindIn(_textures, property);
  return found ? *found : nullptr;
}

Material::Material(base::Name shader, std::string name) : _name(std::move(name)) { SetShader(shader); }

// The `Asset` part starts afresh instead of being copied, while the values and their change count
// are taken over.
Material::Material(const Material& source, std::string name)
    : Asset(),
      Properties(source),
      _name(std::move(name)),
      _shaderName(source._shaderName),
      _shader(source._shader),
      _features(source._features) {}

Material& Material::Plain() {
  static Material& plain = *new Material("Sprite", "plain");
  return plain;
}

// Feature bits follow the order of one shader and would mean something else in the next, so they
// are dropped. Property values go by name and stay.
void Material::SetShader(base::Name shader) {
  _shaderName = shader;
  _shader = FindShader(shader);
  _features = 0;
  ++_changes;
  if (!_shader) base::LogWarning("material " + _name + " wants the unknown shader \"" + shader.String() + "\"");
}

// A property that neither the material nor the shader knows gives four zeros.
Properties::Value Material::Get(base::Name property) const {
  if (const Value* value = Find(property)) return *value;
  if (_shader)
    for (const ShaderProperty& known : _shader->properties)
      if (known.name == property) return known.initial;
  return {};
}

Color Material::GetColor(base::Name property) const {
  auto [r, g, b, a] = Get(property);
  return {r, g, b, a};
}

// Features unknown to the shader are ignored. The flip is right only because an unchanged state
// has returned before: with index 2, features 1 become 5, and switching off makes them 1 again.
void Material::SetFeature(base::Name feature, bool on) {
  int index = _shader ? _shader->FeatureIndex(feature) : -1;
  if (index < 0 || HasFeature(feature) == on) return;
  _features ^= 1u << index;
  ++_changes;
}

bool Material::HasFeature(base::Name feature) const {
  int index = _shader ? _shader->FeatureIndex(feature) : -1;
  return index >= 0 && (_features >> index & 1);
}

}  // namespace engine
