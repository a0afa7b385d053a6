#pragma once
// Where a client may connect to. An address may hold a token: no log line and no error text names one.

#include <cstdint>
#include <string>
#include <string_view>

namespace web {

// Whom a client believes. Unencrypted connections go to this machine only.
struct Trust {
  bool localNetwork = false;  // a developer's setting: unencrypted ones also to private addresses
  std::string authorities;    // PEM file to check certificates against, in place of the system's
};

struct Address {
  bool isSecure = false;
  std::string host;  // without the brackets of an IPv6 address
  std::string port;
  std::string target;  // path and query
  std::string error;   // why nothing may connect there; the rest is empty then
};

// `scheme` is "http" or "ws"; with an "s" behind it the connection is encrypted.
Address ReadAddress(const std::string& url, std::string_view scheme, const Trust& trust);

}  // namespace web
