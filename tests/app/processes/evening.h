#pragma once
// Two guests and the server, each a program of its own.
//
//   TEST_CASE_FIXTURE(Evening, "a duel outlives the server") {
//     BeginDuel();
//     RestartServer();
//     UntilBoth("turn", "0");

#include "app/processes/own_process.h"

struct Evening {
  static constexpr double soon = 20;  // seconds, after which nobody should still wait

  std::filesystem::path folder = [] {
    std::string name = std::filesystem::temp_directory_path() / "quenvale_evening_XXXXXX";
    REQUIRE(mkdtemp(name.data()));
    return name;
  }();
  OwnProcess server{"server", folder};
  std::string listening = server.Ask("help");  // it has written down its ports
  OwnProcess ann{"player", folder / "ann"}, bob{"player", folder / "bob"};
  OwnProcess* both[2] = {&ann, &bob};

  Evening() {
    for (OwnProcess* player : both) EnterAsGuest(*player);
  }
  ~Evening() {
    for (OwnProcess* process : {&ann, &bob, &server}) process->Kill();
    std::filesystem::remove_all(folder);
  }

  static void EnterAsGuest(OwnProcess& player) {
    player.Until("shows As-tu déjà joué", "yes");
    player.Do("wait 1; click welcomeNoButton; wait 1; click choiceGuestButton");
    AcceptTerms(player);
  }
  static void AcceptTerms(OwnProcess& player) {
    player.Until("shows 15 ans ou plus", "yes");
    player.Do("wait 0.3; click 15 ans ou plus; click acceptToggle; click continueButton");
    player.Until("scene", "MainMenu");
    player.Do("wait 1");
  }
  void UntilBoth(const std::string& question, const std::string& answer, double seconds = 90,
                 std::source_location where = std::source_location::current()) {
    for (OwnProcess* player : both) player->Until(question, answer, seconds, where);
  }
  // Of the server, about both.
  void Command(const std::string& name) {
    CHECK(server.Ask(name + " " + ann.Ask("name") + " " + bob.Ask("name")) == "ok");
  }
  void BeginDuel() {
    Command("duel");
    UntilBoth("turn", "0");
    for (OwnProcess* player : both) player->Do("wait 1");
  }
  void RestartServer() {
    server.Kill();
    LetPass(5);
    server.Start();
    server.Ask("help");
  }
};
