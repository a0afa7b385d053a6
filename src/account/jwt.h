#pragma once
// What a token says of its owner. Nothing here checks a signature: the server does.

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "base/descriptor.h"

namespace account {

struct JwtClaims {
  std::string sub;  // the user's id
  std::string email;
  std::int64_t exp = 0;  // seconds since 1970
  FIELDS(JwtClaims, sub, email, exp)
};

// None for what is no token; `problem` is left alone if it doesn't even look like one.
std::optional<JwtClaims> ReadClaims(std::string_view token, std::string* problem = nullptr);
bool IsTokenExpired(std::string_view token);  // or will be within a minute, or can't be read

}  // namespace account
