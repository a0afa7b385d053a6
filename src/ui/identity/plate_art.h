#pragma once
// What a plate is drawn with, and where that lies in its block.

#include "engine/graphics/graphic.h"
#include "ui/identity/layers.h"

namespace ui {

struct PlateLayout : engine::Asset, content::PlateFile {
  Layers layers;
  void Loaded() override { layers = {tree, Path().substr(0, Path().rfind('/'))}; }
};

struct PlateArt {
  engine::Ref<engine::Sprite> still, shape;
  engine::Ref<PlateLayout> moving;  // none where nothing does
  std::string film;                 // the path of one that would play in place of that
  float fit = 1;                    // how much it is squeezed towards the block's middle line
  base::Vec2 corner, size;          // of the still; anchored at the block's upper left corner

  static PlateArt Of(std::string_view plateId, bool red);  // something for every id
  void Place(const content::PlateFile& file, float verticalFit);
};

// What moves over a plate's still picture. Its pivot is the block's upper left corner.
class PlateMotion : public engine::Graphic {
 public:
  static constexpr bool needsRectangle = true;
  PlateMotion() { isPointerTarget = false; }
  void Show(engine::Ref<PlateLayout> layout, float fit);
  void Late() override;

 protected:
  void Fill(engine::Mesh& mesh) override;

 private:
  engine::Ref<PlateLayout> _layout;
  float _fit = 1;
};

}  // namespace ui
