#include <doctest/doctest.h>

#include "app/menu/in_menu.h"
#include "content/catalogues.h"
#include "features/tower_defence/courses.h"
#include "features/tower_defence/older/td_course_select_panel.h"
#include "features/tower_defence/td_course_panel.h"
#include "features/tower_defence/td_course_view.h"
#include "match/hud/game_hud.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/tower_defence/td_bootstrapper.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "menu/shell/destinations.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/scene/game_scene.h"
#include "net/account/player_profile.h"
#include "net/account/progress_channel.h"

using namespace features;
using match::GameManager;

namespace {

// Content outlives a test.
template <class T>
struct Changed {
  // Puts the new value in place and keeps the old one in a single exchange. T is deduced from both
  // arguments, so they must agree in type; a plain {} takes its type from the first.
  Changed(T& value, T other) : value(value), before(std::exchange(value, std::move(other))) {}
  // Runs at the end of the case, even after a failed REQUIRE, so the next case finds the content
  // as it was.
  ~Changed() { value = before; }
  T& value;
  T before;
};

struct AtCourses : InMenu {
  using InMenu::InMenu;
  // Points into the shared content, so a change made through it is seen by the game too. The index
  // is not checked.
  static TDLevelSO& Level(int index) { return content::Get().courses.front().levels[index]; }
  TDCourseView& view() { return *world().Find<TDCourseView>(); }
  TDCoursePanel& panel() { return TDCoursePanel::Instance(); }

  // On another device.
  void HasWon(const std::string& level, int tier) {
    network().progress.SubmitTDLevelProgress(level, tier);
    standIn.Settle();
  }
  void Open() {
    menu::Destinations::Open(menu::Destination::TDCourses);
    standIn.Settle();
    Run(0.1);
  }
  // Gives one entry per visible row, from the first tier up: the button's label where a claim is
  // offered, else the status text.
  std::string Rewards() {
    std::string all;
    for (auto row : view().rewardRows)
      if (IsOn(row)) all += (IsOn(row->claimButton) ? row->claimLabel : row->statusText)->text + "; ";
    return all;
  }
  static bool IsOn(engine::Part part) { return engine::IsActive(part); }
};

}  // namespace

TEST_CASE("from the map into a level, and back to a claimed reward") {
  AtCourses game;
  // With one turn to survive, a single click on Fin Tour wins the level.
  Changed shorter(game.Level(0).surviveTurns, 1);
  game.Do("move Fort; wait 0.6; click Fort; wait 0.6; click Défense en solo; wait 0.3");
  // A closed row names the win that opens it. After the win in Normal below, the first row can be
  // claimed and the second changes from "Gagne en Normal" to "1re victoire".
  CHECK(game.Rewards() == "1re victoire; Gagne en Normal; Gagne en Hardcore; Gagne en Enfer; ");

  game.Do("click PlayLevel");
  game.Reach("Game");
  CHECK(!TDCoursePanel::IsOpenNow());
  CHECK(GameManager::Instance().towerDefense().CurrentTDLevel() == &game.Level(0));
  game.RunUntil([&] { return game.Shows("Les ennemis arrivent par vagues"); });
  game.Do("wait 0.5; click ContinueButton; wait 2; click Fin Tour");
  game.RunUntil(&match::GameHUD::EndScreenShown);
  game.Do("wait 6; click reportButton");  // the other one leads to the next level
  game.Reach("MainMenu");

  REQUIRE(TDCoursePanel::IsOpenNow());
  // Three levels with four tiers each make 12.
  CHECK(game.Shows("PALIERS 1 / 12"));
  CHECK(game.Rewards() == "RÉCUPÉRER; 1re victoire; Gagne en Hardcore; Gagne en Enfer; ");
  int gold = game.network().profile.Cached().Gold;
  game.Do("click Claim; wait 0.5");
  CHECK(game.Rewards().starts_with("REÇU; "));
  CHECK(game.network().profile.Cached().Gold == gold + 50);
  game.Do("key Escape; wait 0.1");
  CHECK(!TDCoursePanel::IsOpenNow());
  CHECK(!menu::MenuNavigator::Instance()->IsPageActive("ArenaReraze"));  // the way in had no such page
}

