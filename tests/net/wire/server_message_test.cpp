/*
 * Runs ServerMessage, one type with fields for many kinds of message, through ReadMessage and
 * WriteMessage. Read and ErrorOf move the raw text in, since ReadMessage parses it itself and
 * keeps it in rawJson; broken JSON is therefore an error like the others. WriteMessage can also
 * merge a further JSON object into the message, which is how a replay gets its type before
 * ReplayPayload parses it.
 */
#include "net/wire/server_message.h"

#include <doctest/doctest.h>

#include "base/json.h"
#include "base/log.h"
#include "core/model/multiboard_state.h"
#include "core/model/server_records.h"
#include "net/wire/answers.h"
#include "net/wire/replay_payload.h"

using net::ServerMessage;

namespace {

ServerMessage Read(std::string json) {
  ServerMessage message;
  auto error = net::ReadMessage(std::move(json), message);
  CHECK_MESSAGE(!error, error.value_or(""));
  return message;
}

std::string ErrorOf(std::string json) {
  ServerMessage message;
  return net::ReadMessage(std::move(json), message).value_or("none");
}

}  // namespace

TEST_CASE("what a message leaves out has its default") {
  // The text has a key named rawJson itself. The field must hold the whole text that came in,
  // where that key can be found, and not its value "no".
  ServerMessage message = Read(R"({"type": "pong", "extra": 1, "seatIndex": null, "rawJson": "no"})");
  CHECK(message.type == "pong");
  CHECK_FALSE(message.username);
  CHECK_FALSE(message.friends);
  CHECK_FALSE(message.state);
  CHECK_FALSE(message.termsVersion);
  // gold is a plain number, so a reader can't tell a 0 that was sent from one left out; seatIndex
  // and onlineCount use -1 for that.
  CHECK(message.gold == 0);
  CHECK(message.seatIndex == -1);
  CHECK(message.onlineCount == -1);
  CHECK(message.rawJson.find("\"rawJson\"") != std::string::npos);
}

TEST_CASE("nested records know their own defaults and take keys in any letter case") {
  ServerMessage message = Read(R"({"type": "x",
    "lobbyState": {"lobbyId": "L", "players": [{"userId": "a"}, {"userId": "b", "present": false}]},
    "season": {"tiers": null},
    "quests": [{"questKey": "win", "target": 3}],
    "freeRotation": {"freePawnIds": ["wakz"]}})");
  const auto& players = message.lobbyState->players;
  CHECK(players[0].present);
  CHECK_FALSE(players[1].present);
  CHECK(players[0].eloRating == 100);
  CHECK(message.season->myTierIndex == -1);
  CHECK(message.quests->at(0).QuestKey == "win");
  CHECK(message.freeRotation->FreePawnIds == std::vector<std::string>{"wakz"});
}

TEST_CASE("events of a turn are read by their names; unknown ones leave no hole") {
  base::LogCapture log;
  ServerMessage message = Read(R"({"type": "turnResult", "turnResult": {"Events": [
    {"Order": 1, "PawnId": "a_king", "From": {"X": 1, "Y": 2}, "To": {"X": 2, "Y": 2}},
    {"EventType": "moveEvent", "Order": 2},
    {"EventType": "HealEvent", "Order": 3, "Color": "red"}]}})");
  // Of three events one is dropped: "moveEvent" differs from MoveEvent in its first letter. The
  // event without a type is taken for a move because of its keys.
  const core::TurnEvents& events = message.turnResult->Events;
  REQUIRE(events.size() == 2);
  REQUIRE(events[0]->As<core::MoveEvent>());
  CHECK(events[0]->As<core::MoveEvent>()->To == core::Position{2, 2});
  CHECK(events[1]->As<core::HealEvent>());
  CHECK(log.Has("Unknown event type: moveEvent"));
  CHECK(log.Has("Type=MoveEvent, keys=[Order,PawnId,From,To]"));
}

TEST_CASE("messages that can't be read name the place") {
  CHECK(ErrorOf("{") != "none");
  CHECK(ErrorOf(R"({"type": "x", "gold": "much"})").find("gold: wants a whole number") == 0);
  // A board's width is held to a range: 100000 is above it, and the 0 in the next check is below
  // it.
  CHECK(ErrorOf(R"({"type": "x", "state": {"BoardWidth": 100000}})").find("state.BoardWidth: 100000") == 0);
  CHECK(
      ErrorOf(R"({"type": "x", "multiboardState": {"BoardEntries": [{"playerId": "a", "board": {"BoardWidth": 0}}]}})")
          .find("multiboardState.Boards.BoardWidth") == 0);
}

