/*
 * Brings pawns onto the board during playback and takes hidden ones off it. Figures are built from
 * the game state before or after the turn: a summoned pawn exists only in the later one, while a
 * revived or hidden pawn is copied from the earlier one. The sequences spawn a figure, fade or
 * walk it, and check after waits whether it is still there or playback was cancelled.
 * HideFromSight and SpawnHiddenPawn are a pair that other effects call when a pawn drops out of
 * view or must be seen again.
 */
#include "match/playback/pawns/arrivals.h"

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "core/rules/turn_resolver.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/aura_zones.h"
#include "match/board/contents/tile_indicators.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/playback/cues/voices.h"
#include "match/playback/directions.h"
#include "match/playback/motion.h"
#include "match/playback/pawns/moves.h"
#include "match/playback/spells/visual_spawner.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {
namespace {

using engine::Seconds;

struct RevivalLook {
  Ref<engine::Template> visual;
  float duration, fadeInDelay, fadeInDuration;

  // Starts from the common settings, and a champion's revival replaces those that have a value of
  // their own. A delay of 0 counts as set, since a fade may start at once, but a duration of 0
  // keeps the common one.
  RevivalLook(bool isByChampion, const PlaybackSettings& s)
      : visual(s.resurrectVFXPrefab),
        duration(s.resurrectVFXDuration),
        fadeInDelay(s.resurrectPawnFadeInDelay),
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
  // Cleared before the passive effects are put back below, so nothing from before its death stays
  // on the pawn.
  pawn.StatusEffects.clear();
  if (!champion) return pawn;
  // EnsurePassiveSpellEffects works on a whole game state, so the pawn is put into one by itself
  // and copied out again.
  GameState alone{.Pawns = {pawn}};
  core::TurnResolver::EnsurePassiveSpellEffects(alone);
  pawn = alone.Pawns[0];
  pawn.StatusEffects.push_back(
      {.Type = StatusEffectType::Zombified, .RemainingTurns = -1, .SourcePawnId = champion->Id});
  return pawn;
}

Sequence Vanish(const Stage& stage, Name pawnId) {
  constexpr float inTheCloud = 0.4f;
  co_await Animate(stage.PawnObject(pawnId), inTheCloud, [](Object& figure, float k) { SetPawnAlpha(&figure, 1 - k); });
  // Removed only after the fade, and the board is looked up afresh because it may have gone
  // meanwhile.
  if (stage.board()) stage.board()->pawns().Remove(pawnId);
}

}  // namespace

// --- summons ----------------------------------------------------------------------------------------------------

Sequence Arrivals::PlaySummonEvent(core::SummonEvent summon) {
  constexpr float shadowFade = 0.45f, creatureFade = 1, auraFade = 0.3f;
  base::LogInfo(base::Format("[Summon] {0} summoned {1} at ({2},{3})", summon.CasterId, summon.SummonPawnId,
                             summon.SpawnPosition.X, summon.SpawnPosition.Y));
  const GameState* after = _stage.StateAfter();
  const Pawn* pawn = after ? after->FindPawn(summon.SummonPawnId) : nullptr;
  if (!_stage.board() || !pawn) {
    // With nothing to show, a short pause still keeps the turn's rhythm.
    co_await Seconds(0.5);
    co_return;
  }
  bool isShadow = pawn->IsShadow;
  _stage.turn.Revive(summon.SummonPawnId);
  Ref<Object> object = _stage.board()->pawns().SpawnPawnAtPosition(*pawn, summon.SpawnPosition);
  // The pawn has to be spawned by now, because the visuals ask the board which way it faces.
  if (isShadow) PlayShadowSpawnVisuals(summon);
  else ui::SoundManager::Sfx(&ui::Sounds::summonSpawn);

  SetPawnAlpha(object.Get(), 0);
  co_await Animate(object, isShadow ? shadowFade : creatureFade, [this](Object& shown, float k) {
    // Once playback is cancelled the fade leaves the figure's alpha alone.
    if (!_stage.isCancelled) SetPawnAlpha(&shown, k);
  });
  // A shadow is done after its fade; the aura and the closing pause are for other creatures.
  if (isShadow || _stage.isCancelled || !object) co_return;
  if (const GameState* state = _stage.StateAfter()) _stage.board()->auras().FadeInAuraZone(*state, auraFade);
  co_await Seconds(0.4);
}

