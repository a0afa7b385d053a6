/*
 * Walks pawns across the board when a turn's planned moves are played. PlayMoveEvents alternates
 * the two sides, starts a sequence for each pawn without waiting for it, spaces the starts with a
 * pause, and ends once all the started walks have ended. A walk takes its path in pairs of
 * neighbouring entries, and Step plays one pair at a Pace worked out once per move. A pawn's
 * object can vanish during a wait, so it is looked up again by id after each step. Arrive is
 * shared with summons and swaps.
 */
#include "match/playback/pawns/moves.h"

#include <cmath>

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/aura_zones.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/playback/effects/bombs.h"
#include "match/playback/motion.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {

using core::MoveEvent, engine::Seconds;

// How a pawn walks: it slows down on each tile, and where it is slow enough to stand there a moment it does.
struct Moves::Pace {
  float stepSeconds = 1;
  float animationSpeed = 1;
  float stop = 1;  // the moment of a step, from 0 to 1, when it stops walking; 1: never

  Pace(const MoveEvent& move, const PlaybackSettings& settings) {
    // Mobility 3 gives one tile a second, 6 gives two and so steps of 0.5 s. Zero or less falls
    // back to one tile a second, which also keeps the division below from failing.
    float tilesPerSecond = move.Mobility > 0 ? static_cast<float>(move.Mobility) / 3 : 1;
    stepSeconds = 1 / tilesPerSecond;
    // std::clamp needs its upper bound to be no lower than the lower one, hence the outer max.
    // With the default settings Mobility 6 animates at 2, while 9 is held at 2.5 and 2 at 1.
    animationSpeed = std::clamp(tilesPerSecond / std::max(0.01f, settings.walkAnimReferenceTilesPerSecond), 1.0f,
                                std::max(1.0f, settings.walkAnimMaxSpeed));
    // A cubic ease-out has (1 - k)^3 of the way left at moment k, so the cube root turns the
    // remaining way into remaining time. For 0.03 that is about 0.31 of the step: a step of 1 s
    // rests 0.31 s, over the 0.2 s minimum, and stop is 0.69; a step of 0.5 s would rest 0.16 s,
    // so the pawn walks on.
    float rest = std::cbrt(std::clamp(settings.walkStopRemaining, 0.0001f, 1.0f));  // the curve's inverse
    if (settings.walkStopRemaining > 0 && stepSeconds * rest >= settings.walkStopMinPause) stop = 1 - rest;
  }
};

Sequence Moves::PlayMoveEvents(std::vector<MoveEvent> moves) {
  constexpr std::size_t longPath = 4;
  constexpr float lessForEachFurtherTile = 0.025f;
  std::vector<engine::SequenceHandle> walks;
  moves = InterleaveMoves(moves);
  for (std::size_t i = 0; i < moves.size(); ++i) {
    const MoveEvent& move = moves[i];
    bool isThere = _stage.PawnObject(move.PawnId);
    base::LogInfo(base::Format("[PlayMoveEvents] {0}: PawnId={1}, From={2}, To={3}, pawnObject={4}, path={5}", i,
                               move.PawnId, move.From.ToString(), move.To.ToString(), isThere ? "FOUND" : "NULL",
                               move.Path.size()));
    if (isThere)
      walks.push_back(
          _stage.Start(move.IsBombMarkTeleport ? _bombs.PlayBombTeleport(move) : AnimatePawnAlongPath(move)));
    // The max comes first because an unsigned subtraction would wrap for short paths. With a delay
    // of 0.5 a path of up to 4 entries leaves 0.5 s before the next start, and one of 8 leaves 0.4
    // s.
    std::size_t further = std::max(move.Path.size(), longPath) - longPath;
    float pause = _stage.settings.delayBetweenMoves - lessForEachFurtherTile * static_cast<float>(further);
    if (i + 1 < moves.size()) co_await Seconds(std::max(0.0f, pause));
  }
  co_await WaitForAll(std::move(walks));
}

// Takes one move from each side in turn, then the rest of the longer list: own A, B, C and others
// X become A, X, B, C.
std::vector<MoveEvent> Moves::InterleaveMoves(const std::vector<MoveEvent>& moves) const {
  Name viewer = _stage.match().ViewerId();
  auto isViewers = [=](const MoveEvent& move) { return move.PlayerId == viewer; };
  std::vector<MoveEvent> own = Where(moves, isViewers), others = Where(moves, std::not_fn(isViewers)), all;
  for (std::size_t i = 0; i < std::max(own.size(), others.size()); ++i) {
    if (i < own.size()) all.push_back(own[i]);
    if (i < others.size()) all.push_back(others[i]);
  }
  return all;
}

