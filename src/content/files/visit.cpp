/*
 * Shows a value to the visitor before its fields and elements, and follows the JSON down in step.
 */
#include "content/files/visit.h"

namespace content {

void Visit(const base::Type& type, void* value, const base::Json& from, const Visitor& visitor) {
  visitor(type, value, from);
  for (const base::Field& field : type.Fields())
    if (!field.get) Visit(*field.type, field.In(value), from[field.name], visitor);
  if (!type.container) return;
  // An optional or pointer adds no level to the JSON, so its content shares the node; keyed
  // containers go by key, others by index.
  bool isInPlace = type.kind == base::Kind::Optional || type.kind == base::Kind::Pointer;
  for (std::size_t i = 0; i < type.container->size(value); ++i) {
    const base::Json& item = isInPlace ? from : type.container->keyAt ? from[type.container->keyAt(value, i)] : from[i];
    Visit(*type.element, type.container->at(value, i), item, visitor);
  }
}

}  // namespace content
