#pragma once
// JSON Web Tokens: who somebody is, signed by the user pool.

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "base/descriptor.h"

namespace server {

struct Claims {
  std::string sub;  // the user's id
  std::string email;
  std::int64_t exp = 0;  // seconds since 1970
  std::string token_use;  // "id" or "access"
  std::string jti;        // no two tokens are the same
  FIELDS(Claims, sub, email, exp, token_use, jti)
};

class Tokens {
 public:
  explicit Tokens(std::string key) : _key(std::move(key)) {}
  std::string Write(const Claims& claims) const;
  // None for a token of somebody else's making, of another use, or out of date.
  std::optional<Claims> Read(std::string_view token, std::string_view use, std::int64_t nowMs) const;

 private:
  std::string _key;
};

}  // namespace server
