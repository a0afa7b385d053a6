// The way to an online match, on a stand-in server in this process.
#include "app/benches/pages.h"

#include "app/stand_in/other_player.h"
#include "app/stand_in/stand_in.h"
#include "base/clock.h"
#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "features/social/invitations/invitation_popup.h"
#include "menu/draft/champions.h"
#include "menu/draft/draft_panel.h"
#include "menu/draft/versus_screen.h"
#include "menu/lobby/lobby_page_controller.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/scene/main_menu_controller.h"
#include "net/connection/server_clock.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"

namespace app {
namespace {

using engine::Inactive, engine::Sequence, net::NetworkManager;

// Begins when the main menu stands.
struct LobbyHand : engine::Component {
  StandIn& Server() { return StandIn::SignedIn(world()); }

  // Waits two frames in the new scene, then runs the chosen scene on this component. The text is
  // taken by value, since the coroutine outlives the call that started it.
  Sequence Play(void (LobbyHand::*scene)(const std::string&), std::string of) {
    co_await engine::NextFrame();
    co_await engine::NextFrame();
    (this->*scene)(of);
  }

  // Fills a lobby through the same calls that players make. Each step is settled before the next
  // one builds on it: the invitation needs the lobby, and the answer needs the lobby's id. Without
  // guests the host stays alone, as "found" wants it.
  void Gather(NetworkManager& host, const std::string& gameMode, const std::vector<NetworkManager*>& guests) {
    host.lobby.CreateLobby(gameMode);
    Server().Settle();
    for (NetworkManager* guest : guests) {
      host.lobby.InviteToLobby(guest->UserId());
      Server().Settle();
      guest->lobby.RespondLobbyInvite(host.lobby.CurrentLobbyId(), true);
      Server().Settle();
      features::InvitationPopup::Hide();  // it was answered without it
    }
  }

  void Lobby(const std::string& of) {
    NetworkManager &ann = NetworkManager::Instance(), &bob = Server().AddPlayer("Bob").network;
    menu::MapNavigationHub& hub = *menu::MapNavigationHub::Instance();
    // Leaves before the hub opens a lobby page, as a tournament match brings its own lobby.
    if (of == "tournament") return Tournament(ann.UserId());
    // Everything but "bot" opens the duel page, an empty or unknown word too, and the states below
    // build on it.
    of == "bot" ? hub.OpenLobbyDuelBot() : hub.OpenLobbyDuel();
    if (of == "host") Gather(ann, "Duel", {&bob});
    if (of == "guest") {
      // The roles are turned round: Bob owns the lobby and Ann accepts.
      Gather(bob, "Duel", {&ann});
      menu::MainMenuController::Instance()->notices->HideOwnInvitation();
    }
    if (of == "four") {
      NetworkManager& cleo = Server().AddPlayer("Cleo").network;
      Gather(ann, "TDMultiplayer", {&bob});
      // Nobody answers for Cleo, so that her seat stays an open invitation beside Bob, who has
      // joined.
      ann.lobby.InviteToLobby(cleo.UserId());
      menu::PendingLobbyInvites::Add(cleo.UserId(), "Cleo", "avatar_234");
    }
    // Bob searches from a lobby of his own before Ann clicks Play below, so that her search has an
    // opponent to find. With "search" this step is left out.
    if (of == "found") {
      Gather(bob, "Duel", {});
      bob.lobby.LobbySearch();
    }
    if (of == "search" || of == "found") world().Find<menu::LobbyPageController>()->OnPlayClicked();
  }

  // The lobby is filled in by hand instead of coming from the server. The numbers have to agree:
  // at 1 to 0 in a best of 3, the game to come is the second.
  static void Tournament(const std::string& userId) {
    net::TournamentLobbyInfo lobby{.tournamentId = "cup", .tournamentName = "Coupe des Ridoz"};
    lobby.match = {.matchId = "final", .stage = "final", .bo = 3, .score1 = 1, .status = "lobby"};
    lobby.match.gameNumber = 2;
    // Four minutes from now, in milliseconds. It is counted from the present so that the countdown
    // is running whenever the bench is opened.
    lobby.match.lobbyDeadline = base::UtcMilliseconds() + 240'000;
    lobby.p1 = {{}, userId, "Ann", true, true, 3, 0};
    lobby.p2 = {{}, "bob", "Bob", false, false, 2, 1};
    match::TournamentClient::GoToMatch(lobby);
  }

