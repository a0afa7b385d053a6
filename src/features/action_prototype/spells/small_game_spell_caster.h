#pragma once
// Keys cast the spells and the left button attacks, all towards the pointer.

#include "engine/graphics/camera.h"
#include "engine/ui/keys.h"
#include "features/action_prototype/spells/small_game_basic_attack.h"

namespace features {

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
