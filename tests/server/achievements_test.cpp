/*
 * Checks how play turns into achievement values, when the server tells of unlocks, and what a
 * player can show of them. Achievers sets the scene with server commands and client messages, then
 * looks at the result in two ways: Unlocked takes the message about new unlocks, so a second call
 * finds nothing unless more was reached, and Entry asks for the current state of one achievement.
 * One case skips the server and feeds made-up match records straight to CountDuelStats.
 */
#include "base/text.h"
#include "content/catalogues.h"
#include "duel_clients.h"
#include "net/wire/achievement_records.h"
#include "server/achievements/achievement_stats.h"

namespace {

struct Achievers : DuelClients {
  TestClient &ann = Enter("Ann"), &bob = Enter("Bob");

  void Command(const std::string& line) {
    REQUIRE(server.Command(line) == "ok");
    Wait(0);
  }
  std::string Unlocked(TestClient& client) {
    return base::Join(Hear(client, "achievementsUnlocked")["unlocks"].Items(), " ",
                      [](const Json& unlock) { return std::string(unlock["api"].Text()); });
  }
  // Ann does the asking whoever the owner is, so isSelf is true just for her own list. The id must
  // be in the answer, since what find returns is read at once; the entry is copied out because the
  // answer ends with the call.
  net::AchievementEntry Entry(const TestClient& owner, const std::string& id) {
    Say(ann, R"({"action":"getAchievements","userId":")" + owner.userId + "\"}");
    net::Achievements answer;
    REQUIRE(!base::ReadJson(Hear(ann, "achievements"), answer));
    CHECK(answer.data.value().isSelf == (&owner == &ann));
    return *std::ranges::find(answer.data->achievements, id, &net::AchievementEntry::id);
  }
  // pins goes into the array as it stands, so its ids bring their own quotes and commas.
  Json Show(const std::string& title, const std::string& pins) {
    Say(ann, R"({"action":"setAchievementDisplay","titleApi":")" + title + R"(","showcase":[)" + pins + "]}");
    return Hear(ann, "achievementDisplay");
  }
};

// Both sides have a king and one champion, jeel for the player and huz for the rival. The record
// belongs to "me", so that is the winner to pass for a win.
core::MatchRecord DuelOf(const std::string& type, const std::string& winner, int turns, int ownKingDeaths,
                         int otherKingDeaths) {
  return {.UserId = "me",
          .WinnerId = winner,
          .TurnCount = turns,
          .MatchType = type,
          .PawnStats = {
              {"king", true, 0, ownKingDeaths}, {"jeel", true}, {"king", false, 0, otherKingDeaths}, {"huz", false}}};
}

}  // namespace

TEST_CASE("what everybody starts with is unlocked without a word, the rest is told once") {
  Achievers all;
  CHECK(all.Unlocked(all.ann) == "");
  CHECK(all.Entry(all.ann, "STABLE").level == 1);

  // 30 passes the steps at 10 and 25 at once, and one message names both. 40 passes no further
  // step, so nothing is told though the value rises.
  all.Command("achieve Ann DUELS=30");
  CHECK(all.Unlocked(all.ann) == "DUELS_10 DUELS_25");
  all.Command("achieve Ann DUELS=40");
  CHECK(all.Unlocked(all.ann) == "");
  net::AchievementEntry duels = all.Entry(all.ann, "DUELS");
  CHECK((duels.level == 2 && duels.value == 40 && duels.LastUnlockedAt() > 0));
  // One of the two players has reached 25 duels, which makes 50 percent; nobody has reached the
  // next step.
  CHECK((duels.levels[1].percent == 50 && duels.levels[2].percent == 0));
  CHECK(all.Entry(all.bob, "DUELS").level == 0);
}

