/*
 * Tests the two screens that introduce the players: the versus band and the panel for a found
 * match. Stage supplies a bare world and its clock, and Found adds the panel on a canvas.
 * Presenter and Showcase are put in through static Create hooks and note what the panel hands
 * them. Those hooks and the time scale outlast a single test, so Found resets them at its end.
 */
#include "engine/text/rich_text.h"
#include "engine/ui/canvas.h"
#include "match/board/table.h"
#include "match/intro/going_to_game_panel.h"
#include "match/versus/intro_versus.h"
#include "match/versus/intro_versus_view.h"
#include "ui/identity/plate_view.h"
#include "ui/loc/loc.h"

using namespace match;
using doctest::Approx;

namespace {

struct Stage {
  Stage() { SetUpMatchAssets(); }
  void Run(float seconds) {
    for (long frames = std::lround(seconds / 0.05f); frames > 0; --frames) world.RunFrame(0.05);
  }
  engine::World world;
};

// Notes both players, so that a test can see who was passed for which side, and ends after one
// second of its own.
struct Presenter : VersusPresenter {
  PlayerData blue, red;
  engine::Group* Group() override { return &engine::GroupOf(object()); }
  Sequence Play(PlayerData local, PlayerData opponent, float, std::string) override {
    blue = local;
    red = opponent;
    co_await engine::Seconds(1);
  }
};

struct Showcase : ShowcasePresenter {
  static constexpr bool needsRectangle = true;
  std::string user;
  void Bind(const std::string& userId, bool) override { user = userId; }
};

struct Found : Stage {
  // The base Stage is built first, so the assets and the world are ready when the panel is
  // spawned.
  Found() : panel(*engine::Spawn<GoingToGamePanel>("UI/GoingToGame", world.Create("Canvas").Add<engine::Canvas>())) {}
  // Without this the next test would inherit the hooks, and also a clock that may stand at a time
  // scale of 0.
  ~Found() {
    VersusPresenter::Create = nullptr;
    ShowcasePresenter::Create = nullptr;
    engine::SetTimeScale(1);
  }
  engine::SequenceHandle Play(bool isTdMulti = false) {
    net::PlayerStatsInfo stats{
        .userId = "ann", .eloRating = 1500, .rankedWins = 12, .rankedLosses = 5, .rankedDraws = 3};
    // Ann has a record and Bob has none. His name contains a tag, which shows whether names are
    // escaped before they are drawn as rich text.
    return panel.Start(panel.Play({.name = "Ann", .stats = stats}, {.name = "<b>Bob"}, isTdMulti, "bob"));
  }
  GoingToGamePanel& panel;
};

}  // namespace

TEST_CASE("the players ride in on the bands, and come to rest on their plates") {
  Stage stage;
  IntroVersus& band =
      *IntroVersus::Show({.name = "Ann", .sub = "ELO 9"}, {.name = "Bob", .nameStyleId = "name_pirate"}, 4);
  IntroVersusView& view = *band.object().Get<IntroVersusView>();
  auto place = [](const VersusBlock& side) { return side.root->transform().AnchoredPosition(); };
  // Read before the first Evaluate, so these are the places at rest with which the later positions
  // are compared.
  Vec2 blueStart = place(view.blue), redStart = place(view.red);
  band.Evaluate(0.68f);
  CHECK(blueStart - place(view.blue) == Vec2{-1715, 306});
  CHECK(redStart - place(view.red) == Vec2{1715, -306});
  // Goes back from 0.68 to 0.05: the pose follows from the time given, not from the calls before
  // it.
  band.Evaluate(0.05f);
  CHECK(view.bandLeft->transform().AnchoredPosition().x == Approx(-812 - 850));
  CHECK(view.bandRightGroup->alpha == 0);
  CHECK(view.sparksRoot->ChildCount() == 1 + 12);

  for (const VersusBlock* side : {&view.blue, &view.red}) {
    auto* plate = side->root->InChildren<ui::PlateView>();
    REQUIRE(plate);
    CHECK_FALSE(side->plate->IsActive());
    // The plate's avatar centre, converted to world coordinates, has to meet the avatar itself to
    // within 0.1.
    Vec2 hole = plate->transform().ToWorld(Vec3(plate->BlockToAnchored(plate->AvatarCenterLocal()))).Flat();
    CHECK((hole - side->avatar->transform().Position().Flat()).Length() < 0.1f);
    // Ann has a line below her name and no name style, Bob the reverse, so this and the shadow are
    // on for the blue side alone.
    CHECK(side->subText->IsOn() == (side == &view.blue));
    CHECK(side->nameShadow->IsOn() == (side == &view.blue));
    CHECK_FALSE(side->avatar->IsEnabled());
  }
}

TEST_CASE("a band lasts a second at least, and takes its canvas along") {
  Stage stage;
  IntroVersus::Show({}, {}, 0.2f);
  IntroVersus::Show({}, {}, 2);
  // At 0.9 seconds both bands are there, though the first asked for 0.2. At 1.2 it has gone and
  // the second keeps Running true; at 2.2 that has gone too.
  stage.Run(0.9f);
  CHECK(stage.world.All<IntroVersus>().size() == 2);
  stage.Run(0.3f);
  CHECK(stage.world.All<IntroVersus>().size() == 1);
  CHECK(IntroVersus::Running());
  stage.Run(1);
  CHECK_FALSE(IntroVersus::Running());
  CHECK_FALSE(stage.world.FindObject("IntroVersusCanvas"));
}

TEST_CASE("a found match shows both names with their records, for ten real seconds") {
  Found found;
  ShowcasePresenter::Create = [](Object& parent, bool) -> ShowcasePresenter* {
    return &parent.AddChild("S").Add<Showcase>();
  };
  // Game time stands still from here, so the panel can end only by counting real seconds.
  engine::SetTimeScale(0);
  found.Play();
  // Played a second time on purpose: the two showcases expected below are one for each side, with
  // none left from the first call.
  engine::SequenceHandle playing = found.Play();
  // The order is rating, wins, draws, losses and total, and the total is 12 + 3 + 5 = 20.
  CHECK(found.panel.BlueName->text ==
        "Ann\n<size=45%>" + ui::Loc::T("intro.versus.ranked_stats", 1500, 12, 3, 5, 20) + "</size>");
  CHECK(found.panel.RedName->text == engine::EscapeRich("<b>Bob"));
  REQUIRE(found.world.All<Showcase>().size() == 2);
  CHECK(found.panel.blueShowcaseAnchor->InChildren<Showcase>()->user == "ann");
  found.Run(9.8f);
  CHECK(playing.IsRunning());
  found.Run(0.4f);
  CHECK_FALSE(playing.IsRunning());
}

TEST_CASE("a found duel prefers the versus screen, which goes with the panel") {
  Found found;
  VersusPresenter::Create = []() -> VersusPresenter* { return &engine::World::Current().Create("V").Add<Presenter>(); };
  // With isTdMulti set the panel shows itself, even though a versus screen could be created.
  found.Play(true);
  CHECK(found.panel.canvasGroup->alpha == 1);
  found.Play();
  Ref<Presenter> screen = found.world.Find<Presenter>();
  CHECK(found.panel.canvasGroup->alpha == 0);
  CHECK(found.panel.CanvasGroup() == screen->Group());
  // Joined in this order, the ids also show that the sides were not swapped.
  CHECK(screen->blue.userId + screen->red.userId == "annbob");
  engine::Destroy(found.panel);
  found.Run(0.1f);
  CHECK_FALSE(screen);
}
