/*
 * Lets simulated time pass over silent, broken and refused connections and checks when the client
 * pings, gives a socket up and tries the next. A lost connection goes through the reconnection,
 * which renews the session, waits a pause and opens a socket; after that the client tells the
 * server where its player was, in a match, a lobby or the stands. Menu and match follow different
 * limits and pauses. Reading Sent() also empties it, so each check sees what went out since the
 * one before.
 */
#include <unistd.h>

#include "client.h"
#include "net/account/account_channel.h"
#include "net/liveness/reconnection.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/wire/message.h"

namespace {

// Sent() ends each message with a newline, so a comparison with this text also proves that exactly
// one ping went out.
constexpr auto ping = "{\"action\":\"ping\"}\n";
constexpr auto gameStart = R"({"type": "gameStart", "gameId": "g", "player2Username": "Me", "player1Username": "You"})";

// Seconds from now until the next socket is tried.
double UntilNextSocket(Client& client) {
  std::size_t before = client.sockets.size();
  // At most 300 steps of a tenth, thus thirty seconds. A frame follows each step, because the
  // attempts are made in frames and not by the clock itself.
  for (int i = 0; i < 300; ++i) {
    client.clock.Advance(0.1);
    client.Frame();
    if (client.sockets.size() > before) return (i + 1) * 0.1;
  }
  // Zero stands for no new socket within that time, which is why some callers check for more than
  // zero.
  return 0;
}

// A client already in match g. It notes "lost " when automatic reconnecting begins and "over "
// when it ends, so a case can check that a loss is told once, however many attempts it takes.
struct InMatch : Client {
  std::string told;
  InMatch() {
    Hear(gameStart);
    network->reconnection.OnAutoReconnectChanged.Connect([this](bool is) { told += is ? "lost " : "over "; });
    // Drops what the start of the match sent and logged, so that the cases see their own effects
    // alone.
    Sent();
    log.clear();
  }
  void Reconnect() {
    Socket().Open();
    Frame();
    Frame();
  }
};

}  // namespace

TEST_CASE("an idle connection is checked now and then") {
  Client client;
  // doctest runs the whole case anew for each subcase, so each one begins with a fresh client and
  // clock.
  SUBCASE("somebody answers") {
    // In the menu a ping is due after 240 quiet seconds: nothing at 239.8, one at 240.1.
    client.Wait(239.8);
    CHECK(client.Sent().empty());
    client.Wait(0.3);
    CHECK(client.Sent() == ping);
    // A ping is already waiting for its answer, so this check must not send another.
    client.network->CheckConnectionAlive("again");
    CHECK(client.Sent().empty());
    client.Hear(R"({"type": "pong"})");
    client.Wait(20);
    CHECK(client.sockets.size() == 1);
  }
  SUBCASE("nobody answers") {
    client.Wait(240.1);
    // The answer may take eight seconds: 7.8 after the ping all is still well, at 8.0 the
    // connection is given up.
    client.Wait(7.8);
    CHECK_FALSE(client.network->reconnection.IsRunning());
    client.Wait(0.2);
    CHECK(client.network->reconnection.IsRunning());
    CHECK(client.logged.Has("Aucune réponse au ping depuis 8s hors partie"));
    CHECK(client.Socket().isGone);  // though it still counted as open
    CHECK(UntilNextSocket(client) == doctest::Approx(0.2).epsilon(0.6));
    // The session was renewed once before the new socket was opened.
    CHECK(client.signIn.refreshes == 1);
  }
  SUBCASE("its player signs out before the answer") {
    client.Wait(240.1);
    client.signIn.token.clear();
    client.network->Disconnect();
    // Ten seconds are more than the eight a ping may wait, so a ping not forgotten at sign-out
    // would show here as a reconnection.
    client.Wait(10);
    CHECK_FALSE(client.network->reconnection.IsRunning());
  }
}

