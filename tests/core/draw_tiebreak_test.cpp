/*
 * Checks how a draw between two fallen kings gets a winner. Draw resolves a real turn in which the
 * kings kill each other, and DrawTiebreak::Apply then settles the result in place. The last test
 * instead hands made-up events to Decide, to look at the order of the blows alone.
 */
#include <doctest/doctest.h>

#include "core/rules/draw_tiebreak.h"
#include "core/rules/turn_resolver.h"
#include "core/scenario/scenario.h"

using namespace core;

namespace {

// Both kings fight to the death on one tile, the other pawns look on.
TurnResult Draw(std::string_view pawns) {
  // K attacks k with equal scores, so both die. The caller's text has to end with a line break, or
  // the settings of K would join its last line.
  std::string text =
      "=== both kings fall\n" + std::string(pawns) + "K  DuelScore=1 Mobility=9\nk  DuelScore=1\nK moves at k\n";
  ScenarioRun run(ReadScenarios(text).at(0));
  REQUIRE(run.Failures().empty());
  TurnResult result = TurnResolver().Resolve(run.State(), run.Plans());
  REQUIRE(result.NewState.IsDraw);
  return result;
}

std::string Tell(const TiebreakInfo& info) {
  // Both Rule and WinnerId are dereferenced, so this is for decisions that have been made.
  return *info.Rule + " " + info.WinnerId->String() + " " + std::to_string(info.WinnerValue) + ":" +
         std::to_string(info.LoserValue);
}

}  // namespace

TEST_CASE("a draw of two kings is settled by the first rule that tells the players apart") {
  struct Case {
    const char* board;
    const char* decision;
  };
  // Each case is level on the rules before its own. Energy is compared after the turn, when p2's 3
  // have become 5. For the distance both kings lie on tile 4: A on 2 is 2 away, c on 7 is 3 away.
  // In the last case both pawns are 1 away, and the player passed to Apply wins.
  for (auto [board, decision] : {
           Case{"| K A B . k c |\n", "pawnsAlive p1 2:1"},
           Case{"| K A . . k c |\nI IsSummon=true\np2 Energy=3\n", "energy p2 5:2"},
           Case{"| K A . . k c |\nA Level=Gold\nc Level=Silver\n", "pawnLevels p1 3:2"},
           Case{"| K . A . k . . c |\n", "closestToKing p1 2:3"},
           Case{"| K . . A k c . . |\n", "seed p2 0:0"},
       }) {
    CAPTURE(board);
    TurnResult result = Draw(board);
    auto info = DrawTiebreak::Apply(result, "p2");
    REQUIRE(info);
    CHECK(Tell(*info) == decision);
    CHECK(result.WinnerId == info->WinnerId);
    CHECK(result.NewState.WinnerId == info->WinnerId);
    CHECK_FALSE(result.NewState.IsDraw);
    // The first call cleared the draw, so a second finds nothing to settle.
    CHECK_FALSE(DrawTiebreak::Apply(result, "p2"));
  }
}

TEST_CASE("whose king was struck first loses, however it was struck") {
  GameState state;
  state.Players = {{.Id = "p1"}, {.Id = "p2"}};
  state.Pawns = {{.Id = "p1_king", .PlayerId = "p1", .IsKing = true},
                 {.Id = "p2_king", .PlayerId = "p2", .IsKing = true}};
  // Takes the event by value, stamps its order and keeps its concrete type in the shared pointer.
  auto at = [](int order, auto event) {
    event.Order = order;
    return std::make_shared<decltype(event)>(event);
  };
  // Being hurt or winning a duel is no death. The first fatal entry is that of p2_king at 3,
  // before p1_king dies at 4, so p1 wins although the fallback names p2.
  TurnEvents events = {
      at(1, DamageEvent{.TargetPawnId = "p1_king"}),
      at(2, DuelEvent{.Pawn1Id = "p1_king", .Pawn2Id = "p2_a", .WinnerId = "p1_king"}),
      at(3, DuelEvent{.Participants = std::vector<DuelParticipant>{{.PawnId = "p2_king", .Died = true}}}),
      at(4, DamageEvent{.TargetPawnId = "p1_king", .Killed = true})};
  CHECK(Tell(DrawTiebreak::Decide(state, events, "p1", "p2", "p2")) == "resolutionOrder p1 0:0");
  // Appended last but with Order 0: the order decides, not the place in the list, and p1_king now
  // dies first.
  events.push_back(at(0, DuelEvent{.Pawn1Id = "p1_king", .Pawn2Id = "p2_a", .BothDied = true}));
  CHECK(Tell(DrawTiebreak::Decide(state, events, "p1", "p2", "p1")) == "resolutionOrder p2 0:0");
}
