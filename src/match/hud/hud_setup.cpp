/*
 * Makes the HUD's component types known to the engine and ties the end screen to the messages held
 * back in a tournament. RegisterHud does both in one call: it lists the frame, plan, end and tower
 * defence types itself and leaves the resolution and pawn panels to their own register functions.
 * It creates no panel; it only hands over types and two function pointers.
 */
#include "match/hud/hud_setup.h"

#include "match/hud/end/game_over.h"
#include "match/hud/frame/developer_toggles.h"
#include "match/hud/frame/end_turn_button.h"
#include "match/hud/frame/goal_line.h"
#include "match/hud/frame/ready_indicators.h"
#include "match/hud/frame/spectator_view.h"
#include "match/hud/frame/speed_button.h"
#include "match/hud/frame/tower_defence_controls.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/hud/frame/turn_label.h"
#include "match/hud/frame/turn_timer.h"
#include "match/hud/game_hud.h"
#include "match/hud/pawns/pawns_setup.h"
#include "match/hud/phone/side_card.h"
#include "match/hud/plan/cancel_action_button_feedback.h"
#include "match/hud/plan/energy_display.h"
#include "match/hud/plan/turn_indicator.h"
#include "match/hud/resolution/resolution_setup.h"
#include "match/hud/tower_defence/td_scoreboard_panel.h"
#include "match/hud/tower_defence/td_shop_entry.h"
#include "match/hud/tower_defence/td_shop_panel.h"
#include "match/hud/widgets/hud_icon_button.h"
#include "match/hud/widgets/spell_row_tooltip_trigger.h"
#include "match/tournament/held_messages.h"

namespace match {

void RegisterHud() {
  engine::Register<GameHUD, HudIconButton, SpellRowTooltipTrigger>();
  engine::Register<TurnInfoBar, PlayerBar, ReadyMark, ReadyIndicators, TurnLabel, TurnTimer, TurnTimerDisplay>();
  engine::Register<EndTurnButton, EndTurnFillRing, SpeedButton, TowerDefenceControls, DeveloperToggles, SideCard>();
  engine::Register<TurnIndicator, ActionRow, ActionRowEditFx, CancelActionButtonFeedback, EnergyDisplay>();
  engine::Register<SpectatorView, GameOver, GameOverPanel, GoalLine>();
  engine::Register<TDShopPanel, TDShopEntry, TDScoreboardPanel, TDScoreboardRow>();
  // These two groups keep their lists in their own folders, so a new pawn or resolution panel is
  // added there and not in the calls above.
  RegisterResolutionPanels();
  RegisterPawnPanels();
  // Both are static members of GameHUD, so the pointers can be called even while no HUD is alive.
  HeldMessages::isEndPending = &GameHUD::EndScreenPending;
  HeldMessages::isEndShown = &GameHUD::EndScreenShown;
}

}  // namespace match
