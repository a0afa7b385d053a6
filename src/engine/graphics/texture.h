#pragma once
// Pictures for the graphics processor.

#include <functional>
#include <optional>
#include <string>

#include "base/vector.h"
#include "engine/assets/asset.h"
#include "engine/graphics/image.h"

namespace engine {

using base::Affine, base::Color, base::Rect, base::Ref, base::Vec2;

enum class Filter { Linear, Nearest };
enum class Wrap { Clamp, Repeat };

struct TextureOptions {
  Filter filter = Filter::Linear;
  Wrap wrapX = Wrap::Clamp, wrapY = Wrap::Clamp;
  bool smallCopies = false;  // for art that is drawn much smaller than it is
};

// Belongs to whoever made it; everybody else holds a `Ref`. Pixels go to the graphics processor when first
// drawn, and again whenever its memory was lost. Colours are multiplied by their alpha on the way.
class Texture : public Asset {
 public:
  // Gives the pixels each time they are wanted: reads the file again, or computes them. None after a log line.
  using Source = std::function<std::optional<Image>()>;

  Texture(std::string name, Image pixels, TextureOptions options = {});
  Texture(std::string name, int width, int height, Source source, TextureOptions options = {});
  Texture(const Texture&) = delete;
  ~Texture() override;

  const std::string& Name() const { return _name; }
  int Width() const { return _width; }
  int Height() const { return _height; }
  Vec2 Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }
  const TextureOptions& Options() const { return _options; }
  void SetOptions(TextureOptions options);

  Image Replace(Image pixels);  // another picture, of any size; gives back the last one, to write the next one over it
  virtual std::optional<Image> Pixels() const;  // as given; a render texture reads back what was drawn
  void Load() const { Handle(); }  // now instead of when first drawn
  virtual unsigned Handle() const;  // the graphics library's name, made if need be

 protected:
  Texture(std::string name, int width, int height) : _name(std::move(name)), _width(width), _height(height) {}

 private:
  void Upload() const;
  void Forget() const;

  std::string _name;
  int _width, _height;
  Source _source;
  std::optional<Image> _given;  // in place of a source
  TextureOptions _options;
  mutable unsigned _handle = 0, _context = 0;
};

}  // namespace engine
