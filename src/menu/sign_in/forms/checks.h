#pragma once
// What is checked before anybody is asked.

#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace menu {

using Objection = std::optional<std::string>;  // the first one, in the player's language; none: all is well

std::array<bool, 5> PasswordRulesMet(std::string_view password);  // length, upper case, lower case, digit, other
Objection ValidatePassword(std::string_view password);

Objection CheckEmail(std::string_view email);
Objection CheckCredentials(std::string_view email, std::string_view password);
Objection CheckSignUp(std::string_view email, std::string_view password, std::string_view confirmation);
Objection CheckReset(std::string_view code, std::string_view password, std::string_view confirmation);
Objection CheckUsername(std::string_view name);
bool IsWholeCode(std::string_view code);

}  // namespace menu
