/*
 * Plays a guest's first visit from the sign-in screen through the first puzzle and the tour of the
 * menu, pressing what the hints point at. NewGuest does the sign-in, after which FollowUntil
 * carries a test to the step it names and raw clicks with waits try what lies off that path. The
 * current step, the reports sent and the profile's HasSeenOnboarding show how far the player has
 * come. Each stage starts from the state the stage before has left, so the calls can't be
 * reordered.
 */
#include "app/sign_in/front_door.h"
#include "app/tutorials/newcomer.h"
#include "base/storage.h"
#include "features/training/champion_training_panel.h"
#include "features/tutorials/onboarding/arena_training_hint.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "menu/shell/navigation/menu_onboarding_chrome.h"
#include "net/account/player_profile.h"
#include "net/network_manager.h"

using menu::MenuOnboardingChrome;

namespace {

// Starts in the connection scene with no player name, so the sign-in has to be played. French is
// the default because the skip buttons below are pressed by their French words.
struct NewGuest : Newcomer<FrontDoor> {
  explicit NewGuest(bool isPhone = false, std::string language = "fr")
      : Newcomer(
            {.scene = "SceneConnection", .player = "", .isPhone = isPhone, .language = language, .showsAround = true}) {
  }

  void Enter() {
    AskToBeGuest();
    ReachTerms();
    // The age button goes through its translation key, which lets the same clicks serve the German
    // run.
    Do("click " + ui::Loc::T("legal.terms.age_adult") + "; click acceptToggle; click continueButton");
    ReachMenu();
  }
};

}  // namespace

TEST_CASE("a new player is led by clicks to the first puzzle, through it, around the island and to the starter gold") {
  bool isPhone = false;
  SUBCASE("by mouse") {}
  // doctest runs the case once for each subcase, so isPhone is still false in the first pass, and
  // the language follows from it.
  SUBCASE("by finger, in German") { isPhone = true; }
  NewGuest game(isPhone, isPhone ? "de" : "fr");
  game.Enter();
  CHECK(MenuOnboardingChrome::Active());
  game.FollowUntil("base_welcome");
  CHECK(game.Reports("menu_phase1", "complete") == 1);
  CHECK_FALSE(game.logged.Has("[MenuTutorial]"));

  game.FollowUntil("tour_start");
  CHECK(match::PuzzleProgress().GetBestMedal("tuto-base") == core::PuzzleMedal::Gold);
  CHECK(game.Reports("puzzle:tuto-base", "complete") == 1);

  game.FollowUntil("tour_champions");
  CHECK(features::ChampionTrainingPanel::IsOpenNow());
  game.FollowUntil("tour_arena");
  CHECK_FALSE(features::ChampionTrainingPanel::IsOpenNow());
  game.ClickIntoHole();  // the tour only shows
  game.Run(1);
  CHECK(game.StepName() == "tour_arena");
  CHECK_FALSE(game.network().profile.Cached().HasSeenOnboarding);

  // An empty name means that no step is left.
  game.FollowUntil("");
  game.RunUntil(&LoginFlowPanel::Overlay, 5);
  game.Run(2);
  CHECK(game.network().profile.Cached().HasSeenOnboarding);
  CHECK_FALSE(MenuOnboardingChrome::Active());
  CHECK(game.Reports("menu_phase2", "complete") == 1);
  // The arrow holds back while the login overlay is up, and comes within 0.6 seconds of its
  // removal.
  CHECK_FALSE(game.world().FindObject("~ArenaTrainingArrow"));

  Destroy(LoginFlowPanel::Overlay());
  game.Run(0.6);
  CHECK(game.world().FindObject("~ArenaTrainingArrow"));

  // A second visit to the menu must bring back neither the tour nor the arrow.
  engine::LoadScene("MainMenu");
  game.Run(4);
  CHECK_FALSE(game.Step());
  CHECK_FALSE(game.world().FindObject("~ArenaTrainingArrow"));
}

