#pragma once
// Energy that changes hands: orbs that are dropped and picked up, and the numbers that fly from them.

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
  Sequence PlayEnergyStealFeedback(core::EnergyStealEvent steal, int loot);  // `loot` flies to the thief's player
  // A duel's winner takes what the loser leaves, as soon as that one has faded.
  Sequence PlayDuelEnergyOrb(core::DuelEvent duel, Position tile);
  Sequence CollectDuelEnergyOrb(core::DuelEvent duel, Position tile);  // at once

  // What a dead pawn leaves: a new orb, or more in the one that lies there already.
  struct Dropped {
    Ref<OrbController> orb;
    float seconds = 0;  // until it lies there
  };
  Dropped DropOrb(Position tile, int amount);
  void DestroySpawnedOrbs();

 private:
  bool IsOrbSeen(const core::DuelEvent& duel) const;
  Sequence RemoveOrbAfterDelay(Position tile, float delay);
  OrbController* FindSpawnedOrb(Vec3 place) const;
  Sequence SpawnFloatingEnergyTextDelayed(Vec3 place, int amount, Ref<OrbController> orb, float delay, Name playerId);
  Sequence SpawnFloatingEnergyTextFromOrb(Vec3 place, int amount, Ref<OrbController> orb, Name playerId);
  Sequence SpawnFloatingStealText(Vec3 place, int amount);
  std::optional<Vec2> OnScreen(Vec3 place) const;
  std::optional<Vec2> TargetOf(Name playerId) const;  // on the screen, where that player's energy goes
  Object* MakeText(std::string_view name, std::string_view text, Color color, Vec2 pixel) const;

  Stage& _stage;
  VisualSpawner& _visuals;
  std::vector<Ref<Object>> _spawnedOrbs;
};

// What the winner gained by it.
int DuelLootCollected(const core::DuelEvent& duel);

}  // namespace match::playback
