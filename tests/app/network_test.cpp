/*
 * Starts the whole game against its server, then expects a connection, a cached profile and word
 * of a changed language.
 */
#include "app/running_game.h"
#include "net/account/player_profile.h"
#include "ui/loc/localization_manager.h"

TEST_CASE("the program signs in and tells the server of another language") {
  RunningGame game;
  CHECK(game.network().IsConnected());
  CHECK(game.network().profile.Cached().IsLoaded);
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::German);
  game.Run(0.2);
  CHECK(game.logged.Has(R"("action":"setLanguage","language":"de")"));
}
