#include "match/hud/hud_setup.h"

#include "match/hud/game_hud.h"
#include "match/hud/resolution/resolution_setup.h"
#include "match/hud/pawns/pawns_setup.h"
#include "match/hud/widgets/hud_icon_button.h"
#include "match/hud/widgets/spell_row_tooltip_trigger.h"

namespace match {

void RegisterHud() {
  engine::Register<GameHUD, HudIconButton, SpellRowTooltipTrigger>();
  RegisterResolutionPanels();
  RegisterPawnPanels();
}

}  // namespace match
