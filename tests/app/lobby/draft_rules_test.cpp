/*
 * Checks single rules of the draft without playing one: whose a ban is, whether the champions fit
 * into the grid, and how rare a title is. The first and the last case work on plain values. The
 * grid needs a RunningGame, because its templates are spawned and laid out by the engine.
 */
#include "app/running_game.h"
#include "engine/ui/layout.h"
#include "menu/draft/draft_grid.h"
#include "menu/draft/title_rarity_badge.h"

TEST_CASE("bans that come only in one list belong to the players in their order") {
  core::DraftState before{.PlayerStates = {{.PlayerId = "ann"}, {.PlayerId = "bob"}}}, after = before;
  // The players' own lists are empty here, so the position decides: huz at 0 belongs to ann, joel
  // at 1 to bob. Seen by bob, false asks for his own side and true for the opponent's.
  after.BannedPawns = {"huz", "joel"};
  after.CurrentPhase = 1;
  menu::DraftSides seen(after, "bob");
  CHECK(seen.ChosenSince({before, "bob"}, false) == "joel");
  CHECK(seen.ChosenSince({before, "bob"}, true) == "huz");
  CHECK_FALSE(seen.ChosenSince(seen, false));

  // As soon as a player's own list is filled, it counts instead of the order. joel now belongs to
  // ann, and bob has no ban, although the common list still names both.
  after.PlayerStates[0].Bans = {"joel"};
  seen = {after, "bob"};
  CHECK(seen.Bans(true) == menu::DraftSides::Ids{"joel"});
  CHECK(seen.Bans(false).empty());
}

TEST_CASE("the draft's grid holds all champions, also where more have come than it was made for") {
  RunningGame game;
  engine::Object& grid = *engine::Spawn("draft/controls")->FindDeep("grid");
  grid.transform().SetSizeDelta({500, 400});
  menu::DraftGrid().Build(grid, engine::Load<engine::Template>("draft/circle"), nullptr, {{}, "me"}, [](base::Name) {});
  engine::RebuildLayout(grid);
  REQUIRE(grid.ChildCount() >= 12);
  auto [lowerLeft, _, upperRight, __] = grid.transform().Corners();
  // The grid must keep its width of 500. If it grew with its content, the circles would lie inside
  // it without fitting the screen.
  CHECK(upperRight.x - lowerLeft.x == doctest::Approx(500));
  for (engine::Object* circle : grid.Children()) {
    // Corner 0 is the lower left and corner 2 the upper right, so these two are enough to show
    // that a circle lies inside.
    auto corners = circle->transform().Corners();
    CHECK((corners[0].x >= lowerLeft.x && corners[0].y >= lowerLeft.y));
    CHECK((corners[2].x <= upperRight.x && corners[2].y <= upperRight.y));
  }
}

TEST_CASE("the fewer hold a title, the rarer it is") {
  using enum content::CosmeticRarity;
  // The negative and the undefined share stand for no usable number and must not look rare. NAN is
  // less than nothing and greater than nothing, so it needs a row of its own.
  for (auto [percent, rarity] :
       {std::pair{0.0f, Legendary}, {1, Epic}, {5, Rare}, {25, Common}, {-1, Common}, {NAN, Common}})
    CHECK(menu::TitleRarityBadge::RarityFromPercent(percent) == rarity);
}
