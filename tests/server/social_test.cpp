/*
 * Plays the social side of the server through test clients: friend requests, presence, spectating,
 * chat, reports, bans and probes. Company sets up three players and wraps each action as a message
 * sent and the typed answer that comes back, while events for other players are read with Hear or
 * Types. The server keeps its state within a test case, so its steps build on one another, and an
 * Ask discards whatever its client had heard before. Time is the test's own: Wait and the
 * "forward" command move it in milliseconds, which is how limits per minute and per day are
 * reached at once.
 */
#include "base/text.h"
#include "server/clients.h"

namespace {

// The base is constructed before the members, so Enter can already be called in their
// initialisers. The references are used after many more clients have entered (510 in one case), so
// what Enter returns must stay where it is.
struct Company : Clients {
  TestClient &ann = Enter("Ann"), &bob = Enter("Bob"), &cleo = Enter("Cleo");

  // Sends one message and returns the answer of the given type. Only the asking client's memory is
  // cleared, so an earlier answer of the same type can't pass for this one, and events that other
  // clients have yet to read are kept.
  Json Ask(TestClient& client, std::string_view answer, std::vector<Json::Member> keys) {
    client.heard.clear();
    Say(client, Json::Object(std::move(keys)).Write());
    return Hear(client, answer);
  }
  Json List(TestClient& client) { return Ask(client, "friendsList", {{"action", "getFriendsList"}}); }
  Json Request(TestClient& from, const std::string& to) {
    return Ask(from, "friendRequestSent", {{"action", "sendFriendRequest"}, {"targetUserId", to}});
  }
  // The client is the one who was asked, the asker the one who sent the request. Swapped, the
  // server finds no such request and refuses.
  Json Respond(TestClient& client, TestClient& asker, bool accept) {
    return Ask(client, "friendRequestResponded",
               {{"action", "respondFriendRequest"}, {"fromUserId", asker.userId}, {"accept", accept}});
  }
  // Lets 100 ms pass before each message, so that messages written in a row don't share one
  // moment.
  Json Write(TestClient& from, TestClient& to, const std::string& content) {
    Wait(100);
    return Ask(from, "chatMessageSent",
               {{"action", "sendChatMessage"}, {"friendUserId", to.userId}, {"content", content}});
  }
  // Pages run from newest to oldest. With the id of a message in `before`, the page holds those
  // older than it.
  Json History(TestClient& client, TestClient& other, int limit, std::string_view before = "") {
    return Ask(
        client, "chatHistory",
        {{"action", "getChatHistory"}, {"friendUserId", other.userId}, {"limit", limit}, {"beforeMessageId", before}});
  }
  // For commands that answer "ok". Those that answer with text, such as "reports" and "appeals",
  // are given to the server directly.
  void Command(std::string_view line) {
    REQUIRE(server.Command(line) == "ok");
    Wait(0);
  }
};

// Puts success and error into one string to compare: "no muted", "yes already", or "yes " with its
// blank at the end when there is no error.
std::string Verdict(const Json& answer) {
  return (answer["success"].Bool() ? "yes " : "no ") + std::string(answer["error"].Text());
}

}  // namespace