TEST_CASE("puzzles, courses and levels count for achievements, which are told behind the rewards") {
  Achievers all;
  all.Say(all.ann, R"({"action":"submitPuzzleProgress","puzzleId":"tuto-base","medal":0})");  // skipped
  CHECK(all.Unlocked(all.ann) == "");
  all.Say(all.ann, R"({"action":"submitPuzzleProgressBatch","entries":[{"puzzleId":"tuto-base","medal":3},
      {"puzzleId":"off2","medal":3},{"puzzleId":"off3","medal":2},{"puzzleId":"made up","medal":3}]})");
  CHECK(all.Unlocked(all.ann) == "WELCOME KTK_PUZZLES_1 KTK_STARS_5");
  // off2 brings 3 and off3 brings 2. The tutorial and the unknown id came with medal 3 as well but
  // add nothing.
  CHECK(all.Entry(all.ann, "KTK_STARS").value == 5);
  all.Say(all.ann, R"({"action":"submitTDLevelProgress","levelId":"td-level-1","difficulty":2})");
  CHECK(all.Unlocked(all.ann) == "TD_FIRST TD_HELL");
  all.Command("grant Ann xp 900");
  CHECK(all.Hear(all.ann, "levelUp").Exists());
  CHECK(all.Unlocked(all.ann).starts_with("LEVEL_10"));
}

TEST_CASE("a champion is learnt with the last puzzle of the training") {
  Achievers all;
  int learnt = 0;
  for (const auto& tutorial : core::AchievementCatalog::Game::ChampionTutorialPuzzles) {
    CAPTURE(tutorial.champion);
    const auto* training = content::Get().FindPuzzleList(base::Name("tuto_" + std::string(tutorial.champion)));
    REQUIRE(training);
    for (const auto& puzzle : training->puzzles) {
      // Checked before each puzzle is sent: the value must stay put until the last one of the list
      // is in, and the first check for the next champion sees it one higher. A medal of 0 is
      // enough here.
      CHECK(all.Entry(all.ann, "TUTO_CHAMP").value == learnt);
      all.Say(all.ann, R"({"action":"submitPuzzleProgressBatch","entries":[{"medal":0,"puzzleId":")" +
                           puzzle->puzzleId.String() + "\"}]}");
    }
    ++learnt;
    all.Wait(2000);  // or the server takes it for a flood
  }
  CHECK(all.Entry(all.ann, "TUTO_CHAMP").IsMaxed());
}

TEST_CASE("played duels count what the rules read from their turns") {
  Achievers all;
  all.Command("past Ann 3 Bob");
  CHECK(all.Unlocked(all.ann) == "");
  CHECK(all.Entry(all.ann, "FIRST_GAME").value == 3);
  // The check holds whichever of the two gained from the duels, so their values are added up.
  CHECK(all.Entry(all.ann, "DUELS").value + all.Entry(all.bob, "DUELS").value > 0);
}

TEST_CASE("a duel counts by its kind and its end") {
  core::StatTotals totals;
  core::AchievementTally flawless;
  flawless.Flag("SECRET_FLAWLESS");
  server::CountDuelStats(totals, DuelOf("Friendly", "me", 0, 0, 0), flawless);
  CHECK(totals.empty());
  // The tally says flawless, yet a win after 2 turns with no king dead counts neither for that nor
  // as a blitz. The win in 6 turns below, with the rival's king dead, counts for both.
  server::CountDuelStats(totals, DuelOf("Ranked", "me", 2, 0, 0), flawless);  // the rival gave up
  CHECK((totals["blitz_wins"] == 0 && totals["ev.SECRET_FLAWLESS"] == 0));
  server::CountDuelStats(totals, DuelOf("Ranked", "me", 6, 0, 1), flawless);
  CHECK((totals["blitz_wins"] == 1 && totals["ev.SECRET_FLAWLESS"] == 1));
  server::CountDuelStats(totals, DuelOf("Ranked", "", 25, 1, 1), {});
  server::CountDuelStats(totals, DuelOf("Ranked", "me", 9, 0, 1), {});
  server::CountDuelStats(totals, DuelOf("Tournament", "other", 9, 1, 0), {});
  // The 5 games are 4 ranked and 1 tournament; the friendly one is left out. The wins in 2, 6 and
  // 9 turns make 3, but the draw of 25 turns lies before the last, so the best streak is 2. Kings
  // don't count as champions, which leaves jeel as the one distinct winner.
  for (auto [stat, total] : {std::pair{"games", 5},
                             {"ranked_games", 4},
                             {"ranked_wins", 3},
                             {"ranked_best_streak", 2},
                             {"wins.jeel", 3},
                             {"wins.huz", 0},
                             {"distinct_champion_wins", 1},
                             {"mutual_draws", 1},
                             {"marathon_games", 1},
                             {"tourney_matches", 1},
                             {"tourney_match_wins", 0}})
    CHECK_MESSAGE(totals[stat] == total, std::string(stat));
}

