/*
 * Plays the finisher on each marked pawn, one after another. For deaths, each victim is shown dead
 * as its finisher strikes and is collected, and the death animations of all collected pawns follow
 * together at the end. For blocked marks the same finisher plays with a voice line and nobody is
 * collected. Pawns without an object are skipped without a wait, and cancelling the stage ends
 * either sequence.
 */
#include "match/playback/pawns/predator_marks.h"

#include "match/playback/cues/voices.h"
#include "match/playback/effects/hits.h"
#include "match/playback/pawns/deaths.h"

namespace match::playback {
namespace {

using engine::Seconds;

// A victim takes 1.5 + 0.3 = 1.8 s, less than the 3 s its finisher lives, so the next finisher
// starts while the last one is still fading from view.
constexpr float finisherLifetime = 3, untilItStrikes = 1.5f, betweenStrikes = 0.3f;

}  // namespace

Sequence PredatorMarks::PlayPredatorMarkDeaths(std::vector<core::DeathEvent> deaths) {
  SpellKills kills;
  for (const core::DeathEvent& death : deaths) {
    if (_stage.isCancelled) co_return;
    if (!_stage.PawnObject(death.PawnId)) continue;
    co_await SpawnPredatorMarkFinisher(death.DeathPosition);
    if (_stage.isCancelled) co_return;
    _hits.ShowDead(death.PawnId);
    kills.Add(death.PawnId, death.DeathPosition, {});
    co_await Seconds(betweenStrikes);
  }
  // The kills are passed by address, which holds because this sequence waits here and keeps them
  // alive meanwhile.
  if (!kills.pawnIds.empty()) co_await _deaths.PlaySpellKillDeathAnimations(&kills);
}

Sequence PredatorMarks::PlayPredatorMarkBlocked(std::vector<core::PredatorMarkBlockedEvent> blocked) {
  for (const core::PredatorMarkBlockedEvent& saved : blocked) {
    if (_stage.isCancelled) co_return;
    if (!_stage.PawnObject(saved.PawnId)) continue;
    _voices.PlayInvulnSurviveVoice(saved.PawnId, static_cast<EvolutionLevel>(saved.Level));
    co_await SpawnPredatorMarkFinisher(saved.Position);
  }
}

// Returns at the moment of the strike, not when the visual ends: callers react then, and the
// visual has another 1.5 s to live.
Sequence PredatorMarks::SpawnPredatorMarkFinisher(Position tile) {
  _stage.SpawnOneShotAt(_stage.settings.predatorMarkFinisherPrefab, tile, finisherLifetime, overPawns);
  co_await Seconds(untilItStrikes);
}

}  // namespace match::playback
