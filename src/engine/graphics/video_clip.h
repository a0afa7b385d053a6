#pragma once
// Short films without sound: VP8 in IVF files. `VideoPlayer` shows them.

#include <memory>
#include <optional>

#include "engine/assets/asset.h"
#include "engine/graphics/image.h"

namespace engine {

struct Film {
  int width = 0, height = 0, framesPerSecond = 0;
  std::vector<std::string> frames;  // packed; each builds on those before it

  static std::optional<Film> Parse(std::string_view file);  // none for what is no whole film
  std::string File() const;
  double Length() const { return static_cast<double>(frames.size()) / framesPerSecond; }
};

class VideoClip : public Asset {
 public:
  explicit VideoClip(std::string file) : _file(std::move(file)) {}
  std::shared_ptr<const Film> Open();  // whoever plays it keeps it; none for a broken file, after one log line

 private:
  std::string _file;
  std::weak_ptr<const Film> _film;
  bool _isBroken = false;
};

class VideoDecoder {
 public:
  VideoDecoder();
  ~VideoDecoder();
  void Take(std::string_view frame);    // in their order, from a film's first on
  bool ShowLast(Image& picture) const;  // written over what it held; false if the last one was broken

 private:
  struct Codec;
  std::unique_ptr<Codec> _codec;
};

class VideoEncoder {
 public:
  VideoEncoder(int width, int height, int framesPerSecond);
  ~VideoEncoder();
  bool Add(const Image& picture);  // false for one of another size
  const Film& Result() const { return _film; }

 private:
  struct Codec;
  std::unique_ptr<Codec> _codec;
  Film _film;
};

}  // namespace engine
