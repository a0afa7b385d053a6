// Into a match by ways on which the player changes his mind: he is refused, tired of waiting, or looks around first.
#include "app/lobby/drafter.h"
#include "app/social/among_friends.h"
#include "match/orchestration/hand_offs.h"
#include "menu/lobby/lobby_page_controller.h"
#include "menu/lobby/matchmaking_session.h"
#include "net/lobby/lobby_channel.h"

namespace {

// The fixture for a player who leaves the straight way to a match. It drives Ann, the player at
// the screen, by clicks and the others through their own network, so that a test decides in which
// order their actions meet.
struct Undecided : Drafter<AmongFriends> {
  Undecided() { step = 0.1; }

  // Reads the lobby page through an unchecked pointer, so the page has to exist. It is looked up
  // at every call, since a change of scene may have replaced it.
  const menu::LobbyPageController& Page() { return *world().Find<menu::LobbyPageController>(); }
  // The order of the questions counts: whatever shows neither the bot toggle nor the difficulty
  // row is read as "friend". That answer thus rests only on what is absent.
  std::string Mode() {  // by what only one of them shows
    return IsActive("AllowBotToggle") ? "ranked" : IsActive("difficultyRow") ? "bot" : "friend";
  }
  bool Searches() { return menu::MatchmakingSession::Instance().IsSearching(); }

  // Goes the way of the player, through the social window, and so needs a friendship made before
  // by the command "friends". The window is closed by a direct call, so that the test's next click
  // doesn't start with it open.
  void Invite(const std::string& friendsName) {
    Act("click Social; wait 0.5; click " + friendsName);
    Act("click chatInviteButton; wait 0.5");
    features::FriendsWindow::Hide();
  }
  // Answers the latest invitation from the guest's side. Without one the test stops here, because
  // the next line reads the invitation's lobby. The half second afterwards lets the answer reach
  // the host.
  void Answer(app::OtherPlayer& guest, bool accepts) {
    REQUIRE(guest.network.lobby.LastInvite());
    guest.network.lobby.RespondLobbyInvite(guest.network.lobby.LastInvite()->lobbyId, accepts);
    Run(0.5);
  }
};

}  // namespace

TEST_CASE_FIXTURE(Undecided, "whom one friend has refused plays with the next") {
  app::OtherPlayer& cleo = standIn.AddPlayer("Cleo");
  // Cleo takes her turns in the draft without the test; only her answer to the invitation is given
  // by hand.
  cleo.playsByItself = true;
  Command("friends Ann Bob");
  Command("friends Ann Cleo");
  Invite("Bob");
  SUBCASE("who is invited then") {
    Answer(bob, false);
    Invite("Cleo");
  }
  // Here Bob refuses while Cleo's invitation is still open, so his answer must remove his own
  // invitation and leave hers.
  SUBCASE("who was invited, too") {
    Invite("Cleo");
    Answer(bob, false);
  }
  CHECK(Shows("Invitation envoyée"));
  Answer(cleo, true);
  Do("click LobbyPlay");
  WaitForDraft();
  CHECK(cleo.isPlaying);
}

TEST_CASE_FIXTURE(Undecided,
                  "a host who looks around while he waits isn't called back by a refusal, and reads the truth") {
  Command("friends Ann Bob");
  Invite("Bob");
  Do("click ButtonCollection; wait 0.7");
  std::string end;
  SUBCASE("declined") {
    Answer(bob, false);
    end = "a refusé ton invitation";
  }
  SUBCASE("expired") {
    // Time is moved on instead of waited for; Bob gives no answer, so that the invitation runs out
    // by itself.
    standIn.Command("forward 120000");
    end = "L'invitation a expiré";
  }
  WaitFor(end);
  // The message may come before a change of page would. The extra half second gives a wrong jump
  // back to the lobby the time to show itself.
  Run(0.5);
  CHECK(navigator().IsPageActive("Collection"));
  // A refusal costs the host the guest, but not his own lobby.
  CHECK(!network().lobby.CurrentLobbyId().empty());
}

