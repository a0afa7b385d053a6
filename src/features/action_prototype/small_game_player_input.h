#pragma once
// What the player does: walk, cast and attack.

#include "engine/assets/template.h"
#include "engine/graphics/camera.h"
#include "engine/ui/keys.h"
#include "features/action_prototype/small_game_abilities.h"
#include "features/action_prototype/small_game_character.h"
#include "features/action_prototype/small_game_pathfinder.h"

namespace features {

std::optional<Vec2> GroundUnderPointer(Ref<engine::Camera> camera);  // none: the main one

// The right button walks: a click to a place, held towards the pointer.
class SmallGamePlayerInput : public Component {
 public:
  bool holdToMove = true;
  Ref<SmallGamePathfinder> pathfinder;  // none: the one beside it, else the first of the scene
  Ref<engine::Camera> worldCamera;
  bool showClickMarker = true;
  Color clickMarkerColor{0.35f, 1, 0.45f, 1};
  Ref<engine::Template> clickMarkerPrefab;  // in place of the plain marker
  float clickMarkerLifetime = 0.6f;         // of that one; 0 keeps it
  FIELDS(SmallGamePlayerInput, holdToMove, (pathfinder, MayMiss), (worldCamera, MayMiss), showClickMarker,
         clickMarkerColor, clickMarkerPrefab, clickMarkerLifetime)

  void Created() override;
  void Frame() override;

  std::optional<Vec2> IssueMoveOrder(SmallGameCharacter& character, Vec2 world) const {
    return character.WalkTo(world, pathfinder.Get());
  }
  void SpawnMarker(Vec2 position) const;

 private:
  bool EntersAnotherCell(Vec2 place);

  std::optional<SmallGamePathfinder::Cell> _heldCell;
};

// Keys cast the spells and the left button attacks, all towards the pointer.
struct SmallGameSpellCaster : Component {
  std::vector<Ref<SmallGameSpellBase>> spells;
  std::vector<engine::Key> spellKeys{engine::Key::Q, engine::Key::W, engine::Key::E};
  Ref<SmallGameBasicAttack> basicAttack;  // none: the one beside it
  bool leftClickBasicAttack = true;
  Ref<engine::Camera> worldCamera;
  FIELDS(SmallGameSpellCaster, spells, spellKeys, (basicAttack, MayMiss), leftClickBasicAttack, (worldCamera, MayMiss))

  void Created() override;
  void Frame() override;

  std::string GetKeyLabel(std::size_t slotIndex) const;
  Vec2 AimWorldPosition(const SmallGameCharacter& player) const;
};

}  // namespace features
