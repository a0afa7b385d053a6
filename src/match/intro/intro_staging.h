#pragma once
// Brings one side onto the board: its boat sails in, the king jumps out of it, the champions fall from the sky, the
// mascot comes through its portal. What is missing is left out.

#include "engine/assets/template.h"
#include "match/common.h"

namespace match {

class BoardRenderer;
class BoatManager;
class RidozManager;

// Times are seconds of game time.
struct IntroStage {
  // Looked for where the scene does not set them.
  Ref<BoardRenderer> boardRenderer;
  Ref<BoatManager> boatManager;
  Ref<RidozManager> ridozManager;
  Ref<Object> localBoatAnchor, opponentBoatAnchor;    // each holds its boat as its first child
  Ref<Object> localRidozAnchor, opponentRidozAnchor;  // the mascots' zones where they have no manager

  float boatArrivalDuration = 3, boatFadeInDuration = 1, boatArriveAnimationDelay = 0.3f;
  Vec3 localBoatStartOffset{-5, -3, 0}, opponentBoatStartOffset{5, 3, 0};

  float kingJumpDuration = 1;
  float kingJumpHeight = 4;      // of the arc's control point
  float kingShadowDrop = 1.25f;  // keeps the shadow on the ground: the figure's units in one of the world
  float kingSortingLerpDelay = 1.25f;
  std::string localKingJumpAnim = "spell1_North", opponentKingJumpAnim = "spell1_South";  // the last resort

  Ref<engine::Template> localSpawnFXPrefab, opponentSpawnFXPrefab;  // for the lower and the upper half of the board
  float pawnSpawnDelayAfterJump = 0.5f, pawnSpawnStagger = 1;
  float fadeInDelay = 2, pawnFadeInDuration = 0.5f;
  float sortingLerpDelay = 2, pawnSpawnSortingLerpDuration = 0.5f;

  float ridozEmoteDelay = 3;

  Object* BoatAnchor(bool isLocal) const { return (isLocal ? localBoatAnchor : opponentBoatAnchor).Get(); }
  Object* RidozZone(bool isLocal) const;
};

class IntroStaging {
 public:
  IntroStaging(Component& owner, const IntroStage& stage) : _owner(owner), _stage(stage) {}

  Sequence PlaySingleBoatArrival(bool isLocal);
  Sequence PlayJumpAndSpawns(bool isLocal, Name playerId);
  void RevealRidoz(bool isLocal);

 private:
  Ref<Object>& BoatKing(bool isLocal) { return isLocal ? _localBoatKing : _opponentBoatKing; }
  Sequence PlayKingJump(bool isLocal);
  void PlayJumpAnimation(Object& king, bool isLocal) const;
  Sequence Fly(Ref<Object> king, Position tile, int startOrder) const;
  void Land(Name playerId) const;
  Sequence PlayPawnSpawnSequence(Name playerId);
  Sequence PlaySinglePawnSpawn(Name pawnId, Ref<Object> pawn, Position tile, int mapHeight) const;
  void Cheer(Name pawnId) const;
  Sequence PlayRidozEmoteAfterDelay(bool isLocal) const;

  Component& _owner;
  const IntroStage& _stage;
  Ref<Object> _localBoatKing, _opponentBoatKing;  // until they jump
};

}  // namespace match
