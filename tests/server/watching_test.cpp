/*
 * Tests who may watch a duel and what a watcher gets to hear. Each case pairs Ann and Bob, lets
 * Cleo ask to watch or puts her there by a server command, and then plays turns while reading her
 * messages. An ordinary watcher learns what has happened, a caster also what is planned. The order
 * of messages is part of what is tested, so the steps of a turn, first ready and then watched,
 * have to be kept.
 */
#include "duel_clients.h"

namespace {

// The key says how the match is named: by a player, with "targetUserId", or directly, with
// "gameId".
std::string Spectate(const std::string& key, const std::string& id) {
  return R"({"action":"spectateGame",")" + key + R"(":")" + id + "\"}";
}

}  // namespace

TEST_CASE("who may not watch is told why") {
  DuelClients test;
  auto [ann, bob] = test.Pair();
  TestClient &cleo = test.Enter("Cleo"), &dan = test.Enter("Dan");
  auto refusal = [&](TestClient& client, const std::string& request) {
    test.Say(client, request);
    return std::string(test.Hear(client, "spectateError")["reason"].Text());
  };
  CHECK(refusal(cleo, Spectate("targetUserId", ann->userId)) == "notFriends");
  CHECK(refusal(cleo, Spectate("gameId", test.gameId)) == "notFriends");
  // Opens the matches to strangers. Without it each later request of Cleo's could end at
  // notFriends and never show the reason meant.
  test.server.Command("stands open");
  CHECK(refusal(cleo, Spectate("targetUserId", cleo.userId)) == "self");
  // Ann plays in that match herself, so asking for her opponent counts as asking for herself.
  CHECK(refusal(*ann, Spectate("targetUserId", bob->userId)) == "self");
  CHECK(refusal(cleo, Spectate("targetUserId", dan.userId)) == "notInGame");
  CHECK(refusal(cleo, Spectate("gameId", "none")) == "gameNotFound");
  // Dan was in no game two lines above. Now he is in one, but of a mode that can't be watched.
  test.server.Command("versus Dan bot");
  CHECK(refusal(cleo, Spectate("targetUserId", dan.userId)) == "modeNotSupported");
  test.Do(*ann, "forfeitGame");
  // The server still knows the id of the match that has ended, so the answer differs from the one
  // for "none".
  CHECK(refusal(cleo, Spectate("gameId", test.gameId)) == "notSpectatable");
}

TEST_CASE("a watcher hears turns, timers, emotes and who is ready, nothing of the plans, and the end") {
  DuelClients test;
  auto [ann, bob] = test.Pair();
  TestClient& cleo = test.Enter("Cleo");
  test.server.Command("stands open");
  test.Say(cleo, Spectate("targetUserId", bob->userId));
  Json start = test.Hear(cleo, "spectateStart");
  CHECK(start["slot0PlayerId"].Text() == ann->userId);
  CHECK(start["player2Username"].Text() == "Bob");
  // Both times come from the server, so a watcher can work out the time left whatever his own
  // clock says.
  CHECK(start["turnDeadlineUtc"].Int() > start["serverNowUtc"].Int());

  core::Position from = StateIn(start["state"]).RequirePawn(ann->userId + "_shark").Position;
  REQUIRE(test.Step(*ann, 0, "shark", {from.X, from.Y + 1})["success"].Bool());
  test.Do(*ann, "emote", R"(,"emoteId":"__ridoz_hop")");
  for (TestClient* player : {ann, bob}) test.Ready(*player, 0);
  // The next turn's clock starts once both have watched the result, which is why timerStarted
  // comes last.
  for (TestClient* player : {ann, bob}) test.Watched(*player, 1);
  // Ann's step was planned before the emote, yet nothing in the list tells of it before the
  // turnResult.
  CHECK(test.Types(cleo) == "opponentEmote playerReady playerReady turnResult timerStarted ");

  SUBCASE("by a forfeit") {
    test.Do(*bob, "forfeitGame");
    test.Do(*ann, "emote", R"(,"emoteId":"0")");  // while the last turn is shown
    // An emote still reaches the watcher after the message that ends his watching.
    CHECK(test.Types(cleo) == "gameEnd spectateEnded opponentEmote ");
  }
  SUBCASE("unless he has left") {
    test.Say(cleo, R"({"action":"leaveSpectate"})");
    CHECK(test.Hear(cleo, "spectateEnded")["reason"].Text() == "userLeft");
    test.Do(*bob, "forfeitGame");
    CHECK(test.Types(cleo).empty());
  }
}

// Turn 3 is being played when Cleo comes. She gets the boards of turn 1 and then the results of
// turns 1 and 2, which lead her up to the present.
TEST_CASE("a caster who comes late begins two turns back and sees the plans") {
  DuelClients test;
  auto [ann, bob] = test.Pair();
  TestClient& cleo = test.Enter("Cleo");
  for (int turn = 0; turn < 3; ++turn)
    for (TestClient* player : {ann, bob}) test.Ready(*player, turn);
  REQUIRE(test.server.Command("watch Cleo Ann caster") == "ok");
  test.Wait(0);
  Json start = test.Hear(cleo, "spectateStart");
  core::GameState state = StateIn(start["state"]);
  CHECK(start["turnNumber"].Int() == 3);
  CHECK(state.TurnNumber == 1);
  for (int turn : {1, 2}) CHECK(test.Hear(cleo, "castBacklogTurn")["turnNumber"].Int() == turn);
  cleo.heard.clear();
  // Nobody has planned a move, so the champion stands in turn 3 where the older state shows it.
  // The step reaches the caster before the turn is resolved.
  core::Position from = state.RequirePawn(ann->userId + "_shark").Position;
  test.Step(*ann, 3, "shark", {from.X, from.Y + 1});
  CHECK(test.Hear(cleo, "casterActions")["actions"]["Actions"].Size() == 1);
}
