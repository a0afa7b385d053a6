#pragma once
// Plays a resolved turn on a board, so that one can follow what happened and why. Any number of players can stand in
// one world, each with a board of its own.
//
//   co_await player->PlayEvents(result.Events);
//   board->RenderBoard(result.NewState);
//
// One turn at a time: who plays another one stops the first. The board is drawn anew after the playback, whatever its
// end.

#include <functional>
#include <memory>

#include "core/model/turn_events.h"
#include "match/playback/playback_settings.h"

namespace match {

namespace playback {
struct Players;
}

class AnimationPlayer : public Component, public PlaybackSettings {
 public:
  static std::span<const base::Field> DescribedFields();
  AnimationPlayer();
  ~AnimationPlayer() override;

  // Leaves out what was shown in the first `skipUntilWall` seconds, as a clock on the wall counts them.
  Sequence PlayEvents(core::TurnEvents events, float skipUntilWall = 0);
  float EstimateEventsDuration(const core::TurnEvents& events) const;  // seconds

  void RequestCancel();  // it ends soon, and leaves things as they are
  // At once, with everything that it put on the board. The sounds of what was played to its end may ring out.
  void StopAllAnimations(bool withSounds = true);
  int StopGeneration = 0;  // grows with each stop: tells whoever waits that it was one

  // A replay comes without comments of mascots and champions.
  void SetReplayMode(bool enabled);
  // The states before and after the turn, in place of the match's; they must outlive the playback. The first one
  // follows what is shown.
  void OverrideStates(GameState* before, const GameState* after);

  // Asked at each phase; the playback goes on when the sequence ends. Lessons explain things there.
  static inline std::function<Sequence(Name phase)> PhaseGate;
  static Sequence LessonGate(std::string phase);

 private:
  playback::Players& players();  // made on first use
  Sequence PlayScript(core::TurnEvents events, float skipUntilWall);
  std::unique_ptr<playback::Players> _players;
};

}  // namespace match
