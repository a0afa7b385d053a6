#pragma once
// How a turn is played, as the player's template says. Times are in seconds of game time, lengths in units of the
// world.

#include "engine/assets/template.h"
#include "match/common.h"

namespace match {

class BoardRenderer;
class DuelAnimationController;

struct PlaybackSettings {
  Ref<BoardRenderer> boardRenderer;
  float resolutionDurationCap = 12;  // a turn of a match on several boards is hurried so that it takes no longer
  bool AnnouncesResolution = true;   // to the interface, the mascots and the champions' voices
  float spellAnimationDuration = 0.5f;
  float delayBetweenEvents = 0.1f;

  // Moves.
  float delayBetweenMoves = 0.5f, displacementDuration = 0.5f, dashDuration = 0.3f;
  float walkAnimReferenceTilesPerSecond = 1, walkAnimMaxSpeed = 2.5f;
  float walkStopRemaining = 0.03f;  // of a step, when the pawn stops walking
  float walkStopMinPause = 0.2f;

  // Evolutions and revivals. A champion that revives another one may do it in its own way.
  Ref<engine::Template> evolveSilverVFXPrefab, evolveGoldVFXPrefab;
  float evolveSilverDuration = 1.5f, evolveSilverSwapDelay = 0.5f;
  float evolveGoldDuration = 2, evolveGoldSwapDelay = 0.7f;
  float delayBetweenEvolveSides = 0.8f;
  Ref<engine::Template> resurrectVFXPrefab, lyeGaiaResurrectVFXPrefab;
  float resurrectVFXDuration = 5.67f, resurrectPawnFadeInDelay = 3.5f, resurrectPawnFadeInDuration = 1;
  float lyeGaiaResurrectVFXDuration = 0, lyeGaiaResurrectPawnFadeInDelay = -1, lyeGaiaResurrectPawnFadeInDuration = -1;

  // Deaths.
  Ref<engine::Template> deathVFXPrefab, kingDeathVFXPrefab, predatorMarkFinisherPrefab, orbeVFXPrefab;
  float delayBetweenDeaths = 0.5f, deathVFXDuration = 2, kingDeathVFXDuration = 4, kingDeathFadeOutDelay = 1;
  float deathSoundDelay = 0, kingDeathSoundDelay = 0;
  Color deathTintColor{1, 0.2f, 0.2f};

  // Duels.
  Ref<engine::Template> duelAnimationController, smokePreDuelPrefab;
  float duelAnimationDuration = 0.8f, duelCardDuration = 5.5f, delayBetweenDuelStarts = 1;
  float pawnOffsetAmount = 0.3f;
  float delayBetweenAdjacentDuelStarts = 3, tauntMoveDuration = 0.4f, tauntReturnDuration = 0.3f,
        delayBeforeTauntDuel = 0.1f;

  // Energy that flies to its counter.
  Ref<Object> hudCanvas, energyPanelTarget;  // none: those of the interface's energy counter
  float floatingTextFlyDuration = 0.8f;

  float voiceCastToKillEstimate = 2;  // from a cast to the death it causes
};

}  // namespace match
