#pragma once
// The small pictures on one side of a name. The text leaves an empty place for them.

#include "ui/identity/name/letter_motion.h"

namespace ui {

class NameOrnaments {
 public:
  enum Side { Left = -1, Right = 1 };
  NameOrnaments(const std::vector<content::NsOrnament>& ornaments, Side side);

  float Width() const;  // of their place, in ems; 0 without any
  void AddTo(engine::Mesh& mesh, const NameBox& name, double time) const;

 private:
  struct Shown {
    const content::NsOrnament* ornament;
    engine::Ref<engine::Sprite> sprite, overlay;
    float width;
  };
  std::vector<Shown> _shown;  // from the name outwards
  Side _side;
};

}  // namespace ui
