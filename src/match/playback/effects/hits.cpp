/*
 * Shows damage on the pawns it strikes. ApplyDamageVisual does the main work at once: a hit
 * reaction, then either a shield hit, or a hit sound and, for a kill, an entry in the turn's
 * `kills`. The sequences put a wait before or after such steps, so callers can line them up with
 * other visuals.
 */
#include "match/playback/effects/hits.h"

#include "base/log.h"
#include "content/spells/spell_so.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/playback/pawns/arrivals.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {

using core::DamageEvent, engine::Seconds;

Sequence Hits::PlayDamageEvent(DamageEvent damage) {
  ApplyDamageVisual(damage);
  co_await Seconds(0.2);
}

// The list is taken by value because the sequence outlives the call when it waits; a reference
// could dangle by then.
Sequence Hits::ApplyDamageAfterDelay(std::vector<DamageEvent> damages, float delay) {
  if (delay > 0) co_await Seconds(delay);
  for (const DamageEvent& damage : damages) ApplyDamageVisual(damage);
}

void Hits::ApplyDamageVisual(const DamageEvent& damage) {
  const core::DeathEvent* death = damage.Killed ? _stage.turn.deaths.Find(damage.TargetPawnId) : nullptr;
  // A killed pawn that has no figure on the board gets one where it dies, before the reaction and
  // the tint that need it.
  if (death) SpawnHiddenPawn(_stage, damage.TargetPawnId, death->DeathPosition);
  PlayHitIfEnemy(damage.SourcePawnId, damage.TargetPawnId);
  if (damage.ShieldAbsorbed) {
    base::LogInfo(damage.TargetPawnId.String() + " shield absorbed damage");
    // An absorbed hit ends here, so it makes no damage sound and records no kill.
    return PlayShieldHit(damage.TargetPawnId);
  }
  base::LogInfo(damage.TargetPawnId.String() + (damage.Killed ? " was killed by spell!" : " took damage"));
  PlayHitSound(SpellOf(damage.SourceSpellId), &ui::Sounds::damageGeneric);
  if (damage.Killed) MarkDead(damage.TargetPawnId, damage.SourcePawnId, _stage.TileOf(damage.TargetPawnId));
}

void Hits::PlayHitIfEnemy(Name sourcePawnId, Name targetPawnId) {
  BoardRenderer* board = _stage.board();
  if (board && board->pawns().ArePawnsEnemies(sourcePawnId, targetPawnId))
    board->animations().PlayPawnStateAnimation(targetPawnId, PawnStateAnim::Hit);
}

void Hits::PlayShieldHit(Name pawnId) {
  ui::SoundManager::Sfx(&ui::Sounds::shieldAbsorb);
  if (_stage.board()) _stage.board()->effects().DecrementPawnShield(pawnId);
}

Sequence Hits::ApplyCasterDeathTintAfterDelay(Name casterId, float delay) {
  if (delay > 0) co_await Seconds(delay);
  // No killer is passed, so the kill is recorded with an empty name.
  MarkDead(casterId, {}, _stage.TileOf(casterId));
}

void Hits::MarkDead(Name pawnId, Name killerId, std::optional<Position> tile) {
  ShowDead(pawnId);
  _stage.turn.kills.Add(pawnId, tile, killerId);
}

void Hits::ShowDead(Name pawnId) {
  if (_stage.board()) _stage.board()->pawns().TintPawn(pawnId, _stage.settings.deathTintColor);
}

Sequence Hits::PlayHitSoundAfterDelay(content::HitSoundEntry sound, bool isVoice, float delay) {
  if (delay > 0) co_await Seconds(delay);
  ui::SoundManager::Instance().PlaySound(sound.clip, sound.volume, isVoice);
}

void PlayHitSound(const content::SpellSO* spell, content::SoundEntry ui::Sounds::*otherwise) {
  std::optional<content::HitSoundEntry> own = spell ? spell->GetRandomHitSound() : std::nullopt;
  // `own` has a value only when `spell` is not null, which makes reading the spell here valid.
  if (own) ui::SoundManager::Instance().PlaySound(own->clip, own->volume, spell->hitSoundIsVoice);
  else ui::SoundManager::Sfx(otherwise);
}

}  // namespace match::playback
