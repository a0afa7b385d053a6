/*
 * Brings summoned pawns onto the board and walks them along their path. A new pawn is spawned from
 * the state after the turn, made transparent and faded in: a shadow briefly and with its spell's
 * visuals, a creature more slowly with a sound and then its aura. A walk divides a fixed time
 * among its steps and ends like an ordinary move, through Arrive and FaceNearestEnemyKing. Events
 * without a board, pawn or object only wait a moment.
 */
#include "match/playback/pawns/summons.h"

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/aura_zones.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/playback/directions.h"
#include "match/playback/motion.h"
#include "match/playback/pawns/moves.h"
#include "match/playback/spells/visual_spawner.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {

using engine::Seconds;

Sequence Summons::PlaySummonEvent(core::SummonEvent summon) {
  constexpr float shadowFade = 0.45f, creatureFade = 1, auraFade = 0.3f;
  base::LogInfo(base::Format("[Summon] {0} summoned {1} at ({2},{3})", summon.CasterId, summon.SummonPawnId,
                             summon.SpawnPosition.X, summon.SpawnPosition.Y));
  const GameState* after = _stage.StateAfter();
  const Pawn* pawn = after ? after->FindPawn(summon.SummonPawnId) : nullptr;
  if (!_stage.board() || !pawn) {
    co_await Seconds(0.5);
    co_return;
  }
  bool isShadow = pawn->IsShadow;
  Ref<Object> object = _stage.board()->pawns().SpawnPawnAtPosition(*pawn, summon.SpawnPosition);
  // Comes after the spawn, since the visuals take their direction from the pawn's facing on the
  // board.
  if (isShadow) PlayShadowSpawnVisuals(summon);
  else ui::SoundManager::Sfx(&ui::Sounds::summonSpawn);

  SetPawnAlpha(object.Get(), 0);
  co_await Animate(object, isShadow ? shadowFade : creatureFade, [this](Object& shown, float k) {
    if (!_stage.isCancelled) SetPawnAlpha(&shown, k);
  });
  // Shadows end here, after 0.45 s. A creature goes on to its aura and takes 1 + 0.4 = 1.4 s, the
  // aura's 0.3 s fade fitting into the last wait.
  if (isShadow || _stage.isCancelled || !object) co_return;
  if (const GameState* state = _stage.StateAfter()) _stage.board()->auras().FadeInAuraZone(*state, auraFade);
  co_await Seconds(0.4);
}

void Summons::PlayShadowSpawnVisuals(const core::SummonEvent& summon) {
  const content::SpellSO* spell = content::Get().pawns.GetSpellSOById(summon.SpellId);
  if (!spell) return;
  FacingDirection facing = _stage.board()->pawns().GetPawnFacing(summon.SummonPawnId);
  // Held by reference so that the address passed on is that of the spell's own entry; a copy would
  // die with each round of the loop while the started sequence runs on.
  for (const content::SpellVisual& visual : spell->visuals)
    _stage.Start(_visuals.SpawnVisualAtPosition(&visual, summon.SpawnPosition, facing));
}

// However far it goes, it takes the same time.
Sequence Summons::PlaySummonMoveEvent(core::SummonMoveEvent move) {
  constexpr float walkSeconds = 3, auraFade = 0.2f;
  Name pawnId = move.SummonPawnId;
  if (!_stage.PawnObject(pawnId)) {
    co_await Seconds(0.3);
    co_return;
  }
  std::vector<Position> path(move.Path.begin(), move.Path.end());
  if (path.size() < 2) path = BuildStraightPath(move.From, move.To);
  // A path of 4 entries has 3 steps of 1 s, one of 7 has 6 steps of 0.5 s. The max prevents a
  // division by zero when there is a single entry.
  float step = walkSeconds / static_cast<float>(std::max<std::size_t>(path.size() - 1, 1));
  const GameState* after = _stage.StateAfter();
  const Pawn* pawn = after ? after->FindPawn(pawnId) : nullptr;
  Name owner = pawn ? pawn->PlayerId : Name();

  bool hasAura = _stage.board()->auras().PawnHasAura(pawnId);
  // The aura stays away for the whole walk and returns once at the end, unlike in Moves::Step,
  // where it fades on each tile.
  if (hasAura && path.size() > 1) _stage.board()->auras().FadeOutAuraZone(step / 4);
  for (std::size_t i = 1; i < path.size(); ++i) {
    BoardRenderer& board = *_stage.board();
    board.pawns().UpdatePawnFacing(pawnId, board.sides().GetFacingDirection(path[i - 1], path[i], owner));
    co_await Glide(_stage.PawnObject(pawnId), _stage.PlaceOf(path[i - 1]), _stage.PlaceOf(path[i]), step,
                   &ui::Ease::OutCubic);
    // Checked after each wait, because both the turn and the pawn's object may have ended
    // meanwhile.
    if (_stage.isCancelled || !_stage.PawnObject(pawnId)) co_return;
    Arrive(_stage, pawnId, path[i]);
  }
  FaceNearestEnemyKing(_stage, pawnId, owner, move.To);
  if (const GameState* state = _stage.StateAfter(); hasAura && state)
    _stage.board()->auras().FadeInAuraZone(*state, auraFade);
  co_await Seconds(0.2);
}

}  // namespace match::playback
