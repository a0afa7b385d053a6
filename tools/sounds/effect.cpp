/*
 * Plays each line of a recipe into one mix, then adds the room, trims the end and sets the
 * loudness. Each line works on its own copy of an instrument, so its settings don't reach the next
 * line.
 */
#include "effect.h"

#include <cmath>
#include <optional>

#include "filter.h"
#include "master.h"
#include "pitch.h"
#include "player.h"

namespace sounds {
namespace {

struct Whole {
  float loud = -24, room = 0;
  float loop = 0;  // seconds of a sound that begins again without a gap
  FIELDS(Whole, loud, room, loop)
};

struct Timing {
  float at = 0, length = 0.1f;  // seconds
  float every = 0.08f;          // from one note to the next
  int times = 1;                // all notes again
  float climb = 0;              // semitones each time
  FIELDS(Timing, at, length, every, times, climb)
};

// "C5", "440", or slides as "C5>G5>C5" and "800>200".
std::optional<std::vector<float>> ReadPitch(const std::string& word) {
  std::vector<float> notes;
  // Runs once more when `at` equals the size, so that a part behind a last ">" is looked at too.
  for (std::size_t at = 0; at <= word.size();) {
    std::size_t end = std::min(word.find('>', at), word.size());
    std::string part = word.substr(at, end - at);
    char* rest = nullptr;
    float hertz = std::strtof(part.c_str(), &rest);
    if (auto note = ReadNote(part)) notes.push_back(*note);
    else if (!*rest && hertz > 0) notes.push_back(69 + 12 * std::log2(hertz / 440));
    else return std::nullopt;
    at = end + 1;
  }
  return notes;
}

void PlayLine(const Line& line, const Band& band, Mix& mix) {
  Tone tone = band.Find(line, line.words[0]);
  std::vector<std::vector<float>> pitches;
  std::size_t word = 1;
  for (; word < line.words.size(); ++word) {
    auto pitch = ReadPitch(line.words[word]);
    // The first word that is no pitch begins the settings.
    if (!pitch) break;
    pitches.push_back(*pitch);
  }
  if (pitches.empty()) line.Fail("wants a note or hertz behind the instrument");
  Timing timing;
  line.ReadSettings(word, {timing, tone});

  // Runs on through the repeats: two notes, twice, every 0.1 start at 0, 0.1, 0.2 and 0.3.
  float start = timing.at;
  for (int time = 0; time < timing.times; ++time)
    for (const auto& slide : pitches) {
      Tone sliding = tone;
      if (slide.size() > 1) sliding.bend.clear();
      for (float note : slide)
        if (slide.size() > 1) sliding.bend.push_back(note - slide[0]);
      Play(sliding, {start, timing.length, slide[0] + timing.climb * static_cast<float>(time)}, mix);
      start += timing.every;
    }
}

}  // namespace

Stereo RenderEffect(const Block& recipe, const Band& band) {
  Whole whole;
  recipe.heading.ReadSettings(1, {whole});
  Mix mix(static_cast<std::size_t>(whole.loop * Rate));
  for (const Line& line : recipe.lines) PlayLine(line, band, mix);
  Stereo sound = std::move(mix).Finish(whole.room);
  // A loop must keep its exact length and gets no fade at its end.
  if (whole.loop == 0) TrimEnd(sound);
  BringTo(whole.loud, sound);
  return sound;
}

}  // namespace sounds
