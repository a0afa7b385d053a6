// Whoever has just come plays his first match against a friend, without a look at anything else before.
#include "app/lobby/drafter.h"
#include "app/sign_in/front_door.h"
#include "app/stand_in/other_player.h"
#include "core/report/match_report_recorder.h"
#include "net/lobby/lobby_channel.h"

namespace {

// A player who comes through the front door, as a guest or with a new account, and is then taken
// into a friend's match.
struct Newcomer : Drafter<FrontDoor> {
  // Goes through the sign-in page by page, waiting for each before it types, since keys pressed
  // too early would meet the page before. The password is typed twice because the form asks for
  // its repetition.
  void Register() {
    Reach(Page::Welcome);
    Click("welcomeNoButton", Page::Choice);
    Do("key Down; key Space");
    Reach(Page::Register);
    Do("type " + email + "; key Tab; type " + password + "; key Tab; type " + password + "; key Enter");
    Reach(Page::Code);
    Do("type " + Code() + "; key Enter");
    Reach(Page::Pseudo);
    Do("type Annie; key Enter");
    AcceptTerms();
    ReachMenu();
  }
  // Works on the network alone, without clicks. The pauses keep the order: the lobby must exist
  // before its id can be used, and the guest must have joined and be marked as present before the
  // host starts.
  void AcceptInvitationOf(app::OtherPlayer& friendly) {
    friendly.playsByItself = true;
    friendly.network.lobby.CreateLobby("Duel");
    standIn.Settle();
    friendly.network.lobby.InviteToLobby(network().UserId());
    standIn.Settle();
    network().lobby.RespondLobbyInvite(friendly.network.lobby.CurrentLobbyId(), true);
    standIn.Settle();
    network().lobby.LobbyMarkPresent();
    friendly.network.lobby.StartLobbyGame();
  }
};

}  // namespace

TEST_CASE_FIXTURE(Newcomer, "in the first draft nine champions can be chosen, and five of them come onto the board") {
  SUBCASE("as a guest") { EnterAsGuest(); }
  SUBCASE("with a new account") { Register(); }
  AcceptInvitationOf(standIn.AddPlayer("Bob"));
  WaitForDraft();
  Choose("huz");
  WaitFor("TU BANNIS");
  Run(1);
  std::size_t banned = 0;
  for (const char* id : {"wakz", "narkuss", "shark", "tioo", "sakor", "jeel", "kyria", "gobgg", "lyegaia"})
    banned += !IsOpen(id);
  // huz, Ann's own ban, is not among the nine, so at least seven of them have to be open.
  CHECK(banned <= 2);  // by Bob
  CheckOnTheBoard(PickFive());

  // The first turn is handed in before the report is read, whose duration must not include the
  // time spent in the draft.
  Do("click submitTurnButton");
  RunUntil(&core::MatchReportRecorder::Current);
  CHECK(core::MatchReportRecorder::Current()->DurationSeconds < 15);  // the draft is no part of it
}
