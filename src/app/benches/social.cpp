// Friends, invitations and the moderators' windows, for a player who has company.
#include "app/benches/pages.h"

#include "app/stand_in/other_player.h"
#include "app/stand_in/stand_in.h"
#include "features/social/friends/friends_window.h"
#include "features/social/invitations/lobby_invite_window.h"
#include "features/social/moderation/report_window.h"
#include "features/social/moderation/username_change_window.h"
#include "features/social/older/friends_panel.h"
#include "features/social/social_toast.h"
#include "net/lobby/lobby_channel.h"
#include "net/social/friends_channel.h"

namespace app {
namespace {

using namespace features;

// Lets Bob and Ann write to each other, each line through the sender's own network manager and
// addressed to the other's user id. The flag in the table picks the sender: true is Bob, false is
// Ann.
void Talk(StandIn& standIn, OtherPlayer& bob) {
  net::NetworkManager& ann = net::NetworkManager::Instance();
  constexpr std::pair<bool, std::string_view> lines[] = {
      {true, "Salut !"},
      {true, "Tu as vu la finale d'hier ? Son roi a traversé tout le plateau pour finir sur une banane."},
      {false, "Oui, je n'en reviens toujours pas"},
      {false, "On se fait un duel ?"},
      {true, "Prépare-toi à perdre"}};
  for (auto [isBobs, line] : lines) {
    (isBobs ? bob.network : ann).friends.SendChatMessage(isBobs ? ann.UserId() : bob.UserId(), std::string(line));
    standIn.Settle();
  }
}

// Builds Ann's social life: five friends, a request from Elsa, one of her own to Fred, Cleo in a
// duel and a chat with Bob. Bob is returned because several windows need him as a sender or a
// target.
OtherPlayer& BringCompany(StandIn& standIn) {
  net::NetworkManager& ann = net::NetworkManager::Instance();
  OtherPlayer& bob = standIn.AddPlayer("Bob");
  for (const char* name : {"Cleo", "Maximilien_1789"}) standIn.AddPlayer(name);
  standIn.AddPlayer("Elsa").network.friends.SendFriendRequest(ann.UserId());
  // Dino and Zoe are not added as players, unlike the names above; the next loop still befriends
  // them by name.
  for (const char* name : {"Dino", "Zoe"}) standIn.AccountOf(name);
  for (std::string name : {"Bob", "Cleo", "Maximilien_1789", "Dino", "Zoe"}) standIn.Command("friends Ann " + name);
  ann.friends.SendFriendRequest(standIn.AccountOf("Fred").userId);
  standIn.Command("duel Cleo bot");
  Talk(standIn, bob);
  SetActive(engine::World::Current().Find<SocialToastView>(), false);  // of the request
  return bob;
}

// Opens what the state names. An unknown or empty state ends in the last branch, the FriendsPanel,
// where "older" leads as well.
void ShowWindow(StandIn& standIn, const std::string& state) {
  // Returns before BringCompany, because this state has to show the window without friends or
  // requests.
  if (state == "empty") return void(FriendsWindow::TryShow(FriendsTab::Friends));
  OtherPlayer& bob = BringCompany(standIn);
  std::string ann = net::NetworkManager::Instance().UserId();
  auto report = [&](std::string text) { ReportWindow::Open(ReportTarget::Chat(bob.UserId(), "Bob", "1", text)); };
  if (state == "requests") FriendsWindow::TryShow(FriendsTab::Requests);
  else if (state == "add") FriendsWindow::TryShow(FriendsTab::Add);
  else if (state == "invite") LobbyInviteWindow::TryShow({});
  else if (state == "toast") standIn.AddPlayer("Gaspard").network.friends.SendFriendRequest(ann);
  else if (state == "report") report("Prépare-toi à perdre");
  else if (state == "long-report") report(std::string(300, 'W'));
  else if (state == "rename") UsernameChangeWindow::Open();
  else if (state == "banned") standIn.Command("ban Ann 2099-03-05T18:00:00Z Insultes répétées dans le chat");
  else if (state == "blocked") standIn.Command("block Ann permanent");
  else if (state == "invitation") {
    // The lobby has to exist before Bob can invite to it, hence the settling in between.
    bob.network.lobby.CreateLobby("Duel");
    standIn.Settle();
    bob.network.lobby.InviteToLobby(ann);
  } else {
    // Taken away before Show, so that the panel opens without this prefab. It is not put back, so
    // it stays null on the loaded object.
    if (state == "older") SocialScreenSO::Load()->friendsWindowPrefab = nullptr;
    FriendsPanel::Instance()->Show();
  }
  standIn.Settle();
}

struct Host : engine::Component {
  // The state is taken by value: the sequence runs on long after the caller's reference is gone.
  // It waits until the panel exists and Ann is connected, since ShowWindow uses both.
  engine::Sequence Show(StandIn* standIn, std::string state) {
    co_await engine::Until([] { return FriendsPanel::Instance() && net::NetworkManager::Instance().IsConnected(); });
    co_await engine::Seconds(0.2);
    ShowWindow(*standIn, state);
  }
};

}  // namespace

// Signs in first, then starts the waiting sequence, then loads the menu. The host must survive the
// change of scenes, or the sequence would end with its object before the menu is there.
void ShowSocial(engine::World& world, const std::string& state) {
  StandIn& standIn = StandIn::SignedIn(world);
  engine::Object& object = world.Create("Host");
  object.SurviveScenes();
  Host& host = object.Add<Host>();
  host.Start(host.Show(&standIn, state));
  engine::LoadScene("MainMenu");
}

}  // namespace app
