/*
 * Plays the hall of lessons the way a learner meets it, in the whole running program. InHall
 * starts at the main menu with a chosen number of lessons already done. The cases then enter the
 * hall, click or call its panel, let simulated time pass, and read the banners, locks and texts
 * that are drawn. Since seals, locks and captions change over time, the length of each run between
 * two checks is part of what is tested.
 */
#include "app/lessons/in_lesson.h"
#include "features/lessons/hall/arena_lessons_panel.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "menu/shell/destinations.h"
#include "menu/shell/map/panel_info_zone_dispatcher.h"

using Catalog = features::ArenaLessonCatalog;
using Hall = features::ArenaLessonsPanel;

namespace {

struct InHall : InLesson {
  // The comma expression sets the scene before the base class gets its copy, so a scene given by
  // the caller is overwritten. Progress is recorded only after the program is up.
  explicit InHall(int seen = 0, Start start = {}) : InLesson((start.scene = "MainMenu", start)) {
    for (const auto& lesson : Catalog::All().first(seen))
      match::PuzzleProgress().MarkLessonCompleted(lesson.PuzzleId());
    Run(0.5);
  }

  void Enter() {
    REQUIRE(menu::Destinations::TryOpen(menu::Destination::ArenaLessons));
    Run(0.2);
  }
  // Needs the hall open with an unlocked lesson selected. An empty line means that the runner is
  // gone; the hall must then come back by itself within five seconds.
  void WatchToTheEnd() {
    Do("click WatchLesson");
    CHECK(!Hall::IsOpen());
    while (!AwaitLine().empty()) GoOn();
    RunUntil(&Hall::IsOpen, 5);
  }

  features::ArenaLessonsView& view() { return Hall::Instance()->View(); }
  // Finds a banner by its object name, such as "Banner II", and dereferences it unchecked, so the
  // hall must be open.
  features::LessonBannerView& banner(std::string roman) {
    return *world().FindObject("Banner " + roman)->Get<features::LessonBannerView>();
  }
  // Counts the sprites that are drawn, not the stored progress, which is how the tests can see a
  // lock open late.
  int OpenLocks() {
    auto locks = view().locksRoot->AllInChildren<engine::Picture>();
    return std::ranges::count(locks, features::ArenaLessonsConfigSO::Load()->lockOpenSprite, &engine::Picture::sprite);
  }
  // Splitting at the start of the request gives one piece more than there are requests: two
  // requests make three pieces, less one is 2.
  int Sent(const std::string& action) {
    return static_cast<int>(base::Split(logged.Text(), "Sent: {\"action\":\"" + action + "\"").size()) - 1;
  }
};

}  // namespace

TEST_CASE("a newcomer walks from the camp into the hall, where only the first lesson can be watched") {
  InHall game;
  game.Do("move Camp; wait 0.6");
  // The path to the button begins with the panel that is current at the camp, so its name is read
  // at run time.
  std::string choices(menu::PanelInfoZoneDispatcher::Instance()->CurrentPanel()->object().Name());
  game.Do("click " + choices + "/Choices/OpenArenaLessons; wait 0.5");
  REQUIRE(Hall::IsOpen());
  CHECK(game.view().watchText->text == "REGARDER");
  CHECK(IsActive(game.banner("I").nextFlag));
  CHECK(game.banner("II").transform().Size().y == game.view().bannerLockedHeight);
  CHECK(!IsActive(game.banner("II").miniFrame));
  CHECK(game.Shows("0 cadenas ouvert sur 7"));
  CHECK(game.Shows("Coffre rare + 150 or + 50 XP"));
  CHECK(!IsActive(game.view().claimButton));

  game.Do("click III; wait 0.2; click WatchLesson");
  // Besides the click, Watch is called directly: a locked lesson must be refused by the panel too,
  // not just by its button.
  Hall::Instance()->Watch();
  REQUIRE(Hall::IsOpen());
  CHECK(game.view().watchText->text == "REGARDE D'ABORD LA LEÇON II");
  CHECK(game.view().hintText->text.empty());

  game.Do("key Escape; wait 0.2");
  CHECK(!Hall::IsOpen());
}

TEST_CASE("back from a lesson, the hall offers the next one, stamps the seal and only then opens the lock") {
  InHall game(1);
  game.Enter();
  game.WatchToTheEnd();
  // Selected counts from zero, so after lesson II the 2 stands for lesson III.
  CHECK(Hall::Instance()->Selected() == 2);
  CHECK(!IsActive(game.banner("II").seal));
  game.Run(0.6);
  CHECK(IsActive(game.banner("II").seal));
  CHECK(game.OpenLocks() == 1);
  game.Run(0.8);
  CHECK(game.banner("II").seal->transform().LocalScale().x == 1);
  CHECK(game.OpenLocks() == 2);

  game.Do("click CloseHall");
  // Entering runs just 0.2 seconds, too short for the stamping, so seal and locks must be drawn in
  // their final state at once.
  game.Enter();
  CHECK(game.OpenLocks() == 2);
  CHECK(IsActive(game.banner("II").seal));
}