TEST_CASE("a request without an answer shows within seconds that the server is gone") {
  Client client;
  client.network->RefreshConnectionForMenu();
  client.Wait(100);
  client.Sent();
  client.network->account.GetProfile();
  // An unanswered request brings the ping forward to about four seconds, long before the 240 of an
  // idle connection. The ping alone isn't trouble yet; that takes a missing answer to it as well.
  client.Wait(3.8);
  CHECK(client.Sent().find("ping") == std::string::npos);
  client.Wait(0.4);
  CHECK(client.Sent() == ping);
  CHECK_FALSE(client.network->IsInTrouble());
  SUBCASE("it was only slow") {
    // The pong is enough, although the profile itself never arrives: the old request must not
    // cause further pings in the next thirty seconds.
    client.Hear(R"({"type": "pong"})");
    client.Wait(30);
    CHECK_FALSE(client.network->IsInTrouble());
    CHECK(client.Sent().empty());
    CHECK(client.sockets.size() == 1);
  }
  SUBCASE("it is gone") {
    client.Wait(3);
    CHECK(client.network->IsInTrouble());
    CHECK(UntilNextSocket(client) < 7);
    client.Socket().Open();
    client.Frame();
    // Trouble is over as soon as the new socket has opened, before the server has said anything.
    CHECK_FALSE(client.network->IsInTrouble());
  }
}

TEST_CASE("who has signed in elsewhere comes back only when he wants to") {
  InMatch inMatch;
  Client& client = inMatch;
  int told = 0;
  client.network->connection.OnTakenOver.Connect([&] { ++told; });
  client.Socket().isOpen = false;
  // The code in this end tells it from an ordinary break. If the client reconnected by itself, the
  // two devices could go on pushing each other out.
  client.Socket().listener->Ended({.code = net::SignedInElsewhere});
  // Neither five minutes nor a check of the connection brings a new socket. That takes ComeBack,
  // after which the match is still known and asked for.
  client.Wait(300);
  client.network->CheckConnectionAlive("bar shown");
  client.Wait(10);
  CHECK(told == 1);
  CHECK(client.sockets.size() == 1);
  client.network->ComeBack();
  CHECK(UntilNextSocket(client) > 0);
  inMatch.Reconnect();
  CHECK(client.Sent().find("resumeGame") != std::string::npos);
}

TEST_CASE("a match that its player goes on with elsewhere is no business of the next one here") {
  InMatch client;
  // Taken before the sign-outs below, which empty the current game id.
  std::string played = client.network->CurrentGameId();
  client.Socket().isOpen = false;
  client.Socket().listener->Ended({.code = net::SignedInElsewhere});
  client.Frame();
  // Signs out under the given user and returns the match that is then still remembered for him.
  // The order of the calls matters: the id must outlive the questions of nobody and of another
  // player to be found by its own at last.
  auto remembered = [&](const char* player) {
    client.signIn.user = player;
    client.network->Disconnect();
    client.Frame();
    CHECK(client.network->CurrentGameId().empty());
    return client.network->match.RememberedActiveGameId();
  };
  CHECK(remembered("").empty());
  CHECK(remembered("you").empty());
  CHECK(remembered("me") == played);
}

TEST_CASE("the way back from the background") {
  struct Case {
    double away;
    bool isOpen;
    bool pings, reconnects;
  };
  // Ten seconds away need no check and fifteen need a ping. A closed socket needs a reconnection
  // even after one second.
  for (auto [away, isOpen, pings, reconnects] :
       {Case{10, true, false, false}, {15, true, true, false}, {1, false, false, true}}) {
    CAPTURE(away);
    Client client;
    client.network->Pause();
    // The clock moves without frames, as for a program that doesn't run in the background.
    client.clock.Advance(away);
    // Closed without an Ended event, so Resume has to look at the socket itself.
    client.Socket().isOpen = isOpen;
    client.network->Resume();
    CHECK((client.Sent() == ping) == pings);
    CHECK(client.network->reconnection.IsRunning() == reconnects);
    // A second Resume without a Pause before it must not send anything more.
    client.network->Resume();
    CHECK(client.Sent().empty());
  }
}

TEST_CASE("in the menu the connection comes back with growing pauses") {
  Client client;
  client.Socket().End("reset");
  client.Frame();
  for (double pause : {0.2, 2.0, 3.0, 5.0, 5.0}) {  // each failed attempt takes ten seconds more
    // doctest multiplies epsilon by one plus the larger value, so the leeway is about 0.12 around
    // 0.2 and about 0.6 around 5.
    CHECK(UntilNextSocket(client) == doctest::Approx(pause).epsilon(0.1));
    client.Socket().End("refused");
    client.Wait(10);
  }
  // The tournament's lobby is known outside the network code. After the break the client must join
  // it again by itself.
  client.tournaments.lobby = {"t", "m"};
  UntilNextSocket(client);
  client.Socket().Open();
  client.Frame();
  CHECK(client.network->IsConnected());
  CHECK_FALSE(client.network->reconnection.IsRunning());
  CHECK(client.Sent().find(R"("op":"join")") != std::string::npos);
}

