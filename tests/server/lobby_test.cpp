/*
 * Plays lobbies from creation to match: invitations and their limits, absent hosts, friendly
 * matches and the search for opponents. Each case lets test clients send messages to a server and
 * then checks what the others heard, by type or by content. Hear and Types use up what they read,
 * so the order of the checks matters, and a bare call of Types clears the past before the next
 * step. Time passes through Wait, in milliseconds.
 */
#include "lobby_clients.h"
#include "store_file.h"

namespace {

// The base is built before these members, so Enter already has its server here. The three come in
// by order of declaration, Ann first.
struct Three : LobbyClients {
  TestClient &ann = Enter("Ann"), &bob = Enter("Bob"), &cleo = Enter("Cleo");
};
constexpr const char* versus = R"(,"gameMode":"TDMultiplayer")";

}  // namespace

TEST_CASE_FIXTURE(Three, "an invited player joins, and only the host decides") {
  std::string lobbyId = Create(ann);
  // Cleo knows the id but was never invited, and is answered as if her invitation had run out.
  Respond(cleo, lobbyId, true);
  CHECK(Hear(cleo, "lobbyDisbanded")["reason"].Text() == "inviteExpired");
  Do(ann, "searchPlayer", R"(,"username":"bOB")");
  CHECK(Hear(ann, "searchPlayerResult")["targetUserId"].Text() == bob.userId);
  Invite(ann, bob);
  CHECK(Hear(bob, "inviteReceived")["fromUsername"].Text() == "Ann");
  Respond(bob, lobbyId, true);
  CHECK(Last(ann, "lobbyUpdated")["lobbyState"]["players"].Size() == 2);
  // The lobby was made without a gameMode and holds two by now, so a third is refused at the
  // invitation.
  Invite(ann, cleo);
  CHECK_FALSE(Hear(ann, "inviteSent")["success"].Bool());

  Do(bob, "changeTurnDuration", R"(,"turnDurationSeconds":90)");
  Do(bob, "startLobbyGame");
  Do(bob, "kickFromLobby", R"(,"targetUserId":")" + ann.userId + "\"");
  Do(ann, "changeTurnDuration", R"(,"botDifficulty":7)");
  // One check for the four messages above: three from Bob, who isn't the host, and one from Ann
  // herself that carries a botDifficulty of 7 and no turnDurationSeconds. An effect of any of them
  // would have told her something.
  CHECK(Types(ann) == "");
  Do(ann, "kickFromLobby", R"(,"targetUserId":")" + bob.userId + "\"");
  CHECK(Hear(bob, "lobbyDisbanded")["reason"].Text() == "kicked");
}

TEST_CASE_FIXTURE(Three, "an invitation and its answer, sent twice, are told twice and done once") {
  std::string lobbyId = Create(ann);
  Invite(ann, bob);
  // The second acceptance finds Bob in the lobby already. He must hear lobbyJoined again, so that
  // a client which repeats its answer isn't left without a reply.
  for (int i = 0; i < 2; ++i) {
    Respond(bob, lobbyId, true);
    CHECK(Hear(bob, "lobbyJoined")["hostUserId"].Text() == ann.userId);
  }
  for (TestClient* client : {&ann, &bob}) Types(*client);
  Invite(ann, bob);
  CHECK(Hear(ann, "inviteSent")["success"].Bool());
  CHECK(Types(ann) == "lobbyUpdated ");  // he is there, and no longer invited
  CHECK(Types(bob) == "");
}

