#pragma once
// Sounds that go on for as long as anybody wants them. However many do, a clip sounds once.

#include <map>

#include "engine/objects/object.h"

namespace engine {
class AudioClip;
class AudioSource;
}

namespace ui {

class SharedLoops {
 public:
  explicit SharedLoops(engine::Object& host) : _host(host) {}

  void Acquire(engine::Ref<engine::AudioClip> clip, float volume, bool isVoice);
  void SetVolume(engine::Ref<engine::AudioClip> clip, float volume);
  void Release(engine::Ref<engine::AudioClip> clip);
  void Stop();

 private:
  struct LoopSource {
    engine::AudioSource* source = nullptr;
    int refcount = 0;
  };
  engine::Object& _host;
  std::map<std::uint64_t, LoopSource> _loops;  // by the clip's id
};

// A source on the object that plays the clip over and over.
engine::AudioSource& AddLoop(engine::Object& host, engine::Ref<engine::AudioClip> clip, float volume, bool isVoice);

}  // namespace ui