TEST_CASE_FIXTURE(Undecided,
                  "who looks around isn't called back by a broken line, a long sleep or the host's settings") {
  auto lookAround = [this] { Do("click ButtonCollection; wait 0.7"); };
  // Breaks a player's connection and goes on only when it stands again, as it is the return of the
  // line that could pull the player back to the lobby. It takes the player as a parameter because
  // the guest's line is broken, too.
  auto breakLine = [this](net::NetworkManager& player) {
    player.connection.Break();
    RunUntil([&] { return player.IsConnected(); }, 7);
  };
  SUBCASE("his own line, in a search or after it") {
    Do("wait 0.5; click Play; wait 0.7; click LobbyPlay; wait 0.5");
    SUBCASE("in it") {}
    // The second press on the same button ends the search, so this line breaks with a lobby but
    // without a search.
    SUBCASE("after it") { Do("click LobbyPlay; wait 0.5"); }
    lookAround();
    breakLine(network());
  }
  SUBCASE("sleep") {
    // The bot is switched off first; otherwise it could come as an opponent and end the search
    // before the sleep does.
    Do("wait 0.5; click Play; wait 0.7; click AllowBotToggle; click LobbyPlay; wait 0.5");
    lookAround();
    standIn.Command("forward 31000");
    WaitFor("RECHERCHE ARRÊTÉE");
  }
  SUBCASE("his guest's line") {
    Command("friends Ann Bob");
    Invite("Bob");
    Answer(bob, true);
    lookAround();
    breakLine(bob.network);
  }
  SUBCASE("his host's settings") {
    // The roles are turned round: Bob is the host and Ann joins by a click, so that the change of
    // the turn's duration reaches her from outside while she is in her collection.
    bob.network.lobby.CreateLobby("Duel");
    Run(0.3);
    bob.network.lobby.InviteToLobby(ann);
    Do("wait 0.5; click REJOINDRE; wait 0.5");
    lookAround();
    bob.network.lobby.ChangeTurnDuration(90, false, false, 0);
  }
  // One second for all the cases in which a late message could still change the page.
  Run(1);
  CHECK(navigator().IsPageActive("Collection"));
}

TEST_CASE_FIXTURE(Undecided, "whom a friend has refused twice reads that he has to wait") {
  Command("friends Ann Bob");
  for (int refusal = 0; refusal < 2; ++refusal) {
    Invite("Bob");
    Answer(bob, false);
  }
  // These are the clicks of Invite without its last step: it would hide the window before the
  // message could be read.
  Act("click Social; wait 0.5; click Bob; click chatInviteButton; wait 0.5");
  CHECK(Shows("tu pourras réinviter Bob dans une minute"));
}

TEST_CASE_FIXTURE(Undecided, "who was refused searches with the next press") {
  Command("friends Ann Bob");
  Invite("Bob");
  Answer(bob, false);
  // One press has to be enough: the refused invitation may not leave the button waiting for a
  // guest who won't come.
  Do("click LobbyPlay; wait 0.5");
  CHECK(Searches());
}

TEST_CASE_FIXTURE(Undecided, "who is tired of searching plays the bot, wherever he was") {
  // Four ways out of the lobby during a search. "Back" only leaves it, the others open another
  // page. The search must be open to cancelling from wherever the player is then.
  for (std::string elsewhere : {"ButtonShop", "ButtonCollection", "ButtonQuests", "Back"}) {
    CAPTURE(elsewhere);
    Do("wait 0.5; click Play; wait 0.7; click LobbyPlay; wait 0.5; click " + elsewhere);
    Do("wait 1; click CancelSearch; wait 0.7; click ROI VS IA; wait 0.5");
    CHECK(Mode() == "bot");
    // Leads back to the menu, where the next round begins with the click on Play.
    Do("click Back");
  }
  // The rounds above check only that the bot's page opens; this last way goes on into a draft.
  Do("wait 0.5; click vs Bot; click Play; wait 0.7; click LobbyPlay");
  WaitForDraft();
}

