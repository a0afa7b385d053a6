/*
 * Tests the banner that tells a player of his own lost connection and of an opponent who has gone.
 * OnlineMatch sets up a world with two empty scenes, boots the banner and puts a match in
 * progress; the cases then end the socket or deliver server messages, let time pass with Run, and
 * read the texts and sounds. The banner's state depends on the connection, on the match and on the
 * scene, so the order in which a case changes these matters. A last case works the developers'
 * connection screen.
 */
#include "ui/connection/reconnect_banner.h"

#include "engine/assets/template.h"
#include "engine/graphics/atlas.h"
#include "engine/graphics/graphics_setup.h"
#include "engine/objects/scenes.h"
#include "engine/ui/ui_setup.h"
#include "net/client.h"
#include "net/match/match_channel.h"
#include "net/wire/message.h"
#include "ui/connection/network_test.h"
#include "ui/loc/localization_manager.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/heard.h"
#include "ui/ui_setup.h"

using namespace ui;

namespace {

struct OnlineMatch : Client {
  engine::World world;
  Heard heard;
  // The comma runs Prepare before Heard is built, and world is ready by then because it is
  // declared first.
  OnlineMatch() : heard((Prepare(), world)) {
    world.scenes().Add("Game", [](engine::World&) {});
    world.scenes().Add("MainMenu", [](engine::World&) {});
    Enter("Game");
    ReconnectBanner::Boot();
    // Booting twice must still leave a single banner, which Banner() checks on each use.
    ReconnectBanner::Boot();
    Run();
    Hear(R"({"type": "gameStart", "gameId": "g", "player2Username": "Me"})");
    // The same id as in the gameStart above and in the message of OpponentLeaves, so that all
    // speak of one match.
    match.state.emplace().GameId = "g";
  }
  static void Prepare() {
    engine::SetAssetRoots({"assets", "build/assets"});
    engine::RegisterTemplates();
    engine::RegisterGraphics();
    engine::RegisterInterface();
    engine::ProvideAtlases();
    RegisterUi();
    LocalizationManager::SetLanguage(GameLanguage::French);
  }
  void Enter(const char* scene) {
    world.scenes().Load(scene);
    Run();
  }
  void Run(double seconds = 0) {
    clock.Advance(seconds);
    // While the socket is open the server seems to answer, so a long jump of the clock isn't taken
    // for a dead line.
    if (Socket().isOpen) Socket().Say(R"({"type": "pong"})");
    Frame();
    // However many seconds have passed, the world gets one short frame. What the banner counts
    // must therefore come from the clock and not from adding up frames.
    world.RunFrame(0.05);
  }
  ReconnectBanner& Banner() {
    auto all = world.All<ReconnectBanner>();
    REQUIRE(all.size() == 1);
    return *all[0];
  }
  void Connect() {
    network->Connect("token");
    Socket().Open();
    Run();
  }
  // Empty while nothing shows.
  std::string Opponent() { return IsActive(Banner().opponentRoot) ? Banner().opponentText->text : ""; }
  std::string Self() { return IsActive(Banner().selfRoot) ? Banner().selfText->text : ""; }
  void OpponentLeaves(int seconds, const char* who = "you") {
    // The server runs 5000 seconds ahead here. A countdown that set the deadline against the local
    // clock would be wrong by that much; the difference of the two times sent gives the right one.
    std::int64_t serverNow = base::UtcMilliseconds() + 5'000'000;  // the server's clock is another one
    Hear(net::Letter(net::OpponentDisconnected{"g", who, serverNow, serverNow + seconds * 1000}).json);
  }
};

}  // namespace

TEST_CASE("a lost connection shows for how long it has been gone") {
  OnlineMatch match;
  // Without an answer from the sign-in no new connection comes about, and the loss lasts.
  match.signIn.answers = false;
  match.Socket().End("reset");
  match.Run();
  CHECK(match.heard.Take() == "connectionLost");
  match.Run(89);
  CHECK(match.Self().find("Connexion perdue. Reconnexion en cours... (89 s)") == 0);
  // From 90 seconds on the text changes from reconnecting to still having no connection.
  match.Run(1);
  CHECK(match.Self().find("Toujours pas de connexion (90 s)") == 0);
  match.Enter("MainMenu");
  // The match is still there to return to, so the banner stays even in the menu. Disconnecting on
  // purpose takes it away.
  CHECK_FALSE(match.Self().empty());
  match.network->Disconnect();
  CHECK(match.Self().empty());
  CHECK(match.heard.Take() == "connectionBack");
}

