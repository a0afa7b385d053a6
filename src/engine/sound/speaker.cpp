/*
 * Opens and closes the sound device and retries when there is none. SetOn makes the first attempt,
 * and Tend closes a device that SDL reports as stopped and then counts down to the next attempt.
 * While one is open, SDL's thread calls `_fill` for samples.
 */
#include "engine/sound/speaker.h"

#include <SDL2/SDL.h>

#include "base/log.h"

namespace engine {
namespace {

constexpr double RetrySeconds = 3;

}  // namespace

void Speaker::SetOn(bool isOn) {
  if (_isOn == isOn) return;
  _isOn = isOn;
  _untilNextTry = 0;
  if (isOn) Open();
  else Close();
}

void Speaker::Pause(bool isPaused) {
  if (_device) SDL_PauseAudioDevice(_device, isPaused);
}

void Speaker::Tend(double seconds) {
  if (_device && SDL_GetAudioDeviceStatus(_device) == SDL_AUDIO_STOPPED) {
    base::LogWarning("The sound device is gone.");
    Close();
  }
  if (!_isOn || _device || (_untilNextTry -= seconds) > 0) return;
  Open();
}

void Speaker::Open() {
  // Set before the early returns below, so that a failed attempt also waits three seconds instead
  // of repeating each frame.
  _untilNextTry = RetrySeconds;
  if (!SDL_WasInit(SDL_INIT_AUDIO) && SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
  if (SDL_GetNumAudioDevices(0) == 0) return;  // opening would only fill the console; -1 is "can't tell"
  SDL_AudioSpec spec{};
  spec.freq = Rate;
  spec.format = AUDIO_F32SYS;
  spec.channels = 2;
  spec.samples = 512;
  spec.userdata = this;
  spec.callback = [](void* self, Uint8* bytes, int size) {
    static_cast<Speaker*>(self)->_fill({reinterpret_cast<float*>(bytes), size / sizeof(float)});
  };
  _device = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
  // SDL opens devices paused; without this the callback would never run.
  if (_device) SDL_PauseAudioDevice(_device, 0);
}

void Speaker::Close() {
  if (_device) SDL_CloseAudioDevice(_device);
  _device = 0;
}

}  // namespace engine
