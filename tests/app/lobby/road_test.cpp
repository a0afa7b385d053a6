// From the button PLAY to the board, by clicks.
#include <doctest/doctest.h>

#include "app/lobby/drafter.h"
#include "app/running_game.h"
#include "app/stand_in/other_player.h"
#include "engine/objects/world.h"
#include "match/end/ended_match.h"
#include "match/end/match_end_screen.h"
#include "match/orchestration/game_manager.h"
#include "menu/draft/draft_panel.h"
#include "menu/lobby/lobby_page_controller.h"
#include "menu/lobby/matchmaking_session.h"
#include "menu/shell/destinations.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "net/connection/connection.h"
#include "net/lobby/draft_channel.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"

namespace {

// Begins on the lobby page, reached by the click on Play, so the tests can press LobbyPlay at
// once.
struct InLobby : Drafter<RunningGame> {
  InLobby() : Drafter({.scene = "MainMenu"}) {
    step = 0.1;
    Do("wait 1; click Play; wait 0.5");
  }
  static menu::MatchmakingSession& Session() { return menu::MatchmakingSession::Instance(); }
  // Puts a second client into the search. The pause lets his lobby come into being before he
  // searches from it. If the caller sets playsByItself, he accepts and drafts alone; otherwise the
  // test has to answer for him through his network.
  app::OtherPlayer& Searching(const std::string& name) {
    app::OtherPlayer& other = standIn.AddPlayer(name);
    other.network.lobby.CreateLobby("Duel");
    standIn.Settle();
    other.network.lobby.LobbySearch();
    return other;
  }
};

}  // namespace

TEST_CASE_FIXTURE(InLobby, "a player searches, accepts, bans, picks five champions and plays with them") {
  // Empty on purpose: nobody else searches, so the opponent has to be the bot.
  SUBCASE("against the bot that comes to the lonely") {}
  SUBCASE("against a second client") { Searching("Bob").playsByItself = true; }
  SearchAndAccept();
  WaitForDraft();
  Choose("huz");
  WaitFor("TU BANNIS");
  CHECK_FALSE(IsOpen("huz"));
  CHECK_FALSE(IsOpen("joel"));  // not owned
  CheckOnTheBoard(PickFive());
  CHECK_FALSE(Session().IsSearching());
  CHECK(match::LobbyAfter(match::GameManager::Instance()) == "duel");
}

TEST_CASE_FIXTURE(InLobby, "practice is played by the card's settings; when time runs out, what is pointed at counts") {
  Do("click ROI VS IA; click durations1; click LobbyPlay");
  WaitForDraft();
  Do("click Circle_kyria");
  // The circle is only pointed at, not confirmed. That it closes shows that the running out of the
  // time has made it a pick.
  RunUntil([&] { return !IsOpen("kyria"); }, 21);
  Run(0.3);
  world().Find<menu::DraftPanel>()->DebugStartRandomDraft();
  // Both sides have five champions and a king, 2 * (5 + 1) = 12, so at twelve pawns the board is
  // complete.
  RunUntil([&] { return State().Pawns.size() == 12; }, 20);
  CHECK(State().Draft->PlayerStates[0].Picks[0] == "kyria");
  // Practice is played without bans here, which is why the first choice above was already a pick.
  CHECK(State().Draft->TotalBanPhases == 0);
  CHECK(State().TurnDurationSeconds == 90);

  match::GameManager::Instance().ReturnToMainMenu();
  Do("wait 2; click Play; wait 0.5");
  // The page is a new one after the match, so the duration must have been kept outside it.
  CHECK(world().Find<menu::LobbyPageController>()->Selected().turnDurationSeconds == 90);
}

TEST_CASE_FIXTURE(InLobby, "a device whose clock is wrong has the same time to accept and to choose") {
  SUBCASE("ahead") { standIn.Command("skew -600000"); }
  SUBCASE("behind") { standIn.Command("skew 600000"); }
  network().connection.Break();  // what a server's clock says first counts, even if it is behind
  RunUntil([this] { return network().IsConnected(); }, 7);
  Searching("Bob").playsByItself = true;
  SearchAndAccept();
  WaitForDraft();
  CHECK(IsOpen("huz"));
  // The countdown must show a plausible rest in spite of the shifted clock. Reckoned by the
  // device's own time, it would be over at once or far too long.
  WaitFor("18s");
}

