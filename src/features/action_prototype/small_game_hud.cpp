/*
 * Copies the state of the fight into the interface by polling each frame. Slots are made once in
 * Started from the caster's spells, then refresh their own cooldowns, while the HUD's Frame feeds
 * both health bars and picks a boss when it has none.
 */
#include "features/action_prototype/small_game_hud.h"

#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "features/action_prototype/small_game_controller.h"
#include "ui/loc/culture_in_use.h"

namespace features {

void SmallGameHealthBar::Show(const SmallGameHealth& health) {
  SetFill(fill, health.Ratio());
  // Rounded up, so a living 0.3 points reads 1 and not 0. The text is set again when either whole
  // number changes.
  std::pair points{static_cast<int>(std::ceil(health.CurrentHealth)), static_cast<int>(std::ceil(health.maxHealth))};
  if (std::exchange(_written, points) != points) SetText(label, base::Format("{0} / {1}", points.first, points.second));
}

void SmallGameSpellSlot::Show(Ref<SmallGameSpellBase> spell, const std::string& key) {
  _spell = spell;
  object().Rename("Spell_" + key);
  SetText(keyLabel, key);
  if (!spell || !spell->Icon()) return;
  SetSprite(icon, spell->Icon());
  engine::SetColor(icon, {});
}

// Whole seconds are rounded up, so 2.1 gives "3", while 0.4 gives "0.4" with the culture's own
// decimal sign. At 0.05 or less the text is empty.
std::string SmallGameSpellSlot::Countdown(float secondsLeft) {
  if (secondsLeft <= 0.05f) return "";
  if (secondsLeft >= 1) return std::to_string(static_cast<int>(std::ceil(secondsLeft)));
  return ui::CultureInUse().Number(secondsLeft, "0.0");
}

void SmallGameSpellSlot::Frame() {
  if (!_spell) return;
  SetFill(cooldownOverlay, _spell->CooldownRatio());
  SetText(cooldownText, Countdown(_spell->CooldownRemaining()));
}

void SmallGameHUD::Started() {
  if (!spellCaster) spellCaster = world().Find<SmallGameSpellCaster>();
  for (std::size_t i = 0; spellCaster && i < spellCaster->spells.size(); ++i)
    if (auto* slot = engine::Spawn<SmallGameSpellSlot>("action_prototype/spell_slot", spellRow))
      slot->Show(spellCaster->spells[i], spellCaster->GetKeyLabel(i));
}

void SmallGameHUD::Frame() {
  const SmallGameController* controller = SmallGameController::Instance();
  if (playerBar && controller && controller->PlayerHealth) playerBar->Show(*controller->PlayerHealth);

  if (!boss && !SmallGameEnemy::All().empty()) boss = SmallGameEnemy::All().front();
  // A boss that is dead but not yet destroyed hides the bar too.
  bool isBossAlive = boss && boss->Health && !boss->Health->IsDead();
  SetActive(bossBar, isBossAlive);
  if (bossBar && isBossAlive) bossBar->Show(*boss->Health);
}

}  // namespace features