  // Shows the screen with two made-up players and no match behind it.
  void Versus(const std::string&) {
    // The name goes in twice, for the player and for the statistics, so both always agree.
    auto player = [](std::string name, const char* skinId, std::string ridozId, int rating) {
      const content::SkinSO* skin = content::Get().pawns.kingPawn->GetSkin(skinId);
      return menu::VersusScreen::PlayerData{.name = name,
                                            .king = menu::SplashFraming::SplashOf(skin),
                                            .kingSkin = skin,
                                            .ridozId = ridozId,
                                            .stats = {{"", name, rating, 128, 97, 6}}};
    };
    menu::VersusScreen& screen = *menu::VersusScreen::Create();
    Start(screen.Play(player("Ann", "roiApprenti", "", 1240), player("Dame_Pluie", "reineInitiee", "rakiow", 1312), 10,
                      {}));
    // The first badge gets 0.4 percent and those after it 10, since the exchange hands out the old
    // value and leaves 10 behind. Inactive badges are included, as they are only switched on in
    // the loop.
    for (float percent = 0.4f;
         menu::TitleRarityBadge * badge : screen.object().AllInChildren<menu::TitleRarityBadge>(Inactive::Include)) {
      SetActive(badge, true);
      badge->Set("TERREUR DES ARÈNES", menu::TitleRarityBadge::RarityFromPercent(std::exchange(percent, 10)));
      badge->Play(1.5f);
    }
  }

  // Bob hosts and starts the game, so that the draft reaches Ann as it would from another player.
  // What the panels need is set before the game starts.
  void Draft(const std::string& of) {
    NetworkManager& ann = NetworkManager::Instance();
    OtherPlayer& bob = Server().AddPlayer("Bob");
    bob.playsByItself = true;
    // No splash to sit through before the draft.
    world().Find<match::GoingToGamePanel>(Inactive::Include)->splashDurationSeconds = 0;
    // Found even while inactive, since the draft hasn't opened it yet.
    menu::DraftPanel& panel = *world().Find<menu::DraftPanel>(Inactive::Include);
    if (of == "older") panel.screenPath = "none";
    // For "watch", Cleo takes the seat against Bob, so that Ann is free to look on. For the rest
    // Ann plays herself.
    Gather(bob.network, "Duel", {of == "watch" ? &Server().AddPlayer("Cleo").network : &ann});
    bob.network.lobby.StartLobbyGame();
    Server().Settle();
    // Only after the start has settled, as there has to be a game to watch.
    if (of == "watch") Server().Command("watch Ann Bob");
    if (of == "auto") Start(DraftAtRandom(&panel));
    if (of == "left") Start(Leave(&panel, bob.UserId()));
  }

  // Waits for the draft to be playable, then raises the event of a lost connection on Ann's side
  // alone. Bob stays connected to the server. The panel and the id are held by the coroutine,
  // which goes on after Draft has returned.
  static Sequence Leave(engine::Ref<menu::DraftPanel> panel, std::string userId) {
    co_await engine::Until([panel] { return panel->IsPlayable(); });
    std::int64_t now = net::ServerClock::NowUtc();
    // Both times are in server time: the second is now, the first 90 seconds later.
    NetworkManager::Instance().match.OnOpponentDisconnected.Raise(userId, now + 90'000, now);
  }

  static Sequence DraftAtRandom(engine::Ref<menu::DraftPanel> panel) {
    co_await engine::Until([panel] { return panel->IsPlayable(); });
    panel->DebugStartRandomDraft();
  }
};

// Signs in before the menu loads, then leaves the scene to a hand that survives the loading.
// Otherwise its coroutine could go with the old scene.
void Show(engine::World& world, void (LobbyHand::*scene)(const std::string&), const std::string& of) {
  StandIn::SignedIn(world);
  world.scenes().Load("MainMenu");
  engine::Object& object = world.Create("LobbyHand");
  object.SurviveScenes();
  auto& hand = object.Add<LobbyHand>();
  hand.Start(hand.Play(scene, of));
}

}  // namespace

void ShowLobby(engine::World& world, const std::string& of) { Show(world, &LobbyHand::Lobby, of); }

void ShowDraft(engine::World& world, const std::string& of) {
  // "versus" alone needs no lobby; each other word is left to Draft.
  Show(world, of == "versus" ? &LobbyHand::Versus : &LobbyHand::Draft, of);
}

}  // namespace app