TEST_CASE_FIXTURE(InLobby, "a search outlasts a long wait and the other's refusal, and ends at the banner") {
  // Without the bot and with nobody else searching, the search has to last through the whole wait,
  // and that with the lobby page closed.
  Do("click AllowBotToggle; click LobbyPlay; click Back; wait 35");
  REQUIRE(Session().IsSearching());
  double since = Session().SearchStartedAt();
  app::OtherPlayer& bob = Searching("Bob");
  WaitFor("ADVERSAIRE TROUVÉ");
  bob.network.lobby.RespondMatchAcceptance(false);
  RunUntil([&] { return !Shows("ADVERSAIRE TROUVÉ"); }, 3);
  CHECK((Shows("ON CONTINUE À CHERCHER") && Shows("Ton adversaire a refusé")));
  // The same starting time proves that the old search went on. A new one, begun after the refusal,
  // would show the player a waiting time from zero.
  CHECK(Session().SearchStartedAt() == since);
  Do("click CancelSearch; wait 0.5");
  CHECK_FALSE(Shows("Recherche d'un adversaire"));
  CHECK(Shows("PLAY"));

  // The lobby for versus is opened, left and opened again, because the second visit must get its
  // own mode, too, and not that of the duel lobby.
  menu::MapNavigationHub::Instance()->OpenLobbyTDMulti();
  Do("click Back; wait 0.5");
  menu::MapNavigationHub::Instance()->OpenLobbyTDMulti();
  Run(0.5);
  CHECK(network().lobby.CurrentLobbyState()->gameMode == "TDMultiplayer");
}

TEST_CASE_FIXTURE(InLobby, "a search never ends without a word") {
  Searching("Bob").playsByItself = true;
  Do("click LobbyPlay");
  WaitFor("ADVERSAIRE TROUVÉ");
  // Nobody clicks on Accept, so the time for it runs out.
  SUBCASE("the player was somewhere else") { WaitFor("Tu n'as pas accepté à temps"); }
  SUBCASE("he was, and his own clock is first to say so") {
    // Holds the server's message back, so that the client's own countdown ends first. The reason
    // shown must be the same as when the server is the first to tell.
    standIn.Command("fault Ann matchDeclined Hold 1 500");
    WaitFor("Tu n'as pas accepté à temps");
  }
  SUBCASE("the connection is gone") {
    standIn.Command("fault Ann * Reset");
    WaitFor("La connexion s'est coupée");
  }
  // All three cases share the headline; the reason below it was checked in each of them.
  CHECK(Shows("RECHERCHE ARRÊTÉE"));
  CHECK_FALSE(Session().IsSearching());
}

TEST_CASE_FIXTURE(InLobby, "whose device slept until the server had given up his search reads that") {
  Do("click AllowBotToggle; click LobbyPlay; wait 1");
  REQUIRE(Session().IsSearching());
  // Replaces the sleep: time jumps ahead while the client sends nothing, and the server's end of
  // the search must still reach the player.
  standIn.Command("forward 31000");
  WaitFor("RECHERCHE ARRÊTÉE");
  CHECK_FALSE(Session().IsSearching());
}

