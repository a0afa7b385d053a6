#pragma once
// The whole program without a display, and a stand-in server in the same process. Time passes only when a test lets it.
//
//   RunningGame game({.scene = "MainMenu"});          signed in as "Ann"
//   app::OtherPlayer& bob = game.standIn.AddPlayer("Bob");
//   game.Do("click PLAY; wait 0.5");
//   game.RunUntil([&] { return game.Shows("Bob"); });

#include <doctest/doctest.h>

#include <source_location>

#include "app/stand_in/other_player.h"
#include "app/stand_in/stand_in.h"
#include "base/clock.h"
#include "base/log.h"
#include "engine/app/program.h"

class RunningGame {
 public:
  struct Start {
    std::string scene = "Empty";  // none: where players begin
    std::string player = "Ann";  // none: nobody is signed in
    bool isPhone = false;
    std::string language = "fr";
    bool playsOpenings = false;  // of matches, ten seconds each
    bool showsAround = false;  // the onboarding of new players; without it their menu is free at once
  };
  RunningGame();
  explicit RunningGame(const Start& start);
  ~RunningGame();

  void Kill();  // without a goodbye; the server and the player's files stay
  void Launch(const Start& start);  // after that

  void Do(const std::string& script);  // see engine/app/scripted_hand.h; all of it must be possible
  void Run(double seconds);
  void RunUntil(const std::function<bool()>& holds, double secondsAtMost = 120,
                std::source_location where = std::source_location::current());
  bool Shows(std::string_view part);  // of any text that is switched on
  void Photograph(const std::string& file);  // to look at while writing a test

  engine::World& world() { return _program->world(); }
  net::NetworkManager& network() { return net::NetworkManager::Instance(); }

  double step = 0.05;  // seconds of a frame
  base::LogCapture logged;
  base::FakeClock clock{1'906'545'600'000};
  app::StandIn standIn;

 private:
  void Frame();

  std::string _folder;
  std::unique_ptr<engine::Program> _program;
};
