#pragma once
// A sound that can be played: an Ogg Vorbis file, read on first use.
//
//   Ref<AudioClip> coin = Load<AudioClip>("sounds/orbCollect");

#include <cstdint>
#include <memory>
#include <string>

#include "engine/assets/asset.h"

namespace engine {

class OggReader;

class AudioClip : public Asset {
 public:
  explicit AudioClip(std::string file) : _file(std::move(file)) {}

  std::string_view Name() const;  // of its file, without folder
  float Length();                 // seconds, known without decoding; 0 for a broken file
  std::unique_ptr<OggReader> Open();  // none for a broken file, after one log line

 private:
  std::string _file;
  float _length = -1;  // not read yet
};

void RegisterSounds();  // makes the asset store and the templates know them

}  // namespace engine
