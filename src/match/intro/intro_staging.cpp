/*
 * Brings one side at a time onto the board: its boat sails in, the king jumps ashore, the other
 * pawns fade in under an effect, and the mascot appears. The king is shown by three objects in
 * turn, one seated in the boat, one that flies, and the board's own, which takes over at landing.
 * The boat must come before the jump, which looks for the king seated in it. Scene parts and
 * timings come from _stage, and steps that overlap are started on _owner. A missing part ends its
 * step early, so the opening goes on without it.
 */
#include "match/intro/intro_staging.h"

#include "base/log.h"
#include "base/maths.h"
#include "base/random.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/companions/boats/boat_manager.h"
#include "match/companions/mascots/ridoz_manager.h"
#include "match/intro/intro_sides.h"
#include "match/playback/motion.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

using base::Format, engine::Graphic, engine::NextFrame, engine::Seconds, engine::SkeletonGraphic;
using ui::Ease, ui::SoundManager, ui::Sounds;

// Used for the boat and for the jump, with different facings, so that both figures wear the same
// skin. Gives null where the catalogue has no king.
Ref<engine::Template> KingFigure(bool isLocal, FacingDirection facing) {
  const content::PawnSO* king = content::Get().pawns.kingPawn;
  if (!king) return nullptr;
  return content::Load(king->GetDirectionalPrefab(EvolutionLevel::Bronze, facing, intro::ResolveKingSkinId(isLocal)));
}

void SetSkeletonsAlpha(const Object& root, float alpha) {
  for (auto* skeleton : root.AllInChildren<SkeletonGraphic>(engine::Inactive::Include))
    engine::SetAlpha(skeleton, alpha);
}

// Prefers the skeleton and falls back to another graphic. It may give null, which OrderOf turns
// into order 0.
Graphic* RendererOf(const Object& figure) {
  Graphic* skeleton = figure.InChildren<SkeletonGraphic>();
  return skeleton ? skeleton : figure.InChildren<Graphic>();
}

int OrderOf(const Object& figure) { return RendererOf(figure) ? RendererOf(figure)->sortingOrder : 0; }
// Orders are whole numbers, so the blend is rounded: from 10 to 20 at 0.26 gives 12.6, hence 13.
int OrderBetween(int from, int to, float part) { return base::Round(base::Lerp<double>(from, to, part)); }

}  // namespace

Object* IntroStage::RidozZone(bool isLocal) const {
  // The anchors count only where there is no manager.
  if (!ridozManager) return (isLocal ? localRidozAnchor : opponentRidozAnchor).Get();
  return isLocal ? ridozManager->ActiveLocalRidozZone() : ridozManager->ActiveOpponentRidozZone();
}

// --- the boat ---------------------------------------------------------------------------------------------------

Sequence IntroStaging::PlaySingleBoatArrival(bool isLocal) {
  Object* anchor = _stage.BoatAnchor(isLocal);
  engine::SetActive(anchor, true);
  // The anchor's first child is taken for the boat. Without one the step ends here, with no sound
  // and no king.
  Ref<Object> boat = anchor ? anchor->Child(0) : nullptr;
  if (!boat) co_return;
  if (_stage.boatManager) {
    FacingDirection ashore = isLocal ? FacingDirection::East : FacingDirection::South;
    // Kept in BoatKing, where PlayKingJump finds it later.
    BoatKing(isLocal) = _stage.boatManager->SpawnKingInBoat(KingFigure(isLocal, ashore), isLocal);
  }
  SoundManager::Sfx(&Sounds::introBoatArrival);
  // On a timer of its own, so the animation can begin while the boat is still under way.
  _owner.Start(engine::After(_stage.boatArriveAnimationDelay, [this, isLocal] {
    if (_stage.boatManager) _stage.boatManager->PlayArrive(isLocal);
  }));
  // Read before the boat is moved, as this is where it has to end. With an offset of 10 the boat
  // starts 10 away, and at half time OutCubic gives 0.875, which leaves 1.25.
  Vec3 rest = boat->transform().LocalPosition();
  Vec3 offset = isLocal ? _stage.localBoatStartOffset : _stage.opponentBoatStartOffset;
  co_await playback::Animate(boat, _stage.boatArrivalDuration, [=, this](Object& sailing, float u) {
    sailing.transform().SetLocalPosition(rest + offset * (1 - Ease::OutCubic(u)));
    // Turns u back into seconds, because the fade has its own duration. The last step sets 1
    // outright, so a fade longer than the trip does not leave the boat half transparent.
    SetSkeletonsAlpha(sailing, u < 1 ? Ease::K(u * _stage.boatArrivalDuration, 0, _stage.boatFadeInDuration) : 1);
  });
}

