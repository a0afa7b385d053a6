/*
 * Offers the check of a user name, with length limits that are both inclusive.
 */
#pragma once

#include <string_view>

#include "core/rules/validation_result.h"

namespace core {

struct UsernameValidator {
  static constexpr std::size_t MinLength = 3;
  static constexpr std::size_t MaxLength = 15;
  static ValidationResult Validate(std::string_view username);
};

}  // namespace core
