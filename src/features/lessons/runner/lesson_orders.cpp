/*
 * Collects the actions that a script gives to both sides, and plays one turn with them. Resolve
 * hands them to the match, sets the gate that can hold each phase, submits the turn and watches it
 * to its end. ReleaseTurn then takes down the gate and the script, which live outside this class
 * and would otherwise reach into later turns.
 */
#include "features/lessons/runner/lesson_orders.h"

#include <algorithm>

#include "base/log.h"
#include "base/text.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/playback/animation_player.h"

namespace features {

using base::Name, core::ActionType, match::AnimationPlayer;

// The coroutine owns its copy of the gate, so the callable lives as long as the sequence it gives.
static Sequence Ask(LessonOrders::Gate gate, Name phase) { co_await gate(phase); }

void LessonOrders::RedMove(Name pawnId, int x, int y) { _red.push_back({ActionType::Move, pawnId, {x, y}}); }
void LessonOrders::BlueMoveQuiet(Name pawnId, int x, int y) { BlueQuiet({ActionType::Move, pawnId, {x, y}}); }

void LessonOrders::RedCast(Name pawnId, Name spellId, int x, int y) {
  _red.push_back({ActionType::CastSpell, pawnId, {x, y}, spellId});
}

void LessonOrders::BlueCastQuiet(Name pawnId, Name spellId, int x, int y) {
  BlueQuiet({ActionType::CastSpell, pawnId, {x, y}, spellId});
}

void LessonOrders::RedEvolve(Name pawnId) {
  _red.push_back({.Type = ActionType::Evolve, .PawnId = pawnId, .TargetPawnId = pawnId});
}

void LessonOrders::ForgetOrders() {
  _red.clear();
  _blue.clear();
}

Sequence LessonOrders::Resolve(Gate gate) {
  // Leaves early without forgetting the orders, so they wait for the next Resolve.
  if (!Gm || !Gm->CurrentState()) co_return;
  HideCursor();
  Deselect();
  HandOverOrders();
  if (gate) AnimationPlayer::PhaseGate = [this, gate](Name phase) { return Hold(gate, phase); };
  co_await SubmitAndWatch();
  ReleaseTurn();
  ForgetOrders();
  co_await engine::Seconds(0.25);
}

void LessonOrders::HandOverOrders() {
  auto& scripted = Gm->ScriptedSoloActions;
  scripted.clear();
  scripted[Red] = {Red, _red};
  // Left out when empty, because an entry for Blue would displace what was planned by clicks. Red
  // gets one even without orders.
  if (!_blue.empty()) scripted[Blue] = {Blue, _blue};
}

// The stop belongs to the runner, not to the playback: it ends with its chapter.
Sequence LessonOrders::Hold(Gate gate, Name phase) {
  // _stop lets ReleaseTurn end the hold from outside; the local handle is the one awaited.
  engine::SequenceHandle stop = _stop = Start(Ask(std::move(gate), phase));
  co_await stop;
}

Sequence LessonOrders::SubmitAndWatch() {
  constexpr double patience = 120;  // real seconds, without those in which the learner reads or the device sleeps
  constexpr double longestFrame = 1;
  Ref<match::GameManager> game = Gm;
  int turn = game->CurrentState()->TurnNumber;
  _isTurnDone = false;
  // Connected before the turn is submitted, so that its end cannot be missed.
  WhileAlive(
      game->OnTurnResolved, [this] { _isTurnDone = true; }, "turn");
  game->planning().SubmitTurn();

  bool hasBegun = false;
  for (double waited = 0; !_isTurnDone && waited < patience;) {
    co_await engine::NextFrame();
    if (!game || !game->CurrentState()) co_return;
    if (!IsWaiting()) waited += std::min(engine::Time().realDelta, longestFrame);
    // Remembered because IsResolving is false both before the turn starts and after it ends.
    hasBegun |= game->IsResolving;
    // After the last turn of a match no other is announced.
    _isTurnDone |= hasBegun && !game->IsResolving && game->CurrentState()->Phase == core::GamePhase::Finished;
  }
  if (!_isTurnDone) base::LogWarning(base::Format("[ArenaLesson] Tour {0} jamais résolu (ordres refusés ?).", turn));
}

void LessonOrders::ReleaseTurn() {
  // Goes first, so that no phase can begin a new hold after the current one is stopped.
  AnimationPlayer::PhaseGate = nullptr;
  _stop.Stop();
  Disconnect("turn");
  if (Gm) Gm->ScriptedSoloActions.clear();
}

}  // namespace features
