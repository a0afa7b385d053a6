#pragma once
// Spells that wait: their bombs count down, and are heard from turn to turn.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match {
class BombCountdownVisual;
class CountdownAudioManager;
}// namespace match

namespace match::playback {

class Countdowns {
 public:
  explicit Countdowns(Stage& stage) : _stage(stage) {}

  void DispatchCountdownTicks(const TurnEvents& ordered);                    // at the start of a turn
  Sequence PlayDelayedSpellTicks(std::vector<core::DelayedSpellTickEvent> ticks);
  Sequence AdvanceCompressedCountdownsToPreparation(TurnEvents ordered);     // at its end

  void EnterCountdownAudioState(Name pawnId, Name spellId, StatusEffectType type, int turnsRemaining);
  void ExpireCountdownAudio(Name pawnId, const content::SpellSO* spell, StatusEffectType type);
  void StopAllLoops(Name pawnId);
  void StopEverything();
  void CleanupDelayedSpellVisualsForPawn(Name pawnId);  // it died

 private:
  BombCountdownVisual* VisualOf(Name casterId, Name spellId) const;
  CountdownAudioManager& Audio();

  Stage& _stage;
  Ref<CountdownAudioManager> _audio;
};

}  // namespace match::playback
