#pragma once
// One king's boat beside the board. Where it could not be made, it does nothing.

#include "content/cosmetics/boats.h"
#include "engine/assets/template.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "match/common.h"

namespace match {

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
