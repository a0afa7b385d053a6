#pragma once

#include <span>

#include "base/descriptor.h"

namespace engine {

// Shows described fields, to be written where their kind allows it. Whether any was.
bool EditFields(std::span<const base::Field> fields, void* record);

}  // namespace engine
