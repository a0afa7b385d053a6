#include "player.h"

#include <algorithm>
#include <numbers>

#include "filter.h"
#include "pitch.h"

namespace sounds {
namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;
constexpr std::size_t BlockFrames = 32;  // curves move once a block

float Fall(float seconds) { return std::pow(10.f, -3 / (std::max(seconds, 0.0005f) * Rate)); }  // a frame, to -60 dB

class Hiss {
 public:
  explicit Hiss(std::uint32_t seed) : _state(seed * 2654435761u + 1) {}
  float Next() {
    _state ^= _state << 13, _state ^= _state >> 17, _state ^= _state << 5;
    return static_cast<float>(static_cast<std::int32_t>(_state)) / 2147483648.f;
  }

 private:
  std::uint32_t _state;
};

// The level of a note from its first to its last moment.
class Envelope {
 public:
  Envelope(const Tone& tone, float length)
      : _sustain(tone.wave == Wave::String ? 1 : tone.sustain),
        _decay(Fall(tone.decay)),
        _release(Fall(tone.release)),
        _attackFrames(std::max(1.f, tone.attack * Rate)),
        _lengthFrames(length * Rate) {}

  float Next() {
    float frame = _frame++;
    if (frame > _lengthFrames) _released *= _release;
    if (frame < _attackFrames) return (0.5f - 0.5f * std::cos(frame / _attackFrames * Turn / 2)) * _released;
    _decayed *= _decay;
    return (_sustain + (1 - _sustain) * _decayed) * _released;
  }
  bool IsOver() const { return _frame > _attackFrames && (_sustain + (1 - _sustain) * _decayed) * _released < 0.0003f; }

 private:
  float _sustain, _decay, _release, _attackFrames, _lengthFrames;
  float _frame = 0, _decayed = 1, _released = 1;
};

// Takes the edge off a jump, which would mirror tones that belong nowhere.
float Soften(float phase, float step) {
  if (phase < step) return phase /= step, phase + phase - phase * phase - 1;
  if (phase > 1 - step) return phase = (phase - 1) / step, phase * phase + phase + phase + 1;
  return 0;
}

class Oscillator {
 public:
  Oscillator(const Tone& tone, float hertz, std::uint32_t seed) : _tone(tone), _hiss(seed) {
    if (tone.wave == Wave::String) Pluck(hertz);
    for (std::size_t i = 0; i + 1 < tone.partials.size(); i += 2) {
      float ratio = tone.partials[i];
      if (ratio * hertz > Rate * 0.42f) continue;
      float sooner = std::pow(std::max(ratio, 1.f), tone.damp) - 1;
      _partials.push_back({ratio, tone.partials[i + 1], sooner > 0 ? Fall(tone.decay / sooner) : 1});
    }
  }

  float Next(float hertz, float fmDepth) {
    float step = hertz / Rate;
    _phase += step;
    if (_phase >= 1) _phase -= 1;
    if (_tone.wave == Wave::Noise) return _hiss.Next();
    if (_tone.wave == Wave::String) return NextOfString();
    float phase = _phase;
    if (fmDepth > 0) {
      _fmPhase += step * _tone.fm[0];
      _fmPhase -= std::floor(_fmPhase);
      phase += fmDepth * std::sin(Turn * _fmPhase) / Turn;
      phase -= std::floor(phase);
    }
    switch (_tone.wave) {
      case Wave::Triangle: return 4 * std::abs(phase - 0.5f) - 1;
      case Wave::Saw: return 2 * phase - 1 - Soften(phase, step);
      case Wave::Square: {
        float other = phase + 1 - _tone.width;
        other -= std::floor(other);
        return (phase < _tone.width ? 1.f : -1.f) + Soften(phase, step) - Soften(other, step);
      }
      default: return _partials.empty() ? std::sin(Turn * phase) : NextOfPartials(step);
    }
  }

 private:
  struct Partial {
    float ratio, level, fall;
    float phase = 0;
  };

  float NextOfPartials(float step) {
    float sum = 0;
    for (Partial& partial : _partials) {
      partial.phase += step * partial.ratio;
      if (partial.phase >= 1) partial.phase -= std::floor(partial.phase);
      partial.level *= partial.fall;
      sum += partial.level * std::sin(Turn * partial.phase);
    }
    return sum;
  }

