#include "pitch.h"

#include <array>
#include <cmath>

#include "base/text.h"

namespace sounds {
namespace {

// Reads "F#" or "Bb" and drops it from the text.
std::optional<int> TakeName(std::string_view& text) {
  static constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};  // from A on
  if (text.empty()) return std::nullopt;
  char letter = static_cast<char>(text[0] & ~32);
  if (letter < 'A' || letter > 'G') return std::nullopt;
  int step = steps[letter - 'A'];
  text.remove_prefix(1);
  if (text.starts_with('#')) ++step;
  else if (text.starts_with('b')) --step;
  else return step;
  text.remove_prefix(1);
  return step;
}

struct ChordKind {
  std::string_view name;
  std::vector<int> steps;
};
const std::vector<ChordKind>& ChordKinds() {
  static const std::vector<ChordKind> kinds = {
      {"", {0, 4, 7}},         {"m", {0, 3, 7}},         {"7", {0, 4, 7, 10}},    {"m7", {0, 3, 7, 10}},
      {"maj7", {0, 4, 7, 11}}, {"6", {0, 4, 7, 9}},      {"m6", {0, 3, 7, 9}},    {"dim", {0, 3, 6}},
      {"dim7", {0, 3, 6, 9}},  {"m7b5", {0, 3, 6, 10}},  {"aug", {0, 4, 8}},      {"sus4", {0, 5, 7}},
      {"sus2", {0, 2, 7}},     {"7sus4", {0, 5, 7, 10}}, {"add9", {0, 4, 7, 14}}, {"5", {0, 7}}};
  return kinds;
}

}  // namespace

std::optional<float> ReadNote(std::string_view text) {
  auto step = TakeName(text);
  if (!step || text.size() != 1 || text[0] < '0' || text[0] > '9') return std::nullopt;
  return static_cast<float>(*step + 12 * (text[0] - '0' + 1));
}

float Hertz(float note) { return 440 * std::exp2((note - 69) / 12); }

std::optional<Chord> ReadChord(std::string_view text) {
  auto root = TakeName(text);
  if (!root) return std::nullopt;
  std::size_t slash = std::min(text.find('/'), text.size());
  std::string_view name = text.substr(0, slash), bassName = text.substr(std::min(slash + 1, text.size()));
  auto bass = bassName.empty() ? root : TakeName(bassName);
  for (const ChordKind& kind : ChordKinds())
    if (kind.name == name && bass) return Chord{(*root + 12) % 12, (*bass + 12) % 12, kind.steps};
  return std::nullopt;
}

float Chord::Degree(int degree, int octave) const {
  int base = 12 * (octave + 1);
  if (degree == 0) return static_cast<float>(base + bass);
  int index = (degree - 1) % 7 / 2, octaves = (degree - 1) / 7;
  if (index >= static_cast<int>(steps.size())) return static_cast<float>(base + root + 12 * (octaves + 1));
  return static_cast<float>(base + root + steps[index] + 12 * octaves);
}

std::vector<float> Chord::Around(float center) const {
  std::vector<float> notes;
  for (int step : steps) {
    float note = static_cast<float>(root + step);
    notes.push_back(note + 12 * std::round((center - note) / 12));
  }
  return notes;
}

}  // namespace sounds