TEST_CASE("the first puzzle is skipped by two presses soon after each other, and so is the tour that follows") {
  NewGuest game;
  game.Enter();
  game.FollowUntil("menu_camp");
  game.Do("click Arena; wait 0.5");  // in the dark
  CHECK(game.StepName() == "menu_camp");
  game.FollowUntil("base_own_king");

  game.Do("click PASSER LE TUTO");
  CHECK(game.Shows("Le tuto sera marqué comme fait"));
  // After 4.1 seconds the first press has lapsed, so the next one only asks again. Three seconds
  // later that question is still open, and the confirming click counts.
  game.Run(4.1);
  game.Do("click PASSER LE TUTO; wait 3");
  CHECK(game.StepName() == "base_own_king");
  game.Do("click CLIQUE POUR CONFIRMER");
  game.ReachMenu();
  CHECK(game.Reports("puzzle:tuto-base", "abandon") == 1);
  CHECK(game.StepName() == "tour_start");
  CHECK_FALSE(game.Shows("PASSER LE TUTO"));

  game.FollowUntil("tour_champions");
  game.Do("click Options; wait 0.5; click PASSER LA VISITE; wait 0.3");
  CHECK_FALSE(game.Shows("CLIQUE POUR CONFIRMER"));  // it lies under the settings
  game.Do("key Escape; wait 0.5");
  game.Do("click PASSER LA VISITE; wait 0.6; click CLIQUE POUR CONFIRMER; wait 1");
  CHECK_FALSE(game.Step());
  CHECK_FALSE(features::ChampionTrainingPanel::IsOpenNow());
  CHECK_FALSE(MenuOnboardingChrome::Active());
  CHECK(game.Reports("menu_phase2", "abandon") == 1);
  CHECK(game.network().profile.Cached().HasSeenOnboarding);
}

TEST_CASE("after a restart the tour goes on where the first puzzle ended") {
  NewGuest game;
  game.Enter();
  game.FollowUntil("base_own_king");
  game.Do("click PASSER LE TUTO; wait 3; click CLIQUE POUR CONFIRMER");
  game.ReachMenu();
  CHECK(game.StepName() == "tour_start");
  SUBCASE("on the same device") {}
  // An empty list of solved puzzles reaches the device before the restart, and the tour must still
  // resume at the same step.
  SUBCASE("where somebody else has solved nothing") { match::PuzzleProgress().OnPuzzleProgressSynced({}); }
  game.Restart({.scene = "SceneConnection", .player = "", .showsAround = true});
  game.ReachMenu();
  game.WaitForHint();
  CHECK(game.StepName() == "tour_start");
}

TEST_CASE("nobody is shown around who has been, or of whom it isn't known") {
  for (const char* player : {"Ann", ""}) {
    Newcomer<RunningGame> game({.scene = "MainMenu", .player = player, .showsAround = true});
    game.Run(3.5);
    CHECK_FALSE(game.Step());
    CHECK_FALSE(MenuOnboardingChrome::Active());
  }
}

TEST_CASE("an arrow that was promised outside the menu shows at the next start, until the map goes") {
  RunningGame game;
  // Armed before the kill and spawned only after the new launch, so the promise has to outlive the
  // running program.
  features::ArenaTrainingHint::Arm();
  game.Kill();
  game.Launch({.scene = "MainMenu"});
  features::ArenaTrainingHint::Spawn();
  game.Run(1);
  CHECK(game.world().All<features::ArenaTrainingHint>().size() == 1);
  REQUIRE(game.world().FindObject("~ArenaTrainingArrow"));
  CHECK(game.world().FindObject("~ArenaTrainingArrow")->ChildCount() == 1);
  // The arrow hangs on the Camp object: once that is inactive, it goes within 0.15 seconds.
  game.world().FindObject("Camp")->SetActive(false);
  game.Run(0.15);
  CHECK_FALSE(game.world().FindObject("~ArenaTrainingArrow"));
}
