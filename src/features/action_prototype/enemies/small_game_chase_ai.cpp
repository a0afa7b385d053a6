/*
 * Steers an enemy each frame by its distance to the player: too far or close enough it stands
 * still, in between it walks along a path renewed at intervals.
 */
#include "features/action_prototype/enemies/small_game_chase_ai.h"

#include "engine/objects/world.h"
#include "features/action_prototype/small_game_controller.h"
#include "features/action_prototype/small_game_grid.h"
#include "features/action_prototype/small_game_pathfinder.h"

namespace features {

void SmallGameChaseAI::Frame() {
  const SmallGameCharacter* player = SmallGameController::Player();
  auto* self = object().Get<SmallGameCharacter>();
  if (!player || !self) return;
  // Set every frame, so it follows changes of the player's speed: 4 becomes 3 at a ratio of 0.75.
  self->moveSpeed = speedRatio * player->moveSpeed;
  float distance = (player->Place() - self->Place()).Length();
  if (aggroRangeTiles > 0 && distance > SmallGameGrid::Tiles(aggroRangeTiles)) {
    self->Stop();
  } else if (distance <= SmallGameGrid::Tiles(stopDistanceTiles)) {
    self->Stop();
    self->FaceTowards(player->Place());
  } else if (engine::Time().time >= _nextRepath) {
    _nextRepath = engine::Time().time + repathInterval;
    self->WalkTo(player->Place(), world().Find<SmallGamePathfinder>());
  }
}

}  // namespace features
