/*
 * Turns track texts into keys and finds the value between keys at a given time. ParseTrack takes
 * words off the text with NextWord: one with a colon adds a key, one without sets the shape of the
 * last key added. TrackCurve works on keys with numbers, where At finds the two keys around a time
 * and lets Shaped bend the progress between them.
 */
#include "engine/skeleton/rig/track_curve.h"

#include "base/text.h"

namespace engine {

namespace {

std::optional<KeyShape> ShapeNamed(std::string_view word) {
  for (auto [name, value] : base::typeOf<KeyShape>.values())
    if (base::EqualAnyCase(name, word)) return static_cast<KeyShape>(value);
  return std::nullopt;
}

}  // namespace

std::string_view NextWord(std::string_view& text) {
  std::size_t from = text.find_first_not_of(" \n\t");
  // Emptying the text as well ends loops that run until the word is empty.
  if (from == text.npos) return text = {};
  std::size_t to = std::min(text.find_first_of(" \n\t", from), text.size());
  std::string_view word = text.substr(from, to - from);
  text.remove_prefix(to);
  return word;
}

float Shaped(KeyShape shape, float k) {
  switch (shape) {
    case KeyShape::Smooth: return k * k * (3 - 2 * k);
    case KeyShape::Linear: return k;
    case KeyShape::In: return k * k;
    case KeyShape::Out: return k * (2 - k);
    // Starts at 0 and ends at 1 but passes it on the way: k = 0.5 gives 1 + 0.25 * 0.35 = 1.0875.
    case KeyShape::Over: return 1 + (k - 1) * (k - 1) * (2.7f * (k - 1) + 1.7f);
    case KeyShape::Hold: return k < 1 ? 0.f : 1.f;
  }
  return k;
}

std::optional<std::vector<TrackKey>> ParseTrack(std::string_view text, std::string& error) {
  std::vector<TrackKey> keys;
  while (true) {
    std::string_view word = NextWord(text);
    if (word.empty()) break;
    std::size_t colon = word.find(':');
    if (colon == word.npos) {
      auto shape = ShapeNamed(word);
      if (!shape || keys.empty()) {
        error = "'" + std::string(word) + "' is neither time:value nor a way between two keys";
        return std::nullopt;
      }
      // Of two shape words in a row the later one counts.
      keys.back().shape = *shape;
      continue;
    }
    auto time = base::ParseNumber<float>(word.substr(0, colon));
    if (!time) {
      error = "'" + std::string(word) + "' has no time before its colon";
      return std::nullopt;
    }
    // Equal times are allowed and make the value jump there.
    if (!keys.empty() && *time < keys.back().time) {
      error = "'" + std::string(word) + "' comes before the key in front of it";
      return std::nullopt;
    }
    keys.push_back({.time = *time, .value = word.substr(colon + 1)});
  }
  if (keys.empty()) {
    error = "a track without keys";
    return std::nullopt;
  }
  return keys;
}

float TrackCurve::At(float time) const {
  if (_keys.empty()) return 0;
  if (time <= _keys.front().time) return _keys.front().value;
  // Finds the first key later than the time, so the divisor below is above zero even when keys
  // share a time. With "0:0 out .2:40", time .1 is progress 0.5, shaped to 0.75, which gives 30.
  auto next = std::upper_bound(_keys.begin(), _keys.end(), time, [](float t, const Key& key) { return t < key.time; });
  if (next == _keys.end()) return _keys.back().value;
  const Key& from = next[-1];
  float progress = (time - from.time) / (next->time - from.time);
  return from.value + (next->value - from.value) * Shaped(from.shape, progress);
}

}  // namespace engine
