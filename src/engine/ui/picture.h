#pragma once
// A picture on a canvas: a sprite, or a plain rectangle without one.

#include "engine/graphics/graphic.h"
#include "engine/ui/clip.h"
#include "engine/ui/layout.h"

namespace engine {

enum class PictureKind { Simple, Sliced, Filled };
ENUM(PictureKind, Simple, Sliced, Filled)
enum class FillWay { Right, Up, Clockwise };  // from the left, from the bottom, around from the top
ENUM(FillWay, Right, Up, Clockwise)

struct Picture : Graphic, ClipShape, LayoutSource {
  static constexpr bool needsRectangle = true;
  Ref<Sprite> sprite;
  PictureKind kind = PictureKind::Simple;  // Sliced: the sprite's borders keep their size
  float density = 1;                       // of sliced borders: at 2 they are half as large
  bool hasMiddle = true;                   // off: only the borders
  FillWay fillWay = FillWay::Right;
  float filled = 1;                        // of a filled one, how much shows
  bool keepsAspect = false;
  FIELDS_AFTER(Graphic, Picture, sprite, kind, density, hasMiddle, fillWay, filled, keepsAspect)

  Room Wants(Axis axis) override;          // the sprite's own size; a sliced one only needs its borders
  void Shape(ClipArea& area) const override;

 protected:
  bool HasChanged() override;
  void Fill(Mesh& mesh) override;

 private:
  struct Shown {
    std::uint64_t sprite = 0;
    PictureKind kind = PictureKind::Simple;
    FillWay fillWay = FillWay::Right;
    float density = 1, fill = 1;
    bool hasMiddle = true, keepsAspect = false;
    Rect rect;
    bool operator==(const Shown&) const = default;
  };
  Rect Place() const;
  float SliceScale() const;
  Shown _shown;
};

void SetSprite(Ref<Picture> picture, Ref<Sprite> sprite);
void SetFill(Ref<Picture> picture, float fill);

// Any texture, such as what a camera drew. The part shown may repeat, and stand on its head.
struct RawPicture : Graphic {
  static constexpr bool needsRectangle = true;
  Ref<Texture> texture;
  Rect uv{0, 0, 1, 1};
  FIELDS_AFTER(Graphic, RawPicture, texture, uv)

 protected:
  bool HasChanged() override;
  void Fill(Mesh& mesh) override;

 private:
  struct Shown {
    std::uint64_t texture = 0;
    Rect uv, rect;
    bool operator==(const Shown&) const = default;
  };
  Shown _shown;
};

void SetTexture(Ref<RawPicture> picture, Ref<Texture> texture);

}  // namespace engine