void Arrivals::PlayShadowSpawnVisuals(const core::SummonEvent& summon) {
  const content::SpellSO* spell = SpellOf(summon.SpellId);
  if (!spell) return;
  FacingDirection facing = _stage.board()->pawns().GetPawnFacing(summon.SummonPawnId);
  for (const content::SpellVisual& visual : spell->visuals)
    _stage.Start(_visuals.SpawnVisualAtPosition(&visual, summon.SpawnPosition, facing));
}

// However far it goes, it takes the same time.
Sequence Arrivals::PlaySummonMoveEvent(core::SummonMoveEvent move) {
  constexpr float walkSeconds = 3, auraFade = 0.2f;
  Name pawnId = move.SummonPawnId;
  if (!_stage.PawnObject(pawnId)) {
    co_await Seconds(0.3);
    co_return;
  }
  std::vector<Position> path(move.Path.begin(), move.Path.end());
  // A path needs a start and an end; with fewer tiles a straight one is built between the two ends
  // of the move.
  if (path.size() < 2) path = BuildStraightPath(move.From, move.To);
  // The three seconds are shared among the steps: a path of 4 tiles has 3 steps of 1 second each.
  // The maximum keeps a path of one tile from dividing by zero.
  float step = walkSeconds / static_cast<float>(std::max<std::size_t>(path.size() - 1, 1));
  const GameState* after = _stage.StateAfter();
  const Pawn* pawn = after ? after->FindPawn(pawnId) : nullptr;
  Name owner = pawn ? pawn->PlayerId : Name();

  bool hasAura = _stage.board()->auras().PawnHasAura(pawnId);
  // The aura fades within a quarter of the first step, 0.25 seconds when a step takes 1, and
  // returns once the pawn has reached its goal.
  if (hasAura && path.size() > 1) _stage.board()->auras().FadeOutAuraZone(step / 4);
  for (std::size_t i = 1; i < path.size(); ++i) {
    BoardRenderer& board = *_stage.board();
    board.pawns().UpdatePawnFacing(pawnId, board.sides().GetFacingDirection(path[i - 1], path[i], owner));
    co_await Glide(_stage.PawnObject(pawnId), _stage.PlaceOf(path[i - 1]), _stage.PlaceOf(path[i]), step,
                   &ui::Ease::OutCubic);
    // The figure can vanish during the glide, so Arrive runs only for one that is still there.
    if (_stage.isCancelled || !_stage.PawnObject(pawnId)) co_return;
    Arrive(_stage, pawnId, path[i]);
  }
  FaceNearestEnemyKing(_stage, pawnId, owner, move.To);
  if (const GameState* state = _stage.StateAfter(); hasAura && state)
    _stage.board()->auras().FadeInAuraZone(*state, auraFade);
  co_await Seconds(0.2);
}

// --- dead pawns that come back ----------------------------------------------------------------------------------

Sequence Arrivals::PlayResurrectEvent(core::ResurrectEvent revival) {
  base::LogInfo(base::Format("{0} resurrected at {1}", revival.RevivedPawnId, revival.SpawnPosition.ToString()));
  const GameState* before = _stage.StateBefore();
  const Pawn* dead = before ? before->FindPawn(revival.RevivedPawnId) : nullptr;
  if (!_stage.board() || !dead) {
    co_await Seconds(0.5);
    co_return;
  }
  BoardRenderer& board = *_stage.board();
  const Pawn* reviver = before->FindPawn(revival.KingId);
  // A reviver counts as champion when it is not a king and can resurrect now. That choice sets the
  // pawn's level and effects, the sound and the look of the revival.
  const Pawn* champion = reviver && !reviver->IsKing && reviver->CanResurrectNow() ? reviver : nullptr;
  if (reviver && reviver->IsKing && reviver != dead)
    board.animations().PlayPawnStateAnimation(reviver->Id, PawnStateAnim::Action);

  // The pawn is struck off the turn's dead before its new figure is spawned.
  _stage.turn.Revive(revival.RevivedPawnId);
  Position tile = revival.SpawnPosition;
  Ref<Object> pawn = board.pawns().SpawnPawnAtPosition(Revived(*dead, tile, champion), tile);
  board.effects().RefreshEffectDisplay(revival.RevivedPawnId);
  SetPawnAlpha(pawn.Get(), 0);
  bool hasOwnSound = champion && content::Get().sounds.lyeGaiaResurrect.clip;
  ui::SoundManager::Sfx(hasOwnSound ? &ui::Sounds::lyeGaiaResurrect : &ui::Sounds::resurrect);

  RevivalLook look(champion, _stage.settings);
  Ref<Object> visual = _stage.SpawnOneShotAt(look.visual, tile, 0, overPawns);
  if (visual) board.effects().DuckEffectDisplaysAt(tile, look.duration);
  // Runs until both the visual and the fade are over: a visual of 2 seconds with a fade of 1
  // second after 0.5 takes 2, not 1.5.
  float seconds = std::max(look.duration, look.fadeInDelay + look.fadeInDuration);
  co_await engine::Tween(seconds, [=](float k) {
    // The tween counts from 0 to 1, so `k * seconds` turns it back into elapsed seconds, the unit
    // of the delay and the duration.
    SetPawnAlpha(pawn.Get(), ui::Ease::K(k * seconds, look.fadeInDelay, look.fadeInDuration));
  });
  // The visual goes even when the pawn has vanished meanwhile, so it comes before that check.
  engine::Destroy(visual);
  if (!pawn) co_return;
  _stage.board()->animations().PlayPawnStateAnimation(revival.RevivedPawnId, PawnStateAnim::Victory);
  _voices.VoiceOnRevive(revival.RevivedPawnId);
}

