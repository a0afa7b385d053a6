/*
 * Makes the menu shell's component types, and two types of records, known to the engine.
 */
#include "menu/menu_setup.h"

#include "menu/shell/bars/bottom_bar_controller.h"
#include "menu/shell/bars/currency_display.h"
#include "menu/shell/bars/exit_menu.h"
#include "menu/shell/bars/lobby_mode_rail_view.h"
#include "menu/shell/bars/play_button_controller.h"
#include "menu/shell/card/profile_part.h"
#include "menu/shell/logo_studio_loader.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/map/map_zoom.h"
#include "menu/shell/map/panel_info_zone_controller.h"
#include "menu/shell/map/panel_info_zone_dispatcher.h"
#include "menu/shell/menu_slots.h"
#include "menu/shell/navigation/menu_onboarding_chrome.h"
#include "menu/shell/navigation/menu_page_layout.h"
#include "menu/shell/phone/mobile_menu_chrome.h"
#include "menu/shell/scene/main_menu_controller.h"

namespace menu {

// Creates no component itself. The lists are grouped by area: pages and navigation, bars, profile
// card, map, and the scene's controllers; a new component belongs in the group of its area.
void RegisterShell() {
  using engine::Register;
  Register<AuthoredPage, HiddenInOnboarding, MenuNavigator, MenuPageLayout, MenuSlots, RectOverride>();
  Register<BottomBarButtonFx, BottomBarButtonHover, BottomBarController, ExitMenu, LobbyModeRailView, MenuPlayCluster,
           PlayButtonController, TopbarController>();
  Register<AvatarHoverEdit, CurrencyDisplay, LevelCountHover, ProfilePart>();
  Register<BuildingChoiceButton, BuildingChoicePanel, BuildingHoverGlow, ChoiceComingSoonView, GivesWayToBanner,
           MapActionButton, MapBackgroundFitter, MapNavigationHub, MapZoomController, PanelInfoZoneController,
           PanelInfoZoneDispatcher>();
  // Only the types are named here. Fields and operations are declared in the classes themselves,
  // as SocialNotices does with FIELDS and OPERATIONS.
  Register<LobbyFollower, LogoStudioLoader, MainMenuController, MatchHandOff, MenuStatus, OutgoingInvites,
           SocialNotices>();
  // Records have a call of their own, which takes one type with a label, whereas Register takes
  // many types at once.
  engine::RegisterRecords<ComingSoonChoicesSO>("locked choices", "");
  engine::RegisterRecords<MobileMenuChromeSO>("menu on phones", "");
}

}  // namespace menu
