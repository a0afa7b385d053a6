#pragma once
// An energy orb with its amount. One that fell from a dead pawn looks different.

#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "match/common.h"

namespace match {

class OrbController : public Component {
 public:
  Ref<engine::SkeletonGraphic> orbAnimation;
  Ref<engine::SkeletonGraphic> otherVFXOrbe;  // hidden until it is collected
  Ref<engine::Text> valueOrbeNormal, valueOrbeDead;
  float textFadeInDuration = 0.4f, textFadeOutDuration = 0.3f;
  FIELDS(OrbController, orbAnimation, otherVFXOrbe, valueOrbeNormal, valueOrbeDead, textFadeInDuration,
         textFadeOutDuration)

  void Initialize(bool isDead, int amount, bool playSpawnAnimation);  // once
  void ConvertToDeadOrb();
  void UpdateValueDisplay(int amount);                   // only what is shown
  void AnimateValueIncrease(int newTotal, float seconds);
  float PlayCollectAnimation();                          // gives its length; 0 the second time

  bool IsDeadOrb() const { return _isDead; }
  int BaseAmount() const { return _amount; }
  bool IsCollecting() const { return _isCollecting; }
  Color TextColor() const;
  Ref<engine::Font> TextFont() const;

  void Late() override;

 private:
  engine::Text* Value() const;
  void FadeIn();
  void KeepUpright();
  void AdjustSortingOrders();

  bool _isDead = false, _isCollecting = false;
  int _amount = 0;
  std::optional<float> _fadeInSeconds;  // below 0 until the number's turn comes
};

}  // namespace match
