#include <doctest/doctest.h>

#include "app/menu/in_menu.h"
#include "content/catalogues.h"
#include "features/training/champion_training_panel.h"
#include "features/training/champion_training_view.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "menu/shell/destinations.h"
#include "net/account/player_profile.h"
#include "net/account/progress_channel.h"
#include "net/puzzles/puzzle_channel.h"
#include "net/wardrobe/champion_access.h"

using namespace features;

namespace {

// Taken from the catalogue, so that the champion stays fully solved when his list grows or
// shrinks.
std::vector<std::string> AllOfSakor() {
  std::vector<std::string> ids;
  for (const auto& puzzle : content::Get().FindPuzzleList("tuto_sakor")->puzzles)
    ids.push_back(puzzle->puzzleId.String());
  return ids;
}

struct InTraining : InMenu {
  explicit InTraining(const std::vector<std::string>& solved = {}) {
    for (const std::string& id : solved) network().progress.SubmitPuzzleProgress(id, 1);
    // The answers must be in before the panel opens, or it would show the progress of an earlier
    // moment.
    standIn.Settle();
    Open();
  }
  void Open() {
    menu::Destinations::Open(menu::Destination::ChampionTraining);
    standIn.Settle();
    Run(0.2);
  }
  ChampionTrainingPanel& panel() { return ChampionTrainingPanel::Instance(); }
  ChampionTrainingView& view() { return *world().Find<ChampionTrainingView>(); }
  std::string Tiles() {
    return base::Join(world().All<ChampionTileView>(), ", ", [](auto* tile) { return tile->nameText->text; });
  }
};

}  // namespace

TEST_CASE("a champion with a reward comes first and is chosen; claiming brings it once and sends him to the end") {
  std::vector<std::string> solved = AllOfSakor();
  solved.insert(solved.end(), {"tutoTioo1", "tutoWakz1", "tutoWakz2"});
  InTraining game(solved);
  // Sakor leads because his reward is waiting. The others follow by puzzles solved: Wakz with two,
  // Tioo with one, then those with none.
  CHECK(game.Tiles().starts_with("Sakor, Wakz, Tioo, Le roi, Narkuss"));
  CHECK(game.panel().CurrentEntry().pawn == base::Name("sakor"));
  CHECK(game.panel().CurrentPuzzleIndex() == 6);

  int gold = game.network().profile.Cached().Gold;
  game.Do("click RÉCUPÉRER");
  game.RunUntil([&] { return game.Shows("RÉCUPÉRÉ"); }, 5);
  game.Run(0.3);
  CHECK(game.network().profile.Cached().Gold > gold);
  CHECK(game.Tiles().ends_with("Sakor"));
  CHECK(game.Sent("\"claimPuzzleMilestone") == 1);
  // One request in the whole test, so claiming has to update the panel without asking for the
  // campaign again.
  CHECK(game.Sent(R"("getPuzzleCampaign","campaignId":"tuto_sakor")") == 1);
  CHECK(game.logged.Has("getChests"));
}

TEST_CASE("puzzles unlock one by one; one that is started has the window in place of its list") {
  InTraining game({"tutoWakz1"});
  CHECK(game.panel().CurrentPuzzleIndex() == 1);
  CHECK(game.view().rewardBox->claimCountText->text == "1 / 7");
  // Rows count from zero. This is the third puzzle, while the second is still unsolved.
  game.world().All<PuzzleRowView>()[2]->button->Invoke();
  game.Do("wait 0.1; click RÉSOUDRE");
  CHECK(game.Shows("Résous d'abord le puzzle précédent"));
  CHECK_FALSE(game.Shows("MENU PRINCIPAL"));

  // Press and release are separate so that the answer arrives between them. The click must still
  // reach Narkuss, as the puzzle that starts afterwards shows.
  game.Do("press Narkuss");
  game.network().puzzles.GetPuzzleCampaign("tuto_huz");  // the server's answer comes during a click
  game.standIn.Settle();
  game.Do("release Narkuss; wait 0.1; click RÉSOUDRE");
  game.Reach("Game");
  match::PuzzleFlow& puzzles = match::GameManager::Instance().puzzles();
  CHECK(puzzles.CurrentPuzzle()->puzzleId == base::Name("tutoNarkuss1"));
  CHECK_FALSE(game.panel().IsOpen());

  game.Do("wait 1; click ButtonPuzzleList; wait 0.2");
  REQUIRE(game.panel().IsOpen());
  game.Do("click Wakz; wait 0.1; click RÉSOUDRE");
  // The match scene is already running, so the new puzzle is there without another scene change.
  // It is the second of Wakz because his first is solved.
  CHECK(puzzles.CurrentPuzzle()->puzzleId == base::Name("tutoWakz2"));
  game.Do("wait 0.5; click ButtonPuzzleList; wait 0.2; click TrainingToMenu");
  game.Reach("MainMenu");
}

TEST_CASE("a hidden champion has no tile, and loses the choice") {
  InTraining game;
  // Chosen before he is hidden, so the panel remembers a champion who has no tile when it opens
  // again. The choice then falls to the first tile.
  game.Do("click Narkuss; key Escape");
  CHECK_FALSE(game.panel().IsOpen());
  game.network().champions.ApplyHidden({"narkuss"});
  game.Open();
  CHECK(game.Tiles().starts_with("Le roi, Sakor"));
  CHECK(game.panel().CurrentEntry().entryId == "king");
}

TEST_CASE("the state of a reward follows from the campaign and this device's puzzles") {
  using enum TrainingReward::State;
  InTraining game({"tutoSakor1", "tutoSakor2", "tutoSakor3"});
  // One star for each of two puzzles and three for the gold one make 5 stars from 3 completions.
  match::PuzzleProgress().SaveBestMedal("tutoSakor1", core::PuzzleMedal::Gold);
  // The last milestone is the goal. A goal of 3 reached with both lists empty counts as claimed,
  // but as locked when only milestone 1 is listed as claimed. A pending milestone makes the reward
  // ready even if the goal is among the claimed ones. Progress stops at the goal, so 5 stars count
  // as 4 of 4.
  const std::tuple<const char*, int, std::vector<int>, std::vector<int>, TrainingReward::State, int> cases[] = {
      {"completions", 3, {}, {}, Claimed, 3}, {"completions", 3, {}, {1}, Locked, 3},
      {"completions", 3, {1}, {3}, Ready, 3}, {"completions", 4, {}, {}, Locked, 3},
      {"stars", 9, {}, {}, Locked, 5},        {"stars", 4, {}, {4}, Claimed, 4}};
  for (const auto& [metric, stars, pending, claimed, state, progress] : cases) {
    net::PuzzleCampaignInfo campaign{.found = true,
                                     .metric = metric,
                                     .pendingMilestones = pending,
                                     .claimedMilestones = claimed,
                                     .milestones = {{.stars = 1}, {.stars = stars}}};
    TrainingReward reward = TrainingReward::Of(game.panel().CurrentList(), &campaign);
    CHECK(reward.state == state);
    CHECK(reward.progress == progress);
  }
}
