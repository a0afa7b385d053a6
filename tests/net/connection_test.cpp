/*
 * Plays the server against a network manager: a case opens, feeds or ends the client's sockets,
 * then compares what was sent, logged and told to subscribers. What a socket reports waits for the
 * client's next Frame, so some checks come in pairs, one before the frame and one after it.
 * Client(false) starts without a connection and leaves Connect to the case, while a plain Client
 * can be spoken to at once. The cases go from connecting and reading messages to closing and to
 * requests that wait for an answer.
 */
#include <unistd.h>

#include "base/encoding.h"
#include "client.h"
#include "core/model/action.h"
#include "net/account/account_channel.h"
#include "net/connection/correlated_requests.h"
#include "net/lobby/tournament_channel.h"
#include "net/match/match_channel.h"

using net::NetworkManager;

TEST_CASE("a new connection tells the version and the language") {
  Client client(false);
  int connected = 0;
  client.network->connection.OnConnected.Connect([&] {
    CHECK(client.network->IsConnected());
    // Subscribers hear of the connection before the greeting goes out: IsConnected already holds,
    // yet nothing has been sent.
    CHECK(client.sent.empty());
    ++connected;
  });
  client.network->Connect("to+ken");
  // The plus must become %2B, because a bare plus in a query is commonly read as a space and the
  // token would arrive changed.
  CHECK(client.Socket().url == "wss://game.test/play?token=to%2Bken&device=dev%20ice");
  CHECK_FALSE(client.network->IsConnected());
  client.Socket().Open();
  client.Frame();
  CHECK(connected == 1);
  CHECK(client.Sent() == R"({"action":"checkVersion","clientVersion":"0.6.28"}
{"action":"setLanguage","language":"fr"}
)");
}

TEST_CASE("connecting needs a token and a server") {
  Client client(false);
  std::string errors;
  client.network->connection.OnError.Connect([&](const std::string& error) { errors += error + "; "; });
  client.signIn.token.clear();
  // The sign-in's own token decides here: while it is empty, Connect reports an error at once and
  // creates no socket, whatever its argument says.
  client.network->Connect("token");
  CHECK(client.sockets.empty());
  client.signIn.token = "token";
  client.network->Connect("token");
  client.Socket().End("refused by the server (401)");
  client.Frame();
  CHECK(errors == "Not authenticated; refused by the server (401); ");
  CHECK_FALSE(client.network->IsConnected());
}

TEST_CASE("only one socket is ever open") {
  Client client(false);
  client.network->Connect("first");
  client.network->Connect("second");
  REQUIRE(client.sockets.size() == 2);
  CHECK(client.sockets[0]->isGone);
  // The end of a replaced socket can come late. It must not be taken for the end of the current
  // one, which has to be connected still after twenty seconds.
  client.sockets[0]->End("aborted");
  client.Socket().Open();
  client.Frame();
  client.Wait(20);
  CHECK(client.network->IsConnected());
  client.network->Connect("third");
  CHECK(client.sockets.size() == 2);
}

TEST_CASE("messages arrive joined, unpacked and in order; what can't be read is dropped") {
  Client client;
  auto& socket = *client.Socket().listener;
  std::string heard;
  client.network->match.OnOpponentSpeed.Connect([&](int speed) { heard += std::to_string(speed) + " "; });

  // The last argument tells whether a message is complete. This half has to be held back until the
  // second one arrives with true, since neither is valid JSON alone.
  socket.Received(R"({"type": "opponentSpeed",)", web::MessageKind::Text, false);
  socket.Received(R"("speed": 1})", web::MessageKind::Text, true);
  auto pack = [](std::string_view json) { return "{\"_gz\":\"" + base::Base64(base::Gzip(json)) + "\"}"; };
  client.Socket().Say(pack(R"({"type": "opponentSpeed", "speed": 2})"));
  // Each broken wrapper fails at a later stage: here the closing quote is missing, next the text
  // isn't Base64, and then it decodes but holds no gzip data. The log names the stage, and the
  // length where it is checked is that of the whole message, 9 and 14 characters.
  client.Socket().Say(R"({"_gz":"x)");
  client.Socket().Say(R"({"_gz":"!!!!"})");
  client.Socket().Say("{\"_gz\":\"" + base::Base64("no gzip") + "\"}");
  client.Socket().Say("\x01\x02", web::MessageKind::Binary);
  client.Socket().Say("null");
  client.Socket().Say(R"({"type": )");
  // Type names are compared with their case, so this one is unknown and its 9 is never heard.
  client.Socket().Say(R"({"type": "OpponentSpeed", "speed": 9})");
  // A long message is delivered whole, but the log shortens it: some x and three dots are found
  // there, a run of 500 is not.
  client.Socket().Say(R"({"type": "opponentSpeed", "speed": 3, "content": ")" + std::string(600, 'x') + "\"}");
  CHECK(heard.empty());
  client.Frame();
  CHECK(heard == "1 2 3 ");
  CHECK(client.logged.Has("Failed to decompress message (9 chars): Wrapper"));
  CHECK(client.logged.Has("Failed to decompress message (14 chars): Base64"));
  CHECK(client.logged.Has("Gzip"));
  CHECK(client.logged.Has("Failed to parse message (9 chars)"));
  CHECK(client.logged.Has("Unknown message type: OpponentSpeed"));
  CHECK(client.logged.Has("xxx..."));
  CHECK_FALSE(client.logged.Has(std::string(500, 'x')));
}

