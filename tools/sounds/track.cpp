#include "track.h"

#include <cmath>

#include "filter.h"
#include "master.h"
#include "phrase.h"
#include "pitch.h"
#include "player.h"

namespace sounds {
namespace {

struct Whole {
  float tempo = 110;  // beats a minute
  int beats = 4;      // a bar
  float loud = -14, room = 1.5f;
  FIELDS(Whole, tempo, beats, loud, room)
};

struct Part {
  Tone tone;
  int octave = 4;
  float note = 60;     // what "x" plays
  float hold = 0.95f;  // share of a note's time that it is held
  float strum = 0;     // seconds from one note of a chord to the next
  FIELDS(Part, octave, note, hold, strum)
};

using Section = std::map<std::string, Line>;

// The same small unevenness of a player each time.
float Waver(std::size_t count) { return std::fmod(static_cast<float>(count) * 0.618034f, 1.f) - 0.5f; }

class Conductor {
 public:
  Conductor(const std::vector<Block>& script, const Band& band) : _band(band) {
    for (const Block& block : script) ReadBlock(block);
    if (_order.empty()) script.back().heading.Fail("no \"order\" says which sections are played");
  }

  Stereo Perform() {
    int bars = 0;
    for (const Section* section : _order) bars += BarsOf(*section);
    Mix mix(static_cast<std::size_t>(SecondsAt(static_cast<float>(bars)) * Rate));
    float bar = 0;
    for (const Section* section : _order) {
      for (auto& [name, line] : *section)
        if (name != "chords") PlayPhrase(line, *section, bar, mix);
      bar += static_cast<float>(BarsOf(*section));
    }
    Stereo sound = std::move(mix).Finish(_whole.room);
    BringTo(_whole.loud, sound);
    return sound;
  }

 private:
  void ReadBlock(const Block& block) {
    const Line& heading = block.heading;
    const std::string& kind = heading.words[0];
    if (kind == "track") heading.ReadSettings(1, {_whole});
    else if (kind == "parts")
      for (const Line& line : block.lines) ReadPart(line);
    else if (kind == "section" && heading.words.size() > 1) ReadSection(block);
    else if (kind == "order") {
      for (std::size_t i = 1; i < heading.words.size(); ++i) _order.push_back(&FindSection(heading, heading.words[i]));
    } else heading.Fail("wants track, parts, section or order");
  }

  void ReadPart(const Line& line) {
    if (line.words.size() < 2) line.Fail("wants a name and an instrument");
    Part& part = _parts[line.words[0]];
    part.tone = _band.Find(line, line.words[1]);
    line.ReadSettings(2, {part, part.tone});
  }

  void ReadSection(const Block& block) {
    const auto& words = block.heading.words;
    Section section;
    if (words.size() == 4 && words[2] == "from") section = FindSection(block.heading, words[3]);
    for (const Line& line : block.lines) {
      if (line.words[0] != "chords" && !_parts.contains(line.words[0]))
        line.Fail("no part is called \"" + line.words[0] + "\"");
      section[line.words[0]] = line;
    }
    if (!section.contains("chords")) block.heading.Fail("a section needs chords");
    _sections[words[1]] = std::move(section);
  }

  const Section& FindSection(const Line& line, const std::string& name) {
    auto found = _sections.find(name);
    if (found == _sections.end()) line.Fail("no section is called \"" + name + "\"");
    return found->second;
  }

  static int BarsOf(const Section& section) { return ReadPhrase(section.at("chords")).bars; }
  float SecondsAt(float bar) const { return bar * static_cast<float>(_whole.beats) * 60 / _whole.tempo; }

  static Chord ChordAt(const Section& section, float bar) {
    const Line& line = section.at("chords");
    const Phrase phrase = ReadPhrase(line);
    std::string name;
    for (const Step& step : phrase.steps)
      if (step.start <= bar + 0.001f) name = step.text;
    auto chord = ReadChord(name);
    if (!chord) line.Fail("no chord is called \"" + name + "\"");
    return *chord;
  }

  void PlayPhrase(const Line& line, const Section& section, float from, Mix& mix) {
    const Phrase phrase = ReadPhrase(line);
    const Part& part = _parts.at(line.words[0]);
    for (int round = 0; round < BarsOf(section); round += phrase.bars)
      for (const Step& step : phrase.steps) {
        float bar = static_cast<float>(round) + step.start;
        if (step.text == "." || bar >= static_cast<float>(BarsOf(section))) continue;
        PlayStep(line, part, step, ChordAt(section, bar), SecondsAt(from + bar), mix);
      }
  }

  void PlayStep(const Line& line, const Part& part, const Step& step, const Chord& chord, float seconds, Mix& mix) {
    std::string text = step.text;
    float level = 1;
    for (; text.ends_with('!') || text.ends_with('?'); text.pop_back()) level *= text.back() == '!' ? 1.4f : 0.6f;
    level *= 1 + 0.15f * Waver(++_count);
    float start = seconds + 0.008f * Waver(_count * 7);
    for (float note : NotesOf(line, part, text, chord)) {
      Play(part.tone, {std::max(start, 0.f), SecondsAt(step.length) * part.hold, note, level}, mix);
      start += part.strum;
    }
  }

  static std::vector<float> NotesOf(const Line& line, const Part& part, const std::string& text, const Chord& chord) {
    if (text == "*") return chord.Around(static_cast<float>(12 * (part.octave + 1) + 6));
    std::vector<float> notes;
    for (std::size_t at = 0; at <= text.size();) {
      std::size_t end = std::min(text.find('+', at), text.size());
      std::string name = text.substr(at, end - at);
      float shift = 0;
      for (; name.ends_with('\'') || name.ends_with(','); name.pop_back()) shift += name.back() == '\'' ? 12.f : -12.f;
      if (name == "x") notes.push_back(part.note + shift);
      else if (auto note = ReadNote(name)) notes.push_back(*note + shift);
      else notes.push_back(chord.Degree(static_cast<int>(line.Number(name)), part.octave) + shift);
      at = end + 1;
    }
    return notes;
  }

  const Band& _band;
  Whole _whole;
  std::map<std::string, Part> _parts;
  std::map<std::string, Section> _sections;
  std::vector<const Section*> _order;
  std::size_t _count = 0;
};

}  // namespace

Stereo RenderTrack(const std::vector<Block>& script, const Band& band) { return Conductor(script, band).Perform(); }

}  // namespace sounds
