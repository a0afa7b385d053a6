/*
 * Pins down small spell rules by calling them directly, without playing a turn. Struck tiles are
 * written out as text, so an area's order counts as much as its extent. ListSort is held to exact
 * results even among equal entries, and summons are matched by id before hand-placed ones are tied
 * to an owner.
 */
#include <doctest/doctest.h>

#include "base/text.h"
#include "core/model/spell.h"
#include "core/rules/list_sort.h"
#include "core/rules/spell_executor.h"

using namespace core;

namespace {

std::string Texts(const Tiles& tiles) {
  std::vector<std::string> texts;
  for (Position tile : tiles) texts.push_back(std::to_string(tile.X) + "," + std::to_string(tile.Y));
  return base::Join(texts, " ");
}

}  // namespace

// Spells themselves are in the scenarios spells_*.txt.
TEST_CASE("areas: their tiles, in the order in which they are struck") {
  using enum SpellShape;
  struct Case {
    SpellShape shape;
    int width, height;
    Position caster, target;
    const char* tiles;
    bool withoutCenter = false;
  };
  Position c{5, 5};
  // Width and height mean different things per shape. A rectangle reaches half its width to both
  // sides, rounded down, so widths 2 and 3 both cover x 4 to 6 around 5; a cross takes its width
  // as the length of its arms and ignores the height of 9. A line begins at the target and runs on
  // away from the caster, or towards larger y when both share a tile. Tiles with negative
  // coordinates stay in the list, as 0,-1 shows.
  for (const Case& area :
       {Case{Rectangle, 3, 3, {}, c, "4,4 4,5 4,6 5,4 5,5 5,6 6,4 6,5 6,6"},
        Case{Rectangle, 2, 1, {}, c, "4,5 5,5 6,5", true}, Case{Rectangle, 0, 0, {}, {0, 0}, "0,0"},
        Case{Rectangle, -2, 1, {}, c, ""}, Case{Ring, 3, 3, {}, c, "4,4 4,5 4,6 5,4 5,6 6,4 6,5 6,6"},
        Case{Ring, 1, 1, {}, c, ""}, Case{Cross, 2, 9, {}, c, "5,5 6,5 4,5 5,6 5,4 7,5 3,5 5,7 5,3"},
        Case{Cross, 1, 0, {}, c, "6,5 4,5 5,6 5,4", true},
        Case{Star, 1, 0, {}, c, "5,5 6,5 4,5 5,6 5,4 6,6 4,6 6,4 4,4"},
        Case{Diamond, 1, 0, {}, c, "4,5 5,4 5,5 5,6 6,5", true}, Case{Line, 1, 3, {2, 2}, {2, 4}, "2,4 2,5 2,6"},
        Case{Line, 3, 2, {2, 2}, {5, 2}, "5,1 5,2 5,3 6,1 6,2 6,3"}, Case{Line, 2, 1, {2, 2}, {2, 1}, "1,1 2,1 3,1"},
        Case{Line, 1, 2, {2, 2}, {2, 2}, "2,2 2,3"}, Case{Line, 1, 2, {2, 2}, {0, 0}, "0,0 0,-1"},
        Case{Line, 1, 0, {2, 2}, {2, 3}, ""}, Case{Cone, 1, 3, c, {5, 6}, "5,6 6,7 5,7 4,7 7,8 6,8 5,8 4,8 3,8"},
        Case{Cone, 3, 2, c, {7, 5}, "6,4 6,5 6,6 7,3 7,4 7,5 7,6 7,7"}}) {
    Spell spell{.Shape = area.shape,
                .AreaWidth = area.width,
                .AreaHeight = area.height,
                .ExcludeCenterFromAoE = area.withoutCenter};
    CHECK(Texts(SpellExecutor::GetAffectedTiles(spell, area.caster, area.target)) == area.tiles);
  }
}

TEST_CASE("a list of three or of more than sixteen may change the order of equal entries") {
  auto sorted = [](std::string entries) {  // by letter, whatever the case
    ListSort(std::span(entries), [](char entry) { return std::tolower(entry); });
    return entries;
  };
  CHECK(sorted("bA") == "Ab");
  CHECK(sorted("aA") == "aA");
  // Three entries may swap equal ones: B comes out before b here, while the lists of four and
  // eleven below keep theirs in order.
  CHECK(sorted("bBa") == "aBb");
  CHECK(sorted("bBac") == "abBc");
  CHECK(sorted("cBbAaCcbBaA") == "AaaABbbBcCc");
  std::string many;
  // Steps of 7 pass through all 26 letters before one repeats. With small letters alone, equal
  // entries look alike, so std::ranges::sort must give the same text.
  for (int i = 0; i < 200; ++i) many += static_cast<char>('a' + i * 7 % 26);
  std::string wanted = many;
  std::ranges::sort(wanted);
  CHECK(sorted(many) == wanted);
  CHECK(sorted("aAaaaaaaaaaaaaaaa") == "aaaaaaaaaaaaaaAaa");
}

TEST_CASE("summons of a kind: their ids, and who owns those that were placed by hand") {
  CHECK(SpellExecutor::IsSameSummonType("p1_imp", "p1_imp"));
  CHECK(SpellExecutor::IsSameSummonType("p1_imp_3", "p1_imp"));
  CHECK_FALSE(SpellExecutor::IsSameSummonType("p1_imp_x", "p1_imp"));
  CHECK_FALSE(SpellExecutor::IsSameSummonType("p1_imps", "p1_imp"));
  CHECK(SpellExecutor::MaxSummonsOfType(nullptr) == 1);

  Spell call{.Id = "call", .SummonPawnId = "imp", .SummonAuraType = SummonAuraType::Kill};
  // p1_b is dead but comes before p1_c in the list, and still becomes the owner of p1_imp. p2_imp
  // has no caster on its own side and stays an ordinary pawn.
  Pawns pawns{{.Id = "p1_a", .PlayerId = "p1"},
              {.Id = "p1_imp", .PlayerId = "p1"},
              {.Id = "p1_b", .PlayerId = "p1", .IsAlive = false, .Spells = {call}},
              {.Id = "p1_c", .PlayerId = "p1", .Spells = {call}},
              {.Id = "p2_imp", .PlayerId = "p2"}};
  SpellExecutor::LinkPlacedSummonsToOwners(pawns);
  CHECK(pawns[1].SummonOwnerPawnId == "p1_b");
  CHECK(pawns[1].SummonAuraType == SummonAuraType::Kill);
  CHECK_FALSE(pawns[0].IsSummon);
  CHECK_FALSE(pawns[4].IsSummon);
}
