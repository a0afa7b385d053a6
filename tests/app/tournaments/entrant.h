#pragma once
// The running game, with a player who looks at one tournament.

#include <doctest/doctest.h>

#include "app/menu/in_menu.h"
#include "features/tournaments/tournament_panel.h"
#include "net/lobby/tournament_channel.h"

struct AtTournament : InMenu {
  using InMenu::InMenu;
  std::string id;

  void Announce(const std::string& plan) { id = standIn.Command("tournament " + plan); }
  // With the id cup-1, Command("advance", "5") sends "tournament-advance cup-1 5". An answer other
  // than "ok" ends the test.
  void Command(const std::string& name, const std::string& more = {}) {
    REQUIRE(standIn.Command("tournament-" + name + " " + id + " " + more) == "ok");
  }
  void Look() {
    network().tournaments.GetTournaments();
    standIn.Settle();
    features::TournamentPanel::Instance().ShowTournament(id);
    Run(0.6);
  }
  // The game's texts keep punctuation on the line with special spaces, so the expected text is put
  // through the same change before it is searched.
  bool Shows(std::string_view text) { return InMenu::Shows(ui::LocFormat::KeepPunctuation(std::string(text))); }
  void WaitFor(std::string_view text, double seconds = 40) {
    CAPTURE(text);
    RunUntil([&] { return Shows(text); }, seconds);
  }
  // Texts are joined in the order of the objects, and an empty one leaves two bars side by side.
  std::string TextsOf(std::string_view objectName) {
    engine::Object* found = world().FindObject(objectName);
    REQUIRE(found);
    return base::Join(found->AllInChildren<engine::Text>(), "|", [](engine::Text* text) { return text->text; });
  }
  features::TournamentPageView& page() { return *world().Find<features::TournamentPageView>(); }
};