// --- the king ---------------------------------------------------------------------------------------------------

Sequence IntroStaging::PlayJumpAndSpawns(bool isLocal, Name playerId) {
  if (!_stage.boardRenderer) co_return;
  // Runs beside the spawning of the pawns. It is awaited at the end, so the side is finished when
  // the slower of the two is.
  engine::SequenceHandle jump = _owner.Start(PlayKingJump(isLocal));
  co_await Seconds(_stage.pawnSpawnDelayAfterJump);
  co_await PlayPawnSpawnSequence(playerId);
  co_await jump;
}

Sequence IntroStaging::PlayKingJump(bool isLocal) {
  Ref<Object> seated = BoatKing(isLocal);
  if (!seated) co_return;
  Name playerId = intro::PlayerIdOf(isLocal);
  // Looked up before anything is destroyed, so a skipped jump leaves the king sitting in the boat.
  std::optional<Position> tile = _stage.boardRenderer->pawns().GetKingPosition(playerId);
  if (!tile)
    co_return base::LogWarning(
        Format("[GameIntroController] PlayKingJump found no board king for playerId='{0}' "
               "(LocalPlayerId='{1}'). Jump skipped; king force-shown by the intro safety net.",
               playerId, intro::PlayerIdOf(true)));
  // Place and order must be read before the seated king is destroyed, since the flying one takes
  // over both.
  Vec3 start = seated->transform().Position();
  int startOrder = OrderOf(*seated);
  engine::Destroy(seated);
  Ref<engine::Template> figure = KingFigure(isLocal, isLocal ? FacingDirection::North : FacingDirection::South);
  Ref<Object> king = figure ? engine::Spawn(figure) : nullptr;
  // Without a figure the jump ends here, and the board's king appears when the controller shows
  // the whole board.
  if (!king) co_return;

  king->transform().SetPosition(start);
  PlayJumpAnimation(*king, isLocal);
  SoundManager::Sfx(&Sounds::introKingJump);
  co_await Fly(king, *tile, startOrder);
  // The board's king is activated before the flying one goes, so the tile is not left without a
  // king in between.
  Land(playerId);
  engine::Destroy(king);
}

void IntroStaging::PlayJumpAnimation(Object& king, bool isLocal) const {
  auto* skeleton = king.InChildren<SkeletonGraphic>();
  if (!skeleton || !skeleton->Pose()) return;
  const std::string& lastResort = isLocal ? _stage.localKingJumpAnim : _stage.opponentKingJumpAnim;
  // The first of the three names that the skeleton has is played. If it has none, a warning is
  // logged and the flight goes on without an animation.
  for (const std::string& name : {PawnFigure::StateAnimName(skeleton->Animation(), PawnStateAnim::Jump),
                                  PawnFigure::StateAnimName(skeleton->Animation(), PawnStateAnim::Action), lastResort})
    if (skeleton->Pose()->Data().FindAnimation(name)) return void(engine::Play(skeleton, name, false));
  base::LogWarning(
      Format("[GameIntroController] King skin '{0}' has no '{1}' animation — performing the jump without it.",
             intro::ResolveKingSkinId(isLocal), lastResort));
}

