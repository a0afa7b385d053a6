/*
 * Tests the server at its edge: malformed messages, too many messages, faults that a command makes
 * it commit, and commands that act on accounts. Most checks compare the types that a client heard
 * since the last look. Packets that tell more than a type are read from odd, or straight from the
 * server with Take.
 */
#include "clients.h"

TEST_CASE("messages that are not what they should be get no answer and do no harm") {
  Clients clients;
  TestClient& ann = clients.Enter("Ann");
  clients.Types(ann);
  // Both go into a key that getProfile doesn't need, one to nest it deeply and one to make it
  // long.
  std::string deep(40, '['), wide(300'000, 'x');
  const std::string messages[] = {
      "",
      "null",
      "hello",
      "[]",
      "{}",
      R"({"action":5})",
      R"({"action":"unheardOf"})",
      R"({"action":"getProfile")",
      R"({"action":"setLanguage","language":5})",
      R"({"action":"setLanguage","language":"xx"})",
      R"({"action":"ready","gameId":"not mine","turnNumber":0})",
      R"({"action":"ready","turnNumber":"many"})",
      R"({"action":"submitAction","playerActions":{"Actions":[{"Type":0,"TargetPosition":{"X":99999999,"Y":0}}]}})",
      R"({"action":"emote","emoteId":"0"})",
      R"({"action":"trackEvent","event":")" + std::string(101, 'x') + "\"}",
      R"({"action":"getProfile","more":)" + deep + std::string(40, ']') + "}",
      R"({"action":"getProfile","more":")" + wide + "\"}",
  };
  for (const std::string& message : messages) {
    clients.Say(ann, message);
    // The text is cut to 100 characters, since the longest message would put 300'000 into the
    // report.
    CHECK_MESSAGE(clients.Types(ann) == "", message.substr(0, 100));
  }
  // The JSON holds an escaped line break, so the action's name has a real one after parsing. The
  // log must show a space in its place, or a client could begin lines of the log himself.
  clients.Say(ann, "{\"action\":\"new\\nline\"}");
  CHECK(clients.logged.Has("\"new line\""));
  // The same extra key with a harmless value is answered. So it was the depth and the length that
  // were refused above, and the connection has outlived all those messages.
  clients.Say(ann, R"({"action":"getProfile","more":1})");
  CHECK(clients.Types(ann) == "profileResult ");
}

