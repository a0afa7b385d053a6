/*
 * Tells the engine which component types the match uses, from the board and its panels to the end
 * screens. One function does it in a run of Register calls that take the types as template
 * arguments, with no branch and no state of its own. Besides that it registers one record type and
 * connects HeldMessages to the GameHUD. A new component needs its header included above and its
 * type added to one of the calls, or templates will not know it.
 */
#include "match/match_setup.h"

#include "match/board/board_renderer.h"
#include "match/board/contents/action_preview_icons.h"
#include "match/board/contents/coordinate_overlay.h"
#include "match/board/contents/tile_indicators.h"
#include "match/board/ground/camera_adaptateur_sprite_world.h"
#include "match/board/ground/camera_controller.h"
#include "match/board/ground/map_manager.h"
#include "match/board/ground/touch_gesture_detector.h"
#include "match/board/parts/bomb_countdown_visual.h"
#include "match/board/parts/effect_icon_strip.h"
#include "match/board/parts/effect_icon_tooltip_trigger.h"
#include "match/board/parts/orb_controller.h"
#include "match/board/parts/pawn_indicator_view.h"
#include "match/board/parts/pawn_name_label.h"
#include "match/board/parts/pawn_view.h"
#include "match/companions/boats/boat.h"
#include "match/companions/boats/boat_manager.h"
#include "match/companions/boats/corner_mooring.h"
#include "match/companions/mascots/emote_attachment_controller.h"
#include "match/companions/mascots/ridoz_manager.h"
#include "match/companions/mascots/versus_mascots.h"
#include "match/companions/wheel/emote_wheel_surface.h"
#include "match/companions/wheel/emote_wheel_tilt_vertex.h"
#include "match/companions/wheel/emote_wheel_view.h"
#include "match/companions/wheel/ridoz_emote_panel.h"
#include "match/crowds/arena/seat_picker.h"
#include "match/crowds/meadow/map_prairie_spectateur_manager.h"
#include "match/crowds/meadow/prairie_animal_choir.h"
#include "match/crowds/stands/ridoz_spectateur_manager.h"
#include "match/end/game_over_panel.h"
#include "match/end/kill_the_king/match_end_ktk_view.h"
#include "match/end/match_end_screen.h"
#include "match/end/report/match_report_board.h"
#include "match/end/report/match_report_team.h"
#include "match/end/report/match_report_view.h"
#include "match/end/screen/end_buttons.h"
#include "match/end/screen/match_end_backdrop.h"
#include "match/end/screen/match_end_td_view.h"
#include "match/end/screen/outcome_tint.h"
#include "match/end/screen/reward_cards.h"
#include "match/hud/end/game_over.h"
#include "match/hud/frame/developer_toggles.h"
#include "match/hud/frame/end_turn_button.h"
#include "match/hud/frame/hud_texts.h"
#include "match/hud/frame/ready_indicators.h"
#include "match/hud/frame/spectator_view.h"
#include "match/hud/frame/speed_button.h"
#include "match/hud/frame/tower_defence_controls.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/hud/frame/turn_timer.h"
#include "match/hud/game_hud.h"
#include "match/hud/pawns/pastille.h"
#include "match/hud/pawns/pawn_hover.h"
#include "match/hud/pawns/pawn_sheets.h"
#include "match/hud/phone/side_card.h"
#include "match/hud/plan/energy_display.h"
#include "match/hud/plan/turn_indicator.h"
#include "match/hud/resolution/history_row.h"
#include "match/hud/resolution/history_section.h"
#include "match/hud/resolution/resolution_phase_bar.h"
#include "match/hud/resolution/spell_phase_order_panel.h"
#include "match/hud/resolution/turn_history_panel.h"
#include "match/hud/tower_defence/td_scoreboard_panel.h"
#include "match/hud/tower_defence/td_shop_panel.h"
#include "match/hud/widgets/hud_icon_button.h"
#include "match/hud/widgets/spell_row_tooltip_trigger.h"
#include "match/input/action_arrow_renderer.h"
#include "match/input/player_input_controller.h"
#include "match/intro/game_intro_controller.h"
#include "match/intro/going_to_game_panel.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/ending/match_exit.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/history/replay_bar_view.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/orchestration/puzzles/opponent_search.h"
#include "match/orchestration/solo/game_bootstrapper.h"
#include "match/orchestration/tower_defence/td_bootstrapper.h"
#include "match/playback/animation_player.h"
#include "match/playback/duels/duel_animation_controller.h"
#include "match/tournament/held_messages.h"
#include "match/versus/intro_versus_view.h"