// --- hidden pawns -----------------------------------------------------------------------------------------------

Sequence Arrivals::PlayRevealEvent(core::RevealEvent reveal) {
  constexpr float seconds = 0.5f;
  base::LogInfo(
      base::Format("Reveal: {0} at {1} (reason: {2})", reveal.PawnId, reveal.Position.ToString(), reveal.Reason));
  ui::SoundManager::Sfx(&ui::Sounds::pawnReveal);
  if (BoardRenderer* board = _stage.board()) {
    const GameState* after = _stage.StateAfter();
    const Pawn* survivor = after ? after->FindPawn(reveal.PawnId) : nullptr;
    // Only a pawn that is alive after the turn is spawned here; for one that dies in it, the
    // figure is left to the code that shows the death.
    if (survivor && survivor->IsAlive) SpawnHiddenPawn(_stage, reveal.PawnId, reveal.Position);
    const BoardPawn* pawn = board->pawns().Find(reveal.PawnId);
    if (pawn && pawn->data.HasEffect(StatusEffectType::Invisibility))
      board->effects().PlayEffectExpireAnimation(reveal.PawnId, StatusEffectType::Invisibility);
    board->animations().SetPawnVisible(reveal.PawnId);
    if (!reveal.Position.IsNone()) board->tiles().HighlightTile(reveal.Position, {}, seconds);
  }
  // As long as the tile's highlight, and waited for even without a board.
  co_await Seconds(seconds);
}

bool HideFromSight(const Stage& stage, Name pawnId) {
  // Viewers keep seeing their own pawns, except in a live spectated match, where this exemption
  // does not apply.
  if (core::OwnerOf(pawnId) == stage.match().ViewerId() && !stage.match().IsLiveSpectator()) return false;
  const Pawn* after = stage.StateAfter() ? stage.StateAfter()->FindPawn(pawnId) : nullptr;
  const Position* shownAt = stage.turn.unseenMoves.Find(pawnId);
  // Hidden if the later state gives it no position, or if an unseen move is recorded with another
  // tile than the one it stands on: (2,3) recorded while it stands on (2,4) makes it vanish.
  bool isHidden = (after && after->Position.IsNone()) || (shownAt && stage.TileOf(pawnId) != *shownAt);
  if (isHidden) stage.Start(Vanish(stage, pawnId));
  return isHidden;
}

void SpawnHiddenPawn(const Stage& stage, Name pawnId, Position tile) {
  const GameState* before = stage.StateBefore();
  const Pawn* pawn = before ? before->FindPawn(pawnId) : nullptr;
  // Callers need not check first: nothing happens for a pawn that is unknown or dead before the
  // turn, has no tile, or is on the board already, so no second figure appears.
  if (!pawn || !pawn->IsAlive || tile.IsNone() || !stage.board() || stage.board()->pawns().Find(pawnId)) return;
  stage.board()->pawns().SpawnPawnAtPosition(*pawn, tile);
}

}  // namespace match::playback