TEST_CASE("who gives up without a connection has the menu to himself") {
  OnlineMatch match;
  match.signIn.answers = false;
  match.Socket().End("reset");
  match.Run();
  CHECK_FALSE(match.Self().empty());
  // With no match left there is nothing to come back to, and the menu hides the banner although
  // the line is still down.
  match.match.state.reset();
  match.Enter("MainMenu");
  CHECK(match.Self().empty());
}

TEST_CASE("who watches a match reads that the connection is lost, and nothing of a forfeit") {
  OnlineMatch match;
  match.network->Disconnect();
  match.Connect();
  // Set after the new connection and before the loss, so that the banner meets a break while
  // watching.
  match.match.isWatching = true;
  match.signIn.answers = false;
  match.Run(0.1);
  match.Socket().End("reset");
  match.Run(1);
  // For a watcher a short break passes without a word: nothing after one second, but the text
  // after four. Past the 90 seconds at which a player reads something else, his text stays the
  // same.
  CHECK(match.Self().empty());
  match.Run(3);
  CHECK(match.Self().find("Connexion perdue") == 0);
  match.Run(100);
  CHECK(match.Self().find("Connexion perdue") == 0);
  match.Connect();
  CHECK(match.Self().empty());
}

TEST_CASE("an opponent who left is counted down, whatever the clocks say") {
  OnlineMatch match;
  match.OpponentLeaves(75);
  CHECK(match.heard.Take() == "opponentDisconnected");
  CHECK(match.Opponent().find("1:15") != std::string::npos);
  match.Run(70);
  CHECK(match.Opponent().find("0:05") != std::string::npos);
  // A second message for the same absence sets the countdown anew, to 1:30, but makes no second
  // sound.
  match.OpponentLeaves(90);
  CHECK(match.heard.Take() == "");
  CHECK(match.Opponent().find("1:30") != std::string::npos);
  match.Run(100);
  // The time has run out by ten seconds. The banner then says that he hasn't returned, instead of
  // counting below zero.
  CHECK(match.Opponent().find("n'est pas revenu") != std::string::npos);

  SUBCASE("back") {
    match.network->match.OnOpponentReconnected.Raise("you");
    CHECK(match.heard.Take() == "opponentReconnected");
    CHECK(match.Opponent().empty());
    CHECK(ErrorToast::Instance());
    // Nobody is missing any more, so the repeated message has no sound.
    match.network->match.OnOpponentReconnected.Raise("you");
    CHECK(match.heard.Take() == "");
  }
  SUBCASE("the match is over") {
    match.Hear(R"({"type": "gameEnd", "winnerId": "me"})");
    CHECK(match.Opponent().empty());
  }
  SUBCASE("the draft is over") {
    match.Hear(R"({"type": "draftForfeit", "forfeitPlayerId": "you"})");
    CHECK(match.Opponent().empty());
  }
}

TEST_CASE("nobody is told of an own absence, and watchers of none") {
  OnlineMatch match;
  // "me" is the player's own id, so the message is about himself.
  match.OpponentLeaves(75, "me");
  CHECK(match.Opponent().empty());
  match.Hear(R"({"type": "spectateStart", "gameId": "h"})");  // which may begin with a draft
  match.OpponentLeaves(75);
  CHECK(match.Opponent().empty());
}

TEST_CASE("the menu clears what a match has left") {
  OnlineMatch match;
  match.OpponentLeaves(75);
  // Loading the game scene again keeps the banner; it is the menu that clears it.
  match.Enter("Game");
  CHECK_FALSE(match.Opponent().empty());
  match.network->Disconnect();
  match.Enter("MainMenu");
  CHECK(match.Opponent().empty());
}

TEST_CASE("developers can try the connection by hand") {
  OnlineMatch match;
  match.network->Disconnect();
  NetworkTest& screen = *engine::Spawn(NetworkTest::ResourcePath)->InChildren<NetworkTest>();
  match.Run();
  CHECK(screen.statusText->text == "Ready to connect");
  screen.joinGameButton->Invoke();
  CHECK(screen.statusText->text == "Not connected!");
  screen.connectButton->Invoke();
  match.Socket().Open();
  match.Run();
  CHECK(screen.statusText->text == "Connected as test_player");
  // Takes away what was sent while connecting, so that the search below finds the join request
  // alone.
  match.Sent();
  screen.joinGameButton->Invoke();
  CHECK(match.Sent().find("joinGame") != std::string::npos);
  match.Hear(R"({"type": "turnResult", "turnResult": {"NewState": {"TurnNumber": 4}}})");
  CHECK(screen.statusText->text == "Turn 4 resolved");
}