TEST_CASE("the board counts the turns to survive, and a lost level those that were survived") {
  bool givesUp = false;
  SUBCASE("until the king falls") {}
  SUBCASE("until the player gives up") { givesUp = true; }
  AtCourses game;
  game.Open();
  game.Do("click PlayLevel");
  game.Reach("Game");
  game.RunUntil([&] { return game.Shows("Les ennemis arrivent par vagues"); });
  game.Do("wait 0.5; click ContinueButton; wait 2");
  int all = game.Level(0).surviveTurns;
  CHECK(game.Shows(base::Format("Tour 1 / {0}", all)));
  GameManager& match = GameManager::Instance();
  game.Do("click Fin Tour");
  // TurnNumber counts from 0 and the screen from 1, so turn number 1 is shown as "Tour 2".
  game.RunUntil([&] { return match.CurrentState()->TurnNumber == 1 && !match.TurnSubmitted; });
  game.Run(0.1);
  CHECK(game.Shows(base::Format("Tour 2 / {0}", all)));
  game.Run(0.5);
  if (givesUp) {
    game.Do("click BtnOpenSettings; wait 0.5; click leaveButton; wait 0.6; click leaveButton");
  } else {
    // Fells the king in the state itself; ending the turn then lets the game come to its end.
    match.State()->GetKing("player1")->IsAlive = false;
    game.Do("click Fin Tour");
  }
  game.RunUntil(&match::GameHUD::EndScreenShown);
  game.Run(3);
  // Both ways of losing must read alike: the game ended in turn 2, so one turn was survived.
  CHECK(game.Shows("ton roi est tombé au tour 2"));
  CHECK(game.Shows(base::Format("1 / {0}", all)));
}

TEST_CASE("wins open the next tier and the next level, and nothing beyond") {
  AtCourses game;
  // Tiers count from 0, so this is a win in Hardcore. It opens Enfer on the first level, and the
  // second level.
  game.HasWon("td-level-1", 1);
  game.Open();
  CHECK(game.view().previewTagText->text == "NIVEAU 2 / 3");

  game.Do("click 1. Le puits");
  CHECK(game.view().malusTitleText->text.starts_with("MALUS EN ENFER"));
  CHECK(game.view().playLabel->text == "JOUER");
  // Tier1 is won and can be replayed. Tier3 is still closed, so its click changes nothing and
  // Hardcore stays chosen.
  game.Do("click Tier1; click Tier3");
  CHECK(game.view().malusTitleText->text.starts_with("MALUS EN HARDCORE"));
  CHECK(game.view().playLabel->text == "REJOUER");

  game.Do("click 3. La reine des glaces");
  CHECK(game.Shows("Gagne d'abord «"));
  CHECK(game.Rewards() == "Verrouillé; Verrouillé; Verrouillé; Verrouillé; ");
  // Asks for the locked level past its button; the window staying open shows that no game began.
  game.panel().Play();
  CHECK(TDCoursePanel::IsOpenNow());

  game.Do("click CloseCourses");
  game.Open();
  // The window comes back at the level last looked at, though it is locked.
  CHECK(game.view().previewTagText->text == "NIVEAU 3 / 3");
}

TEST_CASE("a claim is sent once, and chests are asked for only when it brought some") {
  AtCourses game;
  game.HasWon("td-level-1", 1);
  game.Open();
  game.panel().SelectLevel(0);
  // Of these three claims only the first may be sent: the second repeats one under way, and tier 2
  // has not been won.
  for (int tier : {0, 0, 2}) game.panel().Claim("td-level-1", tier);
  CHECK(game.Rewards().starts_with("...; RÉCUPÉRER; "));
  // Taken before the answer arrives, so that a request for chests caused by this claim would show
  // as a difference.
  int asked = game.Sent("\"getChests\"");
  game.Run(0.3);
  CHECK(game.Sent("\"claimTDReward\"") == 1);
  CHECK(game.Sent("\"getChests\"") == asked);

  game.Hear(R"({"type":"tdRewardClaimed","levelId":"td-level-1","tier":1,"claimed":true,"chestCount":1})");
  CHECK(game.Sent("\"getChests\"") == asked + 1);
  // The new list has nothing for tier 2, which turns to "Pas de récompense". Claimed rows stay
  // claimed, and the closed one still names its condition.
  game.Hear(R"({"type":"tdRewardConfig","tdRewards":[{"levelId":"td-level-1","tier":5,"gold":9}]})");
  CHECK(game.Rewards() == "REÇU; REÇU; Pas de récompense; Gagne en Enfer; ");
}

