#pragma once
// Sounds that go on for as long as anybody wants them. However many do, a clip sounds once.

#include <map>
#include <vector>

#include "engine/objects/object.h"

namespace engine {
class AudioClip;
class AudioSource;
}// namespace engine

namespace ui {

class SharedLoops {
 public:
  explicit SharedLoops(engine::Object& host) : _host(host) {}

  void Acquire(engine::Ref<engine::AudioClip> clip, float volume, bool isVoice);
  void SetVolume(engine::Ref<engine::AudioClip> clip, float volume);
  void Release(engine::Ref<engine::AudioClip> clip);
  void Stop();
  void Fade(float seconds);  // each frame

 private:
  struct LoopSource {
    engine::AudioSource* source = nullptr;
    int refcount = 0;
  };
  // Cut off in the middle of its wave, a loop would click.
  struct Leaving {
    engine::AudioSource* source;
    float volume, seconds = 0;
  };
  engine::Object& _host;
  std::map<std::uint64_t, LoopSource> _loops;  // by the clip's id
  std::vector<Leaving> _leaving;
};

// A source on the object that plays the clip over and over.
engine::AudioSource& AddLoop(engine::Object& host, engine::Ref<engine::AudioClip> clip, float volume, bool isVoice);

}  // namespace ui
