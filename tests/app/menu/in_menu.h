#pragma once
// The running game, in its main menu.

#include "app/running_game.h"
#include "engine/ui/canvas.h"
#include "engine/ui/devices.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/scene/main_menu_controller.h"

struct InMenu : RunningGame {
  explicit InMenu(Start start = {}) : RunningGame((start.scene = "MainMenu", start)) { Run(0.1); }

  menu::MenuNavigator& navigator() { return *menu::MenuNavigator::Instance(); }
  menu::MapNavigationHub& hub() { return *menu::MapNavigationHub::Instance(); }
  menu::MainMenuController& controller() { return *menu::MainMenuController::Instance(); }
  std::string Status() { return controller().status->statusText->text; }

  engine::Object& AddPanel(std::string_view name) {
    engine::Object& panel = navigator().object().AddChild(name);
    panel.Add<engine::Group>();
    return panel;
  }
  engine::Object& AddPage(std::string_view name) {
    engine::Object& page = AddPanel(name);
    navigator().RegisterPage(name, page);
    return page;
  }
  bool IsActive(std::string_view name) { return world().FindObject(name); }

  void Hear(const std::string& json) {
    standIn.Command("push Ann " + json);
    standIn.Settle();
    Run(step);
  }
  int Sent(const std::string& part) {
    return static_cast<int>(base::Split(logged.Text(), "Sent: {\"action\":" + part).size()) - 1;
  }
  void Reach(std::string_view scene) {
    RunUntil([&] { return engine::ActiveScene() == scene; }, 20);
    Run(0.6);
  }
};
