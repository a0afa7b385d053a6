#pragma once
// What a cast does to the board, and when: impacts, hits, and whatever follows from them. Times are in seconds and
// count from the start of the schedule, which is when the caster has made its gesture or ended its dash.

#include "match/playback/spells/spell_casts.h"

namespace match::playback {

class HitSchedule {
 public:
  HitSchedule(Stage& stage, const SpellCasts::Needs& needs, const CastScene& scene);
  void Start();  // everything but what comes last

  float CastWait() const { return _castWait; }  // until the cast has been seen
  bool DamageComesLast() const { return !_outcome.damage.empty() && _damageDelay < 0; }
  bool DisplacementsComeLast() const { return !_outcome.displacements.empty() && _displacementDelay < 0; }
  float DisplacementDuration() const { return _displacementDuration; }

 private:
  using Visual = content::SpellVisual;
  struct Target {
    Name pawnId;
    Position tile;
  };
  // When each pawn is hit for the first time.
  struct FirstHits : base::OrderedMap<float, Name> {
    void Note(Name pawnId, float time);
    float Earliest() const;
  };

  std::optional<float> ShowImpacts();  // the time of the first one
  void ShowHits();
  std::vector<Target> TargetsOn(Name excludedPlayer) const;
  void ShowProjectileHits();
  void ShowDelayedHits();
  void FollowFirstHit(FacingDirection direction, float time);
  float StartDisplacements();  // when they have ended; 0 for those that come last
  float StartDisplacementsAfterHits();
  void StartEffects(float fallback);  // the time of those that have none of their own
  float EffectsTime(float fallback) const;
  void StartDamage();
  void KillProjectiles(FacingDirection direction, float delay);
  void KillProjectilesOf(const core::DisplacementEvent& displacement, float delay);

  Stage& _stage;
  const SpellCasts::Needs& _needs;
  const CastScene& _scene;
  const CastOutcome& _outcome;
  const content::SpellSO* _spell;
  float _damageDelay = -1, _effectDelay = -2, _displacementDelay = -1, _displacementDuration;

  std::vector<const Visual*> _hitVisuals;
  std::vector<Target> _enemies, _everybody;
  FirstHits _firstHits;
  float _visualsEnd, _castWait = 0;
};

}  // namespace match::playback
