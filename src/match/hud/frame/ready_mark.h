#pragma once
// The shield beside a player who has ended the turn.

#include "engine/ui/group.h"
#include "match/common.h"

namespace match {

class ReadyMark : public Component {
 public:
  Ref<engine::Group> group;
  std::string firstAnimation, loopAnimation;
  FIELDS(ReadyMark, group, firstAnimation, loopAnimation)

  void Show();  // anew, also where it is there already
  void Hide();

 private:
  Sequence FadeIn();
  engine::SequenceHandle _fading;
};

}  // namespace match
