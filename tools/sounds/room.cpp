#include "room.h"

namespace sounds {
namespace {

// Without common divisors, so that no echo falls on another.
constexpr int EchoFrames[] = {1439, 1613, 1871, 2053, 2251, 2411, 2633, 2917};
constexpr int DiffuserFrames[] = {241, 613, 263, 577};

}  // namespace

Room::Room(float seconds) {
  for (std::size_t i = 0; i < _diffusers.size(); ++i) _diffusers[i].line.resize(DiffuserFrames[i]);
  for (std::size_t i = 0; i < Count; ++i) {
    _echoes[i].line.resize(EchoFrames[i]);
    _gains[i] = std::pow(10.f, -3 * static_cast<float>(EchoFrames[i]) / (Rate * seconds));
  }
}

float Room::Delay::Diffuse(float in) {
  float late = Read(), mixed = in + 0.6f * late;
  Write(mixed);
  return late - 0.6f * mixed;
}

Room::Ears Room::Step(float left, float right) {
  left = _diffusers[1].Diffuse(_diffusers[0].Diffuse(left));
  right = _diffusers[3].Diffuse(_diffusers[2].Diffuse(right));
  std::array<float, Count> heard;
  float sum = 0;
  for (std::size_t i = 0; i < Count; ++i) {
    _damped[i] += 0.55f * (_echoes[i].Read() - _damped[i]);  // walls swallow high tones first
    heard[i] = _damped[i] * _gains[i];
    sum += heard[i];
  }
  for (std::size_t i = 0; i < Count; ++i) _echoes[i].Write((i % 2 ? right : left) + heard[i] - sum * 2 / Count);
  return {0.5f * (heard[0] - heard[2] + heard[4] - heard[6]), 0.5f * (heard[1] - heard[3] + heard[5] - heard[7])};
}

}  // namespace sounds
