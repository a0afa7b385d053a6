#pragma once
// A member of the meadow's choir: its call and its hop.

#include "engine/skeleton/skeleton_graphic.h"
#include "match/common.h"

namespace match {

struct FarmAnimal {
  Ref<engine::SkeletonGraphic> Skeleton;
  std::string Type, Color;
  Vec3 BasePos, BaseScale;  // at rest
  engine::SequenceHandle Hop;

  bool HasVoiceOf(const FarmAnimal& other) const { return Type == other.Type && Color == other.Color; }
  bool IsVisible() const { return Skeleton && Skeleton->IsOn() && Skeleton->isVisible; }

  void Call() const;
  void StartHop(Component& choir, float shareOfHeight, float airborneSeconds);
  void Rest();
};

}  // namespace match
