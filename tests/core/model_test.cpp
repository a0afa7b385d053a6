/*
 * Covers the rules that the game's model keeps by itself, without a resolver: turning positions,
 * comparing versions, deriving mobility and available spells, levelling up, lookups, alliances and
 * map seats. Several tests also check ownership: copies of pawns and states may share data, yet
 * changing one through Edit must leave the others as they were, even across threads.
 */
#include <doctest/doctest.h>

#include <thread>

#include "base/json.h"
#include "core/model/game_state.h"
#include "core/model/game_version.h"
#include "core/model/spell.h"

using namespace core;

namespace {

std::string Ids(const SpellView& spells) {
  std::string ids;
  // Each id is followed by a space, the last one too, hence the space at the end of the expected
  // texts.
  for (const Spell& spell : spells) ids += spell.Id.String() + " ";
  return ids;
}

}  // namespace

TEST_CASE("quarter turns of the board") {
  CHECK(Position::Rotate({0, 0}, 1, 10, 10) == Position{0, 9});
  CHECK(Position::Rotate({0, 0}, -1, 10, 10) == Position{9, 0});
  // Four quarter turns are a full circle, so five equal one.
  CHECK(Position::Rotate({2, 7}, 5, 10, 10) == Position::Rotate({2, 7}, 1, 10, 10));
  for (int steps = -4; steps <= 4; ++steps)
    CHECK(Position::RotateInverse(Position::Rotate({2, 7}, steps, 8, 8), steps, 8, 8) == Position{2, 7});
  // A half turn keeps width and height, so it also works on a board of 10 by 6: 9,1 goes to 0,4
  // and back.
  CHECK(Position::RotateInverse(Position::Rotate({9, 1}, 2, 10, 6), 2, 10, 6) == Position{9, 1});
}

TEST_CASE("a client version is compatible from the minimum on") {
  struct Case {
    const char* client;
    const char* minimum;
    bool fits;
  };
  // Parts compare as numbers, so 1.10 is newer than 1.9, and missing parts count as 0. An empty
  // version fails even the minimum 0.0.0.
  for (auto [client, minimum, fits] :
       {Case{"1.2", "1.2.0", true}, Case{"1.10.0", "1.9.9", true}, Case{"0.6.27", "0.6.28", false},
        Case{"2", "1.99.99", true}, Case{"a.b.c", "0.0.1", false}, Case{"", "0.0.0", false}}) {
    CAPTURE(client);
    CHECK(GameVersion::IsCompatible(client, minimum) == fits);
  }
}

TEST_CASE("mobility: only the base is doubled, a blocked pawn has none, it never goes below zero") {
  Pawn pawn{.Mobility = 2, .MobilityBonus = 1, .Spells = {{.Id = "run", .IsPassive = true, .DoublesMobility = true}}};
  pawn.StatusEffects = {{.Type = StatusEffectType::MobilityBuff, .Value = 1},
                        {.Type = StatusEffectType::MobilityDebuff, .Value = 3}};
  // Twice the base 2, plus the bonus 1 and the buff 1, less the debuff 3, is 3. Doubling the bonus
  // as well would give 4.
  CHECK(pawn.EffectiveMobility() == 3);
  // A further 30 would bring the sum to -27, which is cut off at 0.
  pawn.StatusEffects.push_back({.Type = StatusEffectType::MobilityDebuff, .Value = 30});
  CHECK(pawn.EffectiveMobility() == 0);
  // Replaces the earlier effects: 5 steps would be left, but the freeze blocks them.
  pawn.StatusEffects = {{.Type = StatusEffectType::Freeze}};
  CHECK(pawn.EffectiveMobility() == 0);
}

TEST_CASE("available spells: an upgrade takes the place of what it upgrades, once it is unlocked") {
  Pawn pawn{.Spells = {{.Id = "a"},
                       {.Id = "b", .UpgradedBySpellId = "c"},
                       {.Id = "c", .RequiredLevel = EvolutionLevel::Gold},
                       {.Id = "ghost", .RequiresEffect = StatusEffectType::Invisibility}}};
  // While c waits for gold, b stays in place; ghost is missing for want of its effect.
  CHECK(Ids(pawn.AvailableSpells()) == "a b ");
  pawn.Level = EvolutionLevel::Gold;
  CHECK(Ids(pawn.AvailableSpells()) == "a c ");
  // The lookup follows the same rule, so the replaced b cannot be found any more, and no id finds
  // nothing.
  CHECK_FALSE(pawn.FindAvailableSpellById("b"));
  CHECK_FALSE(pawn.FindAvailableSpellById(std::nullopt));
  pawn.StatusEffects = {{.Type = StatusEffectType::Invisibility}};
  CHECK(Ids(pawn.AvailableSpells()) == "a c ghost ");
  // The list has to follow changes to the spells as well as to the level: a now needs silver, and
  // back at bronze c gives way to b again.
  pawn.Spells.Edit()[0].RequiredLevel = EvolutionLevel::Silver;
  pawn.Level = EvolutionLevel::Bronze;
  CHECK(Ids(pawn.AvailableSpells()) == "b ghost ");
}

