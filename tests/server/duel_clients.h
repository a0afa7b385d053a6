/*
 * Drives a duel the way a player's program would, by writing its JSON messages and reading the
 * answers back into game states. Start has to come first: it takes the gameId out of gameStart,
 * and Do puts that id into what it sends, so Ready, Watched and Step depend on it too. Pair does
 * this for two players and leaves both past the intro.
 */
#pragma once

#include "clients.h"
#include "core/model/action.h"
#include "core/model/bounds.h"
#include "core/model/game_state.h"

inline core::GameState StateIn(const Json& message) {
  core::GameState state;
  auto problem = core::ReadChecked(message, state);
  REQUIRE_MESSAGE(!problem, problem.value_or(""));
  return state;
}

// Clients in a duel.
struct DuelClients : Clients {
  using Clients::Clients;
  std::string gameId;

  core::GameState Start(TestClient& client) {
    Json start = Hear(client, "gameStart");
    REQUIRE(start.Exists());
    gameId = start["gameId"].Text();
    return StateIn(start["state"]);
  }
  void Do(TestClient& client, std::string_view action, std::string_view keys = "") {
    // keys goes in raw behind the gameId, so it has to begin with a comma or be empty.
    Say(client, "{\"action\":\"" + std::string(action) + "\",\"gameId\":\"" + gameId + "\"" + std::string(keys) + "}");
  }
  void Ready(TestClient& client, int turn) { Do(client, "ready", ",\"turnNumber\":" + std::to_string(turn)); }
  void Watched(TestClient& client, int turn) { Do(client, "animationDone", ",\"turnNumber\":" + std::to_string(turn)); }
  // Asks for a step of a champion and gives the answer.
  Json Step(TestClient& client, int turn, std::string_view champion, core::Position to) {
    // A pawn's id is its owner's user id, an underscore and the champion.
    core::GameAction action{.PawnId = client.userId + "_" + std::string(champion), .TargetPosition = to};
    Do(client, "planAction",
       ",\"requestId\":\"req_1\",\"turnNumber\":" + std::to_string(turn) +
           ",\"gameAction\":" + base::WriteJson(action));
    return Hear(client, "actionResult");
  }
  // Two players who have seen the intro.
  std::pair<TestClient*, TestClient*> Pair() {
    TestClient &ann = Enter("Ann"), &bob = Enter("Bob");
    Say(ann, R"({"action":"joinGame"})");
    Say(bob, R"({"action":"joinGame"})");
    Start(ann);
    Start(bob);
    Do(ann, "introComplete");
    Do(bob, "introComplete");
    return {&ann, &bob};
  }
};