TEST_CASE("a session that can't be renewed ends it, in the menu only") {
  SUBCASE("menu") {
    Client client;
    client.signIn.refreshError = "No refresh token";
    client.Socket().End("reset");
    // Eight refusals of this kind end the attempts in the menu, all within 45 seconds. A later
    // check of the connection may begin anew.
    client.Wait(45);
    CHECK(client.signIn.refreshes == 8);
    CHECK_FALSE(client.network->reconnection.IsRunning());
    client.network->CheckConnectionAlive("bar shown");
    CHECK(client.network->reconnection.IsRunning());
  }
  SUBCASE("menu, where nobody touches anything until the network is back") {
    Client client;
    // The kind of error makes the difference: this one doesn't count towards giving up, so the
    // client is still trying after five minutes and gets through once renewing works.
    client.signIn.refreshError = "Couldn't connect";
    client.Socket().End("reset");
    client.Wait(300);
    client.signIn.refreshError.reset();
    UntilNextSocket(client);
    client.Socket().Open();
    client.Frame();
    CHECK(client.network->IsConnected());
  }
  SUBCASE("match") {
    InMatch client;
    client.signIn.refreshError = "No refresh token";
    client.Socket().End("reset");
    // In a match even the missing refresh token doesn't stop the attempts at eight.
    client.Wait(120);
    CHECK(client.signIn.refreshes > 8);
    CHECK(client.network->reconnection.IsAutoReconnecting());
  }
  SUBCASE("no answer at all, and one that comes too late") {
    Client client;
    // Renewals now stay unanswered, and their callbacks gather in waiting until a case calls one.
    client.signIn.answers = false;
    client.Socket().End("reset");
    client.Wait(10.5);
    CHECK(client.logged.Has("Menu, tentative 1 : rafraichissement de session impossible (timeout)"));
    // An empty error means success, but this attempt was already written off. Its late answer must
    // not open a socket beside the attempts that followed.
    client.signIn.waiting[0](std::nullopt);
    CHECK(client.sockets.size() == 1);
  }
}

TEST_CASE("in a match the connection is watched") {
  InMatch client;
  // A match is checked far more often than the menu: the first ping comes after ten seconds, not
  // 240.
  client.Wait(10.1);
  CHECK(client.Sent() == ping);
  client.Hear(R"({"type": "pong"})");
  // Thirty seconds without a word from the server end the connection, counted from the pong: 29.9
  // pass, 30.3 don't. Pings the client sends meanwhile don't count as life.
  client.Wait(29.9);
  CHECK(client.told.empty());
  client.Wait(0.4);
  CHECK(client.told == "lost ");
  CHECK(client.Socket().isGone);
  for (double pause : {1.0, 2.0, 3.0, 5.0, 5.0}) {
    CHECK(UntilNextSocket(client) == doctest::Approx(pause).epsilon(0.15));
    client.Wait(10);
  }
}

TEST_CASE("a lost match is resumed, or over") {
  InMatch client;
  client.network->reconnection.OnAutoReconnectChanged.Connect([&](bool is) {
    // Whoever is told that reconnecting is over must find the state changed already, not find it
    // still running.
    if (!is) CHECK_FALSE(client.network->reconnection.IsAutoReconnecting());
  });
  client.Socket().End("reset");
  client.Frame();
  UntilNextSocket(client);
  client.Reconnect();
  CHECK(client.Sent().find(R"({"action":"resumeGame","gameId":"g"})") != std::string::npos);
  client.log.clear();

  SUBCASE("resumed") {
    client.Hear(R"({"type": "gameResume", "found": true, "gameId": "g", "state": {}, "player2Username": "Me"})");
    client.Frame();
    CHECK(client.told == "lost over ");
    CHECK(client.log == "show:Me resume ");
    CHECK(client.network->CurrentGameId() == "g");
  }
  SUBCASE("not found") {
    client.Hear(R"({"type": "gameResume", "found": false})");
    client.Frame();
    CHECK(client.told == "lost over ");
    CHECK(client.log == "error:Partie terminée menu ");
    CHECK(client.network->CurrentGameId().empty());
    CHECK_FALSE(client.settings.Has("Quenvale.ActiveGameId"));
  }
  // The match has ended properly, so the "not found" that follows must bring neither an error nor
  // a change to the menu.
  SUBCASE("its end is heard first") {
    client.Hear(R"({"type": "gameEnd", "forfeitPlayerId": "me"})");
    client.Hear(R"({"type": "gameResume", "found": false})");
    client.Frame();
    CHECK(client.told == "lost over ");
    CHECK(client.log.empty());
  }
  SUBCASE("a server that says nothing") {
    // Silence counts as "not found" after ten seconds, or the player would wait for a match that
    // nobody resumes.
    client.Wait(10.1);
    CHECK(client.told == "lost over ");
    CHECK(client.log == "error:Partie terminée menu ");
  }
  SUBCASE("lost again") {
    client.Socket().End("reset");
    client.Frame();
    // The pauses go on with two seconds and don't start again at one, since an opened socket alone
    // is no success. It is still the same loss, told once.
    CHECK(UntilNextSocket(client) == doctest::Approx(2).epsilon(0.1));
    CHECK(client.told == "lost ");
  }
}

