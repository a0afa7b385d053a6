#pragma once
// Short films without sound: VP8 in IVF files. `VideoPlayer` shows them.

#include <memory>

#include "engine/assets/asset.h"
#include "engine/graphics/image.h"

namespace engine {

struct VideoClip : Asset {
  int width = 0, height = 0, framesPerSecond = 0;
  std::vector<std::string> frames;  // packed; each builds on those before it

  static std::unique_ptr<VideoClip> Parse(std::string_view file);   // none for what is no whole film
  static std::unique_ptr<VideoClip> Read(const std::string& path);  // the same, after a log line
  std::string File() const;
  double Length() const { return static_cast<double>(frames.size()) / framesPerSecond; }
};

class VideoDecoder {
 public:
  VideoDecoder();
  ~VideoDecoder();
  void Take(std::string_view frame);     // in their order, from a film's first on
  std::optional<Image> Picture() const;  // of the last one; none if that was broken

 private:
  struct Codec;
  std::unique_ptr<Codec> _codec;
};

class VideoEncoder {
 public:
  VideoEncoder(int width, int height, int framesPerSecond);
  ~VideoEncoder();
  bool Add(const Image& picture);  // false for one of another size
  const VideoClip& Clip() const { return _clip; }

 private:
  struct Codec;
  std::unique_ptr<Codec> _codec;
  VideoClip _clip;
};

}  // namespace engine
