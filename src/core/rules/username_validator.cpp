#include "core/rules/username_validator.h"

#include "base/text.h"

namespace core {
namespace {

bool IsPlain(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); }

}  // namespace

ValidationResult UsernameValidator::Validate(std::string_view username) {
  if (username.empty()) return ValidationResult::Fail("Le pseudo est requis.");
  std::size_t length = base::Utf16Length(username);
  if (length < MinLength) return ValidationResult::Fail("Le pseudo doit contenir au moins 3 caractères.");
  if (length > MaxLength) return ValidationResult::Fail("Le pseudo ne peut pas dépasser 15 caractères.");
  bool isWellFormed = IsPlain(username.front()) && IsPlain(username.back()) &&
                      std::ranges::all_of(username, [](char c) { return IsPlain(c) || c == '_' || c == '-'; });
  if (!isWellFormed)
    return ValidationResult::Fail(
        "Le pseudo doit commencer et finir par une lettre ou un chiffre, et ne peut contenir que des lettres, "
        "chiffres, tirets et underscores.");
  static constexpr std::string_view reserved[] = {"player1",  "player2", "bot", "admin",    "system",
                                                  "quenvale", "you",     "opponent", "quenvaleofficiel",
                                                  "quenvaleofficial"};
  if (std::ranges::find(reserved, base::Lower(username)) != std::end(reserved)) return ValidationResult::Fail("Ce pseudo est réservé.");
  return ValidationResult::Success();
}

}  // namespace core
