#pragma once
// Passwords, secrets and signatures, by way of OpenSSL.

#include <functional>
#include <string>
#include <string_view>

#include "base/descriptor.h"

namespace server {

std::string Sha256(std::string_view bytes);  // as raw bytes, like the next one
std::string Sign(std::string_view bytes, std::string_view key);  // HMAC with SHA-256
bool IsSame(std::string_view secret, std::string_view other);  // in a time that tells nothing
std::string RandomBytes(std::size_t count);

// Makes a hash of a password, and takes long for it: so would who tries one after the other.
std::string Stretch(std::string_view password, std::string_view salt, int rounds);
using Stretcher = std::function<std::string(std::string_view password, std::string_view salt, int rounds)>;

// What is kept of a password.
struct PasswordHash {
  int rounds = 0;
  std::string salt, hash;  // Base64
  FIELDS(PasswordHash, rounds, salt, hash)

  static PasswordHash Of(std::string_view password, int rounds, std::string_view salt = RandomBytes(16),
                         const Stretcher& stretch = Stretch);
  bool Fits(std::string_view password, const Stretcher& stretch = Stretch) const;
};

}  // namespace server
