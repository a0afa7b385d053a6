#pragma once
// The logo's skeleton starts a little late, and with the white one of its two backs.

#include "engine/skeleton/skeleton_graphic.h"

namespace ui {

class LogoSlotColorFixer : public engine::Component {
 public:
  float enableDelay = 2;  // seconds
  FIELDS(LogoSlotColorFixer, enableDelay)

  void Created() override;
  void Started() override { Start(Fix()); }

 private:
  engine::Sequence Fix();
  void SwapAttachments(engine::Skeleton& skeleton);
};

}  // namespace ui
