/*
 * Turns a JSON file into a Material in two steps. The shader and features come first, since the
 * shader decides which other keys are valid; each remaining key is then matched to a shader
 * property and its value converted by kind. An unreadable file or a missing shader gives null,
 * while a bad entry is logged and the rest still apply.
 */
#include "engine/graphics/material_file.h"

#include "base/files.h"
#include "base/json.h"
#include "base/log.h"
#include "engine/graphics/shader.h"

namespace engine {
namespace {

// A number, a colour as text, two to four numbers, or the path of a texture.
bool SetValue(Material& material, const ShaderProperty& property, const base::Json& value) {
  if (property.kind == ShaderProperty::Texture) {
    // The result is stored even when loading gave nothing; the false returned then makes the
    // caller log the entry.
    Ref<Texture> texture = Load<Texture>(value.Text());
    material.Set(property.name, texture);
    return static_cast<bool>(texture);
  }
  if (value.IsNumber()) material.Set(property.name, static_cast<float>(value.Number()));
  else if (auto color = base::ParseColor(value.Text())) material.Set(property.name, *color);
  else if (value.IsArray() && value.Size() >= 2 && value.Size() <= 4) {
    auto part = [&](std::size_t i) { return static_cast<float>(value[i].Number()); };
    material.Set(property.name, Color{part(0), part(1), part(2), part(3)});
  } else {
    return false;
  }
  return true;
}

}  // namespace

std::unique_ptr<Material> ReadMaterial(const std::string& file) {
  auto complain = [&](int line, const std::string& what) {
    base::LogError(file + ":" + std::to_string(line) + ": " + what);
  };
  // Shared by reading and parsing, so it tells of whichever step failed.
  std::string error;
  auto content = base::ReadFile(file, &error);
  auto json = content ? base::Json::Parse(*content, &error) : std::nullopt;
  if (!json) {
    base::LogError(file + ": " + error);
    return nullptr;
  }
  // The name is what stands between the last slash and the last dot: "a/Glow.json" gives "Glow".
  // Without a slash, npos + 1 wraps to 0, so "Glow.json" gives the same.
  auto material = std::make_unique<Material>((*json)["shader"].Text(),
                                             file.substr(file.rfind('/') + 1, file.rfind('.') - file.rfind('/') - 1));
  const Shader* shader = material->GetShader();
  if (!shader) return nullptr;
  for (const base::Json& feature : (*json)["features"].Items()) {
    // Setting reports nothing, so asking back shows whether the shader knew the feature.
    material->SetFeature(feature.Text(), true);
    if (!material->HasFeature(feature.Text())) complain(feature.Line(), "its shader has no feature " + feature.Write());
  }
  for (const auto& [key, value] : json->Members()) {
    if (key == "shader" || key == "features") continue;
    auto property = std::ranges::find(shader->properties, base::Name(key), &ShaderProperty::name);
    if (property == shader->properties.end()) complain(value.Line(), "its shader has no property " + key);
    else if (!SetValue(*material, *property, value))
      complain(value.Line(), "no value for " + key + ": " + value.Write());
  }
  return material;
}

}  // namespace engine
