#pragma once
// Plays a clip. Its fields may be written at any time, also while it sounds. It falls silent with its object.

#include <memory>

#include "engine/objects/component.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/sound_system.h"

namespace engine {

class Voice;

class AudioSource : public Component {
 public:
  Ref<AudioClip> clip;
  float volume = 1;
  float pitch = 1;     // the time scale never changes it
  bool loops = false;
  SoundGroup group = SoundGroup::Effects;
  FIELDS(AudioSource, clip, volume, pitch, loops, group)
  static constexpr int stepOrder = 1000;  // after whatever writes its fields

  AudioSource();
  ~AudioSource();

  void Play();    // goes on where it was paused, else begins
  void Pause();
  void Stop();
  bool IsPlaying() const;
  float Position() const;  // seconds
  void SetPosition(float seconds);

  void Late() override;
  void Disabled() override { Stop(); }

 private:
  void Begin(float position);

  std::unique_ptr<Voice> _voice;
  Ref<AudioClip> _begun;
  float _start = 0;
};

}  // namespace engine
