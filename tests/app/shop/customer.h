#pragma once
// A player in the main menu, with 500 gold.

#include "app/menu/in_menu.h"
#include "net/account/player_profile.h"
#include "net/wardrobe/ownership.h"

struct Customer : InMenu {
  using InMenu::InMenu;

  void Grant(const std::string& what) {
    standIn.Command("grant Ann " + what);
    standIn.Settle();
    Run(0.1);
  }
  int Gold() { return network().profile.Cached().Gold; }
  void Await(std::string_view text, std::source_location where = std::source_location::current()) {
    RunUntil([&] { return Shows(text); }, 30, where);
  }
};
