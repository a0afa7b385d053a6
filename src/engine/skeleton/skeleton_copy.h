#pragma once
// Draws what another skeleton shows once more, with a material of its own: an outline one order below, a silhouette.

#include "engine/skeleton/skeleton_graphic.h"

namespace engine {

struct SkeletonCopy : Graphic {
  Ref<SkeletonGraphic> source;
  FIELDS_AFTER(Graphic, SkeletonCopy, source)

 protected:
  bool HasChanged() override;
  void Fill(Mesh& mesh) override;

 private:
  Ref<SkeletonGraphic> _shown;
  std::uint32_t _poseNumber = 0;
};

}  // namespace engine
