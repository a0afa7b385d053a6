#pragma once
// What is seen and heard while a spell resolves.

#include <string>

#include "base/vector.h"
#include "content/sound_entry.h"
#include "core/model/effects.h"

namespace content {

enum class SpellPhase {
  Cast,                // from the caster on; flies if the spell is a projectile
  Impact,              // on the target
  ImpactAround,        // on each tile of the area
  DelayCast,           // at the caster, when a spell lands that has waited
  DelayImpact,         // on the target then
  HitOnPawn,           // on each enemy that is struck
  EffectApply,         // on whom an effect takes hold
  EffectExpire,        // on whom it ends
  DelayImpactAround,   // on the area of a spell that has waited, from its middle outwards
  SwapCast,            // on both who change places, before they vanish; without it `Cast`
  SwapImpact,          // on both, where they appear; without it `Impact`
  EndOfTurnExplosion,  // on a caster that its spell kills at the end of the turn
  HitOnAnyPawn,        // as HitOnPawn, on allies too
  GrabFollow,          // on whom a spell moves, and along with him
  CasterAnimation,     // no visual: the animation that the caster itself plays
  ProjectileMiss       // where a projectile ends that struck nobody
};
ENUM(SpellPhase, Cast, Impact, ImpactAround, DelayCast, DelayImpact, HitOnPawn, EffectApply, EffectExpire,
     DelayImpactAround, SwapCast, SwapImpact, EndOfTurnExplosion, HitOnAnyPawn, GrabFollow, CasterAnimation,
     ProjectileMiss)

enum class SpellVisualPlane { Foreground, Background, BehindPawn, AboveEtat };
ENUM(SpellVisualPlane, Foreground, Background, BehindPawn, AboveEtat)

// One step. Times are in seconds.
struct SpellVisual {
  SpellPhase phase = SpellPhase::Cast;
  float delay = 0;  // after the phase began
  float duration = 0.5f;
  bool stationary = false;  // stays where it began instead of travelling with a projectile
  SpellVisualPlane plane = SpellVisualPlane::Foreground;
  bool overridePlanePerDirection = false;
  SpellVisualPlane planeNorth = SpellVisualPlane::Foreground;
  SpellVisualPlane planeSouth = SpellVisualPlane::Foreground;
  SpellVisualPlane planeEast = SpellVisualPlane::Foreground;
  SpellVisualPlane planeWest = SpellVisualPlane::Foreground;
  float distanceDelayStep = 0;  // more delay for every tile of distance from the centre
  bool perChildPositionSorting = false;
  ClipId sound;
  float soundDelay = 0;
  float soundVolume = 1;
  bool soundIsVoice = false;
  TemplateId prefab;
  TemplateId prefabNorth, prefabSouth, prefabEast, prefabWest;
  base::Color tint;
  std::string animationNorth, animationSouth, animationEast, animationWest;
  bool useCasterCurrentFacing = false;

  static std::span<const base::Field> DescribedFields();

  // Nothing for a value outside the four directions, but the plane and the template that serve all.
  bool HasDirectional() const { return prefabNorth || prefabSouth || prefabEast || prefabWest; }
  TemplateId Get(core::FacingDirection direction) const;
  SpellVisualPlane GetPlane(core::FacingDirection direction) const;
  std::string_view GetAnimationName(core::FacingDirection direction) const;
};

// The sounds of a spell that counts down, by the turns that are left.
struct CountdownSound {
  SoundEntry sound;
  float delay = 0;
  FIELDS(CountdownSound, sound, delay)
};
struct CountdownLoopSound {
  SoundEntry sound;
  float delay = 0;
  float backgroundVolume = 1;
  float backgroundFadeDelay = 3;
  float backgroundFadeDuration = 0.5f;
  FIELDS(CountdownLoopSound, sound, delay, backgroundVolume, backgroundFadeDelay, backgroundFadeDuration)
};
struct CountdownStateEntry {
  int turnsRemaining = 0;
  CountdownLoopSound loop;
  CountdownSound transition;
  FIELDS(CountdownStateEntry, turnsRemaining, loop, transition)
};

struct HitSoundEntry {
  ClipId clip;
  float volume = 0;
  FIELDS(HitSoundEntry, clip, volume)
};

}  // namespace content
