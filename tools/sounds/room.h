#pragma once
// The sound of a small hall: eight echoes that feed each other.

#include <array>
#include <vector>

#include "filter.h"

namespace sounds {

class Room {
 public:
  explicit Room(float seconds);  // until an echo has fallen by 60 dB
  struct Ears {
    float left, right;
  };
  Ears Step(float left, float right);

 private:
  static constexpr std::size_t Count = 8;
  struct Delay {
    std::vector<float> line;
    std::size_t at = 0;
    float Read() const { return line[at]; }
    void Write(float value) {
      line[at] = value;
      if (++at == line.size()) at = 0;
    }
    float Diffuse(float in);
  };

  std::array<Delay, 4> _diffusers;  // two for each ear
  std::array<Delay, Count> _echoes;
  std::array<float, Count> _gains, _damped{};
};

}  // namespace sounds
