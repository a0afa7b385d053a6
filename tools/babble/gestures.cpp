/*
 * Turns the words of a script line into a sequence of gestures with mouth shape, length and pitch.
 * Each word is split into letters and the sign behind them; consonants and vowels come from
 * tables, and the sign bends the last vowel and sets the pause. The pitch where a vowel ends is
 * remembered, so the consonants and pauses after it hold that pitch, even into the next word.
 */
#include "gestures.h"

#include <map>

namespace babble {
namespace {

const std::map<char, Mouth> vowels{
    {'a', {{780, 1250, 2600}, 1}},   {'e', {{480, 1900, 2600}, 0.9f}}, {'i', {{310, 2250, 3000}, 0.8f}},
    {'o', {{480, 860, 2500}, 0.9f}}, {'u', {{330, 720, 2400}, 0.8f}},
};

struct Consonant {
  float length;  // in short vowels
  Mouth held;
  float burst = 0;  // hertz of the little bang with which it opens
};
constexpr Mouth lips{{250, 800, 2200}, 0.25f, 0}, teeth{{250, 1700, 2600}, 0.25f, 0},
    palate{{250, 1900, 2200}, 0.25f, 0};
// Takes a copy, so the shared shapes above keep their voice.
constexpr Mouth Silent(Mouth mouth) { return mouth.voice = 0, mouth; }
constexpr Mouth Hiss(float hertz, float voice = 0) { return {teeth.formants, voice, 0.1f, 0, 0.12f, hertz}; }

const std::map<char, Consonant> consonants{
    {'b', {0.4f, lips, 800}},
    {'d', {0.4f, teeth, 3000}},
    {'g', {0.4f, palate, 1800}},
    {'p', {0.45f, Silent(lips), 900}},
    {'t', {0.45f, Silent(teeth), 3800}},
    {'k', {0.45f, Silent(palate), 2000}},
    {'m', {0.6f, {lips.formants, 0.7f, 0.08f}}},
    {'n', {0.55f, {teeth.formants, 0.7f, 0.1f}}},
    {'l', {0.45f, {{350, 1200, 2800}, 0.7f, 0.5f}}},
    {'r', {0.4f, {{400, 1150, 1600}, 0.55f, 0.6f}}},
    {'w', {0.5f, {{300, 620, 2200}, 0.65f, 0.7f}}},
    {'y', {0.45f, {{270, 2250, 3000}, 0.65f, 0.7f}}},
    {'h', {0.5f, {{600, 1400, 2500}, 0, 1, 0.5f}}},
    {'f', {0.6f, Hiss(1400)}},
    {'v', {0.5f, Hiss(1400, 0.4f)}},
    {'s', {0.7f, Hiss(5500)}},
    {'z', {0.6f, Hiss(5000, 0.4f)}},
    {'x', {0.7f, Hiss(2800)}},
};

// What the sign behind a word does to its last vowel.
struct Ending {
  // Semitones at the start and the end of the vowel, then lengths in short vowels. A stretch of 1
  // adds nothing.
  float from, to, stretch, pause;
};
// The empty one also serves the vowels before the last, whatever the word ends in.
const std::map<std::string, Ending> endings{
    {"", {0, -0.5f, 1, 0.25f}}, {",", {2, 3, 1.3f, 1}},    {".", {0, -4, 1.5f, 1.2f}}, {"!", {7, 3, 1.6f, 1}},
    {"?", {0, 8, 1.6f, 1.2f}},  {"...", {3, -8, 2.2f, 1}}, {"~", {5, 5, 2.4f, 0.6f}},
};

class WordReader {
 public:
  WordReader(const sounds::Line& line, const Speaker& speaker) : _line(line), _speaker(speaker) {}

