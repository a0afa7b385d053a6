#pragma once
// Walks over everything that a described record holds, side by side with the text that it was read from.

#include <functional>

#include "base/json.h"

namespace content {

// `from` is missing for what the text leaves out.
using Visitor = std::function<void(const base::Type& type, void* value, const base::Json& from)>;
void Visit(const base::Type& type, void* value, const base::Json& from, const Visitor& visitor);

}  // namespace content
