#pragma once
// A picture that is drawn into.

#include "engine/graphics/texture.h"

namespace engine {

class RenderTexture : public Texture {
 public:
  RenderTexture(std::string name, int width, int height, int samples = 1);
  ~RenderTexture() override;

  void Bind();     // what is drawn from here on lands in it
  void Resolve();  // done drawing: with several samples, they are merged now
  unsigned Handle() const override;
  std::optional<Image> Pixels() const override;

 private:
  void Make() const;
  void MakeSamples() const;
  void Free() const;

  int _samples;
  mutable unsigned _context = 0, _texture = 0, _frame = 0, _sampled = 0, _samplesFrame = 0;
};

Image ReadWindow(int width, int height);  // what was drawn into the window since its last `Present`

}  // namespace engine