TEST_CASE("after a break the client says where it was") {
  Client client;
  net::SpectatorChannel& stands = client.network->spectating;
  std::string ended;
  stands.OnSpectateEnded.Connect([&](const net::Text& reason, const net::Text&) { ended = *reason; });
  // Breaks the connection, waits for the next one and returns what the client sends once it is
  // open. The Sent() before Open throws away whatever came earlier.
  auto breakOff = [&] {
    client.Socket().End("reset");
    client.Frame();
    UntilNextSocket(client);
    client.Sent();
    client.Socket().Open();
    client.Frame();
    return client.Sent();
  };
  auto says = [&](const std::string& what) { return breakOff().find(what) != std::string::npos; };
  // Left without its closing brace, so that a case can add fields before it ends the message.
  constexpr auto watches = R"({"type": "spectateStart", "gameId": "g", "state": {})";

  SUBCASE("nowhere") {
    CHECK_FALSE(says("lobbyPresent"));
    CHECK_FALSE(says("resumeGame"));
  }
  SUBCASE("in a lobby, whose match has begun meanwhile") {
    client.Hear(R"({"type": "lobbyUpdated", "lobbyState": {"lobbyId": "L"}})");
    // A lobby's match may have started during the break, so the client asks for one although it
    // knows of none.
    CHECK(says("resumeGame"));
    client.Hear(R"({"type": "gameResume", "found": true, "gameId": "g", "state": {}})");
    CHECK(client.network->CurrentGameId() == "g");
    CHECK_FALSE(says("lobbyPresent"));
  }
  SUBCASE("in a lobby, whose search has ended") {
    client.Hear(R"({"type": "lobbyUpdated", "lobbyState": {"lobbyId": "L", "isSearching": true}})");
    CHECK(says(R"({"action":"lobbyPresent"})"));
    // The break has ended the search on this side too, without word from the server.
    CHECK_FALSE(client.network->lobby.CurrentLobbyState()->isSearching);
    client.Hear(R"({"type": "lobbyDisbanded", "reason": "lobbyNotFound"})");
    CHECK_FALSE(says("lobbyPresent"));
  }
  SUBCASE("watching a friend, whose match ends meanwhile") {
    stands.SpectateGame("bob");
    client.Hear(std::string(watches) + "}");
    // A friend is watched by his user id, a tournament match further down by its game id.
    CHECK(says(R"({"action":"spectateGame","targetUserId":"bob"})"));
    client.Hear(std::string(watches) + "}");
    CHECK(says("spectateGame"));
    CHECK(ended.empty());
    client.Hear(R"({"type": "spectateError", "reason": "notInGame"})");
    // Subscribers get the client's own reason in place of the server's notInGame, because the
    // refusal answers a request made by the client and not by the player.
    CHECK(ended == net::SpectatorChannel::OverWhileAway);
    CHECK_FALSE(says("spectateGame"));
  }
  SUBCASE("watching a tournament, until he leaves without a connection") {
    client.Hear(std::string(watches) + R"(, "tournamentId": "t"})");
    CHECK(says(R"({"action":"spectateGame","gameId":"g"})"));
    client.Hear(std::string(watches) + R"(, "tournamentId": "t"})");
    client.Socket().End("reset");
    // There is no connection to send this on, so the wish to leave is kept until the next one. It
    // also replaces the request to go on watching.
    stands.LeaveSpectate();
    std::string said = breakOff();
    CHECK(said.find("leaveSpectate") != std::string::npos);
    CHECK(said.find("spectateGame") == std::string::npos);
  }
}

