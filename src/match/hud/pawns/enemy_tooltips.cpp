/*
 * Shows one tooltip at a time for the spell icon or the loot of an enemy pastille. Follow finds
 * the area under the pointer, remembers it in _area and acts only when it changes. On phones
 * leaving the area hides nothing, and ForgetDismissed clears _area once the tooltip has gone.
 */
#include "match/hud/pawns/enemy_tooltips.h"

#include "content/device/device_platform.h"
#include "engine/ui/canvas.h"
#include "match/hud/pawns/champions.h"
#include "match/hud/pawns/enemy_groups.h"
#include "match/hud/pawns/pastille.h"
#include "ui/loc/loc.h"
#include "ui/tooltip/tooltip_manager.h"

namespace match {
namespace {

using content::DevicePlatform, ui::Loc, ui::TooltipManager;

Object* AreaAt(const Pastille& pastille, Vec2 pointer) {
  if (!pastille.ShowsMore()) return nullptr;
  // The spell icon is tested first and wins where the two overlap; an area that is switched off is
  // passed over.
  for (engine::Part area : {engine::Part(pastille.spellIcon), engine::Part(pastille.loot)})
    if (IsActive(area) && ContainsPixel(area, pointer)) return area.Get();
  return nullptr;
}

}  // namespace

void EnemyTooltips::Follow(const Pastille* pastille, const Pawn* enemy, Vec2 pointer) {
  Object* area = pastille && enemy ? AreaAt(*pastille, pointer) : nullptr;
  if (area == _area.Get() || (!area && DevicePlatform::IsMobile())) return;
  // Set before Show, which places the tooltip at the position of _area.
  _area = area;
  if (!area) {
    if (TooltipManager* tooltips = TooltipManager::Instance()) tooltips->Hide();
  } else if (area == pastille->loot.Get()) {
    int orbs = GetEnergyDropAmount(*enemy);
    Show(Loc::T("hud.loot"), Loc::T("code.gamehud.quand_cette_unite_meurt_elle_laisse_au_sol", orbs,
                                    ui::LocFormat::Plural(orbs, "hud.orb_word")));
  } else if (const content::SpellSO* spell = SignatureSpell(*enemy)) {
    Show(spell->LocalizedName(), spell->LocalizedDescription());
  }
}

void EnemyTooltips::ForgetDismissed() {
  const TooltipManager* tooltips = TooltipManager::Instance();
  // Without this, a second tap on the same area would match _area in Follow and show nothing.
  if (DevicePlatform::IsMobile() && !(tooltips && tooltips->IsVisible())) _area = nullptr;
}

void EnemyTooltips::Show(std::string_view title, std::string_view description) {
  TooltipManager* tooltips = TooltipManager::Instance();
  if (!tooltips) return;
  tooltips->ShowSpellTooltip(title, description, _area->transform().Position());
  if (DevicePlatform::IsMobile()) tooltips->SetActiveTrigger(&_owner);
}

}  // namespace match
