#pragma once
// The loops that pawns with a countdown play: another one for each stage, loud at first, then in the background. One
// clip sounds once, however many pawns play it.

#include "content/spells/spell_so.h"
#include "match/common.h"

namespace match {

class CountdownAudioManager : public Component {
 public:
  void EnterState(Name pawnId, const content::SpellSO& spell, StatusEffectType type, int turnsRemaining);
  void Expire(Name pawnId, const content::SpellSO& spell, StatusEffectType type);
  void StopAllLoops(Name pawnId);  // it died
  void StopEverything();
  static void SilenceAll(engine::World& world);  // a result lies over the board

  void Frame() override;
  void Disabled() override { StopEverything(); }

 private:
  using LoopSound = content::CountdownLoopSound;  // records of the catalogue: they stay
  struct ActiveLoop {
    Name pawnId;
    StatusEffectType type;
    const LoopSound* config;
    engine::SequenceHandle start;  // while it waits for its delay
    bool isAcquired = false;
  };
  struct ClipFade {
    const LoopSound* loop;
    double since;
  };
  ActiveLoop* Find(Name pawnId, StatusEffectType type);
  void ReleaseLoop(Name pawnId, StatusEffectType type);
  void Acquire(ActiveLoop& loop);
  Sequence AcquireLoopDelayed(Name pawnId, StatusEffectType type, float delay);
  void ResetFade(const LoopSound& loop);

  std::vector<ActiveLoop> _loops;  // a pawn has one for each type of countdown
  std::vector<ClipFade> _fades;
};

}  // namespace match
