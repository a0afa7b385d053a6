/*
 * Runs the playback of a turn as a sequence owned by the component and clears away what it leaves
 * behind. PlayEvents starts PlayScript and waits on its handle; PlayScript lets a TurnScript work
 * on the shared Players, whose stage holds the cancel and replay flags. A cancel merely raises its
 * flag, while StopAllAnimations also ends the sequences, effects and sounds. The ending work sits
 * in destructors, so that it happens however a sequence comes to its end.
 */
#include "match/playback/animation_player.h"

#include <limits>

#include "match/board/board_renderer.h"
#include "match/board/contents/delayed_spell_visuals.h"
#include "match/playback/players.h"
#include "match/playback/turn_script.h"
#include "ui/sound/sound_manager.h"

namespace match {

// Fields with MayMiss can stay unassigned, which is why StopAllAnimations tests boardRenderer
// before it uses it.
FIELDS_OF(AnimationPlayer, (boardRenderer, engine::MayMiss), resolutionDurationCap, AnnouncesResolution,
          spellAnimationDuration, delayBetweenEvents, delayBetweenMoves, displacementDuration, dashDuration,
          walkAnimReferenceTilesPerSecond, walkAnimMaxSpeed, walkStopRemaining, walkStopMinPause, evolveSilverVFXPrefab,
          evolveGoldVFXPrefab, evolveSilverDuration, evolveSilverSwapDelay, evolveGoldDuration, evolveGoldSwapDelay,
          delayBetweenEvolveSides, resurrectVFXPrefab, lyeGaiaResurrectVFXPrefab, resurrectVFXDuration,
          resurrectPawnFadeInDelay, resurrectPawnFadeInDuration, lyeGaiaResurrectVFXDuration,
          lyeGaiaResurrectPawnFadeInDelay, lyeGaiaResurrectPawnFadeInDuration, deathVFXPrefab, kingDeathVFXPrefab,
          predatorMarkFinisherPrefab, orbeVFXPrefab, delayBetweenDeaths, deathVFXDuration, kingDeathVFXDuration,
          kingDeathFadeOutDelay, deathSoundDelay, kingDeathSoundDelay, deathTintColor, duelAnimationController,
          smokePreDuelPrefab, duelAnimationDuration, duelCardDuration, delayBetweenDuelStarts, pawnOffsetAmount,
          delayBetweenAdjacentDuelStarts, tauntMoveDuration, tauntReturnDuration, delayBeforeTauntDuel,
          (hudCanvas, engine::MayMiss), (energyPanelTarget, engine::MayMiss), floatingTextFlyDuration,
          voiceCastToKillEstimate)

AnimationPlayer::AnimationPlayer() = default;
AnimationPlayer::~AnimationPlayer() = default;

playback::Players& AnimationPlayer::players() {
  if (!_players) _players = std::make_unique<playback::Players>(*this, *this);
  return *_players;
}

// The script belongs to this component, whoever waits for it: it ends when either of them does.
Sequence AnimationPlayer::PlayEvents(core::TurnEvents events, float skipUntilWall) {
  // The script runs as a sequence of its own, so dropping the one that waits here would not end
  // it; the destructor does.
  struct Ended {
    engine::SequenceHandle script;
    ~Ended() { script.Stop(); }
  } ended{Start(PlayScript(std::move(events), skipUntilWall))};
  co_await ended.script;
}

// Bombs that wait tick on after it, but only a whole turn of the match knows all of them.
Sequence AnimationPlayer::PlayScript(core::TurnEvents events, float skipUntilWall) {
  // Declared before the script and thus destroyed after it. It reads the flags at that moment, so
  // a cancel halfway through counts too.
  struct Ended {
    playback::Players& all;
    bool isWhole;
    ~Ended() {
      all.smokes.CleanupPreDuelSmokes();
      all.energy.DestroySpawnedOrbs();  // the next board has what is left of them
      // Loops go on into the next turn only after a full, uncancelled playback that is no replay.
      // With skipUntilWall at 12.5, isWhole is false and they stop here.
      if (all.stage.isCancelled || all.stage.isReplay || !isWhole) all.countdowns.StopEverything();
      if (all.stage.settings.AnnouncesResolution) ResolutionPhaseFeed::RaiseEnded();
    }
  } ended{players(), skipUntilWall <= 0};
  // `events` is held by value in this coroutine's frame and so lives as long as the script that
  // works on it.
  playback::TurnScript script(players(), events, skipUntilWall);
  co_await script.Play();
}

// Works on this object directly, so that asking for an estimate doesn't create the players.
float AnimationPlayer::EstimateEventsDuration(const core::TurnEvents& events) const {
  return playback::EstimateEventsDuration(events, *this);
}

void AnimationPlayer::RequestCancel() { players().stage.isCancelled = true; }

void AnimationPlayer::StopAllAnimations(bool withSounds) {
  playback::Players& all = players();
  // Raised first, so that whatever still unwinds during the stop already finds the playback
  // cancelled.
  all.stage.isCancelled = true;
  ++StopGeneration;
  StopSequences();
  all.energy.DestroySpawnedOrbs();
  all.smokes.CleanupPreDuelSmokes();
  all.stage.CleanupReplayVFX();
  all.stage.DestroyTimedObjects();
  engine::SetTimeScale(1);
  if (boardRenderer) boardRenderer->delayedSpells().ClearAllDelayedSpellVisuals();
  all.countdowns.StopEverything();
  constexpr float hasJustBegun = 0.5f;  // and belongs to what comes next
  ui::SoundManager::Instance().StopAll(withSounds ? hasJustBegun : std::numeric_limits<float>::infinity());
  all.voices.ClearQueue();
  all.stage.isReplay = false;
}

void AnimationPlayer::SetReplayMode(bool enabled) { players().stage.SetReplayMode(enabled); }

void AnimationPlayer::OverrideStates(GameState* before, const GameState* after) {
  players().stage.stateBeforeOverride = before;
  players().stage.stateAfterOverride = after;
}

// Without a gate it ends at once. The phase is taken by value to stay alive while the gate is
// waited for.
Sequence AnimationPlayer::LessonGate(std::string phase) {
  if (PhaseGate) co_await PhaseGate(phase);
}

}  // namespace match
