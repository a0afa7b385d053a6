/*
 * Moves a mouth from gesture to gesture once a block and runs a buzz and noise through its filters
 * for each frame. Speak drives one Throat through all gestures, so pitch, filters and phase carry
 * on across their borders, and the mix adds the room at the end.
 */
#include "throat.h"

#include <random>

#include "../sounds/filter.h"

namespace babble {
namespace {

using sounds::Filter, sounds::Rate;

constexpr float Turn = 2 * std::numbers::pi_v<float>;
constexpr int BlockFrames = 16;  // the mouth moves once a block
constexpr float BlockSeconds = static_cast<float>(BlockFrames) / Rate;

// After the given seconds about 63% of the way is done. A block lasts 1/3000 s, so 0.005 s moves
// by a fifteenth each time.
void Follow(float& value, float wanted, float seconds) { value += (wanted - value) * BlockSeconds / seconds; }

class Throat {
 public:
  // Starts with the first gesture's resonances and note, so the voice doesn't slide in from
  // elsewhere.
  Throat(const Speaker& speaker, const Gesture& first) : _speaker(speaker), _note(first.from) {
    _mouth.formants = first.mouth.formants;
  }

  // Nothing in a mouth jumps, and that glide is what makes syllables of letters.
  void MoveTowards(const Mouth& wanted, float note) {
    for (std::size_t i = 0; i < _formants.size(); ++i) {
      Follow(_mouth.formants[i], wanted.formants[i], 0.018f);
      _formants[i].Set(_mouth.formants[i] * _speaker.throat, 4 + 2 * static_cast<float>(i));
    }
    Follow(_mouth.voice, wanted.voice, 0.009f);
    Follow(_mouth.open, wanted.open, 0.007f);
    Follow(_mouth.breath, wanted.breath, 0.01f);
    Follow(_mouth.hiss, wanted.hiss, 0.005f);
    // While a hiss dies away its filter stays where it was.
    if (wanted.hiss > 0) _hiss.Set(wanted.hissHertz, 2);
    Follow(_note, note, 0.025f);
    _seconds += BlockSeconds;
    _hertz =
        _speaker.pitch * std::exp2((_note + std::sin(Turn * _speaker.rate * _seconds) * _speaker.vibrato / 100) / 12);
    // An overtone's strength thus depends on its hertz: at `bright` it is down to 1/e at any
    // pitch.
    _fading = std::exp(-_hertz / _speaker.bright);
    _chest.Set(_hertz * 1.4f, 0.7f);
  }

  float Next() {
    float noise = static_cast<float>(_random()) / static_cast<float>(std::minstd_rand::max()) * 2 - 1;
    float buzz = Buzz() * _mouth.voice;
    float air = buzz + noise * (_mouth.breath + _speaker.breath * _mouth.voice);
    float vowel = _formants[0].Band(air) - 0.8f * _formants[1].Band(air) + 0.5f * _formants[2].Band(air);
    // The chest bypasses `open`, so a closed mouth still hums.
    return vowel * _mouth.open + 0.4f * _chest.Low(buzz) + _hiss.Band(noise) * _mouth.hiss;
  }

 private:
  // The sum of all overtones, each weaker than the one below by the same share.
  float Buzz() {
    // Counts two waves before it wraps, because cos(angle / 2) below needs both to come round
    // without a jump.
    _phase = std::fmod(_phase + _hertz / Rate, 2.f);
    float angle = Turn * _phase;
    float overtones = std::sin(angle) / (1 - 2 * _fading * std::cos(angle) + _fading * _fading);
    // The root evens out the power, which would otherwise grow with the number of strong
    // overtones.
    return overtones * std::sqrt(1 - _fading * _fading) * 0.4f * (1 - _speaker.growl * std::cos(angle / 2));
  }

  const Speaker& _speaker;
  Mouth _mouth;
  std::array<Filter, 3> _formants;
  Filter _chest, _hiss;
  std::minstd_rand _random;
  float _note, _hertz = 0, _fading = 0, _phase = 0, _seconds = 0;
};

}  // namespace

sounds::Stereo Speak(const std::vector<Gesture>& gestures, const Speaker& speaker) {
  constexpr float roomSeconds = 0.3f;
  Throat throat(speaker, gestures.front());
  sounds::Mix mix;
  std::size_t frame = 0;
  // Gestures are rounded up to whole blocks: 0.0005 s gives two.
  for (const Gesture& gesture : gestures)
    for (float time = 0; time < gesture.seconds; time += BlockSeconds) {
      throat.MoveTowards(gesture.mouth, std::lerp(gesture.from, gesture.to, time / gesture.seconds));
      for (int i = 0; i < BlockFrames; ++i) {
        float value = throat.Next();
        mix.Add(frame++, value, value, speaker.room);
      }
    }
  return std::move(mix).Finish(roomSeconds);
}

}  // namespace babble
