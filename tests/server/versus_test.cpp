/*
 * Tests matches in which each player has a board of his own and sends enemies to the others. The
 * fixture starts a match of Ann and Bob by a server command and keeps its id; Send then plans an
 * enemy for a turn, and Resolve has both confirm that turn and returns the new boards. Turns have
 * to be resolved in order from 0. The cases cover energy and limits, the clock, giving up, and
 * what remains of a plan after a lost connection.
 */
#include "core/model/multiboard_state.h"
#include "duel_clients.h"

namespace {

struct VersusClients : DuelClients {
  // Both enter as the members are set up, before the constructor's body names them in its command.
  TestClient &ann = Enter("Ann"), &bob = Enter("Bob");

  // The text of others goes straight behind the names, so it has to begin with a space, as " bot"
  // does.
  explicit VersusClients(const std::string& others = "") {
    REQUIRE(server.Command("versus Ann Bob" + others) == "ok");
    Wait(0);
    gameId = Hear(ann, "tdMultiGameStart")["gameId"].Text();
  }
  // Returns whether the server has accepted the plan. The enemy leaves the board only when the
  // turn is resolved; until then it can be cancelled.
  bool Send(TestClient& client, const std::string& enemyId, int turn = 0) {
    core::GameAction send{.Type = core::ActionType::SendEnemy, .PawnId = "player1", .SpellId = enemyId};
    Do(client, "planAction", ",\"turnNumber\":" + std::to_string(turn) + ",\"gameAction\":" + base::WriteJson(send));
    return Hear(client, "actionResult")["success"].Bool();
  }
  // Reads the boards from Ann's message, while Bob's stays among what he has heard. ReadJson
  // returns something true when it fails, hence the REQUIRE_FALSE.
  core::MultiboardGameState Resolve(int turn) {
    Ready(ann, turn);
    Ready(bob, turn);
    core::MultiboardGameState state;
    REQUIRE_FALSE(base::ReadJson(Hear(ann, "tdMultiTurnResult")["multiboardState"], state));
    REQUIRE(state.TurnNumber == turn + 1);
    return state;
  }
};

}  // namespace

TEST_CASE("enemies are sent from the catalogue, with the energy that there is, and land on the other board") {
  VersusClients test;
  CHECK_FALSE(test.Send(test.ann, "wakz"));
  CHECK(test.Send(test.ann, "td_dasher"));
  // The dasher has used up too much of the energy for a walker beside it. Cancelling it gives the
  // energy back, and the same walker is accepted.
  CHECK_FALSE(test.Send(test.ann, "td_walker"));
  test.Do(test.ann, "cancelSendEnemy", R"(,"enemyId":"td_dasher")");
  CHECK(test.Hear(test.ann, "cancelResult")["success"].Bool());
  CHECK(test.Send(test.ann, "td_walker"));
  core::MultiboardGameState state = test.Resolve(0);
  CHECK(state.Boards.Find(test.bob.userId)->FindPawn("player2_td_walker_1"));
  // From 5 at the start the walker takes 3, and the new turn brings 5, which makes 7. The walker
  // also raises the income from 5 to 6, but that hasn't been paid out yet.
  CHECK(state.Boards.Find(test.ann.userId)->GetPlayer("player1")->Energy == 5 + 5 - 3);
  CHECK(state.GetPlayerState(test.ann.userId)->IncomePerTurn == 6);
}

TEST_CASE("no more enemies are sent in a turn than the rules allow") {
  VersusClients test;
  // Three turns without sending save up energy, so that the fifth walker is refused for the limit
  // and not for its price.
  for (int turn = 0; turn < 3; ++turn) test.Resolve(turn);
  for (int sent = 0; sent < 4; ++sent) CHECK(test.Send(test.ann, "td_walker", 3));
  CHECK_FALSE(test.Send(test.ann, "td_walker", 3));
}

