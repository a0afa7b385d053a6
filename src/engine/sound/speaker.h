#pragma once
// The device that the player hears. It may be missing, vanish and come back.

#include <cstdint>
#include <functional>
#include <span>

namespace engine {

class Speaker {
 public:
  static constexpr int Rate = 48'000;  // frames a second, two channels

  // `fill` runs on the device's own thread.
  explicit Speaker(std::function<void(std::span<float> samples)> fill) : _fill(std::move(fill)) {}
  ~Speaker() { Close(); }
  Speaker(const Speaker&) = delete;

  void SetOn(bool isOn);
  void Pause(bool isPaused);
  void Tend(double seconds);  // each frame: notices a lost device and looks for another
  bool IsHeard() const { return _device != 0; }

 private:
  void Open();
  void Close();

  std::function<void(std::span<float>)> _fill;
  std::uint32_t _device = 0;
  double _untilNextTry = 0;
  bool _isOn = false;
};

}  // namespace engine
