/*
 * Polls the input each frame and hands the player and the aim to the spells or the basic attack,
 * which decide by their own cool-downs whether anything happens.
 */
#include "features/action_prototype/spells/small_game_spell_caster.h"

#include "base/text.h"
#include "engine/ui/devices.h"
#include "features/action_prototype/small_game_controller.h"
#include "features/action_prototype/small_game_player_input.h"
#include "ui/pointer/input_helper.h"

namespace features {

void SmallGameSpellCaster::Created() {
  if (!basicAttack) basicAttack = object().Get<SmallGameBasicAttack>();
}

void SmallGameSpellCaster::Frame() {
  SmallGameCharacter* player = SmallGameController::Player();
  if (!IsActive(Part(player))) return;
  // Spells and keys are paired by index and the shorter list sets the limit: with four spells and
  // three keys the fourth cannot be cast from here.
  for (std::size_t i = 0; i < std::min(spells.size(), spellKeys.size()); ++i)
    if (spells[i] && engine::Input()[spellKeys[i]].wentDown) spells[i]->TryCast(player, AimWorldPosition(*player));
  // A press over the interface is left to the interface and does not attack as well.
  if (leftClickBasicAttack && basicAttack && ui::InputHelper::PrimaryPressed() && !ui::InputHelper::IsPointerOverUI())
    basicAttack->TryAttack(player, AimWorldPosition(*player));
}

std::string SmallGameSpellCaster::GetKeyLabel(std::size_t slotIndex) const {
  if (slotIndex >= spellKeys.size()) return "?";
  std::string printed = engine::NameOnKeyboard(spellKeys[slotIndex]);
  // Prefers what is printed on the key and falls back on the name of the key value.
  return printed.empty() ? std::string(base::NameOf(spellKeys[slotIndex])) : base::Upper(printed);
}

Vec2 SmallGameSpellCaster::AimWorldPosition(const SmallGameCharacter& player) const {
  // When there is no ground point under the pointer, the aim is the player's own place.
  return GroundUnderPointer(worldCamera).value_or(player.Place());
}

}  // namespace features
