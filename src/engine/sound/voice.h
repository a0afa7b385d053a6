#pragma once
// One clip that sounds. Short clips are decoded whole; longer ones a little ahead of what is heard.

#include <cstddef>
#include <cstdint>
#include <memory>

#include "base/ref.h"

namespace engine {

class AudioClip;
class OggReader;
class SoundSystem;

class Voice {
 public:
  struct Settings {
    float gain = 1, pitch = 1;
    bool loops = false;
    friend bool operator==(const Settings&, const Settings&) = default;
  };

  Voice(SoundSystem& system, AudioClip& clip, float position, Settings settings);
  ~Voice();
  Voice(const Voice&) = delete;

  void Set(Settings settings);
  void Pause();
  void Resume();
  bool IsPaused() const { return _isPaused; }
  bool IsOver() const;
  float Position() const;  // seconds
  void Feed();             // each frame: decodes what comes next

 private:
  static constexpr std::size_t PiecesAhead = 24;  // two seconds, in case a frame takes that long

  void Apply();
  bool QueuePiece();
  int State() const;

  SoundSystem& _system;
  base::Ref<AudioClip> _clip;
  float _length;
  std::uint32_t _source = 0;
  Settings _settings;
  bool _isPaused = false;

  std::unique_ptr<OggReader> _reader;  // none for a clip decoded as a whole
  std::uint32_t _pieces[PiecesAhead] = {};
  std::int64_t _starts[PiecesAhead] = {};  // where in the clip each piece begins, in frames
  std::size_t _first = 0, _queued = 0;     // of the pieces, in a ring
  bool _isAtEnd = false;
};

}  // namespace engine