TEST_CASE("a request makes friends only when who was asked accepts it") {
  Company all;
  auto &ann = all.ann, &bob = all.bob;
  CHECK(all.Request(ann, bob.userId)["success"].Bool());
  CHECK(all.Hear(bob, "friendRequestReceived")["fromUsername"].Text() == "Ann");
  // Refused in turn: a second request to the same player, one to oneself, and one to an unknown
  // id.
  for (const std::string& target : {bob.userId, ann.userId, std::string("nobody")})
    CHECK_FALSE(all.Request(ann, target)["success"].Bool());
  // Ann can't accept her own request in Bob's place. The two lists below show that the refused
  // attempts left it pending.
  CHECK_FALSE(all.Respond(ann, bob, true)["success"].Bool());
  CHECK(all.List(ann)["sentRequests"][0]["toUsername"].Text() == "Bob");
  CHECK(all.List(bob)["pendingRequests"][0]["fromUsername"].Text() == "Ann");

  // doctest runs the whole case anew for each subcase, so each of them begins with Ann's request
  // to Bob still open.
  SUBCASE("declined, it is gone for both") {
    all.Respond(bob, ann, false);
    CHECK(all.Hear(ann, "friendRequestDeclined")["friendUserId"].Text() == bob.userId);
    CHECK(all.List(ann)["sentRequests"].Size() + all.List(ann)["friends"].Size() == 0);
    CHECK_FALSE(all.Request(ann, bob.userId)["success"].Bool());  // not again and again
    // The refusal binds only the one who was declined. Bob may still ask, and then Ann's request
    // crosses his and makes them friends.
    CHECK(all.Request(bob, ann.userId)["success"].Bool());
    CHECK(all.Request(ann, bob.userId)["success"].Bool());
    CHECK(all.List(ann)["friends"].Size() == 1);
  }
  SUBCASE("accepted, it lasts until one removes the other") {
    all.Respond(bob, ann, true);
    CHECK(all.Hear(ann, "friendRequestAccepted")["friendUsername"].Text() == "Bob");
    CHECK(all.List(bob)["friends"][0]["isOnline"].Bool());
    all.Ask(ann, "", {{"action", "removeFriend"}, {"friendUserId", bob.userId}});
    CHECK(all.Hear(bob, "friendRemoved")["friendUserId"].Text() == ann.userId);
    CHECK(all.List(bob)["friends"].Size() == 0);
  }
  SUBCASE("two that cross make friends") {
    all.Request(bob, ann.userId);
    CHECK(all.List(ann)["friends"].Size() == 1);
  }
}

