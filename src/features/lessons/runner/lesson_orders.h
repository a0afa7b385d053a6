#pragma once
// The orders that a script gives unseen, and the turn in which all orders are played.

#include "core/model/action.h"
#include "features/lessons/runner/lesson_hand.h"

namespace features {

class LessonOrders : public LessonHand {
 public:
  using Gate = std::function<Sequence(base::Name phase)>;  // the turn waits before each phase for what it gives

  void RedMove(base::Name pawnId, int x, int y);
  void RedCast(base::Name pawnId, base::Name spellId, int x, int y);
  void RedEvolve(base::Name pawnId);
  // One of these takes the place of all that was planned by clicks.
  void BlueQuiet(core::GameAction action) { _blue.push_back(action); }
  void BlueMoveQuiet(base::Name pawnId, int x, int y);
  void BlueCastQuiet(base::Name pawnId, base::Name spellId, int x, int y);
  void ForgetOrders();

  Sequence Resolve(Gate gate = nullptr);
  void ReleaseTurn();  // nothing scripts or holds it any more

 private:
  void HandOverOrders();
  Sequence Hold(Gate gate, base::Name phase);
  Sequence SubmitAndWatch();

  std::vector<core::GameAction> _red, _blue;
  engine::SequenceHandle _stop;
  bool _isTurnDone = false;
};

}  // namespace features
