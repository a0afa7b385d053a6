// What players are in besides a duel, while the server dies under them: it goes on, or they read that it is over.
#include "app/processes/evening.h"

namespace {

// The base is built before the members, so Bob's program is already there to be asked for his
// name.
struct EveningOfFriends : Evening {
  std::string bobsName = bob.Ask("name");
  EveningOfFriends() { Command("friends"); }

  // Returns once Bob can read the invitation. Accepting it is left to the test, which may restart
  // the server first.
  void InviteBob() {
    ann.Do("wait 0.5; click Social; wait 0.5; click " + bobsName + "; wait 0.5; click chatInviteButton; wait 0.5");
    bob.Until("shows REJOINDRE", "yes", soon);
  }
};

}  // namespace

// Three rounds, each cut off by a restart at another point: in a shared lobby, with an open
// invitation, and with an opponent found but not yet accepted. After each the players do the same
// thing again or are told that it is over.
TEST_CASE_FIXTURE(EveningOfFriends,
                  "a lobby, an invitation and a search end with the server, and everybody can go on") {
  InviteBob();
  bob.Do("click acceptButton");
  ann.Until("lobby", "2", soon);
  RestartServer();
  UntilBoth("shows invite tes amis à nouveau", "yes", soon);
  UntilBoth("lobby", "0", soon);

  // The same invitation again shows that the lost lobby blocks neither of them. This time Bob
  // hasn't answered when the server goes, so his late click must find it expired.
  InviteBob();
  RestartServer();
  ann.Until("shows Invite " + bobsName + " à nouveau", "yes", soon);
  bob.Do("click acceptButton");
  bob.Until("shows L'invitation a expiré", "yes", soon);

  for (OwnProcess* player : both) player->Do("wait 1; click DUEL ROYAL; wait 0.3; click LobbyPlay");
  UntilBoth("shows ADVERSAIRE TROUVÉ", "yes");
  RestartServer();
  UntilBoth("shows RECHERCHE ARRÊTÉE", "yes", soon);
  // A new search needs the connection, so it is waited for before the click.
  UntilBoth("online", "yes", soon);
  for (OwnProcess* player : both) player->Do("wait 1; click LobbyPlay");
  UntilBoth("shows ADVERSAIRE TROUVÉ", "yes", soon);
  for (OwnProcess* player : both) player->Do("wait 0.6; click Accept");
  UntilBoth("drafts", "yes");
}

TEST_CASE_FIXTURE(Evening, "a match that begins while a player's line is broken waits for him, and he comes") {
  for (OwnProcess* player : both) player->Do("click Play; wait 1; click LobbyPlay");
  UntilBoth("shows ADVERSAIRE TROUVÉ", "yes");
  // Laid before either of them accepts, so that it is in place when the message for the start goes
  // out to Ann.
  CHECK(server.Ask("fault " + ann.Ask("name") + " gameStart Reset") == "ok");
  for (OwnProcess* player : both) player->Do("wait 0.6; click Accept");
  UntilBoth("drafts", "yes", soon);
}

// The body runs once for each subcase. Both end with Ann in a match at turn 0 and Bob on his way
// to watch it, and what follows is shared.
TEST_CASE_FIXTURE(EveningOfFriends,
                  "who watches or casts goes on after a break, and reads it when the match is over by then") {
  std::string annsName = ann.Ask("name");
  SUBCASE("a friend's match") {
    server.Ask("duel " + annsName + " bot");
    ann.Until("turn", "0");
    bob.Do("wait 0.5; click Social; wait 0.5; click " + annsName + "; wait 0.5; click chatSpectateButton");
  }
  SUBCASE("a tournament's, as a caster") {
    // The answer names the tournament for the commands after it. Player and caster are entered
    // before it starts.
    std::string cup = server.Ask("tournament express");
    server.Ask("tournament-enter " + cup + " " + annsName);
    server.Ask("tournament-caster " + cup + " " + bobsName);
    server.Ask("tournament-start " + cup);
    ann.Until("shows TON MATCH EST PRÊT", "yes");
    ann.Do("wait 0.5; click GoToMatch; wait 1; click LobbyPlay");
    // More than the 90 seconds that Until grants by default, for the way through the tournament to
    // the first turn.
    ann.Until("turn", "0", 300);
    server.Ask("watch " + bobsName + " " + annsName + " caster");
  }
  // The answer is the number of the turn he sees, so "0" means that he is watching; otherwise it
  // would be "nobody".
  bob.Until("watches", "0", soon);
  RestartServer();
  UntilBoth("online", "yes", soon);
  ann.Until("turn", "0");
  ann.Do("wait 1");
  CHECK(ann.Ask("submit") == "done");
  // Turn 1 was reached after the restart, so Bob is not just looking at what he had before it.
  bob.Until("watches", "1");

  // His line is broken before the match is ended, so that he has to learn of the end on his
  // return.
  CHECK(server.Ask("fault " + bobsName + " * Reset") == "ok");
  CHECK(server.Ask("end " + annsName + " win") == "ok");
  bob.Until("shows La partie que tu regardais", "yes", soon);
  bob.Until("scene", "MainMenu", soon);
}

TEST_CASE_FIXTURE(Evening, "tower defence against others outlasts a player's break, and ends with the server") {
  Command("versus");
  UntilBoth("turn", "0");
  for (OwnProcess* player : both) player->Do("wait 1");
  CHECK(ann.Ask("submit") == "done");
  // Ann has confirmed before her line breaks and doesn't do it again. Turn 1 therefore shows that
  // her confirmation was kept.
  CHECK(server.Ask("fault " + ann.Ask("name") + " * Reset") == "ok");
  LetPass(1);
  CHECK(bob.Ask("submit") == "done");
  UntilBoth("turn", "1");

  CHECK(ann.Ask("submit") == "done");
  RestartServer();
  UntilBoth("shows Ta partie s'est terminée", "yes", soon);
  UntilBoth("scene", "MainMenu", soon);
}

TEST_CASE_FIXTURE(Evening, "an open page shows what the server has as soon as it is back") {
  // A script that opens the page, a text that needs the server's answer, and a script that leaves
  // the page again.
  struct Page {
    std::string open, shows, close;
  };
  const Page pages[] = {
      {"move Observatory; wait 1; click PanelInfoZoneBottom/Choices/LoadPuzzleKillTheKing", "100 or", "key Escape"},
      {"click AvatarEditHit", "membre depuis", "click Back"},
  };
  for (const auto& [open, shows, close] : pages) {
    CAPTURE(open);
    server.Kill();
    ann.Until("online", "no", soon);
    ann.Do(open + "; wait 1");
    // Proves that the text was not there without the server, or finding it later would say
    // nothing.
    CHECK_FALSE(ann.Shows(shows));
    server.Start();
    // What it answers doesn't matter: the answer comes once the server is up.
    server.Ask("help");
    ann.Until("shows " + shows, "yes", soon);
    ann.Do(close + "; wait 1");
  }

  std::string name = ann.Ask("name");
  ann.Do("click ButtonLeaderboard; wait 1");
  RestartServer();
  // Changed after the page was opened and the server restarted, so 1234 can't come from what the
  // page had loaded before.
  server.Ask("rating " + name + " 1234");
  ann.Until("shows 1234", "yes", soon);

  server.Ask("grant " + name + " gold 1000");
  ann.Do("click ButtonShop; wait 0.5");
  RestartServer();
  ann.Until("online", "yes", soon);
  ann.Do("wait 3; click Card_jiraya; wait 0.6; click Buy");  // the page is drawn anew before that
  ann.Until("shows DÉBLOQUÉ", "yes", soon);
}
