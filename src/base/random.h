#pragma once
// Random numbers. A seed gives the same numbers on every platform, so clients can agree on a crowd or a shuffle.

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <utility>

namespace base {

struct Vec2;

class Random {
 public:
  Random();  // seeded by the system
  explicit Random(std::uint64_t seed);

  std::uint32_t Next();
  int Below(int bound);                  // 0 to bound - 1, all equally likely; 0 for a bound below 1
  float Real();                          // from 0, below 1
  float Between(float low, float high);
  Vec2 InDisc();                         // anywhere within a distance of 1

  // The list must not be empty.
  template <class List>
  auto& Pick(List& list) {
    return list[static_cast<std::size_t>(Below(static_cast<int>(list.size())))];
  }
  template <class List>
  void Shuffle(List& list) {
    for (std::size_t left = list.size(); left > 1; --left)
      std::swap(list[static_cast<std::size_t>(Below(static_cast<int>(left)))], list[left - 1]);
  }

 private:
  std::uint64_t _state;
};

// For everything that needs no repetition. Main thread only; assign `Random(seed)` to it to repeat a run.
Random& SharedRandom();

// Fit for passwords and tokens.
void SecureBytes(std::span<std::uint8_t> bytes);
std::string NewUuid();  // 32 lower-case digits, version 4

std::string NewGuid();  // a new UUID as 8-4-4-4-12 digits

}  // namespace base