Sequence IntroStaging::Fly(Ref<Object> king, Position tile, int startOrder) const {
  const BoardGrid& grid = _stage.boardRenderer->grid();
  Vec3 start = king->transform().Position(), target = grid.GridToWorld(tile);
  // The control point of a quadratic curve, above the middle of the way. The curve rises only half
  // as far: between two points at height 0 and with a jump height of 4, the king is at 2 at half
  // time.
  Vec3 control = (start + target) * 0.5f + Vec3(0, _stage.kingJumpHeight);
  int targetOrder = grid.GetPawnSortingOrder(tile);
  return playback::Animate(king, _stage.kingJumpDuration, [=, this](Object& figure, float t) {
    Vec3 place = base::Lerp(base::Lerp(start, control, t), base::Lerp(control, target, t), t);
    figure.transform().SetPosition(place);
    // The order keeps its start value for the length of the delay and reaches that of the tile as
    // the jump ends.
    float sorted = Ease::K(t * _stage.kingJumpDuration, _stage.kingSortingLerpDelay,
                           _stage.kingJumpDuration - _stage.kingSortingLerpDelay);
    int order = OrderBetween(startOrder, targetOrder, sorted);
    engine::SetOrder(RendererOf(figure), order);
    // The figure's second child is taken for its shadow; a figure without one is finished here.
    Object* shadow = figure.Child(1);
    if (!shadow) return;
    Vec3 below = shadow->transform().LocalPosition();
    // Taking away the straight line from start to target leaves the height of the arc alone. With
    // an arc of 2 and a drop of 0.5 the shadow lies at -1, and at both ends of the jump it is back
    // at 0.
    below.y = -_stage.kingShadowDrop * (place.y - base::Lerp(start.y, target.y, t));
    shadow->transform().SetLocalPosition(below);
    // One below the king, so the shadow is drawn behind it.
    engine::SetOrder(shadow->InChildren<Graphic>(), order - 1);
  });
}

void IntroStaging::Land(Name playerId) const {
  SoundManager::Sfx(&Sounds::introKingLand);
  // Tested again because the flight took time, in which the board may have gone.
  Object* king = _stage.boardRenderer ? _stage.boardRenderer->pawns().GetKingObject(playerId) : nullptr;
  engine::SetActive(king, true);
  PawnFigure(king).PlayState(PawnStateAnim::Victory, false);
}

// --- the champions ----------------------------------------------------------------------------------------------

Sequence IntroStaging::PlayPawnSpawnSequence(Name playerId) {
  if (!_stage.boardRenderer) co_return;
  std::vector<BoardPawns::PawnOnTile> pawns = _stage.boardRenderer->pawns().GetPlayerNonKingPawns(playerId);
  if (pawns.empty())
    co_return base::LogWarning(
        Format("[GameIntroController] PlayPawnSpawnSequence found 0 pawns for playerId='{0}' "
               "(LocalPlayerId='{1}'). Pawns force-shown by the intro safety net without spawn FX.",
               playerId, intro::PlayerIdOf(true)));
  // The pawns appear in a random order, not in that of the board.
  base::SharedRandom().Shuffle(pawns);
  const GameState* state = _stage.boardRenderer->match().CurrentState();
  int mapHeight = state ? state->Height() : _stage.boardRenderer->grid().Height();
  engine::SequenceHandle last;
  for (const BoardPawns::PawnOnTile& pawn : pawns) {
    // Comparing addresses spares the first pawn the wait. With a stagger of 0.2 s, three pawns
    // start at 0, 0.2 and 0.4 s.
    if (&pawn != &pawns.front()) co_await Seconds(_stage.pawnSpawnStagger);
    last = _owner.Start(PlaySinglePawnSpawn(pawn.pawnId, pawn.object, pawn.tile, mapHeight));
  }
  // Waiting for the last is enough where the pawns have the same effect: their sequences are then
  // equally long, so the earlier ones end first.
  co_await last;
}

