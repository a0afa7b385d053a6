#pragma once
// Plays sounds once. A source that fell silent is used again; when all are busy there is one more.

#include <vector>

#include "engine/objects/object.h"

namespace engine {
class AudioClip;
class AudioSource;
}

namespace ui {

class SoundPool {
 public:
  SoundPool(engine::Object& host, int size);

  void Play(engine::Ref<engine::AudioClip> clip, float volume, float pitch, bool isVoice);
  void Stop();

 private:
  engine::AudioSource& NextSource();
  engine::AudioSource& AddSource();

  engine::Object& _host;
  std::vector<engine::AudioSource*> _sources;
  std::size_t _next = 0;
};

}  // namespace ui
