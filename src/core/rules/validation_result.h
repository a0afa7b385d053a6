#pragma once

#include "core/rules/refusal.h"

namespace core {

// The answer to a question "may I?": yes, or why not.
struct ValidationResult {
  bool IsValid = true;
  core::Refusal Refusal;
  std::optional<std::string> ErrorMessage() const { return IsValid ? std::nullopt : std::optional(Refusal.InFrench()); }
  FIELDS(ValidationResult, IsValid, (ErrorMessage, base::WriteNull))

  static ValidationResult Success() { return {}; }
  template <class... Values>
  static ValidationResult Fail(const Reason& why, const Values&... about) {
    return {false, {why, core::Refusal::Value(about)...}};
  }
  explicit operator bool() const { return IsValid; }
};

}  // namespace core
