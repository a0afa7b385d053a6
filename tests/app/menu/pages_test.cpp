#include "app/social/among_friends.h"
#include "features/ladder/ranking_screen_view.h"
#include "features/puzzles/campaign/kill_the_king_panel.h"
#include "menu/shell/destinations.h"

namespace {

struct Broken : AmongFriends {
  using AmongFriends::AmongFriends;
  // The connection breaks in place of the next such answer, and stays away for a while.
  void LoseWith(const std::string& answer) {
    Command("fault Ann " + answer + " Reset");
    Command("fault Ann * RefuseOpen");
  }
  void Await(std::string_view text, std::source_location where = std::source_location::current()) {
    RunUntil([&] { return Shows(text); }, 40, where);
  }
};

}  // namespace

TEST_CASE("a page whose question was lost with the connection shows what the server has as soon as that is back") {
  struct Page {
    std::string lost, open, shows;
  };
  const Page pages[] = {
      {"shopResult", "click ButtonShop", "Jiraya"},
      {"rankingResult", "click ButtonLeaderboard", "Saison 1"},
      {"playerProfile", "click AvatarEditHit", "membre depuis"},
      {"matchHistory", "click AvatarEditHit; wait 0.4; click HISTORIQUE", "VICTOIRE"},
      {"questsResult", "click ButtonQuests", "QUOTIDIENNES"},
      {"friendsList", "click Social", "1 en ligne"},
  };
  for (const auto& [lost, open, shows] : pages) {
    CAPTURE(lost);
    Broken game;
    game.Command("friends Ann Bob");
    game.Command("past Ann 1 Bob");
    game.LoseWith(lost);
    game.Do(open + "; wait 1");
    CHECK_FALSE(game.network().IsConnected());
    game.Await(shows);
  }
}

TEST_CASE("an open page goes with the player who signs out") {
  AmongFriends game;
  game.Do("click ButtonLeaderboard; wait 0.5");
  game.network().Disconnect();
  game.standIn.SignIn("Cleo");
  game.Run(1);
  game.Do("click ButtonLeaderboard; wait 0.5");
  CHECK(game.Shows("Saison 1"));
  CHECK(game.world().All<features::RankingScreenView>(engine::Inactive::Include).size() == 1);
}

TEST_CASE("the rewards of campaigns come with the connection, also to who has looked elsewhere meanwhile") {
  Broken game;
  game.LoseWith("puzzleCampaign");
  game.hub().LoadPuzzleKillTheKing();
  game.Run(1);
  auto hasTrack = [] { return features::KillTheKingPanel::Instance().Record().Cached() != nullptr; };
  CHECK_FALSE(hasTrack());
  game.RunUntil(hasTrack, 40);

  game.Do("key Escape; wait 0.5");
  game.LoseWith("puzzleCampaign");
  menu::Destinations::Open(menu::Destination::ChampionTraining);
  game.Await("RÉCOMPENSE DU TUTO");

  game.Do("key Escape; wait 0.5");
  game.LoseWith("rankingResult");
  game.Do("click ButtonLeaderboard; wait 0.5");
  game.navigator().OpenPage("Boutique");
  game.RunUntil([&] { return game.network().IsConnected(); }, 40);
  game.navigator().GoBack();
  game.Run(1);
  CHECK(game.Shows("Saison 1"));
}
