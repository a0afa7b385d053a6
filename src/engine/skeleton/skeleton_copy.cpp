/*
 * Copies the source's finished mesh and swaps its materials; a new source or a grown pose number
 * is what makes it copy again.
 */
#include "engine/skeleton/skeleton_copy.h"

namespace engine {

bool SkeletonCopy::HasChanged() {
  std::uint32_t poseNumber = source ? source->PoseNumber() : 0;
  bool hasChanged = _shown != source || _poseNumber != poseNumber;
  _shown = source;
  _poseNumber = poseNumber;
  return hasChanged;
}

void SkeletonCopy::Fill(Mesh& mesh) {
  if (!source) return;
  mesh = source->CurrentMesh();
  for (Mesh::Part& part : mesh.parts) part.material = material;
}

}  // namespace engine
