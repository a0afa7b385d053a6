/*
 * Keeps the four volumes and the music's mute in step in three places: here, in the stored
 * settings and in the mixer. The constructor reads the settings and sets the mixer; later changes
 * go to both.
 */
#include "ui/sound/volumes.h"

#include "base/maths.h"
#include "base/storage.h"
#include "engine/sound/sound_system.h"

namespace ui {
namespace {

constexpr std::string_view muted = "Music_Muted";
struct Volume {
  std::string_view setting, level;  // of the stored settings, of the mixer
  float initial;
};
// Indexed by Kind, so the rows must keep the order of that enum.
constexpr Volume volumes[] = {{"Volume_Master", "MasterVolume", 0.5625f},
                              {"Volume_Music", "MusicVolume", 0.25f},
                              {"Volume_SFX", "SFXVolume", 0.5625f},
                              {"Volume_Voice", "VoiceVolume", 0.5625f}};

// 1 gives 0 dB and 0.25 about -12. At 0.0001 the formula itself reaches -80, so the floor joins
// without a jump.
float Decibels(float linear) { return linear > 0.0001f ? 20 * std::log10(linear) : -80; }

}  // namespace

float Volumes::Initial(Kind kind) { return volumes[kind].initial; }

Volumes::Volumes(engine::SoundSystem& mixer) : _mixer(mixer), _isMusicMuted(base::StoredSettings().Int(muted) == 1) {
  for (Kind kind : {Master, Music, Sfx, Voice}) {
    _values[kind] = base::StoredSettings().Float(volumes[kind].setting, Initial(kind));
    Apply(kind);
  }
}

void Volumes::Set(Kind kind, float value) {
  _values[kind] = base::Clamp01(value);
  Apply(kind);
  // Not flushed here, unlike the mute.
  base::StoredSettings().SetFloat(volumes[kind].setting, _values[kind]);
}

void Volumes::SetMusicMuted(bool isMuted) {
  _isMusicMuted = isMuted;
  base::StoredSettings().SetInt(muted, isMuted);
  base::StoredSettings().Flush();
  Apply(Music);
}

void Volumes::Apply(Kind kind) {
  // Muting changes only what the mixer gets; the stored volume stays and returns afterwards.
  _mixer.SetLevel(volumes[kind].level, Decibels(kind == Music && _isMusicMuted ? 0 : _values[kind]));
}

}  // namespace ui
