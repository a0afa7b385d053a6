/*
 * Reads and writes reference fields through the RefType that a described type carries: reading
 * turns an asset's path into an id, writing turns the id back into a path.
 */
#include "engine/objects/reference.h"

#include "base/json.h"
#include "engine/assets/asset.h"

namespace engine {

const RefType* AsRefType(const base::Type& type) {
  // The address of ReadRef is the tag: refOps pairs it with a RefType, which makes the cast of the
  // untyped detail valid.
  bool isRef = type.custom && type.custom->read == &detail::ReadRef;
  return isRef ? static_cast<const RefType*>(type.custom->detail) : nullptr;
}

// In files only assets can be meant. A missing one is none; the linter reports it.
bool detail::ReadRef(const base::Json& from, const base::Type& type, void* value, std::string& error) {
  const RefType& reference = *AsRefType(type);
  if (reference.target != RefType::ToAsset || !from.IsText()) {
    error = "wants the path of an asset";
    return false;
  }
  reference.set(value, LoadAsset(*reference.type, from.Text()).Id());
  if (!from.Text().empty() && !reference.id(value)) NoteMissing(type.name, from.Text(), from.Line());
  return true;
}

void detail::WriteRef(const base::Type& type, const void* value, base::JsonWriter& to) {
  const RefType& reference = *AsRefType(type);
  Ref<Asset> asset;
  if (reference.target == RefType::ToAsset) asset = Ref<Asset>::FromId(reference.id(value));
  // References to objects and components leave `asset` empty and come out as null.
  asset ? to.Text(asset->Path()) : to.Null();
}

}  // namespace engine