TEST_CASE("a player's puzzle counts once, however often it is kept") {
  Achievers all;
  all.Command("puzzles Bob 6");
  std::int64_t published = all.Entry(all.bob, "PUZZLES_CREATED").value;
  all.Say(all.bob, R"({"action":"getMyPuzzles"})");
  Json list = all.bob.heard.back();
  auto inCatalogue =
      std::ranges::count_if(list["puzzles"].Items(), [](const Json& one) { return one["IsPublic"].Bool(); });
  // Each puzzle is reported as solved twice, whether public or not. Ann's count must equal the
  // public ones, so neither a repeat nor a puzzle outside the catalogue adds to it.
  for (const Json& puzzle : list["puzzles"].Items())
    for (int again = 0; again < 2; ++again)
      all.Say(all.ann, base::Replace(R"({"action":"submitPuzzleCompletion","turns":1,"puzzleId":"ID"})", "ID",
                                     puzzle["PuzzleId"].Text()));
  CHECK((inCatalogue > 0 && published >= inCatalogue));
  CHECK(all.Entry(all.bob, "PUZZLES_CREATED").value == published);
  CHECK(all.Entry(all.ann, "PUZZLES_SOLVED").value == inCatalogue);
}

TEST_CASE("a client's word unlocks only the secrets that nobody else can see") {
  Achievers all;
  CHECK(all.Entry(all.ann, "SECRET_FARM_CHOIR").hidden);
  // The one id that is accepted comes last, so the single unlock also shows that the three before
  // it had no effect.
  for (std::string id : {"SECRET_BLITZ", "SEASON_TOP1", "nothing", "SECRET_FARM_CHOIR"})
    all.Say(all.ann, R"({"action":"reportClientAchievement","id":")" + id + "\"}");
  CHECK(all.Unlocked(all.ann) == "SECRET_FARM_CHOIR");
  CHECK(!all.Entry(all.ann, "SECRET_FARM_CHOIR").hidden);
}

TEST_CASE("only what is reached can be shown, and a pin grows with its achievement") {
  Achievers all;
  all.Command("achieve Ann DUELS=10 ORBS REVIVE EVOLVE");
  CHECK(!all.Show("DUELS_10", R"("DUELS","ORBS")")["error"].Exists());
  CHECK(all.Show("DUELS_25", "")["error"].Exists());
  // Refused in turn: one not reached, the same one twice, four at once although each is reached,
  // and an unknown one. The display set first stays as it was, as the checks below show.
  for (std::string pins : {R"("SPRINT")", R"("DUELS","DUELS")", R"("DUELS","ORBS","REVIVE","EVOLVE")", R"("?")"})
    CHECK(all.Show("", pins)["error"].Exists());

  all.Command("achieve Ann DUELS=50");
  all.Say(all.bob, R"({"action":"getPlayerDisplays","userIds":[")" + all.ann.userId + R"(","a bot"]})");
  net::PlayerDisplayList answer;
  REQUIRE(!base::ReadJson(all.Hear(all.bob, "playerDisplays"), answer));
  const net::PlayerDisplayInfo& shown = answer.players.at(0);
  // The title stays at the step that was chosen, 10, while the pin names the achievement and
  // follows it to 50.
  CHECK((shown.titleApi == "DUELS_10" && shown.titlePercent == 50));
  CHECK((shown.showcase.at(0).api == "DUELS_50" && shown.showcase[0].stars == 3 && shown.showcase.size() == 2));
  // An id that belongs to no player still gets an entry, an empty one, at its place in the list.
  CHECK(answer.players.at(1).IsEmpty());
  all.Say(all.ann, R"({"action":"getPlayerProfile","userId":""})");
  CHECK(all.Hear(all.ann, "playerProfile")["profile"]["titleId"].Text() == "DUELS_10");
}
