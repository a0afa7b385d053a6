/*
 * Wraps the OpenSSL calls for digests, signatures, random bytes and slow password hashes, all of
 * them on raw bytes in strings. PasswordHash builds on these: it stores rounds, salt and hash
 * together, and Fits() repeats the same computation to compare.
 */
#include "server/pool/crypto.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/sha.h>

#include <stdexcept>

#include "base/encoding.h"
#include "base/random.h"

namespace server {
namespace {

unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

}  // namespace

std::string Sha256(std::string_view bytes) {
  std::string digest(SHA256_DIGEST_LENGTH, '\0');
  SHA256(Bytes(bytes), bytes.size(), Bytes(digest));
  return digest;
}

std::string Sign(std::string_view bytes, std::string_view key) {
  std::string signature(SHA256_DIGEST_LENGTH, '\0');
  // The length of the result is not asked for, as SHA-256 always fills the 32 bytes reserved
  // above.
  HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), Bytes(bytes), bytes.size(), Bytes(signature), nullptr);
  return signature;
}

bool IsSame(std::string_view secret, std::string_view other) {
  // Sizes may differ visibly, but the comparison reads all bytes wherever the first difference
  // lies; a plain == could stop early and show by its duration how much was right.
  return secret.size() == other.size() && CRYPTO_memcmp(secret.data(), other.data(), secret.size()) == 0;
}

std::string RandomBytes(std::size_t count) {
  std::string bytes(count, '\0');
  base::SecureBytes({Bytes(bytes), count});
  return bytes;
}

std::string Stretch(std::string_view password, std::string_view salt, int rounds) {
  std::string hash(SHA512_DIGEST_LENGTH, '\0');
  // OpenSSL reports failure by its return value only; without the throw, a hash of 64 zero bytes
  // would be stored or compared.
  if (!PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), Bytes(salt), static_cast<int>(salt.size()),
                         rounds, EVP_sha512(), static_cast<int>(hash.size()), Bytes(hash)))
    throw std::runtime_error("passwords cannot be hashed");
  return hash;
}

PasswordHash PasswordHash::Of(std::string_view password, int rounds, std::string_view salt, const Stretcher& stretch) {
  return {rounds, base::Base64(salt), base::Base64(stretch(password, salt, rounds))};
}

bool PasswordHash::Fits(std::string_view password, const Stretcher& stretch) const {
  // No rounds means that no password was ever set, and then none fits. The rounds come from the
  // record, so older hashes still fit after new ones are made with another number.
  return rounds > 0 &&
         IsSame(stretch(password, base::FromBase64(salt).value_or(""), rounds), base::FromBase64(hash).value_or(""));
}

}  // namespace server
