#pragma once
// Lets the skeleton beside it play for a while unseen, so that it never shows its first pose.

#include "engine/objects/component.h"

namespace ui {

class SkeletonGraphicWarmup : public engine::Component {
 public:
  std::string animation;  // none: what plays, or what the skeleton begins with
  bool loop = true;
  float warmupSeconds = 1, simulationStep = 1.0f / 60;
  bool warmupOnEachEnable = true;
  FIELDS(SkeletonGraphicWarmup, animation, loop, warmupSeconds, simulationStep, warmupOnEachEnable)

  void Warmup();

  void Enabled() override { _isPending = warmupOnEachEnable || !_wasDone; }
  void Late() override;

 private:
  bool _isPending = false, _wasDone = false;
};

}  // namespace ui