TEST_CASE("the seventh lesson opens the chest, once") {
  InHall game(6);
  game.Enter();
  CHECK(!IsActive(game.view().claimButton));
  // Chapters count from zero here, so size minus one is the last, and only that one is played. It
  // must be set before the click that launches the lesson.
  InLesson::Runner::DebugStartChapter = static_cast<int>(Catalog::All().back().Create()->Chapters.size()) - 1;
  game.WatchToTheEnd();
  game.Run(1.5);
  // No lesson follows the seventh, so the selection stays on index 6.
  CHECK(Hall::Instance()->Selected() == 6);
  CHECK(game.OpenLocks() == 7);
  REQUIRE(IsActive(game.view().claimGlow));

  // The chests may have been asked for already, so only the increase after the claim is checked.
  int askedForChests = game.Sent("getChests");
  game.view().claimButton->Invoke();
  // No time passes between the two calls, so the second comes before any answer, and still a
  // single claim may be sent.
  game.view().claimButton->Invoke();
  game.Run(1);
  CHECK(game.Sent("claimPuzzleMilestone") == 1);
  CHECK(game.Sent("getChests") == askedForChests + 1);
  CHECK(!IsActive(game.view().claimButton));

  // A new launch shows that the claim is remembered: all seven locks are open, yet the button is
  // not offered again.
  game.Kill();
  game.Launch({.scene = "MainMenu"});
  game.Enter();
  CHECK(Hall::Instance()->Selected() == 0);
  CHECK(game.OpenLocks() == 7);
  CHECK(!IsActive(game.view().claimButton));
}

TEST_CASE("without a server the chest only counts its locks") {
  InHall game(2, {.player = ""});
  game.Enter();
  // Two locks take the plural "ouverts", while zero takes the singular in the newcomer's test, as
  // French does.
  CHECK(game.Shows("2 cadenas ouverts sur 7"));
  CHECK(game.Shows("Regarde les 7 leçons pour l'ouvrir"));
}

TEST_CASE("the prize names chests, gold and experience, and nothing else") {
  features::CampaignTier tier;
  tier.chests = {"epic"};
  tier.chestCount = 2;
  tier.gold = 100;
  // The diamonds are there to be left out of the label; experience is not set, and its part is
  // missing too.
  tier.diamonds = 5;
  RunningGame game;
  CHECK(features::HallChest::RewardLabel(tier) == "Coffre épique x2 + 100 or");
}

TEST_CASE("the narrator follows the film, and the drawn scene of a lesson that has none") {
  InHall game(7);
  auto& previews = features::ArenaLessonsConfigSO::Load()->previews;
  auto clip = previews.front().clip;
  game.Enter();
  CHECK(game.view().video->isVisible);
  CHECK(!IsActive(game.view().dioramaHost));
  CHECK(game.Shows("ses cases s'éclairent"));
  game.RunUntil([&] { return game.Shows("l'ordre est donné"); }, 3);
  auto* chapter = game.world().FindObject("Chapter 4")->Get<features::LessonChapterRowView>();
  CHECK(chapter->box->color == features::HallColors::Gold);
  // The first caption returns because the film starts over.
  game.RunUntil([&] { return game.Shows("ses cases s'éclairent"); }, 5);

  Hall::Instance()->Select(1);
  game.Run(game.step);
  CHECK(game.view().video->isVisible);  // the stage isn't empty between two films

  previews.front().clip = nullptr;
  Hall::Instance()->Select(0);
  previews.front().clip = clip;
  game.Run(2);
  CHECK(!game.view().video->isVisible);
  CHECK(IsActive(game.view().dioramaHost->object().Find("cursor")));
  CHECK(game.Shows("là où elle peut aller"));
}

TEST_CASE("a row of banners that is too long scrolls the chosen one into the middle") {
  InHall game(7);
  game.Enter();
  // At 500 wide the seven banners do not fit. Index 3 is the fourth of seven, so centring it puts
  // the scroll exactly halfway.
  engine::SetSize(game.view().hallScroll, {500, 530});
  Hall::Instance()->Select(3);
  game.Run(0.3);
  CHECK(game.view().hallScroll->Position().x == doctest::Approx(0.5));
}
