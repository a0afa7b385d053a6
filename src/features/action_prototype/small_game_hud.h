#pragma once
// The boss's health above, the player's below, and a slot for each spell.

#include "features/action_prototype/small_game_enemies.h"
#include "features/action_prototype/small_game_player_input.h"

namespace features {

class SmallGameHealthBar : public Component {
 public:
  Ref<Picture> fill;
  Ref<Text> label;
  FIELDS(SmallGameHealthBar, fill, label)

  void Show(const SmallGameHealth& health);

 private:
  std::pair<int, int> _written{-1, -1};
};

class SmallGameSpellSlot : public Component {
 public:
  Ref<Picture> icon, cooldownOverlay;
  Ref<Text> cooldownText, keyLabel;
  FIELDS(SmallGameSpellSlot, icon, cooldownOverlay, cooldownText, keyLabel)

  static std::string Countdown(float secondsLeft);
  void Show(Ref<SmallGameSpellBase> spell, const std::string& key);
  void Frame() override;

 private:
  Ref<SmallGameSpellBase> _spell;
};

struct SmallGameHUD : Component {
  Ref<SmallGameSpellCaster> spellCaster;  // none: the first of the scene
  Ref<SmallGameEnemy> boss;               // none: the oldest enemy
  Ref<SmallGameHealthBar> bossBar, playerBar;
  Ref<Object> spellRow;
  FIELDS(SmallGameHUD, (spellCaster, MayMiss), (boss, MayMiss), bossBar, playerBar, spellRow)

  void Started() override;
  void Frame() override;
};

}  // namespace features
