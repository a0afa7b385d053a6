#pragma once
// The clips of a pass, as the shaders read them. Only the batch needs these.

#include <array>

#include "engine/graphics/batch.h"

namespace engine {

using ClipShapes = std::array<const Texture*, 2>;  // pictures that a clip and those around it are cut by

class Clips {
 public:
  void Clear();
  ClipId Add(const ClipArea& area, const Affine& toPixels, ClipId outer);
  bool ShowsAll(ClipId clip, Vec2 size) const;  // of a target as large
  const ClipShapes& ShapesOf(ClipId clip) const { return _areas[clip].shapes; }

  // The shaders see 159 clips at a time; a clip gets its place there when something is drawn with it.
  bool HasRoomFor(ClipId clip) const;
  int Slot(ClipId clip);
  void ClearSlots();
  void Upload();

 private:
  struct Record {  // laid out like `Clip` in the shaders
    std::array<float, 4> axes, rest, soft, uv, border, slice;
  };
  struct Area {
    Record record{};
    Affine place;  // in pixels
    Rect rect;
    ClipId outer = 0;
    ClipShapes shapes{};
    int slot = 0;
    bool plain = true;  // neither shape nor soft edges
  };
  void AddShape(Area& area, const ClipArea& from);

  std::vector<Area> _areas{1};
  std::vector<Record> _slots{1};
  unsigned _context = 0, _buffer = 0;
};

}  // namespace engine