TEST_CASE("tower defence against others is resumed like any match, and begins again where it stands") {
  Client client;
  constexpr auto begins = R"({"type": "tdMultiGameStart", "gameId": "v", "state": {}, "multiboardState": {}})";
  client.Hear(begins);
  std::string told;
  client.network->match.OnGameResume.Connect([&](bool isResumed) { told += isResumed ? "yes " : "no "; });
  client.Socket().End("reset");
  client.Frame();
  UntilNextSocket(client);
  client.Socket().Open();
  client.Frame();
  client.Frame();
  CHECK(client.Sent().find(R"({"action":"resumeGame","gameId":"v"})") != std::string::npos);
  // The server answers this resumption with a second start message, not with gameResume. The first
  // one after the request counts as the resumption, a further one doesn't.
  client.Hear(begins);
  CHECK(told == "yes ");
  client.Hear(begins);
  CHECK(told == "yes ");
  CHECK_FALSE(client.network->reconnection.IsRunning());
}

TEST_CASE("signing out ends the attempts to reconnect") {
  InMatch client;
  client.Socket().End("reset");
  client.Frame();
  client.network->Disconnect();
  // The reconnection is told to be over, but the log stays empty: a player who signs out needs no
  // error about a lost match.
  CHECK(client.told == "lost over ");
  CHECK(client.network->CurrentGameId().empty());
  client.Wait(60);
  CHECK(client.sockets.size() == 1);
  CHECK(client.log.empty());
}

TEST_CASE("who signs out because the connection broke stays signed out") {
  Client client;
  client.network->connection.OnDisconnected.Connect([&] {
    // Disconnect raises OnDisconnected itself, so without the question for a socket this handler
    // could call itself again and again.
    if (client.network->connection.HasSocket()) client.network->Disconnect();
  });
  client.Socket().End("reset");
  client.Wait(30);
  CHECK(client.sockets.size() == 1);
}

TEST_CASE("an old connection is replaced in the menu") {
  Client client;
  auto age = [&](double seconds) {
    client.clock.Advance(seconds);
    // Some sign of life after the jump in time, so that the connection is judged by its age and
    // not taken for dead.
    client.Hear(R"({"type": "pong"})");
    client.network->RefreshConnectionForMenu();
  };
  // One second short of 6000, the age from which the menu replaces a connection.
  age(5999);
  CHECK(client.sockets.size() == 1);

  SUBCASE("replaced, and the tournament's lobby entered again") {
    client.tournaments.lobby = {"t", "m"};
    client.signIn.answers = false;
    age(1);
    // A renewal is already under way, so this call must not start a second one.
    client.network->RefreshConnectionForMenu();
    CHECK(client.signIn.refreshes == 1);
    client.signIn.waiting[0](std::nullopt);
    CHECK(client.sockets[0]->goodbye == "1000 refresh");
    REQUIRE(client.sockets.size() == 2);
    client.network->CheckConnectionAlive("bar shown");  // must not disturb the one being opened
    client.Wait(1);
    REQUIRE(client.sockets.size() == 2);
    client.signIn.answers = true;
    // The old socket is gone by now, so when its successor is refused the usual attempts must take
    // over.
    client.Socket().End("refused");
    CHECK(UntilNextSocket(client) > 0);
    client.Sent();
    client.Socket().Open();
    client.Frame();
    CHECK(client.Sent().find(R"({"action":"tournamentLobby","tournamentId":"t","matchId":"m","op":"join"})") !=
          std::string::npos);
  }
  SUBCASE("no fresh token: it stays") {
    client.signIn.refreshError = "offline";
    age(1);
    // The old connection may be closed once a fresh token is there, not before, or a failed
    // renewal would cost a working connection.
    CHECK(client.network->IsConnected());
  }
  SUBCASE("not in a lobby or a match") {
    client.Hear(R"({"type": "lobbyCreated", "lobbyState": {"lobbyId": "L"}})");
    age(1);
    client.Hear(gameStart);
    age(1);
    CHECK(client.signIn.refreshes == 0);
  }
  SUBCASE("nor when a match has begun meanwhile") {
    client.signIn.answers = false;
    age(1);
    client.Hear(gameStart);
    // The answer comes when a match is already running. Being in the menu has to be checked again
    // at this point, not just when the renewal began.
    client.signIn.waiting[0](std::nullopt);
    CHECK(client.sockets.size() == 1);
  }
}
