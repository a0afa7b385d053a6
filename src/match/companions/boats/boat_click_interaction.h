#pragma once
// On the player's own boat: it answers a click, now and then.

#include "content/sound_entry.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "match/common.h"

namespace match {

class BoatClickInteraction : public Component {
 public:
  struct Reaction {
    content::SoundEntry clickSound;
    std::vector<std::string> clickAnimations;  // one of them, by chance
    std::string idleAnimation;
    float cooldown = 0;                  // seconds of game time
    std::function<void(int)> onPlayed;  // with the animation's index, -1 for none
  };
  void Configure(engine::SkeletonGraphic& skeleton, Reaction reaction);
  int PlayClickReaction();
  bool IsHit(Vec2 worldPoint) const;

  // What the skeleton lacks is left out.
  static void PlayOnce(engine::SkeletonGraphic* skeleton, std::string_view animation, std::string_view idle);
  static bool Has(engine::SkeletonGraphic* skeleton, std::string_view animation);

  void Frame() override;

 private:
  bool IsBusy() const;

  Ref<engine::SkeletonGraphic> _skeleton;
  Reaction _reaction;
  double _nextClickTime = 0;
};

}  // namespace match
