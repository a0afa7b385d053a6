#pragma once
// Mixes what a world plays. Without a speaker all runs on in silence.

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "base/descriptor.h"
#include "base/event.h"
#include "engine/sound/speaker.h"

namespace engine {

class AudioClip;
class World;

enum class SoundGroup { Effects, Voice, Music };
ENUM(SoundGroup, Effects, Voice, Music)

class SoundSystem {
 public:
  explicit SoundSystem(World& world);
  ~SoundSystem();

  void UseSpeaker() { _speaker.SetOn(true); }  // the game does, tests and pictures don't

  // "MasterVolume", "MusicVolume", "SFXVolume" and "VoiceVolume" in decibels: 0 as recorded, -80 silent.
  void SetLevel(std::string_view name, float decibels);
  float Gain(SoundGroup group) const { return _gains[static_cast<int>(group)]; }  // without the master's

  // Goes on by so much and tells what was heard, two channels. For when there is no speaker that does it.
  std::span<const float> Listen(double seconds);

  // What fell silent, and how many seconds of it were heard. Not told of what plays over and over.
  base::Event<AudioClip&, float> OnSilent;

  // --- for voices ---
  static constexpr float Headroom = 0.5f;  // the mixer refuses gains above 1, levels reach 2
  static constexpr float Boost = 3;        // as loud as other programs at the initial volumes; peaks are limited
  void Enter();                            // before each call of the mixer
  std::uint32_t BufferOf(AudioClip& clip);   // decoded as a whole, once; 0 for a broken one

 private:
  void Frame(double seconds);

  struct Mixer;
  std::unique_ptr<Mixer> _mixer;
  std::map<std::uint64_t, std::uint32_t> _buffers;  // by the clip's id
  float _gains[3] = {1, 1, 1};
  std::vector<float> _heard;
  double _unheard = 0;  // less than a frame of sound
  base::Connection _paused;
  Speaker _speaker;  // last: its thread uses the mixer
};

}  // namespace engine