TEST_CASE("who talks too much is shown out") {
  Clients clients;
  TestClient& ann = clients.Enter("Ann");
  clients.Wait(2'000);
  // Sixty at once are let through after two quiet seconds; the next one closes the connection with
  // 1008, the WebSocket code for a broken policy.
  for (int i = 0; i < 60; ++i) clients.Say(ann, R"({"action":"ping"})");
  CHECK(clients.odd.empty());
  clients.Say(ann, R"({"action":"ping"})");
  REQUIRE(clients.odd.size() == 1);
  CHECK(clients.odd[0].kind == server::Packet::Kind::Close);
  CHECK(clients.odd[0].code == 1008);

  clients.Connect(ann);  // which earns him nothing
  clients.Say(ann, R"({"action":"ping"})");
  // The very first ping on the new connection brings another close, so the count outlives the
  // connection. Only time restores it: after a second, 29 pings pass.
  CHECK(clients.odd.size() == 2);
  clients.Connect(ann);
  clients.Wait(1'000);
  for (int i = 0; i < 29; ++i) clients.Say(ann, R"({"action":"ping"})");
  CHECK(clients.odd.size() == 2);
}

TEST_CASE("faults on demand") {
  Clients clients;
  TestClient& ann = clients.Enter("Ann");
  using Kind = server::Packet::Kind;
  // Orders a fault for the next currencyResult, asks for one and returns the raw packets. They are
  // taken from the server directly, so that kind, frames and damaged text can be seen before a
  // client reads them.
  auto ask = [&](const std::string& fault) {
    CHECK(clients.server.Command("fault Ann currencyResult " + fault) == "ok");
    clients.odd.clear();
    clients.Types(ann);
    clients.server.Receive(ann.id, R"({"action":"getCurrency"})");
    return clients.server.Take();
  };
  CHECK(ask("Swallow").empty());
  CHECK(ask("Twice").size() == 2);
  CHECK(ask("Split 1 3")[0].frames == 3);
  CHECK(ask("Gzip")[0].text.starts_with("{\"_gz\":\""));
  CHECK(ask("Binary")[0].kind == Kind::Binary);
  CHECK_FALSE(Json::Parse(ask("BrokenJson")[0].text));
  CHECK(Json::Parse(ask("UnknownType")[0].text)->operator[]("type").Text() == "unheardOf");
  CHECK(Json::Parse(ask("Refuse 1 0 not today")[0].text)->operator[]("message").Text() == "not today");
  std::string packed = ask("BrokenGzip")[0].text;
  // Cuts the Base64 out of its wrapping: 8 characters before it, {"_gz":", and 2 after it, which
  // makes the 10 taken from the size.
  CHECK_FALSE(base::Gunzip(base::FromBase64(packed.substr(8, packed.size() - 10)).value_or("")));
  CHECK(ask("Hold 1 500").empty());
  // The answer is held for 500 milliseconds: nothing at 499, and all of it one later.
  clients.Wait(499);
  CHECK(clients.Types(ann) == "");
  clients.Wait(1);
  CHECK(clients.Types(ann) == "currencyResult ");
  CHECK(ask("Close")[0].kind == Kind::Close);
  // Close has ended the connection, so the next fault needs a new one; the same holds after Reset.
  clients.Connect(ann);
  CHECK(ask("Reset")[0].kind == Kind::BreakOff);
  CHECK(clients.server.Command("fault Ann * RefuseOpen") == "ok");
  // The refusal is used up by one attempt: 503 first, then 101, with which HTTP changes over to a
  // WebSocket.
  CHECK(clients.Connect(ann) == 503);
  CHECK(clients.Connect(ann) == 101);
  CHECK(ask("Silence").empty());
  clients.Say(ann, R"({"action":"ping"})");
  CHECK(clients.Types(ann) == "");
}

TEST_CASE("control commands go the way of the real event") {
  Clients clients;
  TestClient &ann = clients.Enter("Ann"), &bob = clients.Enter("Bob");
  clients.Types(ann);
  // The order counts: after the rename the player is found as Anna, and the ban comes last because
  // it silences her.
  const std::pair<const char*, const char*> commands[] = {
      {"grant Ann gold 500", "currencyResult "},
      {"grant Ann xp 45", "xpGained levelUp "},
      {"grant Ann item 13", "inventoryResult "},
      {"rename Ann Anna", "usernameChanged "},
      {"tokens 90", ""},
      {"push Anna {\"type\":\"newsList\"}", "newsList "},
      {"ban Anna permanent no reason", "accountBanned "},
  };
  for (auto [command, heard] : commands) {
    CHECK_MESSAGE(clients.server.Command(command) == "ok", command);
    // Lets what the command has sent reach the client without moving the clock.
    clients.Wait(0);
    CHECK_MESSAGE(clients.Types(ann) == heard, command);
  }
  clients.Say(ann, R"({"action":"getProfile"})");
  CHECK(clients.Types(ann) == "");
  clients.Connect(ann);
  CHECK(clients.Types(ann) == "accountBanned ");
  clients.server.Command("unban Anna");
  // The connection made during the ban serves again once it is lifted; no new one is needed.
  clients.Say(ann, R"({"action":"getProfile"})");
  Json profile = clients.Hear(ann, "profileResult");
  CHECK(profile["username"].Text() == "Anna");
  CHECK(profile["level"].Int() == 2);
  // Of the 45 granted, 40 went into reaching level 2 and 5 are left over.
  CHECK(profile["xp"].Int() == 5);
  CHECK(profile["gold"].Int() == 550);

  // A rename during her absence is told at the next connection, and only once: the one after it
  // brings nothing.
  clients.Drop(ann);
  clients.server.Command("rename Anna Ann");
  clients.Connect(ann);
  CHECK(clients.Types(ann) == "usernameChanged ");
  clients.Connect(ann);
  CHECK(clients.Types(ann) == "");

  CHECK(clients.server.Command("rename Ann Bob") == "the name is taken");
  CHECK(clients.server.Command("grant Nobody gold 5") == "there is no player \"Nobody\"");
  CHECK(clients.server.Command("grant Bob gold") ==
        "usage: grant PLAYER gold|diamonds|xp|champion|item|chest AMOUNT|ID");
  // The ok means that the command was accepted, not carried out; the gold comes when the second is
  // over.
  CHECK(clients.server.Command("in 1000 grant Bob gold 5") == "ok");
  clients.Types(bob);
  clients.Wait(1000);
  CHECK(clients.Types(bob) == "currencyResult ");
  // Made with default settings, without those that the test clients use.
  server::Server strict;
  CHECK(strict.Command("help") == "this server takes no commands");
}
