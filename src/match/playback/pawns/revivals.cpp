/*
 * Brings a dead pawn back to the board. Its old data is taken from the state before the turn,
 * changed into its revived form and spawned fully transparent, then faded in while a visual plays
 * on the tile. A champion as reviver changes the pawn's level and effects, the sound and the
 * timings. The pawn's victory animation and voice come last, if its object still exists.
 */
#include "match/playback/pawns/revivals.h"

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/playback/cues/voices.h"
#include "match/playback/motion.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {
namespace {

using engine::Seconds;

// Starts from the general look and replaces each value the champion's settings really give. A
// delay of 0 is a valid choice, so it is tested with >= 0 and only a negative one means unset,
// while durations must be above 0. With the defaults of 0, -1 and -1 a champion's revival keeps
// the general timings.
struct GhostLook {
  Ref<engine::Template> visual;
  float duration, fadeInDelay, fadeInDuration;

  GhostLook(bool isByChampion, const PlaybackSettings& s)
      : visual(s.resurrectVFXPrefab), duration(s.resurrectVFXDuration), fadeInDelay(s.resurrectPawnFadeInDelay),
        fadeInDuration(s.resurrectPawnFadeInDuration) {
    if (!isByChampion) return;
    if (s.lyeGaiaResurrectVFXPrefab) visual = s.lyeGaiaResurrectVFXPrefab;
    if (s.lyeGaiaResurrectVFXDuration > 0) duration = s.lyeGaiaResurrectVFXDuration;
    if (s.lyeGaiaResurrectPawnFadeInDelay >= 0) fadeInDelay = s.lyeGaiaResurrectPawnFadeInDelay;
    if (s.lyeGaiaResurrectPawnFadeInDuration > 0) fadeInDuration = s.lyeGaiaResurrectPawnFadeInDuration;
  }
};

// As it comes back: a champion's call makes it golden, and a zombie.
Pawn Revived(Pawn pawn, Position tile, const Pawn* champion) {
  pawn.IsAlive = true;
  pawn.Position = tile;
  pawn.Level = champion ? EvolutionLevel::Gold : EvolutionLevel::Bronze;
  pawn.Shield = pawn.MobilityBonus = 0;
  pawn.StatusEffects.clear();
  if (champion)
    pawn.StatusEffects.push_back(
        {.Type = StatusEffectType::Zombified, .RemainingTurns = -1, .SourcePawnId = champion->Id});
  return pawn;
}

}  // namespace

Sequence Revivals::PlayResurrectEvent(core::ResurrectEvent revival) {
  base::LogInfo(base::Format("{0} resurrected at {1}", revival.RevivedPawnId, revival.SpawnPosition.ToString()));
  const GameState* before = _stage.StateBefore();
  const Pawn* dead = before ? before->FindPawn(revival.RevivedPawnId) : nullptr;
  if (!_stage.board() || !dead) {
    co_await Seconds(0.5);
    co_return;
  }
  BoardRenderer& board = *_stage.board();
  const Pawn* reviver = before->FindPawn(revival.KingId);
  // The event's KingId may also name a pawn that is no king; it counts as a champion only if it
  // can resurrect now.
  const Pawn* champion = reviver && !reviver->IsKing && reviver->CanResurrectNow() ? reviver : nullptr;
  if (reviver && reviver->IsKing && reviver != dead)
    board.animations().PlayPawnStateAnimation(reviver->Id, PawnStateAnim::Action);

  _stage.turn.Revive(revival.RevivedPawnId);
  Position tile = revival.SpawnPosition;
  Ref<Object> pawn = board.pawns().SpawnPawnAtPosition(Revived(*dead, tile, champion), tile);
  board.effects().RefreshEffectDisplay(revival.RevivedPawnId);
  // Set in the same go as the spawn, before any wait, so that the pawn isn't seen solid before its
  // fade.
  SetPawnAlpha(pawn.Get(), 0);
  bool hasOwnSound = champion && content::Get().sounds.lyeGaiaResurrect.clip;
  ui::SoundManager::Sfx(hasOwnSound ? &ui::Sounds::lyeGaiaResurrect : &ui::Sounds::resurrect);

  GhostLook look(champion, _stage.settings);
  Ref<Object> visual = _stage.SpawnOneShotAt(look.visual, tile, 0, 100);
  if (visual) board.effects().DuckEffectDisplaysAt(tile, look.duration);
  // The longer of the two, so that a short visual can't cut the fade off. By default that is
  // max(5.67, 3.5 + 1) = 5.67 s, with the pawn fading in from 3.5 to 4.5 s; a visual of 2 s would
  // still give 4.5 s.
  float seconds = std::max(look.duration, look.fadeInDelay + look.fadeInDuration);
  co_await engine::Tween(seconds, [=](float k) {
    SetPawnAlpha(pawn.Get(), ui::Ease::K(k * seconds, look.fadeInDelay, look.fadeInDuration));
  });
  engine::Destroy(visual);
  // The pawn may have lost its object during the long wait.
  if (!pawn) co_return;
  _stage.board()->animations().PlayPawnStateAnimation(revival.RevivedPawnId, PawnStateAnim::Victory);
  _voices.VoiceOnRevive(revival.RevivedPawnId);
}

}  // namespace match::playback
