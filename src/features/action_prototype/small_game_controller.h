#pragma once
// A prototype beside the game: one champion in real time against a boss. Nothing leads here but
// `./play --scene SmallGame`. The controller owns the player: who it is, and that it comes back.

#include "features/action_prototype/small_game_character.h"
#include "features/action_prototype/small_game_health.h"

namespace features {

class SmallGameController : public Component {
 public:
  base::Name selectedPawnId = "wakz";
  base::Name selectedSkinId;  // none: the champion's default
  core::EvolutionLevel evolutionLevel = core::EvolutionLevel::Bronze;
  std::vector<base::Name> playablePawnIds;  // none: every champion
  Ref<Object> spawnPoint;                   // none: where the controller is
  float moveSpeed = 4;
  float playerMaxHealth = 100;
  float respawnDelay = 2;
  bool tabCyclesCharacter = true;
  FIELDS(SmallGameController, selectedPawnId, selectedSkinId, evolutionLevel, playablePawnIds, (spawnPoint, MayMiss),
         moveSpeed, playerMaxHealth, respawnDelay, tabCyclesCharacter)

  Ref<SmallGameCharacter> PlayerCharacter;  // inactive while dead
  Ref<SmallGameHealth> PlayerHealth;

  static SmallGameController* Instance() { return _instance.Get(); }
  static SmallGameCharacter* Player() { return _instance ? _instance->PlayerCharacter.Get() : nullptr; }

  void Created() override { _instance = *this; }
  void Started() override { SpawnPlayer(); }
  void Frame() override;

  void SpawnPlayer();
  void SelectCharacter(base::Name pawnId, std::optional<base::Name> skinId = {});
  void CycleCharacter(int delta);
  std::vector<base::Name> GetPlayablePawnIds() const;

 private:
  Sequence RespawnPlayer();
  void PutPlayerAtSpawn();

  static inline Ref<SmallGameController> _instance;
};

// On a camera: it eases towards the player.
struct SmallGameCameraFollow : Component {
  Ref<Object> target;  // none: the player
  float smoothSpeed = 6;
  Vec2 offset;
  FIELDS(SmallGameCameraFollow, (target, MayMiss), smoothSpeed, offset)

  void Late() override;
};

}  // namespace features
