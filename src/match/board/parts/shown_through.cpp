#include "match/board/parts/shown_through.h"

namespace match {

void ShownThrough::Fill(engine::Mesh& mesh) {
  constexpr float pixelsPerUnit = engine::skeletonPixelsPerUnit / 2;  // figures on boards are drawn at half their size
  if (source) _flattened.Paint(source->CurrentMesh(), pixelsPerUnit, mesh, nullptr, Alpha);
}

}  // namespace match
