#pragma once
// Slides the list of champions in from the left edge, past a phone's notch.

#include "features/common.h"

namespace features {

class CollectionDrawer : public Component {
 public:
  static constexpr bool needsRectangle = true;

  Ref<Object> listToggleButton, listToggleArrow;
  float listOpenX = -100, listClosedX = -600, listToggleWidth = 50, listToggleDuration = 0.25f;
  FIELDS(CollectionDrawer, listToggleButton, listToggleArrow, listOpenX, listClosedX, listToggleWidth,
         listToggleDuration)

  bool IsOpen() const { return _isOpen; }
  void SetOpen(bool open, bool instant);
  void Toggle() { SetOpen(!_isOpen, false); }
  OPERATIONS(CollectionDrawer, Toggle)

  void Frame() override;

 private:
  void Apply(float openness);

  bool _isOpen = false;
  float _openness = 0;
  engine::SequenceHandle _slide;
};

}  // namespace features