TEST_CASE_FIXTURE(InLobby, "whose search ends with the company isn't told of the connection") {
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
  network().lobby.CreateLobby("TDMultiplayer");
  Run(0.3);
  // Takes host and guest as parameters, since Ann is the host in one case and the guest in the
  // other. The invitation needs its pause before it can be answered.
  auto join = [this](net::NetworkManager& host, net::NetworkManager& guest) {
    host.lobby.InviteToLobby(guest.UserId());
    Run(0.3);
    guest.lobby.RespondLobbyInvite(host.lobby.CurrentLobbyId(), true);
    Run(0.5);
  };
  SUBCASE("a friend who leaves") {
    join(network(), bob.network);
    Do("click LobbyPlay; wait 0.5");
    REQUIRE(Session().IsSearching());
    bob.network.lobby.LeaveLobby();
  }
  SUBCASE("a friend to whom he goes") {
    Do("click LobbyPlay; wait 0.5");
    REQUIRE(Session().IsSearching());
    // By joining Bob's lobby Ann leaves the one from which she was searching. That ends the search
    // by her own doing.
    bob.network.lobby.CreateLobby("Duel");
    Run(0.3);
    join(bob.network, network());
  }
  Run(1);
  CHECK_FALSE(Session().IsSearching());
  // In both cases the search ended because the company changed, so the banner for a search that
  // broke off would mislead.
  CHECK_FALSE(Shows("RECHERCHE ARRÊTÉE"));
}

TEST_CASE_FIXTURE(InLobby, "after a match among friends both are in their lobby again, with its settings") {
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
  bob.playsByItself = true;
  // A turn lasts 90 and there are no bans, settings that have to be found again after the match.
  network().lobby.CreateLobby("Duel", 90, false, true);
  Run(0.3);
  network().lobby.InviteToLobby(bob.UserId());
  Run(0.3);
  bob.network.lobby.RespondLobbyInvite(network().lobby.CurrentLobbyId(), true);
  Do("wait 0.5; click LobbyPlay");
  WaitForDraft();
  // Picks at once, without a ban before it, because the lobby was made without bans.
  PickFive();
  RunUntil([&] { return State().TurnDeadlineUtc > 0; }, 60);
  bob.network.match.ForfeitGame();
  RunUntil(&match::MatchEndScreen::IntroDone, 40);
  CHECK(Shows("Bob a perdu par forfait"));
  Do("click lobbyButton");
  RunUntil([] { return engine::ActiveScene() == "MainMenu"; }, 20);
  Run(1);
  menu::MatchSettings settings = world().Find<menu::LobbyPageController>()->Selected();
  CHECK((settings.turnDurationSeconds == 90 && settings.noBans));
  CHECK(Shows("Bob"));
  // Both must be in the lobby on the server, too; the name on the page alone could be a leftover.
  CHECK(network().lobby.CurrentLobbyState()->players.size() == 2);
}

TEST_CASE_FIXTURE(InLobby, "settings that follow each other all count, however slow the line is") {
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
  network().lobby.CreateLobby("Duel");
  Run(0.3);
  network().lobby.InviteToLobby(bob.UserId());
  Run(0.3);
  bob.network.lobby.RespondLobbyInvite(network().lobby.CurrentLobbyId(), true);
  Run(0.5);
  // Holds back the server's confirmations, so that the second setting is changed before the first
  // is confirmed.
  standIn.Command("fault Ann lobbyUpdated Hold 9 1500");
  auto isChosen = [&] {
    menu::MatchSettings settings = world().Find<menu::LobbyPageController>()->Selected();
    return settings.turnDurationSeconds == 90 && settings.noBans;
  };
  Do("click durations1; wait 0.3; click BanToggle");
  // Looks thirty times, 0.1 apart, thus for 3 seconds, in which the delayed confirmations come in.
  // The one for the duration doesn't know of the bans yet and must not reset them, not even for a
  // moment.
  for (int i = 0; i < 30; ++i, Run(0.1)) CHECK(isChosen());
  // Bob's copy comes from the server and shows that both changes arrived there, not just on Ann's
  // page.
  CHECK(bob.network.lobby.CurrentLobbyState()->turnDurationSeconds == 90);
  CHECK(bob.network.lobby.CurrentLobbyState()->noBans);
}

TEST_CASE_FIXTURE(InLobby, "who no longer wants a bot gets none, also right before it comes") {
  // The bot is refused while the search already runs. The second wait covers the time in which it
  // would have come.
  Do("click LobbyPlay; wait 9; click AllowBotToggle; wait 9");
  CHECK(Session().IsSearching());
  CHECK_FALSE(Session().InAcceptance());
}

