#include "app/hud/match_at_hand.h"
#include "core/report/match_report_recorder.h"
#include "match/end/match_end_screen.h"
#include "match/end/report/match_report_panel.h"
#include "match/orchestration/game_manager.h"
#include "net/match/match_channel.h"
#include "ui/loc/localization_manager.h"

using namespace match;

TEST_CASE("a duel is won, its report is read, and the player goes back to the menu") {
  RunningGame game({.scene = "Game"});
  app::OtherPlayer& bob = game.standIn.AddPlayer("Bob");
  bob.network.match.JoinGame();
  game.network().match.JoinGame();
  GameManager& match = GameManager::Instance();
  game.RunUntil([&] { return match.IsOnlineDuel() && match.actionServer; });
  for (int turn : {1, 2}) {
    game.Run(4);
    game.Do("click submitTurnButton");
    bob.Submit();
    game.RunUntil([&] { return match.CurrentState()->TurnNumber == turn && !match.IsResolving; });
  }
  bob.network.match.ForfeitGame();

  game.RunUntil(&MatchEndScreen::IntroDone);
  CHECK(game.Shows("2 tours · contre Bob · Classé 1v1"));
  CHECK_FALSE(game.Shows("..."));
  CHECK(core::MatchReportRecorder::CoversWholeGame());

  game.Do("click reportButton");
  REQUIRE(MatchReportPanel::IsOpen());
  CHECK((game.Shows("TOUR 2") && game.Shows("Niveau 1 · ELO 1")));
  game.Do("wait 0.5; click prevButton; key Left");
  CHECK(game.Shows("Mise en place"));
  game.Do("click graph");
  CHECK(MatchReportPanel::OpenView()->Turn() == 1);
  CHECK(game.Shows("cases du roi"));
  game.Do("key Escape; key Escape");
  CHECK((!MatchReportPanel::IsOpen() && MatchEndScreen::IsOpen()));

  game.Do("click lobbyButton");
  game.RunUntil([] { return engine::ActiveScene() == "MainMenu"; });
  CHECK_FALSE(MatchEndScreen::IsOpen());
}

TEST_CASE("the last turn stays on show until the end, which is told in the language of the moment") {
  MatchAtHand game;
  game.Enemy("king").IsAlive = false;
  game.SetEnergy(5);
  game.input->QueueEvolve(game.Own("wakz"));
  game.Do("click submitTurnButton");
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::English);
  game.RunUntil([&] {
    CHECK_FALSE(game.Shows("Turn 2"));
    return MatchEndScreen::IsOpen();
  });
  CHECK(game.Shows("Turn 1"));
  CHECK(game.hud->EnergyRect()->Get<engine::Text>()->text == std::to_string(game.game->GetLocalPlayer()->Energy));
  game.RunUntil(&MatchEndScreen::IntroDone);
  CHECK(game.Shows("1 turn · against Computer"));
  CHECK(game.Shows("BACK TO MENU"));
  game.Do("click reportButton");
  REQUIRE(MatchReportPanel::IsOpen());
  CHECK((game.Shows("Computer") && !game.Shows("Ordinateur")));
}