TEST_CASE("nobody asks everybody: some requests a minute, and a hundred that wait for an answer") {
  Company all;
  all.Command("crowd 130");
  std::vector<std::string> strangers;
  // Pages of 50 from places 0, 50 and 100 give 50 + 50 + 30 strangers, which is the whole crowd.
  for (int place : {0, 50, 100}) {
    Json page = all.Ask(all.ann, "rankingPage", {{"action", "getRanking"}, {"offset", place}, {"count", 50}});
    for (const Json& entry : page["entries"].Items()) strangers.emplace_back(entry["userId"].Text());
  }
  REQUIRE(strangers.size() == 130);
  int asked = 0;
  // Asks strangers until the first refusal and returns how many requests went through. `asked`
  // lives on between calls, so the refused stranger is the first to be tried next time. Twenty
  // requests 40 ms apart take 800 ms, well within a minute.
  auto askAll = [&] {
    int before = asked;
    for (; all.Request(all.ann, strangers[static_cast<std::size_t>(asked)])["success"].Bool(); ++asked) all.Wait(40);
    return asked - before;
  };
  // Five minutes of 20 requests make 100. The wait also follows the last round, so the refusal
  // after the loop comes from the hundred that are waiting and not from the limit per minute.
  for (int minute = 0; minute < 5; ++minute, all.Wait(60'000)) CHECK(askAll() == 20);
  CHECK(askAll() == 0);
  CHECK(all.Request(all.bob, all.ann.userId)["success"].Bool());
  CHECK(all.Request(all.ann, all.bob.userId)["success"].Bool());  // which is an answer
  CHECK(all.List(all.ann)["friends"].Size() == 1);
  CHECK(all.List(all.ann)["sentRequests"].Size() == 100);
}

TEST_CASE("strangers who fill a player's list of requests keep no friend out, nor him in") {
  Company all;
  // With Cleo, 511 requests reach Bob and each is accepted. The list shows the newest 200, oldest
  // first: 511 - 200 = 311, so it begins with Stranger311 and ends with Cleo.
  for (int i = 0; i < 510; ++i)
    REQUIRE(all.Request(all.Enter("Stranger" + std::to_string(i)), all.bob.userId)["success"].Bool());
  CHECK(all.Request(all.cleo, all.bob.userId)["success"].Bool());
  CHECK(all.Request(all.bob, all.ann.userId)["success"].Bool());
  Json requests = all.List(all.bob)["pendingRequests"];
  CHECK(requests.Size() == 200);
  CHECK(requests[0]["fromUsername"].Text() == "Stranger311");
  CHECK(requests[199]["fromUsername"].Text() == "Cleo");
  all.Respond(all.bob, all.cleo, true);
  CHECK(all.List(all.cleo)["friends"].Size() == 1);
}

TEST_CASE("friends, and nobody else, learn who comes, goes and plays, and may watch") {
  Company all;
  auto &ann = all.ann, &bob = all.bob;
  all.Command("friends Ann Bob");
  // Types also empties what a client has heard, so the checks below see only what happens from
  // here on.
  all.Types(ann), all.Types(all.cleo);
  // Bob connects anew without having dropped, which his friends must not notice. Only the drop
  // that follows counts as going offline.
  all.Connect(bob);
  CHECK(all.Types(ann) == "");
  all.Drop(bob);
  all.Connect(bob);
  CHECK(all.Types(ann) == "friendOffline friendOnline ");

  all.Command("duel Bob bot");
  CHECK(all.Hear(ann, "friendsList")["friends"][0]["isInGame"].Bool());
  CHECK(all.Types(all.cleo) == "");
  std::vector<Json::Member> watch{{"action", "spectateGame"}, {"targetUserId", bob.userId}};
  CHECK(all.Ask(all.cleo, "spectateError", watch)["reason"].Text() == "notFriends");
  CHECK(all.Ask(ann, "spectateStart", watch).IsObject());
  all.Command("end Bob win");
  // The Ask above cleared what Ann had heard, so this list is the one sent when the duel ended,
  // not the earlier one that showed Bob in a game.
  Json list = all.Hear(ann, "friendsList");
  REQUIRE(list["friends"].Size() == 1);
  CHECK_FALSE(list["friends"][0]["isInGame"].Bool());
}

TEST_CASE("a chat is kept, paged from its end, and unread until it is marked") {
  Company all;
  auto &ann = all.ann, &bob = all.bob;
  CHECK(Verdict(all.Write(ann, bob, "hello")) == "no notFriends");
  all.Command("friends Ann Bob");
  // Line breaks, also U+2028, become blanks, and blanks at the ends are cut: the last two arrive
  // as "t wo" and "th ree".
  for (const char* content : {"one", "t\nwo", " th\u2028ree "}) all.Write(ann, bob, content);
  CHECK(all.Hear(bob, "chatMessageReceived")["content"].Text() == "one");

  Json page = all.History(bob, ann, 2);
  CHECK(page["messages"][0]["content"].Text() == "th ree");
  CHECK(page["messages"][1]["content"].Text() == "t wo");
  CHECK(page["hasMore"].Bool());
  Json older = all.History(bob, ann, 2, page["messages"][1]["messageId"].Text());
  CHECK(older["messages"].Size() == 1);
  CHECK_FALSE(older["hasMore"].Bool());
  CHECK_FALSE(all.History(all.cleo, ann, 2).IsObject());

  // Bob has fetched the history twice by now and it is still unread: only markChatRead changes
  // that.
  CHECK(all.List(bob)["friends"][0]["hasUnread"].Bool());
  CHECK_FALSE(all.List(ann)["friends"][0]["hasUnread"].Bool());
  all.Ask(bob, "", {{"action", "markChatRead"}, {"friendUserId", ann.userId}});
  CHECK_FALSE(all.List(bob)["friends"][0]["hasUnread"].Bool());

  all.Write(ann, bob, std::string(600, 'a'));
  // Bob's own Ask calls have dropped the earlier messages, so this is the long one, cut from 600
  // characters to 500. Hear takes it out, which is why Bob's list is empty after the muted
  // attempt.
  CHECK(all.Hear(bob, "chatMessageReceived")["content"].Text().size() == 500);
  all.Command("mute Ann on");
  CHECK(Verdict(all.Write(ann, bob, "psst")) == "no muted");
  CHECK(all.Types(bob) == "");
}

TEST_CASE("a report is kept once, with what the server itself knows") {
  Company all;
  all.Command("friends Ann Bob");
  std::string insult(all.Write(all.bob, all.ann, "you turnip")["messageId"].Text());
  std::string own(all.Write(all.ann, all.bob, "leek")["messageId"].Text());
  struct Case {
    TestClient& from;
    std::string kind, reason, messageId, verdict;
  };
  // Each case aims at Bob. The second names a message already reported, the third one that Ann
  // wrote herself, the fourth a chat that Cleo has no part in. After them come an unknown reason,
  // Bob reporting himself, and a puzzle without an id.
  for (const Case& one :
       {Case{all.ann, "chat", "insult", insult, "yes "}, Case{all.ann, "chat", "spam", insult, "yes already"},
        Case{all.ann, "chat", "insult", own, "no not_found"}, Case{all.cleo, "chat", "insult", insult, "no not_found"},
        Case{all.ann, "player", "boring", "", "no invalid"}, Case{all.bob, "player", "name", "", "no invalid"},
        Case{all.ann, "puzzle", "spam", "", "no not_found"}})
    CHECK(Verdict(all.Ask(one.from, "reportResult",
                          {{"action", "reportContent"},
                           {"kind", one.kind},
                           {"reason", one.reason},
                           {"note", "again"},
                           {"targetUserId", all.bob.userId},
                           {"messageId", one.messageId},
                           {"evidence", "forged"}})) == one.verdict);
  // One report is left, with the reason given first. The quoted text comes from the stored
  // message; the "evidence" that the client sent appears nowhere.
  CHECK(all.server.Command("reports") == "Ann reports Bob (chat, insult): \"you turnip\" again");
}

TEST_CASE("who is banned may only appeal, once a day") {
  Company all;
  auto appeal = [&](std::string_view message) {
    return Verdict(all.Ask(all.bob, "appealResult", {{"action", "banAppeal"}, {"message", message}}));
  };
  CHECK(appeal("It was my cat.") == "no not_banned");
  all.Command("ban Bob permanent Insults");
  CHECK_FALSE(all.List(all.bob).IsObject());
  // An invalid appeal doesn't use up the day: the next one is still taken.
  CHECK(appeal("  my cat   ") == "no invalid");
  CHECK(appeal("It was my cat.") == "yes ");
  CHECK(appeal("Really, my cat.") == "yes already");
  // 86400000 ms are 24 hours. The appeal answered with "already" was not kept, so two remain in
  // the list.
  all.Command("forward 86400000");
  CHECK(appeal("Or the dog, then.") == "yes ");
  CHECK(all.server.Command("appeals") == "Bob <>: It was my cat.\nBob <>: Or the dog, then.");
}

TEST_CASE("a probe is let in only from a blocked device, and speaks for nobody") {
  Company all;
  all.Command("block Bob permanent Cheating");
  CHECK(all.Hear(all.bob, "accountBanned")["scope"].Text() == "network");
  // 403 refuses the connection, 101 accepts it as a WebSocket. The block on Bob covers the device
  // "test" and not "other".
  CHECK(all.server.Open(98, "/?probe=1&device=other") == 403);
  REQUIRE(all.server.Open(99, "/?probe=1&device=test") == 101);
  all.server.Receive(99, R"({"action":"getProfile"})");
  all.server.Receive(99, R"({"action":"banAppeal","message":"A shared computer."})");
  auto typeOf = [](const server::Packet& packet) { return std::string((*Json::Parse(packet.text))["type"].Text()); };
  // Two messages went in, but no profile came out: a probe can appeal and learn of the ban,
  // nothing more.
  CHECK(base::Join(all.server.Take(), " ", typeOf) == "accountBanned appealResult");
  all.server.Closed(99);
  all.Command("unblock");
  CHECK(all.server.Open(100, "/?probe=1&device=test") == 403);
  CHECK(all.List(all.bob).IsObject());
}
