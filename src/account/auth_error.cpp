/*
 * Searches what the pool said for known fragments, so that callers can tell one refusal from
 * another.
 */
#include "account/auth_error.h"

#include <algorithm>

#include "base/text.h"

namespace account {

bool AuthError::Mentions(std::initializer_list<std::string_view> fragments) const {
  return std::ranges::any_of(fragments, [this](std::string_view fragment) {
    return text.find(fragment) != text.npos || type.find(fragment) != type.npos;
  });
}

bool AuthError::MentionsAnyCase(std::initializer_list<std::string_view> fragments) const {
  // Text, type and each fragment are lowered, so "NotAuthorized" also finds "notauthorized".
  AuthError lowered{base::Lower(text), base::Lower(type)};
  return std::ranges::any_of(fragments, [&](std::string_view one) { return lowered.Mentions({base::Lower(one)}); });
}

}  // namespace account
