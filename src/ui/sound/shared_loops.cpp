/*
 * Keeps a count of holders for each clip and a single looping source on the host while that count
 * is above zero. The last Release takes the clip out of the map and into a list of leaving
 * sources, which Fade silences and then removes. An Acquire during that short fade finds no entry
 * and starts a fresh source beside the leaving one.
 */
#include "ui/sound/shared_loops.h"

#include <algorithm>

#include "engine/sound/audio_source.h"

namespace ui {

engine::AudioSource& AddLoop(engine::Object& host, engine::Ref<engine::AudioClip> clip, float volume, bool isVoice) {
  auto& source = host.Add<engine::AudioSource>();
  source.clip = clip;
  source.volume = volume;
  source.loops = true;
  source.group = isVoice ? engine::SoundGroup::Voice : engine::SoundGroup::Effects;
  source.Play();
  return source;
}

void SharedLoops::Acquire(engine::Ref<engine::AudioClip> clip, float volume, bool isVoice) {
  if (!clip) return;
  LoopSource& loop = _loops[clip.Id()];
  // The first holder's volume and group stand; later ones only raise the count.
  if (!loop.source) loop.source = &AddLoop(_host, clip, volume, isVoice);
  ++loop.refcount;
}

void SharedLoops::SetVolume(engine::Ref<engine::AudioClip> clip, float volume) {
  if (auto loop = _loops.find(clip.Id()); loop != _loops.end()) loop->second.source->volume = volume;
}

void SharedLoops::Release(engine::Ref<engine::AudioClip> clip) {
  auto loop = _loops.find(clip.Id());
  // With two holders the count goes from 2 to 1 and the loop plays on.
  if (loop == _loops.end() || --loop->second.refcount > 0) return;
  _leaving.push_back({loop->second.source, loop->second.source->volume});
  _loops.erase(loop);
}

void SharedLoops::Fade(float seconds) {
  constexpr float untilSilent = 0.05f, untilHeard = 0.05f;  // what is heard lags behind
  std::erase_if(_leaving, [&](Leaving& loop) {
    loop.seconds += seconds;
    loop.source->volume = loop.volume * std::max(0.f, 1 - loop.seconds / untilSilent);
    // Volume reaches 0 at 0.05 s, but the source stays until 0.1 s.
    if (loop.seconds < untilSilent + untilHeard) return false;
    _host.Remove(*loop.source);
    return true;
  });
}

void SharedLoops::Stop() {
  for (auto& [clip, loop] : _loops) _host.Remove(*loop.source);
  for (Leaving& loop : _leaving) _host.Remove(*loop.source);
  _loops.clear();
  _leaving.clear();
}

}  // namespace ui