TEST_CASE_FIXTURE(InLobby, "the banner of a search follows another language") {
  // The language changes while the banner is on the screen, so its text has to be replaced and not
  // merely be right when it next appears.
  Do("click LobbyPlay; wait 1; click Options; click tabLanguage; click Lang_de; wait 0.2");
  CHECK(Shows("Gegner wird gesucht"));
}

TEST_CASE_FIXTURE(InLobby, "when the opponent leaves the draft, the player can search again") {
  app::OtherPlayer& bob = Searching("Bob");
  bob.playsByItself = true;
  SearchAndAccept();
  // Bob leaves either before the choosing has begun or in the middle of it; both times what the
  // draft has shown must go.
  SUBCASE("at the versus screen") { Run(2); }
  SUBCASE("while choosing") { WaitForDraft(); }
  bob.network.match.ForfeitGame();
  Run(1);
  CHECK_FALSE(Shows("La draft commence"));
  CHECK_FALSE(Shows("Phase de ban"));
  // The whole way once more: remains of the first draft or of its acceptance would stop it here.
  SearchAndAccept();
  WaitForDraft();
  CHECK(IsOpen("huz"));
}

TEST_CASE_FIXTURE(InLobby, "an opponent who leaves between the draft and the board has lost, and the player is told") {
  app::OtherPlayer& bob = Searching("Bob");
  bob.playsByItself = true;
  SearchAndAccept();
  WaitForDraft();
  Choose("huz");
  WaitFor("TU BANNIS");
  PickFive();
  WaitFor("EN ATTENTE DU DÉBUT DU MATCH");
  Run(1);
  // Makes sure that the board isn't loaded yet, as the forfeit is meant to fall into the gap
  // before it.
  REQUIRE(engine::ActiveScene() == "MainMenu");
  bob.network.match.ForfeitGame();
  RunUntil(&match::MatchEndScreen::IntroDone, 40);
  CHECK((Shows("Victoire") && Shows("Bob a perdu par forfait")));
  Do("click lobbyButton");
  RunUntil([] { return engine::ActiveScene() == "MainMenu"; }, 20);
}

TEST_CASE_FIXTURE(InLobby, "a draft goes on after the program was killed") {
  Searching("Bob").playsByItself = true;
  SearchAndAccept();
  WaitForDraft();
  Choose("huz");
  Kill();
  Launch({.scene = "", .player = ""});
  // There is no search and no click before this: the started program has to find its way back into
  // the draft, with the ban already made, by itself.
  WaitForDraft();
  CheckOnTheBoard(PickFive());
}

TEST_CASE_FIXTURE(InLobby, "what a player has chosen in the draft stands there again after a break of the connection") {
  // Bob isn't set to play by himself, so the test accepts for him and his ban stays open. That
  // keeps the draft in this phase during the break.
  app::OtherPlayer& bob = Searching("Bob");
  Do("click LobbyPlay");
  WaitFor("ADVERSAIRE TROUVÉ");
  bob.network.lobby.RespondMatchAcceptance(true);
  Do("wait 0.6; click Accept");
  WaitForDraft();
  Do("click Circle_huz; wait 0.3");
  bool isConfirmed = false;
  SUBCASE("pointed at") {}
  SUBCASE("confirmed") { isConfirmed = true; }
  if (isConfirmed) Do("click Action; wait 0.3");
  network().connection.Break();
  Run(4);
  CHECK(Shows("BAN HUZ"));
  // The name stands there in both cases; the other circles tell them apart. After mere pointing
  // they are still open, after the confirmation they are closed.
  CHECK(IsOpen("kyria") == !isConfirmed);
}

