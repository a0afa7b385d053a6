// Two players and the server, each a program of its own, to which everything happens that can.
#include "app/processes/evening.h"

// The server is killed between two confirmations, then Bob's program with a plan not yet
// confirmed, and at last both players are frozen. Each time the match must go on from where it
// stood.
TEST_CASE_FIXTURE(Evening, "a duel outlives the server, a player's program and a minute without a word") {
  BeginDuel();
  CHECK(ann.Ask("move") == "done");
  ann.Until("plans", "1");
  CHECK(bob.Ask("move") == "done");
  bob.Until("plans", "1");
  CHECK(ann.Ask("submit") == "done");
  // Time for the plans and Ann's confirmation to reach the server before it dies.
  LetPass(1);

  server.Kill();
  for (OwnProcess* player : both) player->Until("shows Connexion perdue", "yes", 15);
  server.Start();
  for (OwnProcess* player : both) player->Until("online", "yes");
  for (OwnProcess* player : both) player->Until("plans", "1");
  // Ann had confirmed and Bob had only planned; the restart must neither lose the one nor make up
  // the other.
  ann.Until("ready", "yes");
  CHECK(bob.Ask("ready") == "no");
  for (OwnProcess* player : both) player->Until("shows s'est déconnecté", "no", 20);

  // Ann doesn't confirm again, so turn 1 comes only if hers still counts.
  CHECK(bob.Ask("submit") == "done");
  for (OwnProcess* player : both) player->Until("turn", "1");

  CHECK(bob.Ask("move") == "done");
  // Bob's next program starts without the memory of this one, so his plan gets a second to leave
  // it.
  LetPass(1);
  bob.Kill();
  ann.Until("shows s'est déconnecté", "yes");
  bob.Start();
  bob.Until("turn", "1");
  bob.Until("plans", "1");
  ann.Until("shows s'est déconnecté", "no");

  for (OwnProcess* player : both) player->Freeze(true);
  // These seconds count for the frozen players too, who wake up to find them gone.
  LetPass(40);
  for (OwnProcess* player : both) player->Freeze(false);
  for (OwnProcess* player : both) player->Until("online", "yes");
  for (OwnProcess* player : both) player->Until("shows s'est déconnecté", "no", 20);
  for (OwnProcess* player : both) CHECK(player->Ask("scene") == "Game");
}

TEST_CASE_FIXTURE(Evening, "what was planned and confirmed before a frozen server is confirmed when it thaws") {
  BeginDuel();
  server.Freeze(true);
  // The server can't take in either of these while it is frozen, so they have to reach it after
  // the thaw.
  CHECK(ann.Ask("move") == "done");
  CHECK(ann.Ask("submit") == "done");
  // A frozen server doesn't close the line; the player has to notice the silence, which takes
  // longer.
  ann.Until("shows Connexion perdue", "yes", 35);
  server.Freeze(false);
  UntilBoth("online", "yes", 5);
  ann.Until("ready", "yes", 5);
  // Still one, so the plan was not entered a second time on the way back.
  CHECK(ann.Ask("plans") == "1");
  bob.Until("ready", "no");
  LetPass(1);
  CHECK(bob.Ask("submit") == "done");
  UntilBoth("turn", "1", 20);
}

TEST_CASE_FIXTURE(Evening, "a champion that was chosen stays chosen when the server comes back") {
  for (OwnProcess* player : both) player->Do("click Play; wait 1; click LobbyPlay");
  for (OwnProcess* player : both) player->Until("shows ADVERSAIRE TROUVÉ", "yes");
  for (OwnProcess* player : both) player->Do("wait 0.6; click Accept");
  for (OwnProcess* player : both) player->Until("drafts", "yes");
  ann.Do("wait 1; click Circle_kyria; click Action");
  ann.Until("shows VALIDÉ", "yes");
  RestartServer();
  // "VALIDÉ" may still stand there from before the restart, so the connection and the draft are
  // waited for first.
  ann.Until("online", "yes");
  ann.Until("drafts", "yes");
  ann.Until("shows VALIDÉ", "yes");
}

TEST_CASE_FIXTURE(Evening, "a second device takes over and says so; signing out lets somebody else in") {
  BeginDuel();
  ann.Freeze(true);  // its files are at rest
  // With a copy of Ann's files the tablet comes in as Ann, and straight into her running duel.
  std::filesystem::copy(folder / "ann", folder / "anns_tablet", std::filesystem::copy_options::recursive);
  ann.Freeze(false);
  OwnProcess tablet("player", folder / "anns_tablet");
  tablet.Until("turn", "0");
  ann.Until("shows sur un autre appareil", "yes");
  LetPass(60);
  CHECK(ann.Ask("online") == "no");  // nobody throws the other out by himself
  CHECK(tablet.Ask("online") == "yes");

  ann.Do("click playHereButton");
  ann.Until("online", "yes");
  ann.Until("turn", "0");
  tablet.Until("shows sur un autre appareil", "yes");
  tablet.Do("click signOutButton");
  tablet.Until("scene", "SceneConnection");
  // Signing out on the tablet must not end Ann's session on her own device.
  CHECK(ann.Ask("online") == "yes");
}
