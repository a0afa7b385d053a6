#pragma once
// One king's boat beside the board. Where it could not be made, it does nothing.

#include "content/cosmetics/boats.h"
#include "content/sound_entry.h"
#include "engine/assets/template.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "match/common.h"

namespace match {

// Where the king stands in a boat.
struct BoatKingAnchors : Component {
  Ref<Object> kingParentLocal, kingParentOpponent;
  std::string rocksWith;  // a slot of the boat's skeleton: this object follows it, and the king with it
  FIELDS(BoatKingAnchors, kingParentLocal, kingParentOpponent, rocksWith)

  void Late() override;
};

// On the player's own boat: it answers a click, now and then.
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

class Boat {
 public:
  static constexpr std::string_view BoatSpecialEmoteId = "__boatSpecial", BoatClickEmotePrefix = "__boatClick:";
  static constexpr float SpecialCooldown = 10;  // seconds
  static constexpr int Special = -1;            // in place of the index of a click animation

  Boat() = default;
  Boat(Name boatId, Object* anchor, int sortingOrder, bool isLocal);
  void Destroy() { engine::Destroy(_object); }  // with the king in it

  Object* KingParent() const { return _kingParent.Get(); }
  Object* SeatKing(Ref<engine::Template> king) const;
  void ShiftSortingTo(int order);

  void PlayArrive() const;
  void PlayRemoteReaction(int clickIndex) const;

 private:
  const std::vector<std::string>& ClickAnimations() const;
  void AnswerClicks() const;
  void PlayOnce(std::string_view animation) const;

  Ref<Object> _object, _kingParent;
  Ref<engine::SkeletonGraphic> _skeleton;
  const content::BoatSO* _asset = nullptr;
  int _sortingOrder = 0;
  bool _isLocal = false;
};

}  // namespace match
