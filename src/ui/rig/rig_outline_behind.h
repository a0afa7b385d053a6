#pragma once
// Draws a skeleton of the world once more, behind itself, with a material that shows its outline.

#include <functional>
#include <memory>

#include "engine/skeleton/skeleton_copy.h"

namespace ui {

class RigOutlineBehind : public engine::Component {
 public:
  static constexpr int stepOrder = 100;  // after what moves and sorts the skeleton
  using MakeOutline = std::function<std::unique_ptr<engine::Material>(const engine::Material& of)>;

  static RigOutlineBehind* Attach(engine::Ref<engine::SkeletonGraphic> skeleton, MakeOutline makeOutline);
  void Late() override { Refresh(); }

 private:
  void Refresh();
  engine::Material* OutlineOf(const engine::Material& material);

  engine::Ref<engine::SkeletonGraphic> _source;
  engine::Ref<engine::SkeletonCopy> _copy;
  MakeOutline _makeOutline;
  std::unique_ptr<engine::Material> _outline;
  std::uint64_t _outlined = 0;  // the material that it was made of
};

}  // namespace ui
