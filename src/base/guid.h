#pragma once

#include <string>

namespace base {

std::string NewGuid();  // a new UUID as 8-4-4-4-12 digits

}  // namespace base
