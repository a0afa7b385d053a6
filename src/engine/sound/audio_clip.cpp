/*
 * Names a sound and opens readers for it. Each Open gives a new reader, so one clip can be read in
 * several places at once, and `_length` doubles as the state: negative before the first opening, 0
 * for broken.
 */
#include "engine/sound/audio_clip.h"

#include "base/log.h"
#include "engine/objects/object.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/ogg_reader.h"

namespace engine {

std::string_view AudioClip::Name() const {
  // Without a slash, npos + 1 wraps to 0 and the whole name is kept.
  std::string_view name = std::string_view(_file).substr(_file.rfind('/') + 1);
  return name.substr(0, name.rfind('.'));
}

float AudioClip::Length() {
  if (_length < 0) Open();
  return _length;
}

std::unique_ptr<OggReader> AudioClip::Open() {
  if (_length == 0) return nullptr;
  auto reader = std::make_unique<OggReader>(_file);
  if (!reader->IsValid()) {
    base::LogError(_file + ": not an Ogg Vorbis sound with one or two channels");
    _length = 0;
    return nullptr;
  }
  _length = static_cast<float>(reader->Frames()) / static_cast<float>(reader->Rate());
  return reader;
}

void RegisterSounds() {
  RegisterAssets<AudioClip>(
      {"sound", {".ogg"}, [](const std::string& file) { return std::make_unique<AudioClip>(file); }});
  Register<AudioSource>();
}

}  // namespace engine
