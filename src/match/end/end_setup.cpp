/*
 * Tells the engine which types the end-of-match screens, the puzzle's end view and the match
 * report are made of. One call covers the lists below; the look of the screen goes in as a record
 * type, the rest through plain registration.
 */
#include "match/end/end_setup.h"

#include "match/end/kill_the_king/match_end_ktk_view.h"
#include "match/end/match_end_rewards_display.h"
#include "match/end/match_end_screen.h"
#include "match/end/report/match_report_board.h"
#include "match/end/report/match_report_curve.h"
#include "match/end/report/match_report_player_view.h"
#include "match/end/report/match_report_team.h"
#include "match/end/report/match_report_view.h"
#include "match/end/screen/end_buttons.h"
#include "match/end/screen/level_block.h"
#include "match/end/screen/match_end_backdrop.h"
#include "match/end/screen/match_end_td_view.h"
#include "match/end/screen/outcome_tint.h"
#include "match/end/screen/reward_cards.h"

namespace match {

void RegisterMatchEnd() {
  engine::RegisterRecords<MatchEndScreenSO>("look of a match's end", "");
  // The types are template arguments, so one that is added to a list needs its header among the
  // includes above.
  engine::Register<MatchEndView, OutcomeTint, EndButton, EndButtons, MatchEndCardView, RewardCards, LevelBlock>();
  engine::Register<MatchEndBackdrop, BackdropLayer, BackdropRing, UiMotes, MatchEndRewardsDisplay>();
  engine::Register<MatchEndTDView, DifficultyPill, MatchEndKtkView, StarSlot, CampaignGauge, EndEffects>();
  engine::Register<MatchReportView, MatchReportPlayerView, MatchReportTeam, MatchReportRowView, MatchReportBoard,
                   MatchReportTokenView, MatchReportCurve, MomentumGraph>();
}

}  // namespace match