TEST_CASE("a handler that fails loses its own message only") {
  Client client;
  std::string heard;
  client.network->match.OnOpponentSpeed.Connect([&](int speed) {
    if (speed == 1) throw std::runtime_error("broken");
    heard += std::to_string(speed);
  });
  for (int speed : {1, 2, 3})
    client.Socket().Say(R"({"type": "opponentSpeed", "speed": )" + std::to_string(speed) + "}");
  // The exception from message 1 ends this frame's delivery, so 2 and 3 stay queued for the next
  // frame. Message 1 must leave the queue although its handler threw, or it would block the others
  // again.
  client.Frame();
  CHECK(heard.empty());
  client.Frame();
  CHECK(heard == "23");
}

TEST_CASE("secrets are sent but never logged") {
  Client client;
  client.network->tournaments.SetTournamentRegistration("t", true, "hunter2");
  client.network->account.GuestSetup();
  client.Frame();
  CHECK(client.Sent() == R"({"action":"tournamentRegistration","tournamentId":"t","register":true,"password":"hunter2"}
{"action":"guestSetup","idToken":"token","language":"fr"}
)");
  // The log keeps the key and blanks the value, so one can still see that a password was sent.
  CHECK(client.logged.Has(R"("register":true,"password":""})"));
  CHECK(client.logged.Has(R"("idToken":"","language")"));
  CHECK_FALSE(client.logged.Has("hunter2"));
}

TEST_CASE("signing out closes the connection and ends what waits") {
  Client client;
  std::string told;
  client.network->connection.OnDisconnected.Connect([&] { told += "disconnected "; });
  for (int i = 0; i < 2; ++i)
    client.network->requests.CancelPawnActionsAsync(
        "g", "me_wakz", [&](const net::ActionResultMessage& result) { told += result.Refusal.Message + " "; });
  client.network->Disconnect();
  // Both waiting requests get their refusal before OnDisconnected is heard, so a subscriber to it
  // finds them already answered.
  CHECK(told == "Request cancelled Request cancelled disconnected disconnected ");
  CHECK(client.Socket().goodbye == "1000 Closing");
  CHECK_FALSE(client.network->IsConnected());
  // The socket's own end follows the goodbye. After a wanted close it must not start a
  // reconnection, even within a minute.
  client.Socket().End();
  client.Wait(60);
  CHECK(client.sockets.size() == 1);
  client.network->Disconnect();
}

TEST_CASE("the first manager stays the program's own") {
  Client client;
  NetworkManager& first = NetworkManager::Instance();
  CHECK(&first == &*client.network);
  { NetworkManager second({}, client.settings, {client.signIn, client.match, client.tournaments, client.screens}); }
  // The second manager has been built and destroyed by now; neither step may change what Instance
  // returns.
  CHECK(&NetworkManager::Instance() == &first);
}

TEST_CASE("requests that wait are answered once, whatever comes") {
  Client client;
  std::string answers;
  // Writes one answer as id, yes or no, and refusal text, with a dash for a missing id. A success
  // without a text therefore reads "req_1 yes ; ".
  auto note = [&](const net::ActionResultMessage& answer) {
    answers += answer.RequestId.value_or("-") + (answer.Success ? " yes " : " no ") + answer.Refusal.Message + "; ";
  };
  net::CorrelatedRequests& requests = client.network->requests;
  core::GameAction move{.PawnId = "me_wakz", .TargetPosition = {3, 4}};

  // Without a game the request is refused on the spot and uses up no number: the next one is still
  // req_1.
  requests.PlanActionAsync("", move, 7, note);
  CHECK(answers == "- no Not in a game; ");
  answers.clear();

  requests.PlanActionAsync("g", move, 7, note);
  CHECK(client.Sent() ==
        R"({"action":"planAction","gameId":"g","requestId":"req_1","gameAction":{"Type":0,"PawnId":"me_wakz",)"
        R"("TargetPosition":{"X":3,"Y":4},"HasTargetPosition":true},"turnNumber":7})"
        "\n");
  // The request id alone pairs an answer with its request, so a cancelResult can settle a
  // planAction. That removes the request, and the second answer with the same id finds nobody
  // waiting.
  client.Hear(R"({"type": "cancelResult", "requestId": "req_1", "success": true})");
  client.Hear(R"({"type": "actionResult", "requestId": "req_1", "success": false})");
  CHECK(answers == "req_1 yes ; ");
  answers.clear();

  requests.CancelSendEnemyAsync("g", "spider", note);
  CHECK(client.Sent() ==
        "{\"action\":\"cancelSendEnemy\",\"gameId\":\"g\",\"requestId\":\"req_2\",\"enemyId\":\"spider\"}\n");
  // The limit is five seconds: nothing at 4.9, the refusal by 5.1. The refusal carries no request
  // id, which is why the log has to name req_2.
  client.Wait(4.9);
  CHECK(answers.empty());
  client.Wait(0.2);
  CHECK(answers == "- no Request timed out; ");
  CHECK(client.logged.Has("Request req_2 timed out"));
  client.Hear(R"({"type": "actionResult", "requestId": "req_2", "success": true})");
  CHECK(answers == "- no Request timed out; ");
}