TEST_CASE_FIXTURE(InLobby, "an invited friend is shown as pending until he joins, and can be sent away") {
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
  network().lobby.CreateLobby("Duel");
  Run(0.3);
  network().lobby.InviteToLobby(bob.UserId());
  // The invitation was sent through the network and not through the friends' window, so the entry
  // for the page is made here by hand.
  menu::PendingLobbyInvites::Add(bob.UserId(), "Bob", "");
  Run(0.3);
  CHECK(Shows("Invitation envoyée"));
  CHECK(Shows("Invitation envoyée à Bob"));
  Do("click Back; wait 0.5");
  // Ann is at the lessons when Bob joins, and the lobby has to come forward by itself, or the
  // click on BanToggle would not reach it.
  REQUIRE(menu::Destinations::TryOpen(menu::Destination::ArenaLessons));
  bob.network.lobby.RespondLobbyInvite(network().lobby.CurrentLobbyId(), true);
  Do("wait 0.6; click BanToggle; wait 0.3");  // the lobby lies free
  CHECK(menu::PendingLobbyInvites::Entries().empty());
  CHECK_FALSE(Shows("Invitation envoyée à Bob"));
  CHECK(bob.network.lobby.CurrentLobbyState()->noBans);
  // Sent away, Bob is without any lobby: his own client has no state of one left.
  Do("click Remove; wait 0.3");
  CHECK_FALSE(bob.network.lobby.CurrentLobbyState());
}

TEST_CASE_FIXTURE(InLobby, "whose guest comes while he is at the lessons finds him in the lobby, and misses nothing") {
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
  network().lobby.CreateLobby("Duel");
  Run(0.3);
  network().lobby.InviteToLobby(bob.UserId());
  Do("wait 0.3; click Back; wait 0.5");
  REQUIRE(menu::Destinations::TryOpen(menu::Destination::ArenaLessons));
  Run(0.5);
  // Only prepared here, since the moment of Bob's coming is what the two cases differ in.
  auto join = [&] { bob.network.lobby.RespondLobbyInvite(network().lobby.CurrentLobbyId(), true); };
  SUBCASE("a new level is being celebrated") {
    standIn.Command("grant Ann xp 100");
    WaitFor("NIVEAU SUPÉRIEUR");
    join();
    Run(0.6);
    // The lobby may not cut the celebration off; it has to be still there after the guest has
    // joined.
    CHECK(Shows("NIVEAU SUPÉRIEUR"));
  }
  SUBCASE("a lesson is being watched") {
    Do("click REGARDER; wait 6");
    join();
    // The player ends the lesson himself, and only after that is the lobby expected.
    Do("wait 0.5; click Quitter la leçon; wait 3");
  }
  CHECK(Shows("DUEL PRIVÉ"));
  CHECK_FALSE(menu::Destinations::IsOpen(menu::Destination::ArenaLessons));
}

TEST_CASE_FIXTURE(InLobby, "for a tournament's match the button says whether the player is ready") {
  using match::TournamentClient;
  net::TournamentLobbyInfo lobby{.tournamentId = "cup",
                                 .p1 = {.userId = network().UserId(), .pseudo = "Ann"},
                                 .p2 = {.userId = "bob", .pseudo = "Bob"}};
  lobby.match = {.matchId = "final", .bo = 1, .status = "lobby"};
  // The deadline is reckoned by the server's clock and lies 60 seconds ahead, so that it can't
  // pass during the test.
  lobby.match.lobbyDeadline = TournamentClient::ServerNowMs() + 60'000;
  REQUIRE(TournamentClient::GoToMatch(lobby));
  Do("wait 0.5; click LobbyPlay");
  CHECK(logged.Has(R"("op":"join")"));
  CHECK(logged.Has(R"("op":"ready")"));
  CHECK(Shows("PRÊT ✓"));
  // Bob has not joined, so his place must say so, although the lobby's data already name him.
  CHECK(Shows("Bob\n(pas encore là)"));
  CHECK_FALSE(Shows("DUEL ROYAL"));

  lobby.match.status = "done";
  // The state is raised as if it had come from the server: the match is done. The page has to
  // close without sending a "leave", since the player didn't go of his own accord.
  TournamentClient::OnLobbyState.Raise(lobby);
  Run(0.5);
  CHECK_FALSE(TournamentClient::LobbyModeActive());
  CHECK_FALSE(logged.Has(R"("op":"leave")"));
  CHECK_FALSE(world().Find<menu::LobbyPageController>());
}
