/*
 * Plays the deaths of pawns: cues, effects, sound, fading and the removal of the object. Each way
 * of dying first clears what the pawn had laid on the board, then branches on whether it is a
 * king, whose death has its own visual, sound and timing. Deaths by spells overlap, since each one
 * is started without waiting for it, while recorded deaths run one after the other. Predator marks
 * strike bearer by bearer, gather the fallen and hand them to the same path as spell kills. The
 * long sequences look at isCancelled between pawns and stop there.
 */
#include "match/playback/pawns/deaths.h"

#include "base/log.h"
#include "content/catalogues.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/aura_zones.h"
#include "match/board/pawns/champion.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/playback/cues/countdowns.h"
#include "match/playback/cues/emotes.h"
#include "match/playback/cues/voices.h"
#include "match/playback/effects/energy.h"
#include "match/playback/effects/hits.h"
#include "match/playback/motion.h"
#include "match/playback/spells/visual_spawner.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {
namespace {

using core::DeathEvent, engine::Seconds;

constexpr float fadeSeconds = 0.5f, slowFadeSeconds = 0.6f;
constexpr float finisherLifetime = 3, untilItStrikes = 1.5f, betweenStrikes = 0.3f;

// With everything that belongs to it.
Sequence FadeOutAndDestroy(Ref<Object> object, float seconds) {
  co_await Animate(object, seconds, [](Object& fading, float k) { SetPawnAlpha(&fading, 1 - k); });
  engine::Destroy(object);
}

// Meant to be started beside other sequences, which go on while the pawn waits and fades. It holds
// a Ref because the object has to be followed across several frames.
Sequence DelayedFadeOutAndDestroy(Ref<Object> object, float delay, float seconds) {
  co_await Seconds(delay);
  co_await FadeOutAndDestroy(object, seconds);
}

}  // namespace

// False without a board, so a true answer also tells the callers that the board is there.
bool Deaths::IsKing(Name pawnId) const { return _stage.board() && _stage.board()->pawns().IsPawnKing(pawnId); }

// --- what the turn's record of deaths tells ---------------------------------------------------------------------

Sequence Deaths::PlayDeathEvent(DeathEvent death) {
  // Comes before the early return below, so that a pawn whose death is shown elsewhere still loses
  // its countdowns, marks and aura.
  ClearWhatItLaid(death.PawnId);
  bool isKing = IsKing(death.PawnId);
  // A king is never skipped here, even if the turn lists an own death for it.
  if (_stage.turn.HasOwnDeath(death.PawnId) && !isKing) co_return;
  base::LogInfo(death.PawnId.String() + " died at " + death.DeathPosition.ToString());
  _needs.emotes.AutoEmoteOnDeath(death.PawnId);
  _needs.voices.VoiceOnKillDeath(death.PawnId);
  Object* pawn = _stage.PawnObject(death.PawnId);
  // PlayKingDeathAnimation starts the fading and removal itself, so this branch must return before
  // the common fade below. A king without an object or a prefab takes the common path.
  if (isKing && pawn && _stage.settings.kingDeathVFXPrefab) {
    co_await PlayKingDeathAnimation(death.PawnId, death.DeathPosition);
    co_return;
  }
  if (!isKing) PlayDeathSound(false);
  // With no object to fade, a short pause keeps the death's place in the rhythm of the turn.
  if (pawn) co_await FadeOutAndDestroy(pawn, fadeSeconds);
  else co_await Seconds(0.3);
}

Sequence Deaths::PlayDeathEvents(std::vector<DeathEvent> deaths) {
  for (const DeathEvent& death : deaths) {
    // Checked before each death; one that has begun plays to its end. The delay follows the last
    // death too.
    if (_stage.isCancelled) co_return;
    co_await PlayDeathEvent(death);
    co_await Seconds(_stage.settings.delayBetweenEvents);
  }
}

Sequence Deaths::PlayEndOfTurnExplosionDeath(DeathEvent death) {
  // The event may carry no spell. If none is found, the explosion is left out and the pawn simply
  // dies.
  Name spellId = death.EndOfTurnSpellId.value_or(Name());
  base::LogInfo("[EndOfTurnExplosion] " + death.PawnId.String() + " spell=" + spellId.String());
  if (const content::SpellSO* spell = SpellOf(spellId)) {
    // The event doesn't tell which of the two countdowns ran out, so the sound of both is ended.
    _needs.countdowns.ExpireCountdownAudio(death.PawnId, spell, StatusEffectType::BoomCountdown);
    _needs.countdowns.ExpireCountdownAudio(death.PawnId, spell, StatusEffectType::KamikazeCountdown);
    float seconds = _needs.visuals.Show(spell, content::SpellPhase::EndOfTurnExplosion, death.DeathPosition,
                                        FacingDirection::South);
    // Show returns how long the visual takes; the pawn starts to die only after that.
    if (seconds > 0) co_await Seconds(seconds);
  }
  co_await PlayDeathEvent(death);
}

