#pragma once
// Pictures in a tree, some of which move in loops: borders, and what stirs on plates. All of them go into one mesh.

#include "content/cosmetics/layer_file.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/sprite.h"

namespace ui {

// Moves, scales and turns clockwise, in this order from the outside.
base::Affine Placed(base::Vec2 at, float clockwise = 0, base::Vec2 scale = {1, 1});
void AddPlacedSprite(engine::Mesh& mesh, const engine::Sprite& sprite, const base::Rect& rect,
                     const base::Affine& place, base::Color color = {},
                     float sliceScale = 1);  // the last: units for a pixel of its borders

struct LayerPose {
  float turn = 0;  // degrees, clockwise
  base::Vec2 scale{1, 1};
  float drop = 0;
  float alpha = 1;
};
using LayerMove = LayerPose (*)(float progress);
LayerMove FindLayerMove(std::string_view type);  // none for an unknown one
float ProgressOf(const content::LayerMotion& motion, double time);

class Layers {
 public:
  Layers() = default;
  Layers(const std::vector<content::LayerItem>& tree, const std::string& spriteFolder);

  bool Moves() const { return _moves; }
  // `place` takes the layout's units, with y up, to those of the mesh.
  void AddTo(engine::Mesh& mesh, const base::Affine& place, double time) const { Add(mesh, _nodes, place, 1, time); }

 private:
  struct Node {
    engine::Ref<engine::Sprite> sprite;
    base::Rect rect;
    base::Affine steps;
    LayerMove move = nullptr;
    content::LayerMotion motion;
    std::vector<Node> children;
  };
  std::vector<Node> Read(const std::vector<content::LayerItem>& items, const std::string& spriteFolder);
  static void Add(engine::Mesh& mesh, const std::vector<Node>& nodes, const base::Affine& place, float alpha,
                  double time);

  bool _moves = false;
  std::vector<Node> _nodes;
};

}  // namespace ui
