/*
 * Wraps vorbisfile and hands out 16-bit stereo samples. The constructor sets the rate last, only
 * for a file it accepts, and IsValid rests on that. Read decodes through Decode and doubles mono
 * sounds in place.
 */
#include "engine/sound/ogg_reader.h"

#include <vorbis/vorbisfile.h>

namespace engine {

struct OggReader::File {
  OggVorbis_File vorbis{};
  ~File() { ov_clear(&vorbis); }
};

OggReader::OggReader(const std::string& path) : _file(std::make_unique<File>()) {
  if (ov_fopen(path.c_str(), &_file->vorbis) != 0) return;
  const vorbis_info* info = ov_info(&_file->vorbis, -1);
  _frames = ov_pcm_total(&_file->vorbis, -1);
  // With a single stream, the rate and channels read here hold for the whole file.
  if (_frames <= 0 || info->rate <= 0 || info->channels > 2 || ov_streams(&_file->vorbis) != 1) return;
  _rate = static_cast<int>(info->rate);
  _isMono = info->channels == 1;
}

OggReader::~OggReader() = default;

std::int64_t OggReader::Position() const { return ov_pcm_tell(&_file->vorbis); }

void OggReader::Seek(std::int64_t frame) { ov_pcm_seek(&_file->vorbis, std::clamp<std::int64_t>(frame, 0, _frames)); }

std::size_t OggReader::Read(std::span<std::int16_t> samples) {
  if (!_isMono) return Decode(samples);
  std::size_t count = Decode(samples.first(samples.size() / 2));
  // Runs backwards so that no sample is overwritten before it is copied: of three, the last goes
  // to places 4 and 5 first.
  for (std::size_t i = count; i-- > 0;) samples[2 * i] = samples[2 * i + 1] = samples[i];
  return count * 2;
}

std::size_t OggReader::Decode(std::span<std::int16_t> samples) {
  char* out = reinterpret_cast<char*>(samples.data());
  std::size_t done = 0;
  while (done < samples.size_bytes()) {
    int stream;
    // Little-endian, two bytes, signed. One call may give less than asked for, hence the loop.
    long got = ov_read(&_file->vorbis, out + done, static_cast<int>(samples.size_bytes() - done), 0, 2, 1, &stream);
    if (got == OV_HOLE) continue;  // a damaged place: what follows still plays
    if (got <= 0) break;
    done += static_cast<std::size_t>(got);
  }
  return done / sizeof(std::int16_t);
}

}  // namespace engine
