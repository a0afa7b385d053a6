/*
 * Tells the engine about the UI's component types and about the assets and records that describe
 * their look. RegisterUi does it in one call: first the components, in lists grouped roughly by
 * subject, then two kinds of layout files through RegisterLayouts, then four kinds of records. The
 * types are template arguments, so the lists are fixed when the program is compiled.
 */
#include "ui/ui_setup.h"

#include "ui/connection/network_test.h"
#include "ui/connection/reconnect_banner.h"
#include "ui/escape/escape_router.h"
#include "ui/escape/modal_popup_guard.h"
#include "ui/identity/plate_composite.h"
#include "ui/identity/player_face.h"
#include "ui/identity/rarity_badge.h"
#include "ui/identity/rarity_icon.h"
#include "ui/identity/rarity_unlock_popup.h"
#include "ui/identity/reward_icon.h"
#include "ui/identity/styled_name.h"
#include "ui/loc/localized_text.h"
#include "ui/motion/motion_effects.h"
#include "ui/notice/error_toast.h"
#include "ui/notice/free_room.h"
#include "ui/phone/mobile_collapsing_header.h"
#include "ui/phone/mobile_input_bar.h"
#include "ui/phone/mobile_prefab_swap.h"
#include "ui/phone/mobile_scroll_column.h"
#include "ui/phone/mobile_tabs.h"
#include "ui/phone/mobile_zooms.h"
#include "ui/phone/on_screen_keyboard.h"
#include "ui/pips/notification_pip.h"
#include "ui/pointer/double_click_is_one.h"
#include "ui/rig/hover_animations.h"
#include "ui/rig/logo_slot_color_fixer.h"
#include "ui/rig/skeleton_graphic_controller.h"
#include "ui/settings/settings_panel.h"
#include "ui/settings/settings_panel_view.h"
#include "ui/sound/hover_sound.h"
#include "ui/sound/now_playing_widget.h"
#include "ui/sound/ui_sfx.h"
#include "ui/style/neon_text.h"
#include "ui/style/ui_opacity_mask.h"
#include "ui/tooltip/reward_tooltip.h"
#include "ui/tooltip/rich_tooltip_config.h"
#include "ui/tooltip/rich_tooltip_view.h"
#include "ui/tooltip/tooltip_manager.h"
#include "ui/widgets/champion_facts.h"
#include "ui/widgets/grid_auto_cell.h"
#include "ui/widgets/line_graph.h"
#include "ui/widgets/menu_tab.h"
#include "ui/widgets/panel_buttons.h"
#include "ui/widgets/screen_fit.h"
#include "ui/widgets/tournament_ui.h"

namespace ui {
namespace {

template <class Layout, class File>
void RegisterLayouts(std::string name, std::string folder) {
  // The cast down to Layout is unchecked and holds because the factory below makes just that type.
  // From there the reference converts to File, so Layout must derive from it. Going by way of
  // Layout also gives the right address when File isn't its first base.
  auto read = [](engine::Asset& asset, const std::string& path) {
    File& file = static_cast<Layout&>(asset);
    // The description passed is File's, so the pointer has to be a File's too. What Layout adds of
    // its own isn't described to the reader.
    return engine::ReadRecord(base::typeOf<File>, &file, path);
  };
  // The factory makes a default Layout whatever its argument; the contents come from read.
  engine::RegisterAssets<Layout>(
      {name, {".json"}, [](const std::string&) { return std::make_unique<Layout>(); }, read, folder});
}

}  // namespace

void RegisterUi() {
  // A component that templates are to use needs a place in one of these lists. LongPressTooltip
  // has none, since its Attach adds it from code with GetOrAdd.
  engine::Register<AnimatorSpeedCurve, ArcaneFrame, ButtonHoverSwap, DoubleClickIsOne, ErrorToast, ErrorToastView,
                   LiveDotPulse, LocalizedDropdownOptions, LocalizedText, LogoSlotColorFixer, NeonText, NowPlayingView,
                   NowPlayingWidget, RichTooltipView, RigButtonHover, SimpleTooltip, SkeletonGraphicController,
                   SkeletonGraphicWarmup, SmokeScrollEffect, SmokeScrollEffectSprite, SoundManager, TooltipManager,
                   UIOpacityMask, UiBob, UiBreathe, UiChevrons, UiFloat, UiPulse, UiSfxOverride, UiShake, UiShine,
                   UiSpin, UiTwinkle>();
  engine::Register<BelowBanner, EscapeBlocker, Floats, GivesWay, ModalPopup, NetworkTest, NotificationBadge,
                   NotificationPip, ReconnectBanner>();
  engine::Register<SettingsButton, SettingsChoice, SettingsPanel, SettingsPanelView, SettingsStepper, SettingsSwitch,
                   SettingsToggleItem, SettingsVolumeRow>();
  engine::Register<ChampionFacts, ClosePanelButton, GridAutoCell, MenuTab, OpenPanelButton, RectSizeWatcher,
                   RewardTooltip, SafeAreaHandler, TmpShadowCopy, UILineGraph, UiScaledContent>();
  engine::Register<AvatarBorderView, AvatarView, PlateComposite, PlateFilm, PlateMotion, PlateView, PlayerFace,
                   RarityBadge, RarityIcon, RarityRevealFx, RarityUnlockPopup, RevealParticles, RewardIcon,
                   StyledName>();
  engine::Register<InputFieldLift, MobileCanvasScale, MobileCollapsingHeader, MobileFitHeight, MobileInputBar,
                   MobileInputBarButton, MobileInputBarView, MobileKeyboardAdjuster, MobilePrefabSwap, MobileSafeZoom,
                   MobileTabs, MobileToggleSheet, MobileWindowFit, ScrollColumnLayout>();
  // The first type is the asset that gets made, the second the part of it that is read: a
  // PlateLayout is filled as a content::PlateFile.
  RegisterLayouts<BorderLayout, content::LayerFile>("border layout", "AvatarBorders");
  RegisterLayouts<PlateLayout, content::PlateFile>("plate layout", "Plates");
  engine::RegisterRecords<RarityScreenSO>("look of rarities", "");
  engine::RegisterRecords<RewardScreenSO>("look of rewards", "");
  // The rich tooltips depend on this one: until a config is available, EnsureRichView makes no
  // view and the manager falls back to its simple panel.
  engine::RegisterRecords<RichTooltipConfigSO>("tooltip look", "");
  engine::RegisterRecords<TournamentScreenSO>("tournament screen", "");
}

}  // namespace ui
