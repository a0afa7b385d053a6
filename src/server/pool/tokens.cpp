/*
 * Writes claims as a signed HS256 token, and reads them back only if signature, use and expiry all
 * fit.
 */
#include "server/pool/tokens.h"

#include "base/encoding.h"
#include "base/json.h"
#include "server/pool/crypto.h"

namespace server {

std::string Tokens::Write(const Claims& claims) const {
  std::string text = base::Base64Url(R"({"alg":"HS256","typ":"JWT"})") + "." + base::Base64Url(base::WriteJson(claims));
  return text + "." + base::Base64Url(Sign(text, _key));
}

std::optional<Claims> Tokens::Read(std::string_view token, std::string_view use, std::int64_t nowMs) const {
  std::size_t first = token.find('.'), second = token.rfind('.');
  if (first == token.npos || first == second) return std::nullopt;
  auto signature = base::FromBase64(token.substr(second + 1));
  // Checked over the text as received and before the claims are parsed, so only what this key
  // signed gets any further. The header's own algorithm is never consulted.
  if (!signature || !IsSame(*signature, Sign(token.substr(0, second), _key))) return std::nullopt;
  auto json = base::FromBase64(token.substr(first + 1, second - first - 1));
  Claims claims;
  if (!json || base::ParseJson(*json, claims)) return std::nullopt;
  // The claim is in seconds, the clock in milliseconds; a token is already out of date in the very
  // millisecond it expires.
  if (claims.token_use != use || claims.exp * 1000 <= nowMs) return std::nullopt;
  return claims;
}

}  // namespace server
