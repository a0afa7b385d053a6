#pragma once
// What a cast does to the board, and when: impacts, hits, and whatever follows from them. Times are in seconds and
// count from the start of the schedule, which is when the caster has made its gesture or ended its dash.

#include <limits>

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

  void ShowImpacts();
  void ShowImpact(const Visual* visual, Position tile);
  void ShowHits();
  std::vector<Target> TargetsOn(Name excludedPlayer) const;
  void ShowProjectileHits();
  void ShowDelayedHits();
  void FollowFirstHit(FacingDirection direction, float time);
  void StartDisplacements();
  void StartDisplacementsAfterHits();
  void StartEffects();
  float EffectsTime(float fallback) const;
  void StartDamage();
  void KillProjectiles(FacingDirection direction, float delay);
  void KillProjectilesOf(const core::DisplacementEvent& displacement, float delay);

  Stage& _stage;
  const SpellCasts::Needs& _;
  const CastScene& _scene;
  const CastOutcome& _outcome;
  const content::SpellSO* _spell;
  float _damageDelay = -1, _effectDelay = -2, _displacementDelay = -1, _displacementDuration;

  std::vector<const Visual*> _hitVisuals;
  std::vector<Target> _enemies, _everybody;
  FirstHits _firstHits;
  static constexpr float never = std::numeric_limits<float>::max();
  float _firstImpact = never, _visualsEnd, _displacementsEnd = 0, _castWait = 0;
};

}  // namespace match::playback
