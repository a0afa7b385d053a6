/*
 * Walks the sound slots of the sound database and returns one line of text for each that has no
 * clip to open, or that loses too much once its low frequencies are filtered out. The loss is
 * measured on the decoded samples, as the energy of all against the energy that passes the filter.
 */
#include "ui/linters.h"

#include <numbers>

#include "base/text.h"
#include "content/catalogues.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/ogg_reader.h"
#include "ui/sound/sound_manager.h"

namespace ui {
namespace {

constexpr float SmallSpeakerHertz = 300;  // phones and laptops give little below
constexpr float MostLost = 10;            // decibels: half as loud

// What is left above a frequency falls by 12 decibels for each octave below it.
class HighPass {
 public:
  // Coefficients of a second-order Butterworth filter, divided by the leading one beforehand. The
  // frequency must lie below half the rate.
  HighPass(float hertz, int rate) {
    float turn = 2 * std::numbers::pi_v<float> * hertz / static_cast<float>(rate);
    float width = std::sin(turn) / std::numbers::sqrt2_v<float>, all = 1 + width;
    _in = (1 + std::cos(turn)) / 2 / all;
    _first = -2 * std::cos(turn) / all;
    _second = (1 - width) / all;
  }
  // Samples of one channel must come in order, since the last two inputs and outputs feed the next
  // result.
  float operator()(float now) {
    float out = _in * (now - 2 * _before[0] + _before[1]) - _first * _out[0] - _second * _out[1];
    _before[1] = std::exchange(_before[0], now);
    _out[1] = std::exchange(_out[0], out);
    return out;
  }

 private:
  float _in, _first, _second;
  float _before[2] = {}, _out[2] = {};
};

float LostOnSmallSpeakers(engine::OggReader& sound) {
  std::vector<std::int16_t> samples(static_cast<std::size_t>(sound.Frames()) * 2);
  samples.resize(sound.Read(samples));
  // Even places are left, odd ones right; each channel needs a filter memory of its own.
  HighPass left(SmallSpeakerHertz, sound.Rate()), right = left;
  double all = 0, heard = 0;
  for (std::size_t i = 0; i < samples.size(); ++i) {
    float sample = samples[i], rest = i % 2 ? right(sample) : left(sample);
    all += sample * sample;
    heard += rest * rest;
  }
  // Energy of 100 against 10 left gives 10 * log10(10) = 10 dB, just not too much. Silence counts
  // as no loss, and the floor prevents a division by zero.
  return all > 0 ? static_cast<float>(10 * std::log10(all / std::max(heard, 1e-9))) : 0;
}

}  // namespace

std::vector<std::string> LintSounds() {
  std::vector<std::string> faults;
  for (const base::Field& slot : Sounds::DescribedFields()) {
    // The cast below relies on this check of the type.
    if (slot.type != &base::typeOf<content::SoundEntry>) continue;
    std::string name(slot.name);
    content::ClipId id = static_cast<const content::SoundEntry*>(slot.In(&content::Get().sounds))->clip;
    auto clip = engine::Load<engine::AudioClip>(id.Text());
    auto sound = clip ? clip->Open() : nullptr;
    if (!sound) {
      faults.push_back("the sound " + name + " is silent: write its recipe into assets/sounds");
      continue;
    }
    if (float lost = LostOnSmallSpeakers(*sound); lost > MostLost)
      faults.push_back(base::Format("the sound {0} loses {1} dB on a phone: give it something above 300 Hz", name,
                                    base::Round(lost)));
  }
  return faults;
}

}  // namespace ui