TEST_CASE_FIXTURE(Undecided, "who cancels his search twice, before the server has answered, doesn't search on") {
  Do("wait 0.5; click Play; wait 0.7; click LobbyPlay; wait 0.5; click Back; wait 0.7");
  REQUIRE(Searches());
  // Both calls come without any time between them, so the second meets a search whose end the
  // server hasn't confirmed yet. If it worked like a switch, it would start the search again.
  for (int twice = 0; twice < 2; ++twice) menu::MatchmakingSession::Instance().CancelSearch();
  Run(1);
  CHECK(!Searches());
  // One press starts and the next one stops, which shows that the two cancellations have left the
  // session in step with the server.
  Do("click LobbyPlay; wait 0.7");
  CHECK(Searches());
  Do("click LobbyPlay; wait 0.5");
  CHECK(!Searches());
}

TEST_CASE_FIXTURE(Undecided, "who cancels his search as a match is found isn't told that he was too late") {
  Do("wait 0.5; click Play; wait 0.7; click LobbyPlay; wait 0.5; click Back; wait 0.7");
  bob.network.lobby.CreateLobby("Duel");
  Run(0.3);
  bob.network.lobby.LobbySearch();
  // Waits for the state of the session and not for a text on the screen, so that the click to
  // cancel falls as early as possible into the time for accepting.
  RunUntil([] { return menu::MatchmakingSession::Instance().InAcceptance(); });
  Do("click CancelSearch; wait 0.5");
  CHECK(!Searches());
  // The player has ended the search himself, so the message for a search that ended without him
  // would be wrong.
  CHECK(!Shows("RECHERCHE ARRÊTÉE"));
}

TEST_CASE_FIXTURE(Undecided, "who looks into the shop finds the match that he had chosen") {
  Do("wait 0.5; click vs bot; click Play; wait 0.7; click Normal; click BanToggle; click ButtonShop; wait 0.7; click "
     "Back");
  Run(0.7);
  CHECK(Mode() == "bot");
  // A copy, since the page it comes from is gone when the match is over and the settings are
  // compared again.
  menu::MatchSettings chosen = Page().Selected();
  CHECK((chosen.botDifficulty == menu::MatchSettings::NormalBot && !chosen.noBans));
  Do("click LobbyPlay");
  WaitForDraft();
  // The page could show the right choice and still send another. The logged request proves that
  // the normal bot and the bans went out: noBans is false and botDifficulty is 0.
  CHECK(logged.Has(R"("noBans":false,"botDifficulty":0)"));

  match::GameManager::Instance().ReturnToMainMenu();
  Do("wait 2; click Play; wait 0.7");
  CHECK(Page().Selected().PlaysLike(chosen));
}

// The invitation wins in either order, whether the bot was chosen before it or while it was open.
TEST_CASE_FIXTURE(Undecided, "an invitation ends the choice of the bot") {
  Command("friends Ann Bob");
  SUBCASE("made before") {
    Do("click vs bot; click Play; wait 0.7");
    Invite("Bob");
  }
  SUBCASE("made after it") {
    Invite("Bob");
    Do("click Back; wait 0.7; click vs bot; click Play; wait 0.7");
  }
  CHECK(Mode() == "friend");
  Answer(bob, false);
  // The refusal doesn't bring the bot back either: the page stays with the mode that the
  // invitation has set.
  CHECK(Mode() == "friend");
}

TEST_CASE_FIXTURE(Undecided, "a double click does what one click does") {
  // There is no wait between the two clicks. LobbyPlay both starts and stops a search, so if both
  // counted, the second would undo the first and nothing would be searched.
  Do("wait 0.5; click Play; wait 0.7; click LobbyPlay; click LobbyPlay; wait 0.7");
  CHECK(Searches());
  Do("click LobbyPlay; click LobbyPlay; wait 0.7");
  CHECK_FALSE(Searches());
}

TEST_CASE_FIXTURE(Undecided, "a click right after a break of the connection says that there is none") {
  std::string button;
  SUBCASE("PLAY") { button = "Play"; }
  SUBCASE("the strength of the bot") {
    network().lobby.CreateLobby("Duel");
    Do("wait 0.7; click ROI VS IA; wait 0.5");
    button = "Normal";
  }
  // Has to come before the break, or the client could connect again before the click and there
  // would be nothing to report.
  standIn.Command("fault Ann * RefuseOpen");
  network().connection.Break();
  Do("wait 0.2; click " + button + "; wait 0.2");
  CHECK(Shows("HORS LIGNE"));
  CHECK(engine::ActiveScene() == "MainMenu");
}

