#pragma once
// Status effects that come and go while a turn is played.

#include "content/spells/spell_visual.h"
#include "match/playback/stage.h"

namespace match::playback {

class Countdowns;
class Hits;
class VisualSpawner;

class StatusEffectChanges {
 public:
  StatusEffectChanges(Stage& stage, Hits& hits, Countdowns& countdowns, VisualSpawner& visuals)
      : _stage(stage), _hits(hits), _countdowns(countdowns), _visuals(visuals) {}
  using Applied = std::vector<core::StatusEffectAppliedEvent>;
  using Expired = std::vector<core::StatusEffectExpiredEvent>;

  Sequence ApplyStatusEffectsAfterDelay(Applied effects, float delay);
  void ApplyStatusEffectsImmediate(const Applied& effects);
  // Only the badges, for auras that show the rest themselves.
  Sequence ApplyStatusEffectIconsAfterDelay(Applied effects, float delay);
  void ApplyStatusEffectIcons(const Applied& effects);

  Sequence PlayCCExpiredEvents(Expired expired);  // all at once
  Sequence RunDelayedEffectExpire(core::StatusEffectExpiredEvent expired, float delay);

  static bool IsNegativeEffect(StatusEffectType type);

 private:
  void RefreshCrystals(Name pawnId);
  float ShowOn(Name pawnId, Name spellId, content::SpellPhase phase);  // gives how long that takes

  Stage& _stage;
  Hits& _hits;
  Countdowns& _countdowns;
  VisualSpawner& _visuals;
};

}  // namespace match::playback