TEST_CASE("pages of the ladder have numbers for request ids") {
  // requestId is a text, so the number 7 has to become "7" instead of failing as a wrong type.
  CHECK(Read(R"({"type": "rankingPage", "requestId": 7})").requestId == "7");
}

TEST_CASE("the server writes only what it sets, and both sides agree on it") {
  core::GameState state;
  state.TurnNumber = 4;
  // termsVersion is optional, so the 0 set here is written, whereas a plain number at its default
  // is left out: the pong below has no gold. The empty playerIds is set as well and goes out as
  // [].
  ServerMessage message{.type = "gameStart",
                        .gameId = "g",
                        .state = state,
                        .playerIds = std::vector<std::string>{},
                        .termsVersion = 0,
                        .gold = 5};
  std::string json = net::WriteMessage(message);
  CHECK(json.find(R"({"type":"gameStart","gameId":"g","state":{)") == 0);
  CHECK(json.find(R"("playerIds":[],"termsVersion":0,"gold":5})") != std::string::npos);
  ServerMessage back = Read(json);
  // Reading fills rawJson, which the message that was written never had; unless it is cleared, the
  // two would differ.
  back.rawJson.clear();
  CHECK(base::Same(message, back));

  CHECK(net::WriteMessage({.type = "pong"}) == R"({"type":"pong"})");
  // The members of the second argument land beside type, not in an object of their own.
  CHECK(net::WriteMessage({.type = "profileResult"}, base::WriteJson(net::ProfileExtras{true})) ==
        R"({"type":"profileResult","isGuest":true})");
}

TEST_CASE("boards of several players travel as a list") {
  core::MultiboardGameState state;
  state.Boards["a"].TurnNumber = 1;
  state.Boards["b"].TurnNumber = 2;
  std::string json = net::WriteMessage({.type = "tdMultiGameStart", .multiboardState = state});
  CHECK(json.find("\"Boards\"") == std::string::npos);
  CHECK(Read(json).multiboardState->Boards.Find("b")->TurnNumber == 2);
  // The last word on a player counts: "a" ends with turn 7, and "b" with an entry that has no
  // board, so only "a" is left.
  ServerMessage odd = Read(R"({"multiboardState": {"Boards": {"x": {}}, "BoardEntries":
      [{"board": {}}, {"playerId": "a", "board": {"TurnNumber": 1}}, {"playerId": "a", "board": {"TurnNumber": 7}},
       {"playerId": "b", "board": {}}, {"playerId": "b"}]}})");
  CHECK(odd.multiboardState->Boards.size() == 1);
  CHECK(odd.multiboardState->Boards.Find("a")->TurnNumber == 7);
}

TEST_CASE("replays come back as they were sent, or tell why not") {
  net::ReplayPayload replay{.GameId = "g"};
  replay.StartState.Pawns.push_back({.Id = "a_king"});
  replay.Turns = {{{.PlayerId = "a"}}, {}};
  std::optional<std::string> error;
  // The replay's members join a message of type replayData, and Parse has to read past that extra
  // key.
  auto back = net::ReplayPayload::Parse(net::WriteMessage({.type = "replayData"}, replay.Write()), error);
  REQUIRE(back);
  CHECK(back->GameId == "g");
  CHECK(back->StartState.FindPawn("a_king"));
  CHECK(back->Turns.size() == 2);
  CHECK(back->Turns[0][0].PlayerId == "a");

  struct Case {
    std::string_view json, error;
  };
  for (auto [json, expected] : {Case{R"({"error": "expired", "replay": {}})", "expired"},
                                {R"({"error": null})", "none"},
                                {"", "Replay vide"},
                                {R"({"replay": {"gameId": "g"}})", "no_start_state"},
                                {R"({"replay": {"startState": "{}"}})", "no_start_state"},
                                {R"({"replay": {"startState": {}}})", "startState: wants a text"}}) {
    // The second round expects no error though the first one set "expired", so Parse must reset
    // the variable they share.
    CHECK_FALSE(net::ReplayPayload::Parse(json, error));
    CHECK(error.value_or("none") == expected);
  }
}
