/*
 * Draws repeatable numbers from a seeded generator and unpredictable bytes from the kernel. The
 * draws of `Random` all go through Next, which moves its state on, so the same seed and order of
 * calls give the same results. The default seed and the identifiers come from SecureBytes.
 */
#include "base/random.h"

#include <sys/random.h>

#include <cerrno>
#include <cmath>
#include <system_error>

#include "base/vector.h"

namespace base {
namespace {

std::uint64_t SystemSeed() {
  std::uint8_t bytes[8];
  SecureBytes(bytes);
  return std::bit_cast<std::uint64_t>(bytes);
}

}  // namespace

Random::Random() : Random(SystemSeed()) {}
Random::Random(std::uint64_t seed) : _state(seed) {}

// SplitMix64: sound for any seed, 0 and neighbours included.
std::uint32_t Random::Next() {
  std::uint64_t z = _state += 0x9E3779B97F4A7C15ull;
  z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9ull;
  z = (z ^ (z >> 27)) * 0x94D049BB133111EBull;
  return static_cast<std::uint32_t>((z ^ (z >> 31)) >> 32);
}

int Random::Below(int bound) {
  if (bound < 1) return 0;
  auto size = static_cast<std::uint32_t>(bound);
  // This is 2^32 modulo `size`. For 6 it is 4, so draws of 0 to 3 are repeated and each result
  // stays equally likely.
  std::uint32_t uneven = -size % size;  // numbers that the smaller results would have too much
  std::uint32_t drawn;
  do drawn = Next();
  while (drawn < uneven);
  return static_cast<int>(drawn % size);
}

// 24 bits fit a float exactly, so the result never rounds up to 1.
float Random::Real() { return static_cast<float>(Next() >> 8) / (1 << 24); }
float Random::Between(float low, float high) { return low + (high - low) * Real(); }

Vec2 Random::InDisc() {
  // Points in the square's corners are thrown away, which keeps the disc evenly covered.
  for (;;) {
    Vec2 point{Between(-1, 1), 0};
    point.y = Between(-1, 1);
    if (point.x * point.x + point.y * point.y <= 1) return point;
  }
}

Random& SharedRandom() {
  static Random random;
  return random;
}

void SecureBytes(std::span<std::uint8_t> bytes) {
  // getrandom may fill only a part or be interrupted by a signal; the loop asks for the rest.
  while (!bytes.empty()) {
    ssize_t drawn = getrandom(bytes.data(), bytes.size(), 0);
    if (drawn > 0) bytes = bytes.subspan(static_cast<std::size_t>(drawn));
    else if (errno != EINTR) throw std::system_error(errno, std::generic_category(), "no secure random numbers");
  }
}

std::string NewUuid() {
  std::uint8_t bytes[16];
  SecureBytes(bytes);
  // Marks version 4 here and the variant below, leaving 122 random bits.
  bytes[6] = static_cast<std::uint8_t>(0x40 | (bytes[6] & 0x0F));
  bytes[8] = static_cast<std::uint8_t>(0x80 | (bytes[8] & 0x3F));
  std::string text;
  for (std::uint8_t byte : bytes) {
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

std::string NewGuid() {
  std::string text = NewUuid();
  // From back to front, so an insertion doesn't shift the places still to come.
  for (std::size_t at : {20u, 16u, 12u, 8u}) text.insert(at, "-");
  return text;
}

}  // namespace base
