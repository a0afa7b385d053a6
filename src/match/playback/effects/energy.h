#pragma once
// Energy that changes hands: orbs that are picked up or dropped, and the numbers that fly from them.

#include "match/playback/stage.h"

namespace match {
class OrbController;
}

namespace match::playback {

class VisualSpawner;

class Energy {
 public:
  Energy(Stage& stage, VisualSpawner& visuals) : _stage(stage), _visuals(visuals) {}

  void PlayEnergyCollectedFeedback(const core::EnergyCollectedEvent& collected);
  Sequence PlayEnergyStealFeedback(core::EnergyStealEvent steal);

  // What a dead pawn leaves: a new orb, or more in the one that lies there already.
  struct Dropped {
    Ref<OrbController> orb;
    float seconds = 0;  // until it lies there
  };
  Dropped DropOrb(Position tile, int amount);
  void DestroySpawnedOrbs();

  Sequence SpawnFloatingEnergyTextFromOrb(Vec3 place, int amount, Ref<OrbController> orb, Name playerId);
  Sequence SpawnFloatingEnergyTextDelayed(Vec3 place, int amount, Ref<OrbController> orb, float delay, Name playerId);
  Sequence SpawnFloatingStealText(Vec3 place, int amount);

 private:
  Sequence RemoveOrbAfterDelay(Position tile, float delay);

  [[maybe_unused]] Stage& _stage;
  [[maybe_unused]] VisualSpawner& _visuals;
  std::vector<Ref<Object>> _spawnedOrbs;
};

}  // namespace match::playback
