/*
 * Checks a user name and returns either success or the first rule it breaks. The tests run from
 * emptiness over length and characters to reserved words, so their order decides which reason a
 * name with several faults gets.
 */
#include "core/rules/username_validator.h"

#include "base/text.h"
#include "core/rules/reasons.h"

namespace core {
namespace {

bool IsPlain(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); }

}  // namespace

ValidationResult UsernameValidator::Validate(std::string_view username) {
  if (username.empty()) return ValidationResult::Fail(reasons::NameMissing);
  // The length counts UTF-16 units, while the character test below goes byte by byte, so a name
  // with an accented letter may fit in length and still be refused as malformed.
  std::size_t length = base::Utf16Length(username);
  if (length < MinLength) return ValidationResult::Fail(reasons::NameTooShort);
  if (length > MaxLength) return ValidationResult::Fail(reasons::NameTooLong);
  // front() and back() need at least one character, which the first test has ensured.
  bool isWellFormed = IsPlain(username.front()) && IsPlain(username.back()) &&
                      std::ranges::all_of(username, [](char c) { return IsPlain(c) || c == '_' || c == '-'; });
  if (!isWellFormed) return ValidationResult::Fail(reasons::NameMalformed);
  // Entries must be in lower case, since the name is lowered before it is compared: "Admin" is
  // looked up as "admin".
  static constexpr std::string_view reserved[] = {"player1",          "player2",         "bot", "admin",
                                                  "system",           "quenvale",        "you", "opponent",
                                                  "quenvaleofficiel", "quenvaleofficial"};
  if (std::ranges::find(reserved, base::Lower(username)) != std::end(reserved))
    return ValidationResult::Fail(reasons::NameReserved);
  return ValidationResult::Success();
}

}  // namespace core