// --- in a duel --------------------------------------------------------------------------------------------------

Sequence Deaths::PlayDuelPawnDeath(Name pawnId, Position tile) {
  _needs.emotes.AutoEmoteOnDeath(pawnId);
  // Unlike PlayDeathEvent, this doesn't ask whether the death is shown elsewhere, and it plays no
  // kill voice.
  ClearWhatItLaid(pawnId);
  if (IsKing(pawnId) && _stage.settings.kingDeathVFXPrefab) {
    co_await PlayKingDeathAnimation(pawnId, tile);
    co_return;
  }
  if (!IsKing(pawnId)) PlayDeathSound(false);
  _stage.SpawnOneShotAt(_stage.settings.deathVFXPrefab, tile, _stage.settings.deathVFXDuration, overPawns);
  co_await FadeOutAndDestroy(_stage.PawnObject(pawnId), fadeSeconds);
}

// --- by spells --------------------------------------------------------------------------------------------------

Sequence Deaths::PlaySpellKillDeathAnimations(const SpellKills* fallen) {
  constexpr float before = 0.3f, after = 0.6f;
  co_await Seconds(before);
  // The copy is taken after the first wait, so kills added during those 0.3 seconds are included
  // and later ones are not. The caller must keep the object behind the pointer alive until then.
  SpellKills kills = *fallen;  // more may fall meanwhile
  bool hasKing = false;
  for (std::size_t i = 0; i < kills.pawnIds.size(); ++i) {
    Name pawnId = kills.pawnIds.At(i);
    hasKing |= IsKing(pawnId);
    const Name* killer = kills.killers.Find(pawnId);
    // A pawn without a recorded tile gets no animation here, though it still counts for the pause
    // and for hasKing. Deaths are started, not awaited: with a delay of 0.2 seconds, three of them
    // begin at 0.3, 0.5 and 0.7.
    if (const Position* tile = kills.positions.Find(pawnId))
      _stage.Start(PlaySingleSpellKillDeath(pawnId, *tile, killer ? *killer : Name()));
    if (i + 1 < kills.pawnIds.size()) co_await Seconds(_stage.settings.delayBetweenDeaths);
  }
  // Counted from the start of the last death. The usual 0.6 seconds cover its energy orb at 0.5,
  // but not the end of its fade at 0.2 + 0.6 = 0.8, which runs on by itself.
  co_await Seconds(hasKing ? _stage.settings.kingDeathVFXDuration : after);
}

Sequence Deaths::PlaySingleSpellKillDeath(Name pawnId, Position tile, Name killerId) {
  constexpr float fadeDelay = 0.2f, untilOrb = 0.5f;
  const PlaybackSettings& settings = _stage.settings;
  BoardRenderer* board = _stage.board();
  if (board && board->pawns().ArePawnsEnemies(killerId, pawnId)) board->animations().PlayKillVictory(killerId);
  _needs.emotes.AutoEmoteOnDeath(pawnId);
  _needs.voices.VoiceOnKillDeath(pawnId);
  ClearWhatItLaid(pawnId);

  bool isKing = IsKing(pawnId);
  PlayDeathSound(isKing);
  // Needs no check of the board, because IsKing is false without one.
  if (isKing) board->animations().PlayVictoryForEnemiesOfKing(pawnId);
  if (isKing && settings.kingDeathVFXPrefab) ShowKingDeath(tile);
  else _stage.SpawnOneShotAt(settings.deathVFXPrefab, tile, settings.deathVFXDuration, overPawns);
  // Started on its own so that the orb can drop while the pawn is still fading. The king's delay
  // comes from the settings, as it has to fit his visual.
  _stage.Start(DelayedFadeOutAndDestroy(_stage.PawnObject(pawnId), isKing ? settings.kingDeathFadeOutDelay : fadeDelay,
                                        slowFadeSeconds));

  co_await Seconds(untilOrb);
  // The amount comes from the turn's record; a pawn that is not in it, or has nothing to drop,
  // leaves no orb.
  const DeathEvent* death = _stage.turn.deaths.Find(pawnId);
  if (death && death->EnergyDropAmount > 0) _needs.energy.DropOrb(tile, death->EnergyDropAmount);
}

// --- by marks that strike at the end of the turn, unless something saves their bearers --------------------------

