/*
 * Drives one Voice from the component's fields. Play and SetPosition make or resume it, and Late
 * passes on the current volume, pitch and loop setting, feeds it and drops it once it is over.
 * Without a voice, `_start` holds the position for the next Play.
 */
#include "engine/sound/audio_source.h"

#include "engine/objects/world.h"
#include "engine/sound/voice.h"

namespace engine {

// Defined here because the unique_ptr needs the complete Voice, which the header only declares.
AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

static Voice::Settings SettingsOf(const AudioSource& source, SoundSystem& system) {
  return {source.volume * system.Gain(source.group), source.pitch, source.loops};
}

void AudioSource::Begin(float position) {
  SoundSystem& system = world().System<SoundSystem>();
  _voice = std::make_unique<Voice>(system, *clip, position, SettingsOf(*this, system));
  _begun = clip;
}

void AudioSource::Play() {
  if (!IsOn() || !clip) return;
  // A clip exchanged during the pause begins instead of resuming the old one.
  if (_voice && _voice->IsPaused() && _begun == clip) _voice->Resume();
  else Begin(std::exchange(_start, 0));
}

void AudioSource::Pause() {
  if (IsPlaying()) _voice->Pause();
}

void AudioSource::Stop() {
  _voice.reset();
  _start = 0;
}

bool AudioSource::IsPlaying() const { return _voice && !_voice->IsPaused() && !_voice->IsOver(); }
float AudioSource::Position() const { return _voice ? _voice->Position() : _start; }

void AudioSource::SetPosition(float seconds) {
  if (!_voice || !clip) {
    _start = seconds;
    return;
  }
  bool isPaused = _voice->IsPaused();
  // Seeking makes a new voice, so a pause has to be set again.
  Begin(seconds);
  if (isPaused) _voice->Pause();
}

void AudioSource::Late() {
  if (!_voice) return;
  if (_voice->IsOver()) return _voice.reset();
  _voice->Set(SettingsOf(*this, world().System<SoundSystem>()));
  _voice->Feed();
}

}  // namespace engine
