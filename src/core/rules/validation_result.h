#pragma once

#include <optional>
#include <string>

#include "base/descriptor.h"

namespace core {

// The answer to a question "may I?": yes, or a French sentence that the player is shown.
struct ValidationResult {
  bool IsValid = true;
  std::optional<std::string> ErrorMessage;
  FIELDS(ValidationResult, IsValid, (ErrorMessage, base::WriteNull))

  static ValidationResult Success() { return {}; }
  static ValidationResult Fail(std::string message) { return {false, std::move(message)}; }
  explicit operator bool() const { return IsValid; }
};

}  // namespace core