TEST_CASE("in versus a change of the plan takes back that one is ready, and the clock starts by itself") {
  VersusClients test;
  test.Ready(test.ann, 0);
  // Sending after Ready withdraws the confirmation. Bob's Ready therefore completes nothing, and
  // the first wait brings a clock but no result. The result comes when that clock has run out.
  CHECK(test.Send(test.ann, "td_walker"));
  test.Ready(test.bob, 0);
  test.Wait(25'000);
  CHECK(test.Types(test.ann) == "timerStarted ");
  test.Wait(46'000);
  CHECK(test.Types(test.ann) == "tdMultiTurnResult ");
}

TEST_CASE("who gives up in versus is out, and the last one wins") {
  // With a bot as third player the match goes on when Bob gives up, so Ann hears of no end.
  VersusClients test(" bot");
  test.Do(test.bob, "forfeitGame");
  CHECK(test.Hear(test.bob, "gameEnd")["forfeitPlayerId"].Text() == test.bob.userId);
  CHECK(test.Types(test.ann).empty());
  CHECK(test.Resolve(0).GetPlayerState(test.bob.userId)->IsEliminated);
  CHECK_FALSE(test.Hear(test.bob, "tdMultiTurnResult").Exists());

  // Ann leaves the first match too before the second starts. That one has two players, so here
  // giving up decides it.
  test.Do(test.ann, "forfeitGame");
  REQUIRE(test.server.Command("versus Ann Bob") == "ok");
  test.Wait(0);
  test.gameId = test.Hear(test.bob, "tdMultiGameStart")["gameId"].Text();
  test.ann.heard.clear();
  test.Do(test.bob, "forfeitGame");
  CHECK(test.Hear(test.ann, "gameEnd")["winnerId"].Text() == test.ann.userId);
}

TEST_CASE("a break of the line costs nobody his turn in versus, unless it lasts") {
  VersusClients test;
  test.Wait(25'000);
  test.Ready(test.ann, 0);
  test.Drop(test.bob);
  // Three seconds away are forgiven: Ann is ready, yet the turn waits for Bob. After eleven it is
  // resolved without him.
  test.Wait(3'000);
  test.Connect(test.bob);
  test.Do(test.bob, "resumeGame");
  CHECK_FALSE(test.Hear(test.ann, "tdMultiTurnResult").Exists());
  test.Drop(test.bob);
  test.Wait(11'000);
  CHECK(test.Hear(test.ann, "tdMultiTurnResult").Exists());
}

TEST_CASE("what was confirmed in versus counts after a new start, until something else is planned") {
  VersusClients test;
  CHECK(test.Send(test.ann, "td_walker"));
  test.Ready(test.ann, 0);
  test.Drop(test.ann);
  test.Connect(test.ann);
  test.Do(test.ann, "resumeGame");
  const char* sent = "player2_td_walker_1";
  SUBCASE("he only looks on") {}
  SUBCASE("he plans anew") {
    // The first case shows that a walker and a dasher cost more than the energy of turn 0. That
    // the dasher is accepted here means the old plan has made way for the new one.
    CHECK(test.Send(test.ann, "td_dasher"));
    test.Ready(test.ann, 0);
    sent = "player2_td_dasher_1";
  }
  test.Ready(test.bob, 0);
  core::MultiboardGameState state;
  REQUIRE_FALSE(base::ReadJson(test.Hear(test.bob, "tdMultiTurnResult")["multiboardState"], state));
  CHECK(state.Boards.Find(test.bob.userId)->FindPawn(sent));
}

TEST_CASE("versus goes on for who comes back: he sees today's boards and says his plan again") {
  VersusClients test;
  test.Resolve(0);
  CHECK(test.Send(test.ann, "td_walker", 1));
  for (TestClient* player : {&test.ann, &test.bob}) test.Watched(*player, 1);
  test.Drop(test.ann);
  test.Connect(test.ann);
  test.ann.heard.clear();
  test.Do(test.ann, "resumeGame");
  core::MultiboardGameState boards;
  REQUIRE_FALSE(base::ReadJson(test.Hear(test.ann, "tdMultiGameStart")["multiboardState"], boards));
  CHECK(boards.TurnNumber == 1);
  CHECK(test.Hear(test.ann, "timerStarted")["turnDeadlineUtc"].Int() > 1'700'000'000'000);
  // The plan wasn't confirmed before the break, so he gives it again. An income of 6 shows that
  // the walker counts once; twice would give 7.
  CHECK(test.Send(test.ann, "td_walker", 1));
  CHECK(test.Resolve(1).GetPlayerState(test.ann.userId)->IncomePerTurn == 6);
}
