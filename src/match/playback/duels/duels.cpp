/*
 * Puts the duels of a turn in order: first those that are not adjacent, then those of each
 * taunting pawn, one pawn after another. The scene plays each duel, while this code decides when
 * it starts and who walks where. Cancelling keeps new duels from starting, but those already
 * running are still waited for.
 */
#include "match/playback/duels/duels.h"

#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/playback/cues/emotes.h"
#include "match/playback/directions.h"
#include "match/playback/duels/duel_animation_controller.h"
#include "match/playback/duels/duel_scene.h"
#include "match/playback/duels/duel_smokes.h"
#include "match/playback/motion.h"
#include "match/playback/pawns/moves.h"
#include "ui/motion/ease.h"

namespace match::playback {

using core::DuelEvent, engine::Seconds;

Sequence Duels::PlayDuelEventsStaggered(std::vector<DuelEvent> duels) {
  _emotes.BeginDuelPhase();
  auto isAdjacent = [](const DuelEvent& duel) { return duel.IsAdjacentDuel; };
  if (auto standard = Where(duels, std::not_fn(isAdjacent)); !standard.empty()) co_await PlayDuelGroup(standard);
  // With first pawns A, B, A, one pass plays both duels of A and the next plays B's. Erasing the
  // played ones is what ends the loop.
  for (auto drawn = Where(duels, isAdjacent); !drawn.empty() && !_stage.isCancelled;) {
    Name taunting = drawn.front().Pawn1Id;
    co_await PlayTauntDuelSequence(Where(drawn, [=](const DuelEvent& duel) { return duel.Pawn1Id == taunting; }));
    std::erase_if(drawn, [=](const DuelEvent& duel) { return duel.Pawn1Id == taunting; });
  }
}

// With cards each duel has its own; without them they are fought one at a time.
Sequence Duels::PlayDuelGroup(std::vector<DuelEvent> duels) {
  std::vector<engine::SequenceHandle> running;
  std::vector<DuelScene::Card> cards;
  for (std::size_t i = 0; i < duels.size() && !_stage.isCancelled; ++i) {
    DuelScene::Card card = _scene.MakeCard(duels[i].Position);
    if (!card) {
      // Waiting here holds up the duels that follow, unlike the ones started below.
      co_await _scene.PlayDuelEvent(duels[i], duels[i].Position, {});
      co_await Seconds(_stage.settings.delayBetweenEvents);
      continue;
    }
    cards.push_back(card);
    running.push_back(_stage.Start(_scene.PlayDuelEvent(duels[i], duels[i].Position, card)));
    if (i + 1 < duels.size()) co_await Seconds(_stage.settings.delayBetweenDuelStarts);
  }
  co_await WaitForAll(std::move(running));
  // Only now, since the duels use their cards while they run.
  for (DuelScene::Card card : cards) engine::Destroy(card);
}

// --- duels that a pawn draws its neighbours into ----------------------------------------------------------------

Sequence Duels::PlayTauntDuelSequence(std::vector<DuelEvent> duels) {
  if (!_stage.board()) co_return;
  const PlaybackSettings& settings = _stage.settings;
  Name pawnId = duels.front().Pawn1Id;
  Position home = duels.front().Pawn1Position, at = home;
  // What is left of the interval after the walk and the pause in the smoke: 2 - 0.4 - 0.3 = 1.3
  // seconds, so that duels start 2 seconds apart. At zero or less there is no extra wait.
  float untilNext =
      settings.delayBetweenAdjacentDuelStarts - settings.tauntMoveDuration - settings.delayBeforeTauntDuel;
  std::vector<engine::SequenceHandle> running;
  bool lives = true;
  for (std::size_t i = 0; i < duels.size() && lives && !_stage.isCancelled; ++i) {
    const DuelEvent& duel = duels[i];
    co_await MoveTauntPawnToTile(pawnId, at, duel.Pawn2Position, settings.tauntMoveDuration);
    // Tested after each wait, so that a cancelled turn gets no further smoke or duel.
    if (_stage.isCancelled) break;
    _smokes.SpawnSmokeAtPosition(duel.Pawn2Position);
    co_await Seconds(settings.delayBeforeTauntDuel);
    if (_stage.isCancelled) break;
    at = duel.Pawn2Position;
    running.push_back(_stage.Start(_scene.PlayTauntDuelAtEnemyTile(duel)));
    // A duel that kills nobody and has no winner lets the pawn go on to its next neighbour.
    lives = !duel.BothDied && (!duel.WinnerId.value_or(Name()) || duel.WinnerId == pawnId);
    if (lives && i + 1 < duels.size() && untilNext > 0) co_await Seconds(untilNext);
  }
  // The pawn must not walk home while its last duel is still being played, and a dead one does not
  // walk at all.
  co_await WaitForAll(std::move(running));
  if (!lives || _stage.isCancelled) co_return;
  co_await MoveTauntPawnToTile(pawnId, at, home, settings.tauntReturnDuration);
  Arrive(_stage, pawnId, home);
}

Sequence Duels::MoveTauntPawnToTile(Name pawnId, Position from, Position to, float duration) {
  if (!_stage.board()) co_return;
  // The facing goes by the tiles, as the object itself may stand beside its own.
  _stage.board()->pawns().UpdatePawnFacing(pawnId, ComputeFacingDirection(from, to));
  Object* pawn = _stage.PawnObject(pawnId);
  if (!pawn) co_return;
  // The glide begins where the object stands, which after a duel is aside from the tile's middle.
  co_await Glide(pawn, pawn->transform().Position(), _stage.PlaceOf(to), duration, &ui::Ease::OutCubic);
  // The board is asked for again because it may have gone during the glide.
  if (_stage.board()) _stage.board()->pawns().UpdatePawnSortingOrder(pawnId, to);
}

}  // namespace match::playback