Sequence Deaths::PlayPredatorMarkDeaths(std::vector<DeathEvent> deaths) {
  SpellKills kills;
  for (const DeathEvent& death : deaths) {
    if (_stage.isCancelled) co_return;
    // Bearers whose object is already gone get no finisher and no second death.
    if (!_stage.PawnObject(death.PawnId)) continue;
    co_await SpawnPredatorMarkFinisher(death.DeathPosition);
    // Asked again because the turn may have been cancelled during the finisher. Leaving here also
    // drops the deaths gathered so far.
    if (_stage.isCancelled) co_return;
    _needs.hits.ShowDead(death.PawnId);
    // Only gathered here, with no killer named. Each bearer takes 1.5 + 0.3 = 1.8 seconds, so with
    // two of them the shared death sequence starts after 3.6.
    kills.Add(death.PawnId, death.DeathPosition, {});
    co_await Seconds(betweenStrikes);
  }
  // Passing the address of a local is fine, since this sequence waits for the other one and keeps
  // kills alive.
  if (!kills.pawnIds.empty()) co_await PlaySpellKillDeathAnimations(&kills);
}

Sequence Deaths::PlayPredatorMarkBlocked(std::vector<core::PredatorMarkBlockedEvent> blocked) {
  for (const core::PredatorMarkBlockedEvent& saved : blocked) {
    if (_stage.isCancelled) co_return;
    if (!_stage.PawnObject(saved.PawnId)) continue;
    _needs.voices.PlayInvulnSurviveVoice(saved.PawnId, static_cast<EvolutionLevel>(saved.Level));
    co_await SpawnPredatorMarkFinisher(saved.Position);
  }
}

Sequence Deaths::SpawnPredatorMarkFinisher(Position tile) {
  // The visual lives for 3 seconds but the wait is 1.5, so its second half plays over whatever the
  // caller does next.
  _stage.SpawnOneShotAt(_stage.settings.predatorMarkFinisherPrefab, tile, finisherLifetime, overPawns);
  co_await Seconds(untilItStrikes);
}

// --- kings ------------------------------------------------------------------------------------------------------

Sequence Deaths::PlayKingDeathAnimation(Name kingId, Position tile) {
  // Uses the board without a check: callers come here only after IsKing was true.
  _stage.board()->animations().PlayVictoryForEnemiesOfKing(kingId);
  PlayDeathSound(true);
  ShowKingDeath(tile);
  _stage.Start(
      DelayedFadeOutAndDestroy(_stage.PawnObject(kingId), _stage.settings.kingDeathFadeOutDelay, slowFadeSeconds));
  co_await Seconds(_stage.settings.kingDeathVFXDuration);
}

// Its first part covers everything, its second one lies under the pawns.
void Deaths::ShowKingDeath(Position tile) {
  constexpr int overEverything = 1000, underPawns = -100;
  // A visual with fewer than two children keeps the order it was spawned with, as there are no two
  // parts to separate.
  Object* visual =
      _stage.SpawnOneShotAt(_stage.settings.kingDeathVFXPrefab, tile, _stage.settings.kingDeathVFXDuration, 0);
  if (!visual || visual->ChildCount() < 2) return;
  SetRenderersOrder(visual->Child(0), _stage.OrderAt(tile) + overEverything);
  SetRenderersOrder(visual->Child(1), _stage.OrderAt(tile) + underPawns);
}

void Deaths::PlayDeathSound(bool isKing) const {
  const content::SoundEntry& sound = isKing ? content::Get().sounds.deathKing : content::Get().sounds.deathGeneric;
  float delay = isKing ? _stage.settings.kingDeathSoundDelay : _stage.settings.deathSoundDelay;
  ui::SoundManager::Instance().PlaySoundDelayed(sound.clip, delay, sound.volume, sound.isVoice);
}

// Its spells that wait, the tiles of its aura, the marks of the champion who hunts by them.
void Deaths::ClearWhatItLaid(Name pawnId) {
  // May run twice for one pawn, once from its recorded death and once from the sequence that shows
  // it, so each step must bear repeating.
  _needs.countdowns.StopAllLoops(pawnId);
  _needs.countdowns.CleanupDelayedSpellVisualsForPawn(pawnId);
  BoardRenderer* board = _stage.board();
  // The countdowns above are stopped even without a board; the rest needs one.
  if (!board) return;
  if (ChampionIdOf(pawnId) == "joel") board->effects().ClearPredatorMarksOfDeadJoel(pawnId);
  if (BoardPawn* pawn = board->pawns().Find(pawnId)) pawn->data.IsAlive = false;
  if (const GameState* state = _stage.StateBefore(); state && board->auras().PawnHasAura(pawnId))
    board->auras().FadeInAuraZone(*state);
}

}  // namespace match::playback