  void Read(const std::string& word) {
    // "hey..." becomes "hey" and "...". Everything from the first sign on has to match one entry,
    // so "hey?!" fails.
    std::string letters = word.substr(0, word.find_first_of(",.!?~"));
    auto ending = endings.find(word.substr(letters.size()));
    // The code below counts on Fail not returning, as it uses the entry found.
    if (ending == endings.end()) _line.Fail("\"" + word + "\" has no known ending");
    // In a word without vowels this matches no position, and the sign only sets the pause.
    std::size_t lastVowel = letters.find_last_of("aeiou");
    for (std::size_t i = 0; i < letters.size(); ++i) {
      // A repeated letter is one sound held longer: "aaa" has length 3. The index stops at the
      // last letter of the run, which is why it can be compared with lastVowel.
      std::size_t first = i;
      while (i + 1 < letters.size() && letters[i + 1] == letters[i]) ++i;
      float length = static_cast<float>(i - first + 1);
      if (!vowels.contains(letters[i])) AddConsonant(letters[i], length);
      else AddVowel(letters[i], length, i == lastVowel ? ending->second : endings.at(""));
    }
    // The mouth keeps its last shape during the pause. Silent takes only the voice away, so hiss
    // and breath are cleared on the next line.
    Hold(Silent(gestures.back().mouth), ending->second.pause);
    gestures.back().mouth.hiss = gestures.back().mouth.breath = 0;
  }

  std::vector<Gesture> gestures;

 private:
  // Syllables wander over a five-tone scale, always alike for the same letters.
  void AddVowel(char letter, float length, const Ending& ending) {
    constexpr float scale[] = {0, 2, 4, 0, -3, 2, 5};
    // Vowels stretched by a sign start from 0, so the sign's melody is the same in every word.
    // Others depend on the letter and the gestures so far: "a" is 97, which as the first gesture
    // gives 97 % 7 = 6 and note 5, and after one gesture 100 % 7 = 2 and note 4.
    float note = ending.stretch > 1 ? 0 : scale[(gestures.size() * 3 + static_cast<std::size_t>(letter)) % 7];
    _note = (note + ending.to) * _speaker.melody;
    // "aa?" lasts 2 + 1.6 - 1 = 2.6 short vowels, each as long as the speaker's pace.
    float seconds = (length + ending.stretch - 1) * _speaker.pace;
    gestures.push_back({vowels.at(letter), seconds, (note + ending.from) * _speaker.melody, _note});
  }

  void AddConsonant(char letter, float length) {
    auto found = consonants.find(letter);
    if (found == consonants.end()) _line.Fail(std::string("nobody can say \"") + letter + "\"");
    const Consonant& consonant = found->second;
    Hold(consonant.held, consonant.length * length);
    // Sounds without a burst end here. The others open with a noise of 12 milliseconds, whatever
    // the pace or the length of the letter.
    if (consonant.burst == 0) return;
    Mouth opening = consonant.held;
    opening.hiss = 0.2f;
    opening.hissHertz = consonant.burst;
    gestures.push_back({opening, 0.012f, _note, _note});
  }

  void Hold(Mouth mouth, float length) { gestures.push_back({mouth, length * _speaker.pace, _note, _note}); }

  const sounds::Line& _line;
  const Speaker& _speaker;
  float _note = 0;
};

}  // namespace

std::vector<Gesture> ReadGestures(const sounds::Line& line, const Speaker& speaker) {
  WordReader reader(line, speaker);
  // Word 0 is the kind of the line, not something to say.
  for (std::size_t i = 1; i < line.words.size(); ++i) {
    // Read relies on this: one letter means at least one gesture, whose mouth the pause can take
    // over. An empty word fails here too. Capitals pass, but are in neither table and fail later.
    if (!std::isalpha(static_cast<unsigned char>(line.words[i][0]))) line.Fail("a word begins with a letter");
    reader.Read(line.words[i]);
  }
  if (reader.gestures.empty()) line.Fail("wants words behind its kind");
  // A member of a local object is not moved by itself on return; without std::move the list would
  // be copied.
  return std::move(reader.gestures);
}

}  // namespace babble
