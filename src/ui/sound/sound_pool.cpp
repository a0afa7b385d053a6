#include "ui/sound/sound_pool.h"

#include "engine/sound/audio_source.h"

namespace ui {

SoundPool::SoundPool(engine::Object& host, int size) : _host(host) {
  while (size-- > 0) AddSource();
}

engine::AudioSource& SoundPool::AddSource() { return *_sources.emplace_back(&_host.Add<engine::AudioSource>()); }

engine::AudioSource& SoundPool::NextSource() {
  for (std::size_t i = 0; i < _sources.size(); ++i) {
    std::size_t index = (_next + i) % _sources.size();
    if (_sources[index]->IsPlaying()) continue;
    _next = (index + 1) % _sources.size();
    return *_sources[index];
  }
  _next = 0;
  return AddSource();
}

void SoundPool::Play(engine::Ref<engine::AudioClip> clip, float volume, float pitch, bool isVoice) {
  if (!clip) return;
  engine::AudioSource& source = NextSource();
  source.clip = clip;
  source.volume = volume;
  source.pitch = pitch;
  source.group = isVoice ? engine::SoundGroup::Voice : engine::SoundGroup::Effects;
  source.Play();
}

void SoundPool::Stop() {
  for (engine::AudioSource* source : _sources) source->Stop();
}

}  // namespace ui
