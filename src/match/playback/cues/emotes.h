#pragma once
// What the viewer's mascot thinks of duels and deaths.

#include "match/playback/stage.h"
#include "match/playback/surroundings.h"

namespace match::playback {

class Emotes {
 public:
  explicit Emotes(const Stage& stage) : _stage(stage) {}
  void BeginTurn();
  void BeginDuelPhase() { _duelEmotePending = true; }
  void AutoEmoteOnDuelStart();  // the first of its phase
  void AutoEmoteOnDeath(Name pawnId);  // once for each pawn

 private:
  void Play(AutoEmoteTrigger trigger) const;

  const Stage& _stage;
  bool _duelEmotePending = false;
  base::OrderedSet<Name> _autoEmoteDeaths;
};

}  // namespace match::playback
