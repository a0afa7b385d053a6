/*
 * Reads the claims in a token's second part and judges by them whether it is still usable.
 */
#include "account/jwt.h"

#include "base/clock.h"
#include "base/encoding.h"
#include "base/json.h"
#include "base/text.h"

namespace account {

std::optional<JwtClaims> ReadClaims(std::string_view token, std::string* problem) {
  auto parts = base::Split(token, ".");
  if (parts.size() < 2) return {};
  JwtClaims claims;
  auto payload = base::FromBase64(parts[1]);
  auto fault = payload ? base::ParseJson(*payload, claims) : "no Base64";
  if (!fault) return claims;
  if (problem) *problem = *fault;
  return {};
}

bool IsTokenExpired(std::string_view token) {
  constexpr int marginSeconds = 60;
  auto claims = ReadClaims(token);
  // With exp at 1000, second 939 still passes and 940 counts as expired, since 940 + 60 >= 1000.
  return !claims || base::UtcMilliseconds() / 1000 + marginSeconds >= claims->exp;
}

}  // namespace account