  // A plucked string: a burst of noise runs round and loses its high tones on the way.
  void Pluck(float hertz) {
    float period = Rate / hertz - 0.5f;
    auto size = static_cast<std::size_t>(period);
    float rest = period - static_cast<float>(size);
    _tuning = (1 - rest) / (1 + rest);
    _string.resize(std::max<std::size_t>(size, 2));
    Filter pick;
    pick.Set(hertz * At(_tone.bright, 0, 12), 0.7f);
    for (int round = 0; round < 2; ++round)  // the second one without the filter's start
      for (float& place : _string) place = pick.Low(_hiss.Next());
    std::vector<float> burst = _string;
    std::size_t finger = size / 5 + 1;  // where it was plucked
    for (std::size_t i = 0; i < size; ++i) _string[i] = 1.6f * (burst[i] - burst[(i + finger) % size]);
    _keep = std::pow(10.f, -3 / (hertz * _tone.decay));
  }
  float NextOfString() {
    float now = _string[_at];
    float smooth = 0.5f * (now + _before);
    _before = now;
    float tuned = _tuning * (smooth - _tunedBefore) + _smoothBefore;  // the part of a period that is no whole frame
    _smoothBefore = smooth;
    _tunedBefore = tuned;
    _string[_at] = _keep * tuned;
    _at = (_at + 1) % _string.size();
    return now;
  }

  const Tone& _tone;
  Hiss _hiss;
  std::vector<Partial> _partials;
  float _phase = 0, _fmPhase = 0;
  std::vector<float> _string;
  std::size_t _at = 0;
  float _keep = 1, _tuning = 0, _before = 0, _smoothBefore = 0, _tunedBefore = 0;
};

// One copy of the note, for both ears or one.
void PlayCopy(const Tone& tone, const Note& note, Mix& mix, float cents, float pan, std::uint32_t seed) {
  float pitch = note.pitch + cents / 100;
  Oscillator oscillator(tone, Hertz(pitch), seed);
  Envelope envelope(tone, note.length);
  Hiss hiss(seed + 7);
  Filter bright, low, high, band, breath;
  float gain = note.level * std::pow(10.f, tone.gain / 20);
  float left = gain * std::cos((pan + 1) * Turn / 8), right = gain * std::sin((pan + 1) * Turn / 8);
  Curve fmDepth(tone.fm.begin() + !tone.fm.empty(), tone.fm.end());
  auto start = static_cast<std::size_t>(std::max(0.f, note.start) * Rate);

  for (std::size_t frame = 0; !envelope.IsOver(); frame += BlockFrames) {
    float seconds = static_cast<float>(frame) / Rate, place = std::min(seconds / note.length, 1.f);
    float swing = std::sin(Turn * tone.rate * seconds);
    float settled = std::min(seconds / 0.3f, 1.f);  // vibrato comes in late
    float hertz = Hertz(pitch + At(tone.bend, place) + swing * settled * tone.vibrato / 100);
    float level = 1 - tone.tremolo * (0.5f + 0.5f * swing);
    float depth = At(fmDepth, place);
    if (!tone.bright.empty()) bright.Set(hertz * At(tone.bright, place), tone.peak);
    if (!tone.low.empty()) low.Set(At(tone.low, place), tone.peak);
    if (!tone.high.empty()) high.Set(At(tone.high, place), 0.7f);
    if (!tone.band.empty()) band.Set(At(tone.band, place), tone.peak);
    if (tone.breath > 0) breath.Set(hertz * 2, 1.5f);
    for (std::size_t i = 0; i < BlockFrames; ++i) {
      float value = oscillator.Next(hertz, depth);
      if (tone.breath > 0) value += tone.breath * breath.Band(hiss.Next());
      if (!tone.bright.empty() && tone.wave != Wave::String) value = bright.Low(value);
      if (!tone.low.empty()) value = low.Low(value);
      if (!tone.high.empty()) value = high.High(value);
      if (!tone.band.empty()) value = band.Band(value);
      if (tone.drive > 0) value = std::tanh(value * (1 + tone.drive)) / std::tanh(1 + tone.drive);
      value *= level * envelope.Next();
      mix.Add(start + frame + i, value * left, value * right, tone.room);
    }
  }
}

}  // namespace

float At(const Curve& curve, float place, float otherwise) {
  if (curve.empty()) return otherwise;
  float where = place * static_cast<float>(curve.size() - 1);
  std::size_t index = std::min(static_cast<std::size_t>(where), curve.size() - 1);
  if (index + 1 == curve.size()) return curve[index];
  float from = curve[index], to = curve[index + 1], share = where - static_cast<float>(index);
  return from > 0 && to > 0 ? from * std::pow(to / from, share) : from + (to - from) * share;
}

void Play(const Tone& tone, const Note& note, Mix& mix) {
  auto seed = static_cast<std::uint32_t>(note.start * 1000 + note.pitch * 7919);
  if (tone.spread == 0) return PlayCopy(tone, note, mix, 0, tone.pan, seed);
  Note half = note;
  half.level *= 0.7f;
  PlayCopy(tone, half, mix, -tone.spread / 2, std::max(tone.pan - 0.6f, -1.f), seed);
  PlayCopy(tone, half, mix, tone.spread / 2, std::min(tone.pan + 0.6f, 1.f), seed + 1);
}

}  // namespace sounds