TEST_CASE("several threads may ask for the available spells of pawns that share them") {
  for (int round = 0; round < 50; ++round) {
    // Made anew in each round, so the first question about its spells comes from the threads
    // themselves.
    Pawn pawn{.Spells = {{.Id = "a"}, {.Id = "b", .RequiresEffect = StatusEffectType::Taunt}}};
    std::atomic<int> right = 0;
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
      threads.emplace_back([copy = pawn, &right]() mutable {
        // Four threads add up to two correct answers each, which makes the 8 below. The second
        // answer differs because of an effect on the thread's own copy, which must not reach the
        // others.
        right += Ids(copy.AvailableSpells()) == "a ";
        copy.StatusEffects = {{.Type = StatusEffectType::Taunt}};
        right += Ids(copy.AvailableSpells()) == "a b ";
      });
    for (std::thread& thread : threads) thread.join();
    REQUIRE(right == 8);
  }
}

TEST_CASE("a pawn that starts at gold takes the gold values only with a gold passive") {
  Pawn plain{.DuelScore = 4, .Spells = {{.Id = "hook", .GoldRange = 5, .GoldMinRange = 0, .Range = 3, .MinRange = 2}}};
  // The copy starts with the same spells; Edit lets the crown join those of this pawn alone.
  Pawn crowned = plain;
  crowned.Spells.Edit().push_back(
      {.Id = "crown", .RequiredLevel = EvolutionLevel::Gold, .IsPassive = true, .GoldRange = 9});
  plain.SetStartingLevel(EvolutionLevel::Gold);
  crowned.SetStartingLevel(EvolutionLevel::Gold);
  // Gold raises the score from 4 to 6 even without the passive; the spell's range is what needs
  // it.
  CHECK(plain.DuelScore == 6);
  CHECK(plain.Spells[0].Range == 3);
  CHECK(crowned.Spells[0].Range == 5);
  // A gold value of 0 is a real value and replaces the 2.
  CHECK(crowned.Spells[0].MinRange == 0);
  // The passive's own GoldRange of 9 is not applied to it.
  CHECK(crowned.Spells[1].Range == 0);
}

TEST_CASE("a template's pawns own their spells") {
  PawnTemplate champion{.Id = "wakz",
                        .Spells = {{.Id = "sound", .GoldRange = 4, .Range = 1},
                                   {.Id = "loud", .RequiredLevel = EvolutionLevel::Gold, .IsPassive = true}}};
  Pawn pawn = champion.CreatePawn("p1", {3, 4});
  pawn.SetStartingLevel(EvolutionLevel::Gold);
  CHECK(pawn.Id == "p1_wakz");
  CHECK(pawn.Spells[0].Range == 4);
  // Levelling the pawn raised its own range to 4, and the next pawn from this template still
  // starts at 1.
  CHECK(champion.Spells[0].Range == 1);
}

TEST_CASE("a copied state is independent, and its pawns stay in place while others appear") {
  GameState state;
  state.Pawns.push_back({.Id = "p1_king",
                         .IsKing = true,
                         .Spells = {{.Id = "crown", .Range = 1}},
                         .StatusEffects = {{.RemainingTurns = 2}}});
  state.Map = MapDefinition(6, 4);
  GameState copy = state;
  // The reference is taken before a hundred pawns are added. In a std::vector that growth could
  // leave it dangling; here it has to stay valid, since code holds on to pawns while summons
  // appear.
  Pawn& king = copy.Pawns[0];
  for (int i = 0; i < 100; ++i) copy.Pawns.push_back({.Id = "p1_imp"});
  king.Health = 7;
  king.StatusEffects[0].RemainingTurns = 1;
  king.Spells.Edit()[0].Range = 9;
  // The map is shared between the copies until Edit is called.
  copy.Map.Edit().SetTile({1, 1}, TileType::Hole);
  CHECK(&king == &copy.Pawns[0]);
  CHECK(state.Pawns.size() == 1);
  CHECK(state.Pawns[0].Health == 1);
  CHECK(state.Pawns[0].StatusEffects[0].RemainingTurns == 2);
  CHECK(state.Pawns[0].Spells[0].Range == 1);
  CHECK(state.IsValidPosition({1, 1}));
  CHECK_FALSE(copy.IsValidPosition({1, 1}));
  // A hole is in bounds without being a valid position, while 6,1 lies outside the six columns.
  CHECK(copy.IsInBounds({1, 1}));
  CHECK_FALSE(copy.IsInBounds({6, 1}));
}

