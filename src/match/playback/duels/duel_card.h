#pragma once
// One of the two cards of a cut-in: a champion's picture with its duel score, which falls to dust when it loses.

#include "engine/assets/template.h"
#include "engine/graphics/material.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "match/common.h"

namespace match {

// What a card is made of, in the cut-in's skeleton.
struct DuelCardParts {
  std::string slots;         // how the names of all its slots begin
  std::string picture;       // the slot of the champion's picture
  std::string background;    // shown there without one
  std::string scoreSlot;     // where the score stands; what the skeleton shows there stays hidden
  Ref<engine::Text> score;
  FIELDS(DuelCardParts, slots, picture, background, scoreSlot, score)
};

struct DuelCardLook {
  Ref<engine::SkeletonGraphic> skeleton;
  Ref<engine::Material> dissolving;
  Ref<engine::Template> dust;
  float dissolveDuration = 1.2f, disintegrationDuration = 1.2f;
};

struct Duellist {
  std::string champion;
  Ref<engine::Sprite> picture;
  int score = 0;
};

std::string FormatDuelScore(int score);  // from 99 on a score beats all others

class DuelCard {
 public:
  DuelCard(Component& owner, const DuelCardParts& parts, const DuelCardLook& look)
      : _owner(owner), _parts(parts), _look(look) {}

  void Show(const Duellist& duellist);
  void HideScore();
  void FollowPose();            // after each one
  void SetSortingOrder(int order);
  Sequence Disintegrate();
  Sequence FadeScore();

 private:
  void ShowSlots();
  template <class Use>
  void EachSlot(Use use);
  Sequence FadeSlots(bool onlyPicture, float seconds);
  Object* MakeOverlay();
  void Follow(engine::Part part, const std::string& slot) const;

  Component& _owner;
  const DuelCardParts& _parts;
  const DuelCardLook& _look;
  Ref<engine::Sprite> _picture;
  Ref<Object> _dissolving;
};

}  // namespace match
