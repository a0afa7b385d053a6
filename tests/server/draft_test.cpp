/*
 * Plays the draft before a duel between two clients, by sending the server raw messages and
 * reading what each is told. The fixture takes Ann and Bob from a lobby to the first phase, in
 * which each bans a champion; five phases follow in which each picks one. A phase ends when both
 * have chosen, so most tests move on with Both, or with Wait when somebody stays silent.
 */
#include <set>

#include "lobby_clients.h"

namespace {

struct Drafters : LobbyClients {
  TestClient &ann = Enter("Ann"), &bob = Enter("Bob");

  Drafters() {
    Gather(ann, {&bob});
    Do(ann, "startLobbyGame");
    Start(ann);
    Do(ann, "draftReady");
    // The first phase mustn't begin while only one of the two is ready.
    REQUIRE_FALSE(Hear(ann, "draftPhaseResult").Exists());
    Do(bob, "draftReady");
  }
  void Choose(TestClient& client, const std::string& pawnId, std::string_view action = "draftAction") {
    Do(client, action, R"(,"pawnId":")" + pawnId + "\"");
  }
  void Both(const std::string& ofAnn, const std::string& ofBob) {
    Choose(ann, ofAnn);
    Choose(bob, ofBob);
  }
  // Reads the latest result of a phase as this client got it. ReadJson returns something only when
  // it fails, hence the REQUIRE_FALSE.
  core::DraftState Told(TestClient& client) {
    core::DraftState draft;
    REQUIRE_FALSE(base::ReadJson(Last(client, "draftPhaseResult")["draftState"], draft));
    return draft;
  }
};

}  // namespace

TEST_CASE_FIXTURE(Drafters, "what was picked stands on the board, for players and watchers") {
  TestClient& cleo = Enter("Cleo");
  server.Command("watch Cleo Ann");
  Both("huz", "wakz");
  for (const char* pick : {"jeel", "kyria", "shark", "tioo", "sakor"}) Both(pick, pick);
  for (TestClient* client : {&ann, &cleo}) {
    core::GameState state = StateIn(Hear(*client, "draftComplete")["state"]);
    CHECK(state.Phase == core::GamePhase::Preparation);
    CHECK(state.Draft->IsComplete);
    CHECK(state.Pawns.size() == 12);
    // A pawn's id begins with its owner's, so both players can have picked "jeel".
    CHECK(std::ranges::count(state.Pawns, base::Name(bob.userId + "_jeel"), &core::Pawn::Id) == 1);
  }
  Do(ann, "introComplete");
  Do(bob, "introComplete");
  CHECK(Hear(ann, "gameReady").Exists());
}

TEST_CASE_FIXTURE(Drafters, "a new player has a choice even when two of the first champions are banned") {
  Both("wakz", "narkuss");
  // Bob names "tioo" each time, though it can be picked only once; Ann's picks must not suffer
  // from it.
  for (const char* pick : {"jeel", "kyria", "gobgg", "lyegaia", "shark"}) Both(pick, "tioo");
  std::string picks;
  core::GameState state = StateIn(Hear(ann, "draftComplete")["state"]);
  for (base::Name id : state.Draft->PlayerStates[0].Picks) picks += id.String() + " ";
  CHECK(picks == "jeel kyria gobgg lyegaia shark ");
}

TEST_CASE_FIXTURE(Drafters, "a choice is final, and a secret until both have chosen") {
  // Types also empties the list of what has come, so the check below sees only what Bob is sent
  // from here on.
  Types(bob);
  Choose(ann, "joel", "draftSoftSelect");
  Choose(ann, "huz");
  CHECK(Hear(ann, "draftWaiting").Exists());
  Choose(ann, "gobgg");
  CHECK(Types(bob) == "");
  // Resuming makes the server send Bob the whole state, in which Ann's choice must not show
  // either.
  Do(bob, "resumeGame");
  core::PlayerDraftState seen = StateIn(Hear(bob, "gameResume")["state"]).Draft->PlayerStates[0];
  CHECK_FALSE((seen.Selection || seen.SoftSelection));
  Choose(bob, "joel");
  CHECK(Told(bob).BannedPawns == std::vector<base::Name>{"huz", "joel"});
}

TEST_CASE_FIXTURE(Drafters, "a pick that isn't allowed gives way to the last one pointed at") {
  Both("wakz", "huz");
  Both("shark", "shark");
  std::string wrong;
  SUBCASE("banned") { wrong = "wakz"; }
  SUBCASE("picked before") { wrong = "shark"; }
  SUBCASE("not owned") { wrong = "joel"; }
  SUBCASE("no champion") { wrong = "king"; }
  // Pointed at before the wrong pick is sent, so "tioo" is what the server falls back on.
  Choose(ann, "tioo", "draftSoftSelect");
  Both(wrong, "sakor");
  CHECK(Told(ann).PlayerStates[0].Picks.back() == "tioo");
}

TEST_CASE_FIXTURE(Drafters, "who says nothing gets five different champions, two seconds after each deadline") {
  // A phase lasts 22,000 ms here, the two seconds included. At 21,999 the ban is still open; one
  // more millisecond ends it, and five times 22,000 ends the picks.
  Wait(21'999);
  CHECK(Told(ann).CurrentPhase == 0);
  Wait(1 + 5 * 22'000);
  std::set<std::string> picks;
  core::DraftState draft = Told(ann);
  for (base::Name pick : draft.PlayerStates[0].Picks) picks.insert(pick.String());
  CHECK(picks.size() == 5);

  server.Command("end Ann win");
  Do(ann, "getMatchHistory");
  const Json match = Hear(ann, "matchHistory")["matches"][0];
  CHECK(match["StartedAt"].Text() == match["EndedAt"].Text());  // the draft is no part of it
}

TEST_CASE_FIXTURE(Drafters, "no turn is played during a draft, and leaving it pays nobody") {
  Types(ann);
  for (TestClient* client : {&ann, &bob}) {
    Do(*client, "introComplete");
    Ready(*client, 0);
  }
  Do(bob, "forfeitGame");
  CHECK(Types(ann) == "draftForfeit ");
  // Longer than all six phases together, 6 x 22,000 = 132,000 ms, so a draft that still ran on
  // would be heard.
  Wait(200'000);
  CHECK(Types(ann) == "");
}
