#pragma once
// A board on which recorded turns are played, without a screen.

#include "match/board/table.h"
#include "match/playback/animation_player.h"
#include "match/playback/recorded_turn.h"

struct Theatre : Table {
  Theatre();
  void Show(const match::RecordedTurn& turn);  // as it stood before
  engine::SequenceHandle Play(float skipUntilWall = 0);
  void Play(core::TurnEvents events);          // of a turn that changes nothing, on the board as it stands
  float RunToEnd();                            // gives the seconds that it took
  // What a player would see that isn't as in the state; empty for nothing.
  std::string DifferencesFrom(const core::GameState& wanted) const;
  std::size_t ObjectCount() const;
  std::string Loops();  // the sounds that go on until somebody ends them

  core::GameState* StateBeforeTurn() const override { return const_cast<core::GameState*>(&state); }
  const core::GameState* StateAfterTurn() const override { return &turn.Result->NewState; }

  match::RecordedTurn turn;
  match::AnimationPlayer* player;
  engine::SequenceHandle playing;

 private:
  std::string OrbDifferencesFrom(const core::GameState& wanted) const;
};

template <class Event>
std::shared_ptr<core::TurnEvent> At(int order, Event event) {
  event.Order = order;
  return std::make_shared<Event>(std::move(event));
}
