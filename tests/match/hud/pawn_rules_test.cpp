// What the panels say of pawns, without a screen.

#include <doctest/doctest.h>

#include "content/catalogues.h"
#include "match/board/table.h"
#include "match/hud/pawns/champions.h"
#include "match/hud/pawns/enemy_groups.h"
#include "match/hud/pawns/pastille_column.h"
#include "match/hud/pawns/pawn_stats.h"

using namespace match;
using enum StatusEffectType;

namespace {

// An empty slot reads "-", so the string shows gaps as well as order.
std::string NamesOf(const ColumnOrder& order) {
  std::string names;
  for (const Pawn* pawn : order) names += pawn ? pawn->Id.String() : "-";
  return names;
}

// A score of 0 or less makes the enemy a dead one. Each of the four slots gives its kind and
// count, as in "rat2 ", or "- " if it is empty.
std::string KindsOf(std::initializer_list<std::pair<const char*, int>> enemies) {
  GameState state;
  for (auto [id, score] : enemies)
    state.Pawns.push_back({.Id = id, .PlayerId = "e", .IsAlive = score > 0, .DuelScore = score});
  EnemyGroups groups;
  groups.Gather(state, "e");
  std::string kinds;
  for (std::size_t slot = 0; slot < 4; ++slot)
    kinds += groups.At(slot) ? groups.At(slot)->key.String() + std::to_string(groups.At(slot)->count) + " " : "- ";
  return kinds;
}

}  // namespace

TEST_CASE("a column has the king first, then champions dead or alive, and no summons") {
  GameState state;
  // The pawns are added out of order on purpose: the king comes fourth, after a dead champion, a
  // summon and a stranger.
  state.Pawns.push_back({.Id = "a", .PlayerId = "me", .IsAlive = false});
  state.Pawns.push_back({.Id = "s", .PlayerId = "me", .IsSummon = true});
  state.Pawns.push_back({.Id = "x", .PlayerId = "other"});
  state.Pawns.push_back({.Id = "K", .PlayerId = "me", .IsKing = true});
  state.Pawns.push_back({.Id = "b", .PlayerId = "me"});
  CHECK(NamesOf(GetOrderedPawnsForPanel("me", state, 4)) == "Kab-");
  // With too few slots the column is cut at the end, so the king stays and "b" is dropped.
  CHECK(NamesOf(GetOrderedPawnsForPanel("me", state, 2)) == "Ka");
  // The first slot is kept for the king even if there is none, so "x" stands in the second.
  CHECK(NamesOf(GetOrderedPawnsForPanel("other", state, 3)) == "-x-");
  CHECK(NamesOf(GetOrderedPawnsForPanel({}, state, 2)) == "--");
}

