#pragma once
// A boat or a mascot that stands idle in a menu plays one of its tricks now and then. Delays are real seconds.

#include "engine/skeleton/skeleton_graphic.h"

namespace ui {

class BoatAmbientSpecial : public engine::Component {
 public:
  using Skeleton = engine::Ref<engine::SkeletonGraphic>;
  static constexpr float MinDelay = 10, MaxDelay = 20;

  static void Attach(Skeleton boat, std::string_view idle, float minDelay, float maxDelay);
  // A mascot without tricks shows its emote instead, where that is given a delay.
  static void AttachRidoz(Skeleton ridoz, std::string_view idle, float minDelay, float maxDelay,
                          float minEmoteDelay = 0, float maxEmoteDelay = 0);

  void Frame() override;

 private:
  static void Setup(Skeleton skeleton, std::string_view idle, std::vector<std::string> specials, float minDelay,
                    float maxDelay);
  void Schedule();

  Skeleton _anim;
  std::string _idle;
  std::vector<std::string> _specials;  // none: dormant
  double _nextAt = 0;
  float _min = MinDelay, _max = MaxDelay;
};

}  // namespace ui
