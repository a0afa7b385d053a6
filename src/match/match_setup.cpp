#include "match/match_setup.h"

#include "match/board/board_renderer.h"
#include "match/board/contents/action_preview_icons.h"
#include "match/board/ground/camera_adaptateur_sprite_world.h"
#include "match/board/ground/camera_controller.h"
#include "match/board/ground/map_manager.h"
#include "match/board/ground/touch_gesture_detector.h"
#include "match/board/parts/bomb_countdown_visual.h"
#include "match/board/parts/coord_overlay_button.h"
#include "match/board/parts/effect_icon_strip.h"
#include "match/board/parts/effect_icon_tooltip_trigger.h"
#include "match/board/parts/orb_controller.h"
#include "match/board/parts/pawn_indicator_view.h"
#include "match/board/parts/pawn_name_label.h"
#include "match/board/parts/pawn_view.h"
#include "match/board/parts/tile_pulse.h"
#include "match/companions/companions_setup.h"
#include "match/crowds/crowds_setup.h"
#include "match/end/end_setup.h"
#include "match/hud/hud_setup.h"
#include "match/input/action_arrow_renderer.h"
#include "match/input/player_input_controller.h"
#include "match/intro/intro_setup.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/ending/match_exit.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/orchestration/puzzles/puzzle_ai_search_overlay.h"
#include "match/orchestration/solo/game_bootstrapper.h"
#include "match/orchestration/tower_defence/td_bootstrapper.h"
#include "match/orchestration/tower_defence/td_multiplayer_bootstrapper.h"
#include "match/playback/animation_player.h"
#include "match/playback/duels/duel_animation_controller.h"

namespace match {

void RegisterMatch() {
  engine::Register<BoardRenderer, MapManager, EnvironmentBackground, CameraAdaptateurSpriteWorld, CameraController>();
  engine::Register<TouchGestureDetector, PlayerInputController, ActionArrowRenderer>();
  engine::Register<PawnView, PawnIndicatorView, PawnNameHoverTarget, OrbController, BombCountdownVisual, TilePulse,
                   CoordOverlayButton>();
  engine::Register<EffectIconTooltipTrigger, EffectSlotView, EffectIconStrip>();
  RegisterHud();
  RegisterMatchEnd();
  engine::Register<MatchExit, AnimationPlayer, DuelAnimationController>();
  engine::Register<TDMultiplayerBootstrapper>();
  RegisterCompanions();
  RegisterCrowds();
  RegisterIntro();
  engine::Register<GameManager, GameBootstrapper, PuzzleAISearchOverlay, TowerDefenseBootstrapper,
                   TurnAnnouncementController, TurnHistoryManager>();
}

}  // namespace match