Sequence IntroStaging::PlaySinglePawnSpawn(Name pawnId, Ref<Object> pawn, Position tile, int mapHeight) const {
  if (!_stage.boardRenderer) co_return;
  // Activated at once, yet the loop below sets its alpha before the first wait, so with an effect
  // it does not show ahead of its time.
  engine::SetActive(pawn, true);
  // The tile decides, not the player. On a map 9 high, 9 / 2 is 4, so rows from 5 up take the
  // opponent's effect and rows 0 to 4 the local one.
  Ref<engine::Template> source = tile.Y > mapHeight / 2 ? _stage.opponentSpawnFXPrefab : _stage.localSpawnFXPrefab;
  Ref<Object> effect = source ? engine::Spawn(source) : nullptr;
  // Without an effect there is no fade either: the pawn stands there at once and cheers.
  if (!effect) co_return Cheer(pawnId);
  effect->transform().SetPosition(_stage.boardRenderer->grid().GridToWorld(tile));
  engine::Play(effect->InChildren<SkeletonGraphic>(), "animation2", false);
  SoundManager::Instance().PlayRandomSound(content::Get().sounds.introCometSpawnLocal);

  Ref<Graphic> renderer = RendererOf(*effect);
  // One above the pawn's own order, so the effect ends up in front of it.
  int startOrder = OrderOf(*effect), targetOrder = _stage.boardRenderer->grid().GetPawnSortingOrder(tile) + 1;
  bool hasAppeared = false;
  for (float clock = 0; clock < _stage.fadeInDelay + _stage.pawnFadeInDuration; clock += co_await NextFrame()) {
    // The exchange lets sound and cheer happen once, on the first frame at or past the delay.
    if (clock >= _stage.fadeInDelay && !std::exchange(hasAppeared, true)) {
      SoundManager::Sfx(&Sounds::introPawnAppear);
      Cheer(pawnId);
    }
    float sorted = Ease::K(clock, _stage.sortingLerpDelay, _stage.pawnSpawnSortingLerpDuration);
    engine::SetOrder(renderer, OrderBetween(startOrder, targetOrder, sorted));
    SetPawnAlpha(pawn.Get(), Ease::K(clock, _stage.fadeInDelay, _stage.pawnFadeInDuration));
  }
  // The loop stops once the clock reaches the total, so its last pass may have left the alpha
  // short of 1.
  SetPawnAlpha(pawn.Get(), 1);
  engine::Destroy(effect);
}

void IntroStaging::Cheer(Name pawnId) const {
  if (_stage.boardRenderer) _stage.boardRenderer->animations().PlayPawnStateAnimation(pawnId, PawnStateAnim::Victory);
}

// --- the mascot -------------------------------------------------------------------------------------------------

void IntroStaging::RevealRidoz(bool isLocal) {
  // The zone is made active before its mascot is told to appear. The emote follows on a timer, so
  // the caller does not wait for it.
  engine::SetActive(_stage.RidozZone(isLocal), true);
  if (_stage.ridozManager) _stage.ridozManager->PlayRidozAppear(isLocal);
  SoundManager::Sfx(&Sounds::introRidozPortal);
  _owner.Start(PlayRidozEmoteAfterDelay(isLocal));
}

Sequence IntroStaging::PlayRidozEmoteAfterDelay(bool isLocal) const {
  co_await Seconds(_stage.ridozEmoteDelay);
  SoundManager::Sfx(&Sounds::introRidozAppear);
  // Tested after the wait, since the manager may have gone in the meantime.
  if (!_stage.ridozManager) co_return;
  if (isLocal) _stage.ridozManager->PlayEmoteStart();
  else _stage.ridozManager->PlayOpponentEmoteStart();
}

}  // namespace match
