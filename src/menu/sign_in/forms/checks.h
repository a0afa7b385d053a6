#pragma once
// What is checked before anybody is asked, and what went wrong, in the player's language.

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "account/auth_error.h"
#include "net/wire/absent.h"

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

// What went wrong, in the player's language. Words that come from outside are never read as rich text.
enum class Wording { All, Older };  // the older panel knows fewer of the pool's words

std::string TranslateError(const account::AuthError& error, Wording known = Wording::All);
bool IsUnconfirmed(const account::AuthError& error);  // the account still waits for its code
bool IsConfirmedAlready(const account::AuthError& error);
std::string ServerErrorText(const net::Text& error);
std::string OutageText();

}  // namespace menu
