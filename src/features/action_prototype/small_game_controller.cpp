/*
 * Creates the player's character with its health, brings it back after a death and changes its
 * champion on request. A death arrives as the OnDied event and starts a sequence that switches the
 * character off, waits, and returns it to the spawn point with full health. Changing champion
 * dresses the same object anew, so its place and health carry over. The camera finds the player
 * through the controller's static Player.
 */
#include "features/action_prototype/small_game_controller.h"

#include "base/log.h"
#include "base/maths.h"
#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "engine/ui/devices.h"
#include "features/action_prototype/small_game_grid.h"

namespace features {

void SmallGameController::SpawnPlayer() {
  const content::PawnSO* champion = content::Get().pawns.GetPawnById(selectedPawnId);
  if (!champion) return base::LogError("[SmallGame] Pawn '" + selectedPawnId.String() + "' not found in PawnDatabase");
  Object& player = world().Create("Player_" + selectedPawnId.String());
  PlayerCharacter = player.Add<SmallGameCharacter>();
  PutPlayerAtSpawn();
  PlayerCharacter->moveSpeed = moveSpeed;
  PlayerCharacter->Setup(champion, selectedSkinId, evolutionLevel);
  PlayerHealth = SmallGameHealth::AddTo(player, playerMaxHealth);
  WhileAlive(PlayerHealth->OnDied, [this] { Start(RespawnPlayer()); });
}

void SmallGameController::PutPlayerAtSpawn() {
  PutOnGround(PlayerCharacter, spawnPoint ? GroundPlaceOf(spawnPoint) : GroundPlaceOf(this));
}

// Runs on the controller, since the player's own object is switched off during the wait. The
// character is tested again afterwards because it may have been destroyed meanwhile.
Sequence SmallGameController::RespawnPlayer() {
  if (!PlayerCharacter) co_return;
  PlayerCharacter->Stop();
  SetActive(PlayerCharacter, false);
  co_await engine::Seconds(respawnDelay);
  if (!PlayerCharacter) co_return;
  PutPlayerAtSpawn();
  SetActive(PlayerCharacter, true);
  PlayerHealth->ResetFull();
}

// --- which champion ---------------------------------------------------------------------------------------------

void SmallGameController::Frame() {
  if (tabCyclesCharacter && engine::Input()[engine::Key::Tab].wentDown) CycleCharacter(+1);
}

std::vector<base::Name> SmallGameController::GetPlayablePawnIds() const {
  if (!playablePawnIds.empty()) return playablePawnIds;
  std::vector<base::Name> ids;
  // The king and entries without an id are left out; a list set by hand is used as it stands.
  for (const content::PawnSO* pawn : content::Get().pawns.allPawns)
    if (pawn && !pawn->isKing && pawn->pawnId) ids.push_back(pawn->pawnId);
  return ids;
}

void SmallGameController::CycleCharacter(int delta) {
  std::vector<base::Name> ids = GetPlayablePawnIds();
  if (ids.empty()) return;
  auto selected = std::ranges::find(ids, selectedPawnId);
  // An unknown selection counts as -1, so that a step of +1 leads to the first id.
  std::ptrdiff_t index = selected == ids.end() ? -1 : selected - ids.begin(), count = std::ssize(ids);
  // The remainder keeps the sign in C++, hence the second round: from index 0 of 5, a step of -1
  // gives -1, then 4, the last.
  SelectCharacter(ids.begin()[((index + delta) % count + count) % count]);
}

void SmallGameController::SelectCharacter(base::Name pawnId, std::optional<base::Name> skinId) {
  if (!pawnId) return;
  const content::PawnSO* champion = content::Get().pawns.GetPawnById(pawnId);
  if (!champion) return base::LogWarning("[SmallGame] Unknown pawn id '" + pawnId.String() + "'");
  selectedPawnId = pawnId;
  selectedSkinId = skinId.value_or(selectedSkinId);
  // There is no character yet if the first spawn failed, so a valid choice spawns one now.
  if (!PlayerCharacter) return SpawnPlayer();
  PlayerCharacter->Stop();
  PlayerCharacter->Setup(champion, selectedSkinId, evolutionLevel);
  PlayerCharacter->object().Rename("Player_" + pawnId.String());
}

// --- the camera -------------------------------------------------------------------------------------------------

void SmallGameCameraFollow::Late() {
  Part followed = target ? Part(target) : Part(SmallGameController::Player());
  if (!followed) return;
  // The exponential makes the pace independent of the frame rate: at speed 6, a frame of 1/60
  // second covers about 9.5% of the way left, and two such frames cover as much as a single one of
  // 1/30.
  float share = 1 - std::exp(-smoothSpeed * engine::Time().delta);
  PutOnGround(this, base::Lerp(GroundPlaceOf(this), GroundPlaceOf(followed) + offset, share));
}

}  // namespace features