TEST_CASE("a reward whose claim got lost can be claimed again as soon as the server lists it anew") {
  AtCourses game;
  game.HasWon("td-level-1", 0);
  game.Open();
  game.panel().SelectLevel(0);
  // The answer is swallowed, so the row is left waiting at "..." until the list below names the
  // level and tier as pending again.
  game.standIn.Command("fault Ann tdRewardClaimed Swallow");
  game.panel().Claim("td-level-1", 0);
  REQUIRE(game.Rewards().starts_with("...; "));
  game.Hear(R"({"type":"tdRewardConfig","tdRewards":[{"levelId":"td-level-1","gold":9}],)"
            R"("pendingTDRewards":["td-level-1#0"]})");
  CHECK(game.Rewards().starts_with("RÉCUPÉRER; "));
}

TEST_CASE("a tutorial has one tier, however often it was won") {
  AtCourses game;
  Changed tutorial(game.Level(0).isTutorial, true);
  game.HasWon("td-level-1", 0);
  game.Open();
  game.panel().SelectLevel(0);
  CHECK(game.Rewards() == "RÉCUPÉRER; ");
  CHECK(game.Shows("LE TUTO SE JOUE EN NORMAL"));
  // The tutorial counts one tier and the two other levels four each: 1 + 4 + 4 = 9.
  CHECK(game.Shows("PALIERS 1 / 9"));
  game.panel().Play();
  game.Reach("Game");
  CHECK(GameManager::Instance().towerDefense().CurrentTDDifficulty == content::TDDifficulty::Normal);
}

TEST_CASE("on a phone the rewards show as whole rows above the Play button") {
  AtCourses game({.isPhone = true});
  game.Open();
  const engine::Transform& list = game.world().FindObject("RowsScroll")->transform();
  // Rows are 104 high with gaps of 8, so n whole rows take 112n - 8. Three rows take 328, and 328
  // + 8 is 3 times 112.
  CHECK(std::fmod(list.Size().y + 8, 104 + 8) == 0);
  // Heights grow upwards: the lower edge of the list must lie above the upper edge of the button.
  CHECK(list.Corners()[0].y > game.view().playButton->transform().Corners()[1].y);
}

TEST_CASE("without the window the older picker starts a level, at a tier that is open there") {
  AtCourses game;
  // With no courses for the window to show, opening the destination leads to the older picker.
  Changed noWindow(TDCourseScreenSO::Load()->courses, {});
  game.HasWon("td-level-1", 2);
  game.HasWon("td-level-2", 0);
  game.Open();
  // Impossible is open on the first level only. On the second, won just in Normal, the choice
  // falls back to Hardcore, as the log confirms.
  game.Do("click Le puits; click Impossible; click Les deux ponts; click PlaySelected");
  game.Reach("Game");
  CHECK(game.logged.Text().find("[TD] Parcours 'desert' start level 2/3 (Hardcore)") != std::string::npos);
}

TEST_CASE("a course without levels gives a free game, which can begin anew") {
  AtCourses game;
  Changed noLevels(content::Get().courses.front().levels, {});
  GameManager::Instance().Begin(match::GameMode::TowerDefense);
  game.Reach("Game");
  CHECK(game.logged.Text().find("TD started with 4 player pawns, 2 enemy types.") != std::string::npos);
  game.Do("wait 2; click Fin Tour");
  // Turn 1 has to be reached first, or the return to 0 after Restart would prove nothing.
  game.RunUntil(
      [] { return GameManager::Instance().CurrentState()->TurnNumber == 1 && !GameManager::Instance().IsResolving; });
  game.world().Find<match::TowerDefenseBootstrapper>()->Restart();
  CHECK(GameManager::Instance().CurrentState()->TurnNumber == 0);
}