TEST_CASE_FIXTURE(Undecided, "whose line breaks as he presses PLAY against the bot plays with the next press") {
  network().lobby.CreateLobby("Duel");
  Do("wait 0.7; click ROI VS IA; wait 0.5");
  // Set before the press, so that it strikes the first request for a bot match. The break then
  // follows with that request still open.
  standIn.Command("fault Ann startBotMatch Unread");
  Do("click LobbyPlay");
  network().connection.Break();
  RunUntil([this] { return network().IsConnected(); }, 7);
  // If the button still waited for the answer to the lost request, this press would do nothing and
  // no draft would come.
  Do("wait 0.3; click LobbyPlay");
  WaitForDraft();
}

TEST_CASE_FIXTURE(Undecided, "an invitation lies over neither the player's own draft nor the board") {
  // Bob needs a lobby to invite from, and Ann one to start her match against the bot from.
  for (net::NetworkManager* player : {&network(), &bob.network}) player->lobby.CreateLobby("Duel");
  Run(0.5);
  bob.network.lobby.InviteToLobby(ann);
  Run(0.5);
  // Without this the last check would also pass if the invitation had not been shown at all.
  REQUIRE(Shows("Bob t'invite à jouer"));
  SUBCASE("draft") {
    network().lobby.StartBotMatch();
    WaitForDraft();
  }
  SUBCASE("board") {
    Command("duel Ann bot");
    Reach("Game");
  }
  CHECK_FALSE(Shows("Bob t'invite à jouer"));
}

TEST_CASE_FIXTURE(Undecided, "who is invited before he is back from a match reads it in the menu, while it is open") {
  Command("duel Ann bot");
  Reach("Game");
  // The match is over, but Ann has not yet gone back to the menu. The invitation therefore arrives
  // where the menu can't show it and has to be kept until she returns.
  Command("end Ann win");
  bob.network.lobby.CreateLobby("Duel");
  Run(0.3);
  bob.network.lobby.InviteToLobby(ann);
  Run(0.3);
  // Tells what the menu has to show: true only in the case in which the invitation is neither
  // taken back nor expired.
  bool isOpen = false;
  SUBCASE("unanswered") { isOpen = true; }
  SUBCASE("taken back") { bob.network.lobby.CancelLobbyInvite(ann); }
  SUBCASE("expired") { standIn.Command("forward 120000"); }
  Run(0.3);
  match::GameManager::Instance().ReturnToMainMenu();
  Reach("MainMenu");
  CHECK(Shows("Bob t'invite à jouer") == isOpen);
  if (!isOpen) return;

  Do("click REFUSER");
  // Loads the menu afresh, since an invitation that was kept for it could come up again although
  // it has been refused.
  engine::LoadScene("MainMenu");
  Run(1);
  CHECK_FALSE(Shows("Bob t'invite à jouer"));
}

TEST_CASE_FIXTURE(Undecided, "what is said of a lobby goes with its page") {
  bob.network.lobby.CreateLobby("Duel");
  Run(0.3);
  bob.network.lobby.InviteToLobby(ann);
  Run(0.3);
  network().lobby.RespondLobbyInvite(bob.network.lobby.CurrentLobbyId(), true);
  Run(0.5);
  bob.network.lobby.KickFromLobby(ann);
  Run(0.5);
  // The strip must be there first; only then does its absence in the shop prove that it went with
  // the page.
  CHECK(IsActive("strip"));
  Do("click ButtonShop; wait 0.3");
  CHECK_FALSE(IsActive("strip"));
}

TEST_CASE_FIXTURE(Undecided, "after versus the lobby is one for duels, as long as the map offers no versus") {
  // Written before the scene is loaded, as the menu is to find the wanted lobby when it starts.
  // The request for "td_multi" has to end in a duel lobby.
  match::HandOffs::Get().PendingReturnLobby = "td_multi";
  engine::LoadScene("MainMenu");
  Run(1);
  CHECK(Page().Selected().gameMode == "Duel");
}