TEST_CASE_FIXTURE(Three, "an invitation that comes to nothing leaves the host in the lobby") {
  std::string lobbyId = Create(ann);
  Invite(ann, bob);
  Types(ann);
  bool hasExpired = false;
  SUBCASE("declined") { Respond(bob, lobbyId, false); }
  // Two things stand against the acceptance by then: Bob has a lobby and Ann has begun to search.
  // Both sides are told that the invitation expired, not that it was declined.
  SUBCASE("accepted too late, by who has a lobby of his own") {
    Create(bob);
    Do(ann, "lobbySearch");
    Respond(bob, lobbyId, true);
    hasExpired = true;
  }
  SUBCASE("expired") {
    Wait(120'000);
    hasExpired = true;
  }
  CHECK(Hear(bob, "inviteCancelled")["hasExpired"].Bool() == hasExpired);
  CHECK(Hear(ann, "inviteDeclined")["hasExpired"].Bool() == hasExpired);
  // Only the update is left after inviteDeclined; a lobbyDisbanded here would mean that the host
  // had lost the lobby too.
  CHECK(Types(ann) == "lobbyUpdated ");
}

TEST_CASE_FIXTURE(Three, "who has declined twice is left alone for a minute, and nobody invites without end") {
  std::string lobbyId = Create(ann);
  auto invites = [&](TestClient& guest) {
    Types(ann);
    Invite(ann, guest);
    base::Json sent = Hear(ann, "inviteSent");
    // Exactly one of the two must be true: a refused invitation has to name this reason, and a
    // successful one must not.
    CHECK(sent["hasInvitedTooOften"].Bool() != sent["success"].Bool());
    return sent["success"].Bool();
  };
  for (int refusal = 0; refusal < 2; ++refusal) {
    CHECK(invites(bob));
    Respond(bob, lobbyId, false);
  }
  CHECK_FALSE(invites(bob));
  // Two invitations to Bob and eight to Cleo make ten that went out. The next one to Cleo is
  // refused although she has declined none, so this limit belongs to the host and not to the
  // guest.
  for (int i = 0; i < 8; ++i) CHECK(invites(cleo));
  CHECK_FALSE(invites(cleo));
  Wait(60'000);
  CHECK(invites(bob));
}

TEST_CASE_FIXTURE(Three, "a developer who searches gets a bot at once") {
  // Searches without allowBot, so that the bot below is the work of debugBotNow.
  Search(ann, "", false);
  Types(ann);
  Do(ann, "debugBotNow");
  CHECK(Hear(ann, "matchFound")["playerIds"].Size() == 2);
  Answer(ann, true);
  CHECK(Hear(ann, "gameStart").Exists());
}

TEST_CASE_FIXTURE(Three, "a lobby outlasts a short absence of its host, not a long one") {
  Gather(ann, {&bob});
  Drop(ann);
  Wait(59'000);
  Connect(ann);
  CHECK(Hear(ann, "lobbyRestored")["lobbyState"]["players"].Size() == 2);
  // With the 59 seconds before, 64 have passed since the host dropped. Had her return not called
  // off the end of the lobby, it would have come by now.
  Wait(5'000);
  CHECK_FALSE(Hear(bob, "lobbyDisbanded").Exists());
  Drop(ann);
  Wait(60'000);
  CHECK(Hear(bob, "lobbyDisbanded")["reason"].Text() == "organizerDisconnected");
  Connect(ann);
  Do(ann, "lobbySearch");
  CHECK(Hear(ann, "lobbyDisbanded").Exists());
}

TEST_CASE_FIXTURE(Three, "friends play by their lobby's terms, and meet there again when both are back") {
  Gather(ann, {&bob}, R"(,"turnDurationSeconds":90,"noBans":true)");
  Do(ann, "startLobbyGame");
  core::GameState state = Start(bob);
  CHECK(state.TurnDurationSeconds == 90);
  CHECK(state.Draft->TotalBanPhases == 0);
  CHECK(state.MatchType == core::MatchType::Friendly);
  Wait(25'000 + 5 * 22'000);
  Do(bob, "forfeitGame");
  REQUIRE(Hear(ann, "lobbyRestored").Exists());
  Do(ann, "lobbyPresent");
  Do(ann, "startLobbyGame");
  CHECK(Hear(ann, "lobbyStartPending")["missing"].Write() == R"(["Bob"])");
  // Bob's presence is the last thing that the pending start waits for: the match begins without a
  // second startLobbyGame.
  Do(bob, "lobbyPresent");
  CHECK(Hear(ann, "gameStart").Exists());
}

TEST_CASE("friends whose server began anew in their match meet in their lobby again") {
  StoreFile file;
  // Held in an optional so that the first server can be destroyed before the second one opens the
  // same file.
  std::optional<LobbyClients> running(std::in_place, file.Settings());
  TestClient &firstAnn = running->Enter("Ann"), &firstBob = running->Enter("Bob");
  running->Gather(firstAnn, {&firstBob}, R"(,"noBans":true)");
  running->Do(firstAnn, "startLobbyGame");
  running->Start(firstBob);
  running->Wait(25'000 + 5 * 22'000);
  // Copies, because the clients and their strings go away with the reset below.
  std::string annsToken = firstAnn.idToken, bobsToken = firstBob.idToken, gameId = running->gameId;
  running.reset();

  LobbyClients clients(file.Settings());
  // These clients didn't hear the match begin, so they are handed its id before anyone forfeits
  // it.
  clients.gameId = gameId;
  TestClient &ann = clients.Return(annsToken), &bob = clients.Return(bobsToken);
  clients.Do(bob, "forfeitGame");
  CHECK(clients.Hear(ann, "lobbyRestored")["lobbyState"]["players"].Size() == 2);
  clients.Do(ann, "lobbyPresent");
  clients.Do(bob, "lobbyPresent");
  clients.Do(ann, "startLobbyGame");
  CHECK(clients.Hear(bob, "gameStart").Exists());
}

TEST_CASE_FIXTURE(Three, "three are too many for a duel, but play tower defence") {
  Gather(ann, {&bob, &cleo}, versus);
  Do(ann, "changeGameMode", R"(,"gameMode":"Duel")");
  CHECK(Hear(ann, "changeGameModeError")["message"].Text() == "tooManyPlayers");
  // The refused change has left the mode as it was, so all three start in tower defence.
  Do(ann, "startLobbyGame");
  CHECK(Hear(cleo, "tdMultiGameStart")["playerIds"].Size() == 3);
}

TEST_CASE_FIXTURE(Three, "two who search and accept play for rank") {
  Search(ann);
  Search(bob);
  REQUIRE(Hear(ann, "matchFound").Exists());
  Answer(ann, true);
  // Neither Ann's second acceptance nor that of Cleo, who isn't in this match, may stand in for
  // Bob's.
  Answer(ann, true);
  Answer(cleo, true);
  CHECK_FALSE(Hear(ann, "gameStart").Exists());
  Answer(bob, true);
  CHECK(Start(ann).MatchType == core::MatchType::Ranked);
}

TEST_CASE_FIXTURE(Three, "who doesn't accept stops searching, and the other one meets the next in line") {
  Search(ann);
  Search(bob);
  // Ann and Bob are matched by now, which leaves Cleo waiting as the next in line.
  Search(cleo, "", false);
  Answer(ann, true);
  SUBCASE("refusing") { Answer(bob, false); }
  SUBCASE("saying nothing") { Wait(15'000); }
  SUBCASE("leaving") { Do(bob, "leaveLobby"); }
  SUBCASE("losing the connection") { Drop(bob); }
  CHECK(Hear(ann, "matchmakingResumed")["lobbyState"]["isSearching"].Bool());
  // Ann hasn't searched again: her earlier search goes on by itself and finds Cleo.
  CHECK(Hear(ann, "matchFound")["playerIds"].Items()[1].Text() == cleo.userId);
  CHECK_FALSE(Hear(bob, "matchDeclined")["lobbyState"]["isSearching"].Bool());
}

TEST_CASE_FIXTURE(Three, "a bot comes to who allows it and is idle; a silent search ends") {
  Search(ann);
  Do(ann, "lobbyMatchmakingTick", R"(,"allowBot":true,"activity":"busy")");
  Wait(20'000);
  // Each of the two ticks fails one condition: the first is busy, this one allows no bot. Only a
  // tick that meets both, as in the subcase below, brings the match.
  Do(ann, "lobbyMatchmakingTick", R"(,"allowBot":false,"activity":"idle")");
  CHECK_FALSE(Hear(ann, "matchFound").Exists());
  SUBCASE("idle") {
    Do(ann, "lobbyMatchmakingTick", R"(,"allowBot":true,"activity":"idle")");
    Answer(ann, true);
    CHECK(Hear(ann, "gameStart")["vsBotOnDemand"].Bool());
  }
  SUBCASE("silent") {
    // No tick is sent in these 30 seconds, and the search is ended for it.
    Wait(30'000);
    CHECK(Hear(ann, "lobbyUpdated")["lobbyState"]["isSearching"].Write() == "false");
  }
}

TEST_CASE_FIXTURE(Three, "tower defence gathers for a while, and never with who searches a duel") {
  Search(ann, versus);
  Search(cleo, "", false);
  Search(bob, versus);
  // Nothing at 19 seconds, a match at 20. The two ids at the end show that Cleo, who came between
  // Ann and Bob, was passed over.
  Wait(19'000);
  CHECK_FALSE(Hear(ann, "matchFound").Exists());
  Wait(1'000);
  Answer(ann, true);
  Answer(bob, true);
  CHECK(Hear(bob, "tdMultiGameStart")["playerIds"].Size() == 2);
}
