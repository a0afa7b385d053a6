// Two players and the server, each a program of its own, to which everything happens that can.
#include "app/processes/own_process.h"

namespace {

struct Evening {
  std::filesystem::path folder = [] {
    std::string name = std::filesystem::temp_directory_path() / "quenvale_evening_XXXXXX";
    REQUIRE(mkdtemp(name.data()));
    return name;
  }();
  OwnProcess server{"server", folder};
  std::string listening = server.Ask("help");  // it has written down its ports
  OwnProcess ann{"player", folder / "ann"}, bob{"player", folder / "bob"};
  OwnProcess* both[2] = {&ann, &bob};

  Evening() {
    for (OwnProcess* player : both) EnterAsGuest(*player);
  }
  ~Evening() {
    for (OwnProcess* process : {&ann, &bob, &server}) process->Kill();
    std::filesystem::remove_all(folder);
  }

  static void EnterAsGuest(OwnProcess& player) {
    player.Until("shows As-tu déjà joué", "yes");
    player.Do("wait 1; click welcomeNoButton; wait 1; click choiceGuestButton");
    AcceptTerms(player);
  }
  static void AcceptTerms(OwnProcess& player) {
    player.Until("shows 15 ans ou plus", "yes");
    player.Do("wait 0.3; click 15 ans ou plus; click acceptToggle; click continueButton");
    player.Until("scene", "MainMenu");
    player.Do("wait 1");
  }
  void BeginDuel() {
    server.Ask("duel " + ann.Ask("name") + " " + bob.Ask("name"));
    for (OwnProcess* player : both) player->Until("turn", "0");
    for (OwnProcess* player : both) player->Do("wait 1");
  }
  void RestartServer() {
    server.Kill();
    LetPass(5);
    server.Start();
    server.Ask("help");
  }
};

}  // namespace

TEST_CASE_FIXTURE(Evening, "a duel outlives the server, a player's program and a minute without a word") {
  BeginDuel();
  CHECK(ann.Ask("move") == "done");
  ann.Until("plans", "1");
  CHECK(bob.Ask("move") == "done");
  bob.Until("plans", "1");
  CHECK(ann.Ask("submit") == "done");
  LetPass(1);

  server.Kill();
  for (OwnProcess* player : both) player->Until("shows Connexion perdue", "yes", 15);
  server.Start();
  for (OwnProcess* player : both) player->Until("online", "yes");
  for (OwnProcess* player : both) player->Until("plans", "1");
  ann.Until("ready", "yes");
  CHECK(bob.Ask("ready") == "no");
  for (OwnProcess* player : both) player->Until("shows s'est déconnecté", "no", 20);

  CHECK(bob.Ask("submit") == "done");
  for (OwnProcess* player : both) player->Until("turn", "1");

  CHECK(bob.Ask("move") == "done");
  LetPass(1);
  bob.Kill();
  ann.Until("shows s'est déconnecté", "yes");
  bob.Start();
  bob.Until("turn", "1");
  bob.Until("plans", "1");
  ann.Until("shows s'est déconnecté", "no");

  for (OwnProcess* player : both) player->Freeze(true);
  LetPass(40);
  for (OwnProcess* player : both) player->Freeze(false);
  for (OwnProcess* player : both) player->Until("online", "yes");
  for (OwnProcess* player : both) player->Until("shows s'est déconnecté", "no", 20);
  for (OwnProcess* player : both) CHECK(player->Ask("scene") == "Game");
}

TEST_CASE_FIXTURE(Evening, "a champion that was chosen stays chosen when the server comes back") {
  for (OwnProcess* player : both) player->Do("click Play; wait 1; click LobbyPlay");
  for (OwnProcess* player : both) player->Until("shows ADVERSAIRE TROUVÉ", "yes");
  for (OwnProcess* player : both) player->Do("click Accept");
  for (OwnProcess* player : both) player->Until("drafts", "yes");
  ann.Do("wait 1; click Circle_kyria; click Action");
  ann.Until("shows VALIDÉ", "yes");
  RestartServer();
  ann.Until("online", "yes");
  ann.Until("drafts", "yes");
  ann.Until("shows VALIDÉ", "yes");
}

TEST_CASE_FIXTURE(Evening, "a second device takes over and says so; signing out lets somebody else in") {
  BeginDuel();
  ann.Freeze(true);  // its files are at rest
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
  CHECK(ann.Ask("online") == "yes");
}