TEST_CASE("numbers are coloured by what changes them, and come with their sum") {
  // Has to come before the table, whose stats are worked out while it is being built.
  SetUpMatchAssets();
  // The colour compares the result with the base: 3 + 1 + 2 = 6 is a buff, while 3 + 1 - 1 = 3
  // keeps the default colour. A freeze gives 0 whatever the buffs add, and WinAllDuels gives ∞
  // despite a malus. A Gold pawn's DuelScore of 6 already contains its level's 2, so the sum
  // starts from 4 and the colour stays the default.
  const struct {
    Stat stat;
    std::string value;
    Color color;
    std::string sum;  // how it begins
  } cases[] = {
      {MobilityOf({.Mobility = 3}), "3", StatColorDefault, "3"},
      {MobilityOf({.Mobility = 3, .MobilityBonus = -1}), "2", StatColorDebuff, "Base: 3\nAura: -1\n= 2"},
      {MobilityOf({.Mobility = 3, .MobilityBonus = 1, .StatusEffects = {{MobilityBuff, 2, 1}}}), "6", StatColorBuff,
       "Base: 3\nBuff: +1\nBuff: +2\n= 6"},
      {MobilityOf({.Mobility = 3, .StatusEffects = {{MobilityBuff, 1, 1}, {MobilityDebuff, 1, 1}}}), "3",
       StatColorDefault, "Base: 3\nBuff: +1\n"},
      {MobilityOf({.Mobility = 3, .StatusEffects = {{MobilityBuff, 2, 1}, {Freeze, 0, 1}}}), "0", StatColorDebuff,
       "Base: 3\n"},
      {DuelScoreOf({.DuelScore = -3}), "-3", StatColorDefault, "-3"},
      {DuelScoreOf({.DuelScore = 6, .Level = EvolutionLevel::Gold}), "6", StatColorDefault, "Base: 4\nNiv. 3: +2\n= 6"},
      {DuelScoreOf({.DuelScore = 2, .StatusEffects = {{DuelBonus, 1, 1}, {DuelMalus, 3, 1}}}), "0", StatColorDebuff,
       "Base: 2\nBonus: +1\nMalus: -3\n= 0"},
      {DuelScoreOf({.DuelScore = 2, .StatusEffects = {{DuelMalus, 3, 1}, {WinAllDuels, 0, 1}}}), "∞", StatColorBuff,
       "Base: 2\nMalus: -3\n"},
  };
  for (const auto& one : cases) {
    CAPTURE(one.stat.sum);
    CHECK(one.stat.value == one.value);
    CHECK(one.stat.color == one.color);
    // Compares the beginning only, since some rows of the table leave out how their sum goes on.
    CHECK(one.stat.sum.starts_with(one.sum));
  }
}

TEST_CASE("an upgrade takes the slot of its base spell and has none of its own") {
  Pawn pawn{.Id = "p1_jiraya_left", .Level = EvolutionLevel::Silver};
  REQUIRE(FindPawnSO(pawn));
  // At Silver the first slot holds the base spell; at Gold the upgrade replaces it there, and slot
  // 3 exists but stays empty. A pawn of an unknown kind gets an empty list, so its slots must not
  // be indexed.
  CHECK(GetAllSpellSOs(pawn)[0]->Id == "hook");
  pawn.Level = EvolutionLevel::Gold;
  CHECK(GetAllSpellSOs(pawn)[0]->Id == "hook_gold");
  CHECK_FALSE(GetAllSpellSOs(pawn)[3]);
  CHECK(GetAllSpellSOs({.Id = "p1_nobody_0"}).empty());
}

TEST_CASE("enemies are grouped by kind: the last boss first, then from strong to weak") {
  // The first slot is for a boss and stays empty without one. The kind is the id without the owner
  // and the closing number, so both rats share "rat".
  CHECK(KindsOf({{"e_rat_1", 1}, {"e_ogre_2", 60}, {"e_rat_3", 1}}) == "ogre1 rat2 - - ");
  CHECK(KindsOf({{"e_rat_1", 1}, {"e_big_cat_2", 5}, {"e_rat_3", 9}}) == "- big_cat1 rat2 - ");
  // Two enemies are strong enough to be the boss. The troll, which comes last, gets the slot
  // although the ogre has 70 against its 50, and the ogre leads the rest.
  CHECK(KindsOf({{"e_ogre_1", 70}, {"e_rat_2", 1}, {"e_troll_3", 50}}) == "troll1 ogre1 rat1 - ");
  // The dead ogre is not counted at all. The ending "x" is no number, so it stays part of the
  // kind.
  CHECK(KindsOf({{"e_ogre_1", 0}, {"e_rat_x", 1}}) == "- rat_x1 - - ");
}

TEST_CASE("a kind of enemies shows the effects that all of them have") {
  // The shield per turn becomes an effect of its own and comes first, with its 2 as the value. Of
  // the two status effects, the one ending in -1 is kept and the one ending in 1 is left out.
  auto effects = IntrinsicEffects({.ShieldPerTurn = 2, .StatusEffects = {{Freeze, 0, 1}, {Taunt, 0, -1}}});
  REQUIRE(effects.size() == 2);
  CHECK((effects[0].Type == Shield && effects[0].Value == 2));
  CHECK(effects[1].Type == Taunt);
}
