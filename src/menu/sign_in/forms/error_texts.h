#pragma once
// What went wrong, in the player's language. Words that come from outside are never read as rich text.

#include "account/auth_error.h"
#include "net/wire/absent.h"

namespace menu {

enum class Wording { All, Older };  // the older panel knows fewer of the pool's words

std::string TranslateError(const account::AuthError& error, Wording known = Wording::All);
bool IsUnconfirmed(const account::AuthError& error);  // the account still waits for its code
std::string ServerErrorText(const net::Text& error);
std::string OutageText();

}  // namespace menu
