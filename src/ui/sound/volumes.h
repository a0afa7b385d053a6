#pragma once
// How loud the player wants everything, kept in the stored settings.

#include <array>

namespace engine {
class SoundSystem;
}

namespace ui {

class Volumes {
 public:
  enum Kind { Master, Music, Sfx, Voice };
  explicit Volumes(engine::SoundSystem& mixer);

  float Get(Kind kind) const { return _values[kind]; }
  void Set(Kind kind, float value);
  bool IsMusicMuted() const { return _isMusicMuted; }
  void SetMusicMuted(bool isMuted);
  static float Initial(Kind kind);

 private:
  void Apply(Kind kind);

  engine::SoundSystem& _mixer;
  std::array<float, 4> _values;
  bool _isMusicMuted;
};

}  // namespace ui
