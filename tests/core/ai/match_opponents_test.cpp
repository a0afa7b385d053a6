/*
 * Lets the two match opponents, GameAI and SimpleAI, plan from given positions and judges them by
 * what they plan or by how the turn then resolves. Each position is scenario text read by Setup,
 * with the opponent on p2's side in small letters. The GameAI tests allow a minute of thinking, so
 * that the number of evaluations sets the limit and a slow machine doesn't change the result. Many
 * of them repeat one position with several seeds, since a single good plan could be luck.
 */
#include <doctest/doctest.h>

#include <set>

#include "base/json.h"
#include "core/ai/game_ai.h"
#include "core/ai/simple_ai.h"
#include "core/planning/local_action_server.h"
#include "core/rules/planned_turn.h"
#include "core/rules/turn_resolver.h"
#include "core/scenario/middle_game.h"
#include "core/setup.h"

using namespace core;

TEST_CASE("the match opponent beats the simple one and finishes its games") {
  constexpr int matches = 40, wanted = 32;
  int won = 0;
  // One SimpleAI serves the whole series: its random numbers run on from match to match, so it
  // need not play the same game 40 times.
  SimpleAI simple(base::Random(3));
  GameAI clever({.timeLimitMs = 60'000, .maxEvaluations = 300, .humanPlayerId = "p1"});
  for (int match = 0; match < matches; ++match) {
    GameState state = MakeMiddleGame().state;
    for (int turn = 0; turn < 40 && state.Phase != GamePhase::Finished; ++turn) {
      LocalActionServer first, second;
      // Both plan from the same state before anything is resolved, so neither sees what the other
      // has chosen.
      PlayerActions plans[] = {simple.GenerateActions(state, "p1", first), clever.GenerateActions(state, "p2", second)};
      state = TurnResolver().Resolve(state, plans).NewState;
    }
    // Forty turns have to be enough: a match still open after that counts as a failure here and
    // not as a win.
    CHECK(state.Phase == GamePhase::Finished);
    won += state.WinnerId == "p2";
  }
  CHECK_MESSAGE(won >= wanted, "it won ", won, " of ", matches, " matches");
}

TEST_CASE("the match opponent answers the plan that it expects, through the planner") {
  Setup setup("| K . . . . k |\n| . . . c . . |\nc  Mobility=2\n  shot  Range=2");
  LocalActionServer planner;
  GameAI opponent({.timeLimitMs = 60'000, .humanPlayerId = "p1"});
  PlayerActions plan = opponent.GenerateActions(setup.State(), "p2", planner);
  // The human is expected to stand still. K is 4 tiles from c, which is just 2 of step and 2 of
  // range, so c has to do both to win this turn.
  CHECK(TurnResolver().Resolve(setup.State(), {"p1", {}}, plan).WinnerId == "p2");
  CHECK(opponent.LastEvaluationCount() <= GameAIConfig().maxEvaluations);

  // The king has no tile on this board, so p2 has nobody who could act. The count must be 0 again
  // and not that of the search before.
  Setup nobody("| K . |\nk");
  CHECK(opponent.GenerateActions(nobody.State(), "p2", planner).Actions.empty());
  CHECK(opponent.LastEvaluationCount() == 0);
}

TEST_CASE("all champions of the match opponent get their turn, and no match is like another") {
  Setup setup(R"(| K . . A . . . . . . |
| . . . . . . . . . . |
| . . . . . . . . . . |
| . . . . . . . . . . |
| . b . c . d . e . f |
| . . . . . . . . . k |
b  Mobility=1
c  Mobility=2
d  Mobility=3 DuelScore=2
e  Mobility=1 DuelScore=3
f  Mobility=4
k  Mobility=1)");
  std::set<std::string> acting, plans;
  // A new planner and a new opponent for each call, so that nothing but the seed can make two
  // plans differ.
  auto think = [&](std::uint64_t seed) {
    LocalActionServer planner;
    GameAI opponent({.timeLimitMs = 60'000, .maxEvaluations = 1000, .humanPlayerId = "p1", .seed = seed});
    return opponent.GenerateActions(setup.State(), "p2", planner);
  };
  constexpr std::uint64_t matches = 12;
  for (std::uint64_t seed = 0; seed < matches; ++seed) {
    PlayerActions plan = think(seed);
    for (const GameAction& action : plan.Actions) acting.insert(action.PawnId.String());
    plans.insert(base::WriteJson(plan));
  }
  // A champion needn't act in every plan, but over the 12 seeds each of the five has to turn up at
  // least once.
  for (char champion : {'b', 'c', 'd', 'e', 'f'}) CHECK(acting.contains(setup.Pawn(champion).Id.String()));
  // More than 6 different plans out of 12. They are compared as JSON, so another target or another
  // order already makes a different plan.
  CHECK(plans.size() > matches / 2);
  CHECK(base::WriteJson(think(3)) == base::WriteJson(think(3)));
}

TEST_CASE("the match opponent's pawns follow one another, whichever of them it thinks of first") {
  // In this single row b can go forward only onto c's tile, so its step is possible only together
  // with c's. An opponent that settles b first and takes c's tile for occupied would leave b
  // standing.
  Setup setup("| k b c . . K |\nb  Mobility=1\nc  Mobility=1");
  LocalActionServer planner;
  for (std::uint64_t seed = 0; seed < 10; ++seed) {
    GameAI opponent({.timeLimitMs = 60'000, .maxEvaluations = 500, .humanPlayerId = "p1", .seed = seed});
    std::vector<GameAction> plan = opponent.GenerateActions(setup.State(), "p2", planner).Actions;
    for (char champion : {'b', 'c'})
      CHECK(std::ranges::find(plan, setup.Pawn(champion).Id, &GameAction::PawnId) != plan.end());
  }
}

TEST_CASE("champions of the match opponent help their own side") {
  struct Case {
    std::string title, position;
    ActionType act;
  };
  // In the first case b is Gold with CanResurrect, and its side has no energy to pay the 9. In the
  // second, A reaches the king's tile with its 2 steps and would win the duel there, so b at the
  // far end has to swap with him.
  for (auto& [title, position, act] :
       {Case{"a fallen friend stands up again, though there is no energy for him",
             "| k b c . . . . K |\nb  Level=Gold CanResurrect=true\nc  IsAlive=false RespawnCost=9",
             ActionType::Resurrect},
        Case{"the king changes places with a champion before he is struck",
             "| k . A . . . b K |\nA  Mobility=2 DuelScore=9\nb\n  swap  Type=Swap Range=9 AllyTargetOnly=true",
             ActionType::CastSpell}}) {
    CAPTURE(title);
    Setup setup(position);
    LocalActionServer planner;
    GameAI opponent({.timeLimitMs = 60'000, .maxEvaluations = 500, .humanPlayerId = "p1"});
    std::vector<GameAction> plan = opponent.GenerateActions(setup.State(), "p2", planner).Actions;
    auto help = std::ranges::find(plan, act, &GameAction::Type);
    // Stops the test here when the act is missing, since help is read on the next line.
    REQUIRE(help != plan.end());
    CHECK(help->PawnId == setup.Pawn('b').Id);
  }
}

TEST_CASE("the match opponent's king steps out of a strike's way, though others want to act") {
  Setup setup(R"(| . . . . . . . . . . |
| . k . . . . A . . K |
| . . . . . . . . . . |
| . b . c . d . . . . |
k  Mobility=1
A  Mobility=2
  shot  Range=3
b  Mobility=1
c  Mobility=1
d  Mobility=1)");
  // A steps from 6,1 to 4,1 and is then 3 tiles from the king, exactly the shot's range.
  Plan strike{
      {.Type = ActionType::Move, .PawnId = setup.Pawn('A').Id, .TargetPosition = {4, 1}},
      {.Type = ActionType::CastSpell, .PawnId = setup.Pawn('A').Id, .TargetPosition = {1, 1}, .SpellId = "shot"}};
  // The strike must really kill a king who stays where he is, or the check below would prove
  // nothing.
  REQUIRE(!TurnResolver().Resolve(setup.State(), {"p1", strike}, {"p2", {}}).NewState.GetKing("p2")->IsAlive);
  for (std::uint64_t seed = 0; seed < 10; ++seed) {
    LocalActionServer planner;
    GameAI opponent({.timeLimitMs = 60'000, .humanPlayerId = "p1", .seed = seed});
    PlayerActions plan = opponent.GenerateActions(setup.State(), "p2", planner);
    // The opponent was never shown this strike; its plan has to hold against it all the same.
    CHECK(TurnResolver().Resolve(setup.State(), {"p1", strike}, plan).NewState.GetKing("p2")->IsAlive);
  }
}

TEST_CASE("the match opponent's king doesn't wait for an arrow that nobody sees coming") {
  // The arrow is on its way to 9,3, nowhere near the king, but its target is hidden. He stands 5
  // tiles from where it was shot, within its Range=8, so it could as well be meant for him and he
  // has to move.
  Setup setup(R"(| . . . . . . . . . . |
| . k . . . . A . . K |
| . . . . . . . . . . |
| . b . c . d . . . . |
k  Mobility=1
A
  arrow  Range=8 Delay=1 HideTargetOnCast=true
b  Mobility=1
c  Mobility=1
d  Mobility=1
state PendingDelayedSpells=A:arrow:9,3:1:6,1)");
  // A misspelt line in the position would otherwise leave a different board, and the test would
  // check that one.
  REQUIRE(setup.run.Failures() == std::vector<std::string>());
  for (std::uint64_t seed = 0; seed < 10; ++seed) {
    LocalActionServer planner;
    GameAI opponent({.timeLimitMs = 60'000, .maxEvaluations = 1000, .humanPlayerId = "p1", .seed = seed});
    CHECK(FindMove(opponent.GenerateActions(setup.State(), "p2", planner).Actions, setup.Pawn('k').Id));
  }
}

TEST_CASE("the match opponent lets a king run, and strikes one that can't") {
  struct Case {
    std::string title, king;
    bool isStruck;
  };
  for (auto& [title, king, isStruck] : {Case{"it could step away", "K  Mobility=3", false},
                                        Case{"it is held", "K  Mobility=3 StatusEffects=Immobile:0:1", true}}) {
    CAPTURE(title);
    Setup setup(R"(| . . . . . . . . . . |
| k . . . . c . . K . |
| . . . . . . . . . . |
| . . . . . . . . . . |
c
  banana  Range=5 MinRange=1 AreaWidth=3 AreaHeight=3 DamageTargetOnly=true AppliedEffect=Immobile AppliedEffectDuration=1
)" + king);
    REQUIRE(setup.run.Failures() == std::vector<std::string>());
    for (std::uint64_t seed = 0; seed < 10; ++seed) {
      LocalActionServer planner;
      GameAI opponent({.timeLimitMs = 60'000, .maxEvaluations = 1000, .humanPlayerId = "p1", .seed = seed});
      PlayerActions plan = opponent.GenerateActions(setup.State(), "p2", planner);
      // Compares a count with a bool: no spell at all when the king can run, and exactly one when
      // he is held.
      CHECK(std::ranges::count(plan.Actions, ActionType::CastSpell, &GameAction::Type) == isStruck);
    }
  }
}

TEST_CASE("a strong champion of the match opponent takes the place of a fast one before the duel") {
  // c reaches K with its 3 steps but would lose the duel, 1 against 5. The swap comes before duels
  // are fought: from 1,0 it reaches c on 7,0, 6 tiles away, and puts b there, who wins with 9
  // against 5.
  Setup setup(R"(| k b . . c . . K |
b  DuelScore=9
  swap  Type=Swap Range=9 MinRange=1 AllyTargetOnly=true DuelPhase=PreDuel
c  Mobility=3 DuelScore=1
K  DuelScore=5)");
  REQUIRE(setup.run.Failures() == std::vector<std::string>());
  LocalActionServer planner;
  GameAI opponent({.timeLimitMs = 60'000, .humanPlayerId = "p1"});
  PlayerActions plan = opponent.GenerateActions(setup.State(), "p2", planner);
  CHECK(TurnResolver().Resolve(setup.State(), {"p1", {}}, plan).WinnerId == "p2");
}

TEST_CASE("the match opponent shoots at nobody when nobody is in reach") {
  // c is 8 tiles from K. After its one step it is still 7 away, and the shot carries 3.
  Setup setup("| K . . . . . . . . k |\n| . . . . . . . c . . |\nc  Mobility=1\n  shot  Range=3");
  LocalActionServer planner;
  for (std::uint64_t seed = 0; seed < 10; ++seed) {
    GameAI opponent({.timeLimitMs = 60'000, .maxEvaluations = 500, .humanPlayerId = "p1", .seed = seed});
    for (const GameAction& action : opponent.GenerateActions(setup.State(), "p2", planner).Actions)
      CHECK(action.Type == ActionType::Move);
  }
}

TEST_CASE("the simple opponent moves three pawns at most, each of its plans can be submitted") {
  MiddleGame game = MakeMiddleGame();
  SimpleAI opponent(base::Random(5));
  // The state is never advanced; the random numbers run on, so the 40 plans needn't be alike.
  for (int i = 0; i < 40; ++i) {
    LocalActionServer planner;
    PlayerActions plan = opponent.GenerateActions(game.state, "p2", planner);
    CHECK(ActionValidator::CountActiveChampions(plan.Actions) <= 3);
    CHECK(ActionValidator().ValidateActions(game.state, plan));
  }
}

TEST_CASE("what the simple opponent always does") {
  struct Case {
    std::string title, position, plan;
  };
  // The whole plan is compared as text, so an extra action fails as well, and an empty string
  // means no action. The third and fourth cases share a board: with 5 energy the king evolves b
  // and b's shot is left out, without it b shoots at K, 2 tiles away.
  for (auto& [title, position, plan] :
       {Case{"energy comes before a fight", "| 4 . b A K |\nb  Mobility=2 DuelScore=5", "b moves 0,0"},
        Case{"it attacks who is weaker", "| # # b A K |\nb  Mobility=1 DuelScore=5", "b moves 3,0"},
        Case{"the king evolves a champion, which then casts nothing",
             "| k # b # K |\nb\n  shot  Range=2\nk  Mobility=0\np2  Energy=5", "k evolves b"},
        Case{"without the energy it shoots", "| k # b # K |\nb\n  shot  Range=2", "b casts shot 4,0"},
        Case{"nobody is sent home without a home",
             "| k # b # K |\nb\n  laugh  Type=Displacement DisplacementMode=SendToSpawn Range=2", ""},
        Case{"no enemy, no plan", "| k b . |\nb  Mobility=1\nK", ""}}) {
    CAPTURE(title);
    Setup setup(position);
    CHECK(setup.run.Failures() == std::vector<std::string>());
    LocalActionServer planner;
    CHECK(setup.Write(SimpleAI().GenerateActions(setup.State(), "p2", planner).Actions) == plan);
  }
  GameState state = Setup("| K . . |\n| . . . |\n| . . k |").State();
  // Distance is counted in steps along rows and columns: the corner 0,0 is 2 away and left out.
  // The centre itself belongs to the range, and the tiles come column by column.
  CHECK(SimpleAI::GetPositionsInRange({1, 1}, 1, 0, state, false) ==
        std::vector<Position>{{0, 1}, {1, 0}, {1, 1}, {1, 2}, {2, 1}});
  CHECK(SimpleAI::GetPositionsInRange({1, 1}, -1, 0, state, false).empty());
}
