/*
 * Pins down which sequences of actions the puzzle opponent generates for one pawn, and in what
 * order. A scenario text becomes a Setup; its state and the plan of p1 feed a RivalPicture, which
 * PuzzleOptions consults, and the resulting options are written back in scenario notation. The
 * first test joins them with "|" and so fixes their order too, while the king's test mostly looks
 * for single options. The last test asks the duel forecast Beats directly.
 */
#include "core/ai/puzzle_options.h"

#include <doctest/doctest.h>

#include "core/setup.h"

using namespace core;

namespace {

// What a pawn might do against the plan of p1, as a scenario writes it.
std::vector<std::string> OptionsOf(const Setup& setup, char letter, int maxMoves = 8, int maxTargets = 5) {
  // The rival picture receives this plan by address, so the plan has to live as long as the
  // picture is used.
  PlayerActions plan = setup.PlanOf("p1");
  RivalPicture rival(setup.State(), "p1", &plan);
  PuzzleAISettings settings;
  std::vector<std::string> texts;
  for (const PawnOption& option :
       PuzzleOptions(setup.State(), rival, settings, {maxMoves, maxTargets}).GeneratePawnOptions(setup.Pawn(letter)))
    texts.push_back(setup.Write({option.begin(), option.end()}));
  return texts;
}

}  // namespace

TEST_CASE("what the puzzle opponent lets a pawn consider") {
  // The expected text starts with "|" when further options follow the empty one: doing nothing
  // comes first and is written as an empty string.
  struct Case {
    std::string title, position, options;
  };
  // Columns count from 0. In the second case b stands on 3,0 with one step to spend, and 2,0
  // precedes 4,0 because it lies closer to K. In the straight line case b stands on 4,2, and its
  // fourth target at distance 2 would be 6,2, outside the five columns.
  for (auto& [title, position, options] :
       {Case{"without anything to do it stays", "| K . b |", ""},
        Case{"steps, nearest to the enemy first", "| K . . b . |\nb  Mobility=1", "|b moves 2,0|b moves 4,0"},
        Case{"an affordable evolution from every tile", "| K . . b |\nb  Mobility=1\np2  Energy=5",
             "|b evolves b|b moves 2,0|b moves 2,0; b evolves b"},
        Case{"one that costs too much not", "| K . . b |\np2  Energy=4", ""},
        Case{"a line goes straight, at every distance",
             "| . . . . . |\n| . . . . . |\n| . . . . b |\n| . . . . . |\n| K . . . . |\nb\n  ray  Shape=Line Range=2 "
             "MinRange=2",
             "|b casts ray 2,2|b casts ray 4,4|b casts ray 4,0"},
        Case{"with nobody in reach a shot goes towards the nearest", "| K . . . . b |\nb\n  shot  Range=2",
             "|b casts shot 3,0"},
        Case{"support stays in the bag", "| K . . . . b |\nb\n  heal  Range=2 Type=Support", ""},
        Case{"allies' spells are aimed at allies", "| K . . c b |\nb\n  heal  Range=2 Type=Support AllyTargetOnly=true",
             "|b casts heal 3,0"},
        Case{"the tile that the enemy is going to is a target",
             "| K . . . b |\nK  Mobility=2\nb\n  shot  Range=2\nK moves 2,0", "|b casts shot 2,0"},
        Case{"who is silenced walks", "| K . b |\nb  Mobility=1 StatusEffects=Silence:0:2\n  shot  Range=3",
             "|b moves 1,0"},
        Case{"a summon that kills comes before others",
             "| K b . |\nb\n  pet  Type=Summon Range=1 SummonPawnId=cat SummonDuelScore=-9\n  dog  Type=Summon Range=1 "
             "SummonPawnId=dog SummonAuraType=Kill SummonDuelScore=-9",
             "|b casts dog 2,0"},
        Case{"a summon may fall on an enemy that it beats",
             "| K b # |\nb\n  dog  Type=Summon Range=1 SummonPawnId=dog SummonDuelScore=9", "|b casts dog 0,0"}}) {
    CAPTURE(title);
    Setup setup(position);
    // A scenario that reports failures is caught here, before a difference in options could be
    // blamed on the generator.
    CHECK(setup.run.Failures() == std::vector<std::string>());
    CHECK(base::Join(OptionsOf(setup, 'b'), "|") == options);
  }
}

TEST_CASE("the puzzle opponent's king considers all its steps, and revivals beside each") {
  // The king stands in the corner 4,2 with Mobility=1, so its steps are 3,2 and 4,1.
  Setup setup(R"(| K . . . . |
| . . . . . |
| . . . . k |
k  Mobility=1
c  RespawnCost=3
d  RespawnCost=4
p2  Energy=3)");
  // The limit of one move holds no king back: both steps are still expected below.
  auto options = OptionsOf(setup, 'k', 1);
  auto has = [&](const char* option) { return std::ranges::find(options, option) != options.end(); };
  CHECK(has("k moves 3,2"));
  CHECK(has("k moves 4,1"));
  CHECK(has("k revives c 4,1"));
  // A revival may follow the step, and its tile is then counted from where the king arrives: 4,0
  // touches 4,1 but not the starting tile 4,2.
  CHECK(has("k moves 4,1; k revives c 4,0"));
  // With 3 energy, c at a cost of 3 is affordable and d at 4 is not.
  CHECK(
      std::ranges::none_of(options, [](const std::string& option) { return option.find("revives d") != option.npos; }));
  // The tile beside the king is # and the board has one row, so the revival is offered without a
  // tile.
  CHECK(base::Join(OptionsOf(Setup("| K # k |\nc  RespawnCost=0"), 'k'), "|") == "|k revives c");
}

TEST_CASE("duels as the opponents foresee them: attackers win ties") {
  Setup setup("| K A B |\nA  DuelScore=3\nB  StatusEffects=WinAllDuels:0:2");
  // A has 3: an attack with 3 wins the tie, one with 2 loses, and the flag lets even 0 win.
  CHECK(Beats(3, false, setup.Pawn('A')));
  CHECK_FALSE(Beats(2, false, setup.Pawn('A')));
  CHECK(Beats(0, true, setup.Pawn('A')));
  // WinAllDuels on the defender stops a plain 9, yet an attacker with the same privilege wins, as
  // in any other tie.
  CHECK_FALSE(Beats(9, false, setup.Pawn('B')));
  CHECK(Beats(0, true, setup.Pawn('B')));
}
