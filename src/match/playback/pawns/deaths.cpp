#include "match/playback/pawns/deaths.h"

#include "base/log.h"
#include "content/catalogues.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/champion.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/playback/cues/countdowns.h"
#include "match/playback/cues/emotes.h"
#include "match/playback/cues/voices.h"
#include "match/playback/effects/energy.h"
#include "match/playback/motion.h"
#include "match/playback/spells/visual_spawner.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {
namespace {

using core::DeathEvent, engine::Seconds;

constexpr float fadeSeconds = 0.5f, slowFadeSeconds = 0.6f;

}  // namespace

bool Deaths::IsKing(Name pawnId) const { return _stage.board() && _stage.board()->pawns().IsPawnKing(pawnId); }

// --- what the turn's record of deaths tells ---------------------------------------------------------------------

Sequence Deaths::PlayDeathEvent(DeathEvent death) {
  _countdowns.StopAllLoops(death.PawnId);
  ClearMarksIfJoel(death.PawnId);
  bool isKing = IsKing(death.PawnId);
  if (_stage.turn.HasOwnDeath(death.PawnId) && !isKing) co_return;
  base::LogInfo(death.PawnId.String() + " died at " + death.DeathPosition.ToString());
  _emotes.AutoEmoteOnDeath(death.PawnId);
  _voices.VoiceOnKillDeath(death.PawnId);
  _countdowns.CleanupDelayedSpellVisualsForPawn(death.PawnId);
  Object* pawn = _stage.PawnObject(death.PawnId);
  if (isKing && pawn && _stage.settings.kingDeathVFXPrefab) {
    co_await PlayKingDeathAnimation(death.PawnId, death.DeathPosition);
    co_return;
  }
  if (!isKing) PlayDeathSound(false);
  if (pawn) co_await FadeOutAndDestroy(pawn, fadeSeconds);
  else co_await Seconds(0.3);
}

Sequence Deaths::PlayEndOfTurnExplosionDeath(DeathEvent death) {
  Name spellId = death.EndOfTurnSpellId.value_or(Name());
  base::LogInfo("[EndOfTurnExplosion] " + death.PawnId.String() + " spell=" + spellId.String());
  if (const content::SpellSO* spell = content::Get().pawns.GetSpellSOById(spellId)) {
    _countdowns.ExpireCountdownAudio(death.PawnId, spell, StatusEffectType::BoomCountdown);
    _countdowns.ExpireCountdownAudio(death.PawnId, spell, StatusEffectType::KamikazeCountdown);
    float seconds =
        _visuals.Show(spell, content::SpellPhase::EndOfTurnExplosion, death.DeathPosition, FacingDirection::South);
    if (seconds > 0) co_await Seconds(seconds);
  }
  co_await PlayDeathEvent(death);
}

// --- in a duel --------------------------------------------------------------------------------------------------

Sequence Deaths::PlayDuelPawnDeath(Name pawnId, Position tile) {
  _emotes.AutoEmoteOnDeath(pawnId);
  ClearMarksIfJoel(pawnId);
  _countdowns.CleanupDelayedSpellVisualsForPawn(pawnId);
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
  SpellKills kills = *fallen;  // more may fall meanwhile
  bool hasKing = false;
  for (std::size_t i = 0; i < kills.pawnIds.size(); ++i) {
    Name pawnId = kills.pawnIds.At(i);
    hasKing |= IsKing(pawnId);
    const Name* killer = kills.killers.Find(pawnId);
    if (const Position* tile = kills.positions.Find(pawnId))
      _stage.Start(PlaySingleSpellKillDeath(pawnId, *tile, killer ? *killer : Name()));
    if (i + 1 < kills.pawnIds.size()) co_await Seconds(_stage.settings.delayBetweenDeaths);
  }
  co_await Seconds(hasKing ? _stage.settings.kingDeathVFXDuration : after);
}

Sequence Deaths::PlaySingleSpellKillDeath(Name pawnId, Position tile, Name killerId) {
  constexpr float fadeDelay = 0.2f, untilOrb = 0.5f;
  const PlaybackSettings& settings = _stage.settings;
  BoardRenderer* board = _stage.board();
  if (board && board->pawns().ArePawnsEnemies(killerId, pawnId)) board->animations().PlayKillVictory(killerId);
  _emotes.AutoEmoteOnDeath(pawnId);
  _voices.VoiceOnKillDeath(pawnId);
  _countdowns.CleanupDelayedSpellVisualsForPawn(pawnId);

  bool isKing = IsKing(pawnId);
  PlayDeathSound(isKing);
  if (isKing) board->animations().PlayVictoryForEnemiesOfKing(pawnId);
  if (isKing && settings.kingDeathVFXPrefab) ShowKingDeath(tile);
  else _stage.SpawnOneShotAt(settings.deathVFXPrefab, tile, settings.deathVFXDuration, overPawns);
  _stage.Start(DelayedFadeOutAndDestroy(_stage.PawnObject(pawnId), isKing ? settings.kingDeathFadeOutDelay : fadeDelay,
                                        slowFadeSeconds));

  co_await Seconds(untilOrb);
  const DeathEvent* death = _stage.turn.deaths.Find(pawnId);
  if (death && death->EnergyDropAmount > 0) _energy.DropOrb(tile, death->EnergyDropAmount);
}

// --- kings ------------------------------------------------------------------------------------------------------

Sequence Deaths::PlayKingDeathAnimation(Name kingId, Position tile) {
  _stage.board()->animations().PlayVictoryForEnemiesOfKing(kingId);
  PlayDeathSound(true);
  ShowKingDeath(tile);
  _stage.Start(DelayedFadeOutAndDestroy(_stage.PawnObject(kingId), _stage.settings.kingDeathFadeOutDelay, slowFadeSeconds));
  co_await Seconds(_stage.settings.kingDeathVFXDuration);
}

// Its first part covers everything, its second one lies under the pawns.
void Deaths::ShowKingDeath(Position tile) {
  constexpr int overEverything = 1000, underPawns = -100;
  Object* visual = _stage.SpawnOneShotAt(_stage.settings.kingDeathVFXPrefab, tile, _stage.settings.kingDeathVFXDuration, 0);
  if (!visual || visual->ChildCount() < 2) return;
  SetRenderersOrder(visual->Child(0), _stage.OrderAt(tile) + overEverything);
  SetRenderersOrder(visual->Child(1), _stage.OrderAt(tile) + underPawns);
}

void Deaths::PlayDeathSound(bool isKing) const {
  const content::SoundEntry& sound = isKing ? content::Get().sounds.deathKing : content::Get().sounds.deathGeneric;
  float delay = isKing ? _stage.settings.kingDeathSoundDelay : _stage.settings.deathSoundDelay;
  ui::SoundManager::Instance().PlaySoundDelayed(sound.clip, delay, sound.volume, sound.isVoice);
}

// The marks of the champion who lays them vanish with it.
void Deaths::ClearMarksIfJoel(Name pawnId) {
  if (_stage.board() && ChampionIdOf(pawnId) == "joel") _stage.board()->effects().ClearPredatorMarksOfDeadJoel(pawnId);
}

}  // namespace match::playback
