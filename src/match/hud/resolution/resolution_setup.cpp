/*
 * Registers with the engine the components of the turn history, the window of the spells' order,
 * the phase bar and the replay bar.
 */
#include "match/hud/resolution/resolution_setup.h"

#include "match/hud/resolution/history_headers.h"
#include "match/hud/resolution/history_row.h"
#include "match/hud/resolution/history_row_fx.h"
#include "match/hud/resolution/history_section.h"
#include "match/hud/resolution/resolution_phase_bar.h"
#include "match/hud/resolution/spell_order_row.h"
#include "match/hud/resolution/spell_phase_order_panel.h"
#include "match/hud/resolution/turn_history_panel.h"
#include "match/orchestration/history/replay_bar_view.h"

namespace match {

// The header declares just this function, so whoever calls it needs none of the panels' own
// headers. A component added to these panels can join the list of its group.
void RegisterResolutionPanels() {
  engine::Register<TurnHistoryPanel, HistorySection, HistoryTurnHeader, HistoryPhaseHeader>();
  engine::Register<HistoryRow, HistoryRowFx, HistoryStampView, HistoryTargetView, HistoryDuellistView>();
  engine::Register<SpellPhaseOrderPanel, SpellOrderRow, ResolutionPhaseBar>();
  engine::Register<ReplayBarView, ReplayTimelineClick>();
}

}  // namespace match
