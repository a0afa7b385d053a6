/*
 * Turns mouse and keys into orders for the player's character. One component sends the right
 * button's place to WalkTo through the pathfinder and marks the end of a clicked walk; the other
 * casts spells and attacks towards the pointer. Both get the player from SmallGameController each
 * frame and the aim from GroundUnderPointer.
 */
#include "features/action_prototype/small_game_player_input.h"

#include "base/text.h"
#include "engine/objects/world.h"
#include "engine/ui/devices.h"
#include "features/action_prototype/small_game_controller.h"
#include "features/action_prototype/small_game_ground_marks.h"
#include "features/action_prototype/small_game_shapes.h"
#include "ui/pointer/input_helper.h"

namespace features {

using ui::InputHelper;

std::optional<Vec2> GroundUnderPointer(Ref<engine::Camera> camera) {
  if (!camera) camera = engine::Camera::Main(engine::World::Current());
  return camera ? std::optional(camera->ScreenToWorld(InputHelper::PointerPosition())) : std::nullopt;
}

void SmallGamePlayerInput::Created() {
  if (!pathfinder) pathfinder = object().Get<SmallGamePathfinder>();
  if (!pathfinder) pathfinder = world().Find<SmallGamePathfinder>(engine::Inactive::Include);
}

void SmallGamePlayerInput::Frame() {
  SmallGameCharacter* player = SmallGameController::Player();
  if (!player) return;
  bool isClicked = InputHelper::SecondaryPressed();
  // The frame of the press counts as a click and not as holding, so it gives its order without the
  // cell test.
  bool isHeld = holdToMove && !isClicked && engine::Input()[engine::RightButton].isHeld;
  if (!isClicked && !isHeld) return _heldCell.reset();
  if (InputHelper::IsPointerOverUI()) return;

  std::optional<Vec2> wanted = GroundUnderPointer(worldCamera);
  if (!wanted || (isHeld && !EntersAnotherCell(*wanted))) return;
  std::optional<Vec2> end = IssueMoveOrder(*player, *wanted);
  if (isClicked && end) SpawnMarker(*end);
}

// Limits a held button to one order per cell entered, not one per frame. The stored cell is empty
// after a release, so the first held frame passes. Without a map there are no cells to compare,
// and every held frame passes.
bool SmallGamePlayerInput::EntersAnotherCell(Vec2 place) {
  if (!pathfinder || !pathfinder->HasMap()) return true;
  SmallGamePathfinder::Cell cell = pathfinder->CellOf(place);
  return std::exchange(_heldCell, cell) != cell;
}

void SmallGamePlayerInput::SpawnMarker(Vec2 position) const {
  if (!showClickMarker) return;
  if (clickMarkerPrefab) SmallGameShapes::SpawnEffect(clickMarkerPrefab, position, clickMarkerLifetime);
  else SmallGameClickMarker::Show(position, clickMarkerColor);
}

// --- spells ---

void SmallGameSpellCaster::Created() {
  if (!basicAttack) basicAttack = object().Get<SmallGameBasicAttack>();
}

void SmallGameSpellCaster::Frame() {
  SmallGameCharacter* player = SmallGameController::Player();
  if (!IsActive(Part(player))) return;
  // Spells and keys pair up by index; a spell beyond the last key cannot be cast from here, and an
  // empty slot is skipped.
  for (std::size_t i = 0; i < std::min(spells.size(), spellKeys.size()); ++i)
    if (spells[i] && engine::Input()[spellKeys[i]].wentDown) spells[i]->TryCast(player, AimWorldPosition(*player));
  if (leftClickBasicAttack && basicAttack && ui::InputHelper::PrimaryPressed() && !ui::InputHelper::IsPointerOverUI())
    basicAttack->TryAttack(player, AimWorldPosition(*player));
}

// Prefers what the keyboard prints on the key, in capitals, and falls back to the key's own name.
// A slot without a key shows "?".
std::string SmallGameSpellCaster::GetKeyLabel(std::size_t slotIndex) const {
  if (slotIndex >= spellKeys.size()) return "?";
  std::string printed = engine::NameOnKeyboard(spellKeys[slotIndex]);
  return printed.empty() ? std::string(base::NameOf(spellKeys[slotIndex])) : base::Upper(printed);
}

// Without a camera the aim is the player's own place, so it has no direction.
Vec2 SmallGameSpellCaster::AimWorldPosition(const SmallGameCharacter& player) const {
  return GroundUnderPointer(worldCamera).value_or(player.Place());
}

}  // namespace features
