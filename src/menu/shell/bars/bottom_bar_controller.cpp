#include "menu/shell/bars/bottom_bar_controller.h"

#include "menu/shell/bars/bottom_bar_buttons.h"
#include "menu/shell/destinations.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/scene/game_scene.h"
#include "ui/motion/canvas_group_fader.h"

namespace menu {
namespace {

constexpr std::string_view collectionPage = "Collection";

struct Route {
  Ref<Button> BottomBarController::*button;
  Destination destination;
};
constexpr Route routes[] = {{&BottomBarController::buttonChateau, Destination::ThroneRoom},
                            {&BottomBarController::buttonShop, Destination::Shop},
                            {&BottomBarController::buttonQuests, Destination::Quests},
                            {&BottomBarController::buttonCollection, Destination::Collection},
                            {&BottomBarController::buttonLeaderboard, Destination::Ranking},
                            {&BottomBarController::buttonTournaments, Destination::Tournaments}};

// Nothing of these is kept on the device.
bool LivesOnServer(Destination destination) {
  return destination == Destination::Quests || destination == Destination::Ranking ||
         destination == Destination::Tournaments;
}

void Follow(Destination destination) {
  if (LivesOnServer(destination) && PlaysAlone()) return TellOffline();
  MenuNavigator* navigator = MenuNavigator::Instance();
  MapNavigationHub* hub = MapNavigationHub::Instance();
  if (destination == Destination::ThroneRoom && hub) hub->OpenThroneRoom();
  else if (destination == Destination::Collection && navigator && navigator->HasPage(collectionPage))
    navigator->OpenPage(collectionPage);
  else Destinations::Open(destination);
}

}  // namespace

void BottomBarController::Started() {
  for (const Route& route : routes) WhenClicked(this->*route.button, *this, [route] { Follow(route.destination); });
}

void BottomBarController::Frame() {
  constexpr double pollEvery = 0.2;
  const MenuNavigator* navigator = MenuNavigator::Instance();
  bool showsCollection = navigator && navigator->IsPageActive(collectionPage);
  if (double now = engine::Time().realTime; now >= _nextOpenPoll) {
    _nextOpenPoll = now + pollEvery;
    for (const Route& route : routes)
      SetOpen(this->*route.button,
              route.destination != Destination::ThroneRoom && Destinations::IsOpen(route.destination));
    SetOpen(buttonCollection, showsCollection);
  }
  if (std::exchange(_hiddenForCollection, showsCollection) != showsCollection) SetVisible(!showsCollection);
}

void BottomBarController::SetVisible(bool visible) { ui::SetShown(GroupOf(object()), visible); }

void BottomBarController::SetOpen(Ref<Button> button, bool open) {
  if (auto* effect = button ? button->object().Get<BottomBarButtonFx>() : nullptr) effect->PageOpen = open;
}

}  // namespace menu
