#include "engine/objects/reference.h"

#include "base/json.h"
#include "engine/assets/asset.h"

namespace engine {

const RefType* AsRefType(const base::Type& type) {
  bool isRef = type.custom && type.custom->read == &detail::ReadRef;
  return isRef ? static_cast<const RefType*>(type.custom->detail) : nullptr;
}

bool detail::ReadRef(const base::Json& from, const base::Type& type, void* value, std::string& error) {
}

}  // namespace engine
