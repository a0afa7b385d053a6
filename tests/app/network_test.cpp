#include "app/running_game.h"
#include "match/orchestration/game_manager.h"
#include "net/account/player_profile.h"
#include "net/match/match_channel.h"
#include "ui/loc/localization_manager.h"

TEST_CASE("the program signs in and tells the server of another language") {
  RunningGame game;
  CHECK(game.network().IsConnected());
  CHECK(game.network().profile.Cached().IsLoaded);
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::German);
  game.Run(0.2);
  CHECK(game.logged.Has(R"("action":"setLanguage","language":"de")"));
}

TEST_CASE("a program that is started again finds its match") {
  RunningGame game({.scene = "Game"});
  app::OtherPlayer& bob = game.standIn.AddPlayer("Bob");
  bob.network.match.JoinGame();
  game.network().match.JoinGame();
  auto isInMatch = [&] {
    match::GameManager* match = match::GameManager::Instance();
    return match && match->IsOnlineDuel() && match->actionServer && match->OpponentUsername == "Bob";
  };
  game.RunUntil(isInMatch);
  game.Kill();
  game.Run(5);
  game.Launch({});
  game.network().match.ResumeGame();
  game.RunUntil(isInMatch);
  game.Do("wait 1; key Escape");
  CHECK(match::GameManager::Instance()->IsResumedGame);
}
