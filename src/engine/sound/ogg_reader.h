#pragma once
// Decodes a sound bit by bit, always for two ears. What comes later stays in its file until then.

#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace engine {

class OggReader {
 public:
  explicit OggReader(const std::string& path);
  ~OggReader();

  bool IsValid() const { return _rate > 0; }
  int Rate() const { return _rate; }          // frames a second
  std::int64_t Frames() const { return _frames; }
  std::int64_t Position() const;              // the frame that comes next

  void Seek(std::int64_t frame);
  std::size_t Read(std::span<std::int16_t> samples);  // how many it gave; fewer than asked only at the end

 private:
  std::size_t Decode(std::span<std::int16_t> samples);

  struct File;
  std::unique_ptr<File> _file;
  bool _isMono = false;
  int _rate = 0;
  std::int64_t _frames = 0;
};

}  // namespace engine