TEST_CASE("lookups: the first living pawn on a tile, kings dead or alive, what must be there throws") {
  GameState state;
  // None has a position, so all three share 0,0, and the dead king at the front must be passed
  // over.
  state.Pawns = {{.Id = "p1_king", .PlayerId = "p1", .IsKing = true, .IsAlive = false},
                 {.Id = "p1_a", .PlayerId = "p1"},
                 {.Id = "p1_b", .PlayerId = "p1"}};
  CHECK(state.GetPawnAt({0, 0})->Id == "p1_a");
  CHECK(state.GetKing("p1") == &state.Pawns[0]);
  int living = 0;
  for (Pawn& pawn : state.GetPlayerPawns("p1")) {
    // Adds a living pawn of the same player during the loop. The count of 2 shows that the loop
    // doesn't visit newcomers; otherwise it would keep feeding itself.
    state.Pawns.push_back({.Id = "p1_new", .PlayerId = "p1"});
    living += pawn.IsAlive;
  }
  CHECK(living == 2);
  CHECK_THROWS_AS(state.RequirePlayer("p9"), std::out_of_range);
  // The owner is what precedes the first underscore, not the last; an id without one is its own
  // owner.
  CHECK(OwnerOf("p1_narkuss_0") == "p1");
  CHECK(OwnerOf("p1") == "p1");
}

TEST_CASE("team-mates are allies only in team matches and only with a team") {
  GameState state;
  state.Players = {{.Id = "a", .TeamId = 0}, {.Id = "b", .TeamId = 0}, {.Id = "c"}, {.Id = "d"}};
  CHECK_FALSE(state.AreAllies("a", "b"));
  state.Mode = GameMode::Teams2v2;
  CHECK(state.AreAllies("a", "b"));
  // Having no team is not a team in common, so c and d stay opponents.
  CHECK_FALSE(state.AreAllies("c", "d"));
  CHECK_FALSE(state.AreAllies("a", "nobody"));
  // A player counts as an ally of itself, even when the state doesn't know it.
  CHECK(state.AreAllies("nobody", "nobody"));
}

TEST_CASE("a map knows its seats") {
  MapDefinition map;
  map.SpawnPoints = {{.TeamIndex = 0, .SpawnOrder = 3},
                     {.TeamIndex = 0, .IsKingSpawn = true, .RotationSteps = 2},
                     {.TeamIndex = 0, .SpawnOrder = 1},
                     {.TeamIndex = 1, .IsKingSpawn = true},
                     {.TeamIndex = 2}};
  // Pawn seats come sorted by SpawnOrder and without the king's, so two of the three seats of team
  // 0 remain.
  CHECK(map.GetPawnSpawns(0).front().SpawnOrder == 1);
  CHECK(map.GetPawnSpawns(0).size() == 2);
  // The rotation of a team is read from its king's seat; team 2 has none and gets 0.
  CHECK(map.GetRotationSteps(0) == 2);
  CHECK(map.GetRotationSteps(2) == 0);
  CHECK(map.SupportsPlayerCount(2));
  // Team 2 has a seat for a pawn but none for a king, so a third player cannot be placed.
  CHECK_FALSE(map.SupportsPlayerCount(3));
  CHECK_FALSE(map.RequiresSquare());
  // A quarter turn swaps width and height and so needs a square map, unlike the half turn above.
  map.SpawnPoints[0].RotationSteps = -1;
  CHECK(map.RequiresSquare());
  // Outside the map everything reads as a hole, on either side, so callers need no bounds check
  // first.
  CHECK(map.GetTile({-1, 0}) == TileType::Hole);
  CHECK(map.GetTile({10, 0}) == TileType::Hole);
}
