#pragma once
// A texture that lies in a file. Its pixels come through jobs on other threads, no larger than they are drawn: level 0
// is the whole picture, each further one half as large. `TextureMemory` takes them back when nobody draws them any
// more.

#include "engine/graphics/shrunk_image.h"
#include "engine/graphics/texture.h"

namespace engine {

class TextureJob;

class StreamedTexture final : public Texture {
 public:
  static constexpr int whole = 0, half = 1;

  // The source is called on any thread, also when the texture is gone. `smallest` is the last level that may be drawn:
  // in smaller ones the pictures of an atlas would mix.
  StreamedTexture(std::string name, int width, int height, ImageSource source, int smallest = whole,
                  TextureOptions options = {});
  ~StreamedTexture() override;

  void Want(int level) const { _wanted = std::min(_wanted, level); }  // how large it has to be from now on
  bool IsWantedWhole() const { return _wanted == whole; }
  bool Fetch() const;  // without waiting; true if it is there, as large as wanted
  bool IsLargeEnough() const;  // to be drawn for now
  void KeepInScene() const;  // for what will be drawn some time: it stays as long as there is room
  unsigned Handle() const override;  // for drawing; 0 when it is missing, and may be

 private:
  friend class TextureMemory;
  static constexpr int unwanted = 99;
  struct Copy {  // what the graphics processor has of it
    unsigned handle = 0, context = 0;
    int level = 0;  // the largest
    std::size_t bytes = 0;
    double usedAt = 0;
  };
  int LevelToFetch() const { return std::min(_wanted, _smallest); }
  bool IsThere() const;
  void Arrive() const;
  void LetGo() const;  // of what comes
  void TakeBack() const;

  ImageSource _source;
  int _smallest;
  mutable int _wanted = unwanted, _keptIn = -1;
  mutable Copy _copy;
  mutable std::shared_ptr<TextureJob> _coming;
};

// None for those that are there at once.
inline const StreamedTexture* AsStreamed(const Texture* texture) {
  return dynamic_cast<const StreamedTexture*>(texture);
}

}  // namespace engine
