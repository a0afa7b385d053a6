/*
 * Registers the widget components with the engine, and the tournament screen as a record type
 * instead of a component; a new widget needs a place in one of these lists before templates know
 * it.
 */
#include "ui/widgets/widgets_setup.h"

#include "engine/objects/component_type.h"
#include "ui/tooltip/reward_tooltip.h"
#include "ui/widgets/champion_facts.h"
#include "ui/widgets/line_graph.h"
#include "ui/widgets/menu_tab.h"
#include "ui/widgets/panel_buttons.h"
#include "ui/widgets/screen_fit.h"
#include "ui/widgets/tmp_shadow_copy.h"
#include "ui/widgets/tournament_screen.h"
#include "ui/widgets/ui_scaled_content.h"

namespace ui {

void RegisterWidgets() {
  engine::Register<ChampionFacts, MobileCanvasScale, MobileWindowFit, RectSizeWatcher, SafeAreaHandler, UILineGraph>();
  engine::Register<ClosePanelButton, MenuTab, OpenPanelButton, RewardTooltip, TmpShadowCopy, UiScaledContent>();
  engine::RegisterRecords<TournamentScreenSO>("tournament screen", "");
}

}  // namespace ui
