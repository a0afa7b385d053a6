// What somebody does who has never played: everything by clicks, taps and keys.
#include "app/player_in_match.h"
#include "app/tutorials/newcomer.h"
#include "menu/draft/draft_panel.h"
#include "menu/shell/navigation/menu_onboarding_chrome.h"
#include "menu/sign_in/login_flow_panel.h"
#include "net/account/player_profile.h"
#include "ui/loc/loc.h"
#include "ui/pips/pip_counts.h"

using menu::DraftPanel, menu::LoginFlowPanel, ui::Loc;

namespace {

struct FirstHour : Newcomer<PlayerInMatch> {
  explicit FirstHour(bool isPhone)
      : Newcomer(Start{.scene = "SceneConnection",
                       .player = "",
                       .isPhone = isPhone,
                       .language = isPhone ? "de" : "fr",
                       .showsAround = true}) {
    Run(2);
  }

  bool Says(std::string_view key) { return Shows(Loc::T(key)); }
  // The extra 1.2 comes after the scene change, so callers can click in the menu straight away.
  void ReachMenu() {
    RunUntil([] { return engine::ActiveScene() == "MainMenu"; }, 40);
    Run(1.2);
  }
  // Needs the sign-in scene on screen and ends in the main menu, so it serves at the first start
  // and again after a logout. The age line is clicked by its translated text, because the label
  // differs between the two languages.
  void BeGuest() {
    Do("click welcomeNoButton; wait 1; click choiceGuestButton; wait 4");
    Do("click " + Loc::T("legal.terms.age_adult") + "; click acceptToggle; click continueButton");
    ReachMenu();
  }
  void ReadWithKeys() {  // the tour that only shows
    // Space and Enter take turns, beginning with Space, so a tour of two steps or more tries both
    // keys. The loop ends when Step() returns null.
    for (bool isSpace = true; Step(); isSpace = !isSpace) {
      WaitForHint();
      // The step is remembered before the key goes down, and the wait lasts until Step() differs
      // from it. Otherwise the next round could press a key for the same step again.
      const features::TutorialStepSO* step = Step();
      Do(isSpace ? "key Space" : "key Enter");
      RunUntil([&] { return Step() != step; }, 3);
    }
  }
  void DeclineAccount() {
    RunUntil(&LoginFlowPanel::Overlay, 10);
    Do("wait 2; click crownWaitLaterButton; wait 2");
  }
  void PickChampions() {
    auto panel = [&] { return world().Find<DraftPanel>(); };
    // The panel is looked up anew on each poll, since Find gives null until the draft exists.
    RunUntil([&] { return panel() && panel()->IsPlayable(); }, 60);
    Run(1);
    for (std::string id : {"kyria", "jeel", "gobgg", "tioo", "wakz"}) {
      Do("click Circle_" + id + "; wait 0.3");
      CHECK(IsActive(world().FindObject("Fact0")));
      Do("click Action; wait 3.5");
    }
  }
  // Expects a match to be on its way already. The goal line has to be there at the start and gone
  // after the last turn, before the end screen is awaited.
  void PlayMatch() {
    RunUntil([&] { return IsPlanning(); }, 60);
    TakeSeat();
    RunUntil([&] { return Says("hud.goal.duel"); }, 5);
    PlayToTheEnd();
    CHECK_FALSE(Says("hud.goal.duel"));
    WaitForEndScreen();
    Run(6);
  }
};

}  // namespace

TEST_CASE("the first half hour as a guest: first steps, the island, the throne, a draft, a match, the shop") {
  // doctest runs the body once per SUBCASE, so the flag must be set before the game is built from
  // it.
  bool isPhone = false;
  SUBCASE("by mouse, in French") {}
  SUBCASE("by finger, in German") { isPhone = true; }
  FirstHour game(isPhone);
  game.BeGuest();
  game.FollowUntil("tour_start");
  game.ReadWithKeys();
  game.DeclineAccount();

  game.Do("click ButtonChateau; wait 3; click Back; wait 2");
  CHECK(ui::PipCounts::Of(ui::PipSource::NewThroneItems) == 0);  // everybody has the first champions
  game.Do("click ModeBot; click Play; wait 2; click LobbyPlay");
  game.PickChampions();
  game.PlayMatch();

  game.Do("click lobbyButton");
  game.ReachMenu();
  game.Do("wait 2; click Back; wait 1; click ButtonShop; wait 1; click Card_jiraya; wait 1");
  CHECK(game.Shows("Jiraya"));
  CHECK(IsActive(game.world().FindObject("Fact2")));
  game.Do("key Escape; wait 0.5; key Escape; wait 1");
  CHECK(IsActive(game.world().FindObject("MapPlayCluster")));
}

TEST_CASE("the first half hour without a server, and what it counts for afterwards") {
  bool isPhone = false;
  SUBCASE("by mouse, in French") {}
  SUBCASE("by finger, in German") { isPhone = true; }
  FirstHour game(isPhone);
  game.Do("click offlineButton; wait 0.5; click stepsButton");
  game.FollowUntil("tour_start");
  game.ReadWithKeys();
  game.Run(1);

  game.Do("click ButtonShop; wait 1");
  CHECK(game.Says("shop.offline"));
  game.Do("click Back; wait 1; click ButtonCollection; wait 1");
  CHECK(game.Says("collection.offline"));
  game.Do("click Back; wait 1; click ButtonTournaments; wait 0.3");
  CHECK(game.Says("menu.offline"));
  game.Do("wait 3; click Play");
  game.PlayMatch();
  // Still on the end screen here; the click on lobbyButton below leaves it.
  CHECK(game.Says("gameover.back_to_menu"));

  game.Do("click lobbyButton");
  game.ReachMenu();
  // Logging out leads back to the sign-in scene, where BeGuest can start over with a tour that was
  // finished offline.
  game.Do("click Exit; wait 0.5; click logoutButton; wait 4");
  game.BeGuest();
  CHECK_FALSE(game.Step());  // he knows the island already
  CHECK_FALSE(menu::MenuOnboardingChrome::Active());
  game.DeclineAccount();
  CHECK(game.network().profile.Cached().HasSeenOnboarding);
}
