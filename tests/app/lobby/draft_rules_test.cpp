#include <doctest/doctest.h>

#include "menu/draft/draft_sides.h"
#include "menu/draft/title_rarity_badge.h"

TEST_CASE("bans that come only in one list belong to the players in their order") {
  core::DraftState before{.PlayerStates = {{.PlayerId = "ann"}, {.PlayerId = "bob"}}}, after = before;
  after.BannedPawns = {"huz", "joel"};
  after.CurrentPhase = 1;
  menu::DraftSides seen(after, "bob");
  CHECK(seen.ChosenSince({before, "bob"}, false) == "joel");
  CHECK(seen.ChosenSince({before, "bob"}, true) == "huz");
  CHECK_FALSE(seen.ChosenSince(seen, false));

  after.PlayerStates[0].Bans = {"joel"};
  seen = {after, "bob"};
  CHECK(seen.Bans(true) == menu::DraftSides::Ids{"joel"});
  CHECK(seen.Bans(false).empty());
}

TEST_CASE("the fewer hold a title, the rarer it is") {
  using enum content::CosmeticRarity;
  for (auto [percent, rarity] :
       {std::pair{0.0f, Legendary}, {1, Epic}, {5, Rare}, {25, Common}, {-1, Common}, {NAN, Common}})
    CHECK(menu::TitleRarityBadge::RarityFromPercent(percent) == rarity);
}
