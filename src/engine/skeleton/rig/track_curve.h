#pragma once
// Values over time, written as short texts: "0:0 out .2:40 in .4:0" rises to 40 with a soft landing in
// 0.2 s and falls again. A word between two keys shapes the way to the next one; without a word it is smooth.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/descriptor.h"

namespace engine {

enum class KeyShape {
  Smooth,  // slow at both ends
  Linear,
  In,      // slow start
  Out,     // soft landing
  Over,    // past the aim and back
  Hold,    // stays, then jumps
};
ENUM(KeyShape, Smooth, Linear, In, Out, Over, Hold)

float Shaped(KeyShape shape, float progress);

// Takes the next word off the front of a text; empty at its end.
std::string_view NextWord(std::string_view& text);

// One "time:value" of a track text, the value still a text.
struct TrackKey {
  float time = 0;
  std::string_view value;
  KeyShape shape = KeyShape::Smooth;  // of the way to the next key
};
// Nothing for a text with a mistake, which `error` then tells. The values point into the text.
std::optional<std::vector<TrackKey>> ParseTrack(std::string_view text, std::string& error);

class TrackCurve {
 public:
  struct Key {
    float time = 0;
    float value = 0;
    KeyShape shape = KeyShape::Smooth;
  };
  TrackCurve() = default;
  explicit TrackCurve(std::vector<Key> keys) : _keys(std::move(keys)) {}

  bool Empty() const { return _keys.empty(); }
  float At(float time) const;  // the first value before the first key, the last one after the last
  float End() const { return _keys.empty() ? 0 : _keys.back().time; }
  const std::vector<Key>& Keys() const { return _keys; }

 private:
  std::vector<Key> _keys;
};

}  // namespace engine