Sequence Moves::AnimatePawnAlongPath(MoveEvent move) {
  // A path begins with the tile the pawn leaves, so fewer than two entries hold no step and the
  // pawn is put on its target at once.
  if (move.Path.size() < 2) {
    if (Object* pawn = _stage.PawnObject(move.PawnId)) pawn->transform().SetPosition(_stage.PlaceOf(move.To));
    co_return;
  }
  Pace pace(move, _stage.settings);
  for (std::size_t i = 1; i < move.Path.size(); ++i) {
    co_await Step(move, move.Path[i - 1], move.Path[i], pace);
    if (!_stage.PawnObject(move.PawnId)) co_return;
  }
  FaceNearestEnemyKing(_stage, move.PawnId, move.PlayerId, move.To);
  // A pace without a stop never goes idle within a step, so the walk animation has to be ended
  // here.
  _stage.board()->animations().ReturnPawnToIdle(move.PawnId);
}

Sequence Moves::Step(MoveEvent move, Position from, Position to, Pace pace) {
  BoardRenderer& board = *_stage.board();
  board.pawns().UpdatePawnFacing(move.PawnId, board.sides().GetFacingDirection(from, to, move.PlayerId));
  board.animations().PlayPawnStateAnimation(move.PawnId, PawnStateAnim::Walk, true, pace.animationSpeed);
  PlayStepSound();
  float fade = pace.stepSeconds / 4;
  // Asked before the fade-out, as the answer decides after the step whether the aura is brought
  // back.
  bool hasAura = board.auras().PawnHasAura(move.PawnId);
  if (hasAura) board.auras().FadeOutAuraZone(fade);

  Vec3 start = _stage.PlaceOf(from), end = _stage.PlaceOf(to);
  co_await Animate(_stage.PawnObject(move.PawnId), pace.stepSeconds,
                   [=, this, isWalking = true](Object& pawn, float k) mutable {
                     // The flag sends the pawn to idle once per step, while it still slides over
                     // the last stretch. The test against 1 keeps a pace that never stops from
                     // going idle when k reaches 1.
                     if (isWalking && pace.stop < 1 && k >= pace.stop) {
                       _stage.board()->animations().ReturnPawnToIdle(move.PawnId);
                       isWalking = false;
                     }
                     pawn.transform().SetPosition(start + (end - start) * ui::Ease::OutCubic(k));
                   });
  if (!_stage.PawnObject(move.PawnId)) co_return;
  Arrive(_stage, move.PawnId, to);
  if (const GameState* state = _stage.StateBefore(); hasAura && state)
    _stage.board()->auras().FadeInAuraZone(*state, fade);
}

void Moves::PlayStepSound() const {
  const auto& swooshes = content::Get().sounds.moveSwooshes;
  if (swooshes.empty()) ui::SoundManager::Sfx(&ui::Sounds::pawnMoveStep);
  else ui::SoundManager::Instance().PlayRandomSound(swooshes);
}

// Walking and gliding move only the transform; the sorting order and the board's own record of the
// tile change here.
void Arrive(const Stage& stage, Name pawnId, Position tile) {
  Object* pawn = stage.PawnObject(pawnId);
  if (!pawn) return;
  pawn->transform().SetPosition(stage.PlaceOf(tile));
  stage.board()->pawns().UpdatePawnSortingOrder(pawnId, tile);
  stage.board()->pawns().UpdatePawnPosition(pawnId, tile);
}

void FaceNearestEnemyKing(const Stage& stage, Name pawnId, Name playerId, Position tile) {
  if (!stage.board()) return;
  BoardPawns& pawns = stage.board()->pawns();
  // Without an enemy king the facing stays as it was, but the pawn is still put on its tile.
  if (auto king = pawns.GetNearestEnemyKingPosition(playerId, tile))
    pawns.UpdatePawnFacing(pawnId, stage.board()->sides().GetFacingDirection(tile, *king, playerId));
  Arrive(stage, pawnId, tile);
}

}  // namespace match::playback