namespace match {

// Has to run before templates that use these components are read. A forgotten type is no error for
// the compiler here, so it shows only once a template asks for it.
void RegisterMatch() {
  // The board.
  engine::Register<BoardRenderer, MapManager, EnvironmentBackground, CameraAdaptateurSpriteWorld, CameraController>();
  // The groups follow what belongs together in play, not the folders: TouchGestureDetector comes
  // from the board's ground, the other two from match/input.
  engine::Register<TouchGestureDetector, PlayerInputController, ActionArrowRenderer>();
  // Not each type has an include of its own name. PawnNameHoverTarget and TilePulse come in
  // through headers named after something else, so look for the declaration before dropping an
  // include that seems unused.
  engine::Register<PawnView, PawnIndicatorView, PawnNameHoverTarget, OrbController, BombCountdownVisual, TilePulse>();
  engine::Register<CoordOverlayButton, EffectIconTooltipTrigger, EffectSlotView, EffectIconStrip>();

  // The match itself.
  engine::Register<GameManager, GameBootstrapper, TowerDefenseBootstrapper, TDMultiplayerBootstrapper, MatchExit>();
  // Registering TurnAnnouncementController does not make playback wait for it: its static
  // questions answer false until a banner has announced something.
  engine::Register<AnimationPlayer, DuelAnimationController, TurnAnnouncementController, TurnHistoryManager>();
  // SlidingNames and IntroStaging are absent because neither is a Component. The first is a plain
  // struct, the second works on behalf of the component handed to it as owner.
  engine::Register<PuzzleAISearchOverlay, GameIntroController, IntroVersusView, GoingToGamePanel>();

  // Who watches and who comes along.
  engine::Register<RidozManager, EnvironmentRidozZone, EmoteAttachmentController, VersusMascotStand, ViewBoardButton>();
  engine::Register<RidozEmotePanel, EmoteWheelView, EmoteWheelPalette, EmoteWheelTiltVertex, EmoteWheelSurface>();
  engine::Register<BoatManager, BoatKingAnchors, CornerMooring>();
  engine::Register<RidozSpectateurManager, SeatNameAboveHead, ArenaSeatPanelView>();
  // Crowd, the common base of those who watch, is not registered itself. Its reactions are empty,
  // so a bare Crowd would do nothing when TellCrowds reaches it.
  engine::Register<MapPrairieSpectateurManager, PrairieAnimalChoir>();

  // Panels over the board.
  engine::Register<GameHUD, HudIconButton, SpellRowTooltipTrigger>();
  engine::Register<TurnInfoBar, PlayerBar, ReadyMark, ReadyIndicators, TurnLabel, TurnTimer, TurnTimerDisplay>();
  engine::Register<EndTurnButton, EndTurnFillRing, SpeedButton, TowerDefenceControls, DeveloperToggles, SideCard>();
  engine::Register<TurnIndicator, ActionRow, ActionRowEditFx, CancelActionButtonFeedback, EnergyDisplay>();
  // GameOver and GameOverPanel are two separate types, from match/hud/end and match/end. Both need
  // their place here.
  engine::Register<SpectatorView, GameOver, GameOverPanel, GoalLine>();
  // Registered whatever the mode of the coming match, since nothing here asks for it. A solo match
  // knows these types too.
  engine::Register<TDShopPanel, TDShopEntry, TDScoreboardPanel, TDScoreboardRow>();
  engine::Register<Pastille, PastilleColumn, PastilleColumnFit, PawnColumns, PawnHover>();
  engine::Register<PawnSheets, PawnCard, PawnInfoPanel, EvolutionButtons, SpellPanel>();
  // None of these three has an include named after it either, so this line depends on headers that
  // seem to concern other panels.
  engine::Register<ReviveSlot, KingRevivePanel, LyeGaiaSpell3Panel>();
  engine::Register<TurnHistoryPanel, HistorySection, HistoryTurnHeader, HistoryPhaseHeader>();
  engine::Register<HistoryRow, HistoryRowFx, HistoryStampView, HistoryTargetView, HistoryDuellistView>();
  // ReplayBarView stands with the panels although its header lies in orchestration/history.
  engine::Register<SpellPhaseOrderPanel, SpellOrderRow, ResolutionPhaseBar, ReplayBarView, ReplayTimelineClick>();
  // The functions are stored, not called. HeldMessages thus gets the answer of the moment when it
  // asks, not the one from setup. Pending and shown are two different questions, so keep the pairs
  // uncrossed.
  HeldMessages::isEndPending = &GameHUD::EndScreenPending;
  HeldMessages::isEndShown = &GameHUD::EndScreenShown;

  // The end of a match.
  engine::RegisterRecords<MatchEndScreenSO>("look of a match's end", "");
  // These are components, unlike MatchEndScreenSO just before, which goes through RegisterRecords.
  // A type put in the wrong one of the two calls would be registered as the wrong kind.
  engine::Register<MatchEndView, OutcomeTint, EndButton, EndButtons, MatchEndCardView, RewardCards, LevelBlock>();
  engine::Register<MatchEndBackdrop, BackdropLayer, BackdropRing, UiMotes, MatchEndRewardsDisplay>();
  engine::Register<MatchEndTDView, DifficultyPill, MatchEndKtkView, StarSlot, CampaignGauge, EndEffects>();
  engine::Register<MatchReportView, MatchReportPlayerView, MatchReportTeam, MatchReportRowView, MatchReportBoard>();
  // The last of the report's types; its other views are in the call before.
  engine::Register<MatchReportTokenView, MatchReportCurve, MomentumGraph>();
}

}  // namespace match
