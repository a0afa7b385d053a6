/*
 * Makes the small game's components known to the engine by type alone, in four groups: control and
 * character, spells, enemies, and display. It needs no instance of them, and the caller decides
 * when it runs.
 */
#include "features/action_prototype/small_game_controller.h"
#include "features/action_prototype/small_game_enemies.h"
#include "features/action_prototype/small_game_hud.h"
#include "features/action_prototype/small_game_player_input.h"
#include "features/action_prototype/small_game_spells.h"
#include "features/features_setup.h"

namespace features {

void RegisterActionPrototype() {
  using engine::Register;
  Register<SmallGameController, SmallGameCameraFollow, SmallGameCharacter, SmallGameHealth, SmallGamePathfinder,
           SmallGamePlayerInput>();
  Register<SmallGameSpellCaster, SmallGameBasicAttack, SmallGameArrowSpell, SmallGameLaserSpell, SmallGameLaughSpell>();
  Register<SmallGameEnemy, SmallGameChaseAI, SmallGameMeteorCaster>();
  Register<SmallGameHUD, SmallGameHealthBar, SmallGameSpellSlot>();
}

}  // namespace features
