/*
 * Tests friendship, chat and invitations from both ends: Ann mostly through the screen, Bob and
 * others directly through their network channels. What arrives is then checked in the texts on
 * Ann's screen, in the state of her channels, or in what the other player received. Later tests
 * break the connection at chosen messages, to see that nothing is lost or sent twice. Pauses after
 * clicks matter throughout, since lists and windows change when the server's answer comes, not at
 * the click.
 */
#include "account/cognito_auth_service.h"
#include "app/social/among_friends.h"
#include "base/date.h"
#include "features/social/friend_request_tracker.h"
#include "features/social/invitations/invitation_popup.h"
#include "features/social/invitations/lobby_invite_window.h"
#include "features/social/moderation/username_change_window.h"
#include "features/social/older/friends_panel.h"
#include "menu/lobby/pending_lobby_invites.h"
#include "menu/shell/destinations.h"
#include "net/lobby/lobby_channel.h"
#include "ui/notice/on_screen.h"
#include "ui/pips/pip_counts.h"
#include "ui/settings/settings_panel.h"

using namespace features;

TEST_CASE("two players become friends, write to each other and meet in a lobby") {
  AmongFriends game;
  std::string heard;
  game.bob.network.friends.OnChatMessageReceived.Connect([&](auto&, auto&, auto&, auto& text, auto&) { heard = text; });
  game.Act("click Social; wait 0.2; click friendsEmptyAddButton; click addInput; type Nobody; key Enter");
  CHECK(game.Shows("Aucun joueur ne s'appelle"));
  // Neither the blanks nor the small letter may keep the search from finding Bob.
  SetText(game.view().addInput, " bob ");
  game.Act("click addSearchButton; wait 0.3; click addSendButton");
  CHECK(game.Shows("Demande envoyée à Bob."));
  game.bob.network.friends.RespondFriendRequest(game.ann, true);
  game.Act("click FriendsTab");
  // Markup in a message must be shown as it was written and not take effect, hence the tags. Until
  // the chat is opened, the row says that there is a new message in the place where it otherwise
  // says that Bob is online.
  game.BobWrites("<b>salut</b>");
  CHECK(game.TextsIn(game.view().friendsContent) == "EN LIGNE|Bob|Nouveau message");

  game.Act("click Bob; wait 0.3; click chatInput; type prêt; key Enter");
  CHECK(heard == "prêt");
  CHECK(game.Shows("<b>salut</b>"));
  CHECK(game.TextsIn(game.view().friendsContent) == "EN LIGNE|Bob|En ligne");
  CHECK_FALSE(game.IsActive("friendsBadge"));

  // Ann has no lobby yet, so the invitation makes one and takes her to its page, with Bob's answer
  // still pending.
  game.Act("click chatInviteButton");
  CHECK_FALSE(FriendsWindow::IsOpen());
  CHECK(game.navigator().IsPageActive("Lobby"));
  REQUIRE(menu::PendingLobbyInvites::Entries().size() == 1);
  game.bob.network.lobby.RespondLobbyInvite(game.bob.network.lobby.LastInvite().value().lobbyId, true);
  game.Run(0.5);
  CHECK(game.network().lobby.CurrentLobbyState().value().players.size() == 2);
}

TEST_CASE("the friends' window gives way to a lobby that one enters, and to a found match") {
  AmongFriends game;
  game.Act("click Social");
  // Without this, a window that hadn't opened at all would pass for one that gave way.
  REQUIRE(FriendsWindow::IsOpen());
  SUBCASE("a friend's lobby") {
    game.bob.network.lobby.CreateLobby("Duel");
    game.standIn.Settle();
    game.bob.network.lobby.InviteToLobby(game.ann);
    game.standIn.Settle();
    game.network().lobby.RespondLobbyInvite(game.bob.network.lobby.CurrentLobbyId(), true);
  }
  SUBCASE("a match") { game.network().lobby.OnMatchFound.Raise({}); }
  game.Run(0.5);
  CHECK_FALSE(FriendsWindow::IsOpen());

  FriendsWindow::TryShow(FriendsTab::Friends);
  game.bob.network.lobby.ChangeTurnDuration(60, false, false, 0);  // what happens in that lobby leaves it open
  game.Run(0.5);
  CHECK(FriendsWindow::IsOpen());
}

TEST_CASE("a request is announced, counted, and answered from its toast") {
  AmongFriends game({.isPhone = true});
  game.bob.network.friends.SendFriendRequest(game.ann);
  game.Run(0.6);
  CHECK(ui::PipCounts::Of(ui::PipSource::FriendRequests) == 1);
  CHECK(game.Sent("\"getFriendsList\"") == 1);  // with the connection; no list is open
  game.Act("click VOIR");
  CHECK(game.TextsIn(game.view().requestsContent) == "REÇUES|Bob|à l'instant");
  game.Act("click acceptButton");
  CHECK(FriendRequestTracker::Instance().PendingCount() == 0);
  CHECK(game.Shows("1 en ligne"));
  // The number of friends online must also go down while the window is open.
  game.bob.network.Disconnect();
  game.Run(0.3);
  CHECK(game.Shows("0 en ligne"));
}

TEST_CASE("an unread message still counts when the menu comes back") {
  AmongFriends game;
  game.Command("friends Ann Bob");
  game.BobWrites("salut");
  CHECK(game.IsActive("friendsBadge"));
  // A new scene has a new badge, so the count must be kept outside the scene and shown again.
  engine::LoadScene("MainMenu");
  game.Run(0.5);
  CHECK(game.IsActive("friendsBadge"));
}

TEST_CASE("a friend in a match can't be invited, but watched") {
  AmongFriends game;
  // Sorting by bytes would put "Alice" before "alain" and "zoe". The expected list ignores case,
  // and has whoever is in a match above those who are offline.
  for (std::string name : {"zoe", "Alice", "alain"}) game.standIn.AccountOf(name), game.Command("friends Ann " + name);
  game.ChatWithBob();
  CHECK_FALSE(IsActive(game.view().chatSpectateButton));
  game.Command("duel Bob bot");
  CHECK(game.TextsIn(game.view().friendsContent) ==
        "EN PARTIE|Bob|En partie|HORS LIGNE|alain|Hors ligne|Alice|Hors ligne|zoe|Hors ligne");
  CHECK_FALSE(IsActive(game.view().chatInviteButton));
  game.Do("click chatSpectateButton");
  game.Reach("Game");
  // Watching means being in Bob's own game, so the ids have to be the same.
  CHECK(game.network().CurrentGameId() == game.bob.network.CurrentGameId());
  CHECK_FALSE(FriendsWindow::IsOpen());
}

TEST_CASE("Escape closes one thing at a time, and a friend goes only after a yes") {
  AmongFriends game;
  game.ChatWithBob();
  // Three layers lie on each other: the question, the chat, the window. One Escape takes away the
  // topmost and leaves the next.
  game.Act("click chatRemoveButton; key Escape");
  CHECK((!IsActive(game.view().confirmRoot) && IsActive(game.view().chat)));
  game.Act("key Escape");
  CHECK((!IsActive(game.view().chat) && FriendsWindow::IsOpen()));
  game.Act("click Bob; wait 0.2; click chatRemoveButton; wait 0.1; click confirmYesButton");
  CHECK((!IsActive(game.view().chat) && IsActive(game.view().friendsEmpty)));
  game.Act("key Escape");
  CHECK_FALSE(FriendsWindow::IsOpen());
}

TEST_CASE("older messages come a page at a time, above the reader's place") {
  AmongFriends game;
  // Writes n0 to n64. The chat opens with the newest 30, n35 to n64, and the page above brings n5
  // to n34.
  for (int i = 0; i < 65; ++i) {
    if (i == 0) game.Command("friends Ann Bob");
    game.BobWrites("n" + std::to_string(i));
  }
  game.ChatWithBob();
  auto bubbles = [&] { return game.view().chatContent->AllInChildren<ChatBubbleView>(); };
  REQUIRE(bubbles().size() == 30);
  CHECK(game.view().chatScroll->Position().y == doctest::Approx(0));
  // Scrolls to the top, which calls for the older page. The bubble now at index 0, n35, is at
  // index 30 afterwards and has to stand at the same height, or the reader would lose his place.
  game.view().chatScroll->SetPosition({0, 1});
  float seenAt = bubbles()[0]->transform().Position().y;
  game.Run(1);
  REQUIRE(bubbles().size() == 60);
  CHECK(bubbles()[0]->messageText->text == "n5");
  CHECK(bubbles()[30]->transform().Position().y == doctest::Approx(seenAt).epsilon(0.01));
}

TEST_CASE("messages are grouped by writer, pause and day") {
  AmongFriends game;
  game.ChatWithBob();
  base::Date local = base::LocalDate(base::UtcMilliseconds());
  constexpr std::int64_t minute = 60'000, day = 24 * 60 * minute;
  // Moves the present to 12:00:00 local time. At 15:20:30 the sum is (-3 * 60 - 20) minutes, or
  // -200, less 30 seconds. Starting from noon keeps the messages of one group on the same day,
  // whenever the test runs.
  std::int64_t noon = base::UtcMilliseconds() + ((12 - local.hour) * 60 - local.minute) * minute - local.second * 1000;
  // The messages are handed in directly because their times must be chosen. A pause of exactly 10
  // minutes still belongs to the group, while the last message comes 10 minutes and 1 second after
  // its forerunner and starts another. The time under a group is that of its last message.
  for (std::int64_t when : {noon - day, noon, noon + 10 * minute, noon + 20 * minute + 1000})
    game.Hear(base::Json::Object({{"type", "chatMessageReceived"},
                                  {"fromUserId", game.bob.UserId()},
                                  {"content", "x"},
                                  {"sentAt", base::IsoText(when)}})
                  .Write());
  CHECK(game.TextsIn(game.view().chatContent) == "HIER|x|12:00|AUJOURD'HUI|x|x|12:10|x|12:20");
  float newest = ui::OnScreen(*game.view().chatContent->Children().back()).y;
  CHECK(newest - ui::OnScreen(game.view().chatScroll->object()).y < 20);  // phones show no more above their keyboard
}

TEST_CASE("the way back from a profile leads to the same chat") {
  // Takes the place of the profile's entrance for as long as it lives. It is declared before the
  // game and so destroyed after it: the game can't meet an entrance that is gone.
  struct Profiles : ProfileEntrance {
    Profiles() : before(std::exchange(Current, this)) {}
    ~Profiles() override { Current = before; }
    bool IsAvailable() const override { return true; }
    bool Open(const std::string&) override { return false; }
    Ref<menu::ExternalSurface> OpenFrom(const std::string& userId, WayBack way) override {
      // Keeps the way back before hiding the window, so that the test can call reopen when it
      // likes.
      shown = userId, back = way;
      return way.hide(), surface;
    }
    ProfileEntrance* before;
    std::string shown;
    WayBack back;
    menu::ExternalSurface surface;
  } profiles;
  AmongFriends game;
  game.ChatWithBob();
  game.Act("click chatProfileButton");
  CHECK((profiles.shown == game.bob.UserId() && !FriendsWindow::IsOpen()));
  // Arrives while the chat is hidden, and must be in it when it comes back.
  game.BobWrites("meanwhile");
  profiles.back.reopen();
  CHECK(game.Shows("meanwhile"));
}

TEST_CASE("the invite window filters friends, finds strangers, and makes the lobby") {
  AmongFriends game;
  app::OtherPlayer& cleo = game.standIn.AddPlayer("Cleo");
  game.Command("friends Ann Bob");
  LobbyInviteWindow::TryShow({});
  // A capital O finds the small one in "Bob", and the name keeps its own spelling around the
  // coloured letter.
  game.Act("wait 0.2; type O");
  CHECK(game.Shows("B<color=#46DCFF>o</color>b"));
  // Cleo is no friend of Ann's, so the filter has nothing to show for her. Enter looks among the
  // other players.
  game.Act("key Backspace; type cleo; key Enter");
  CHECK(game.Shows("JOUEUR TROUVÉ"));
  game.Act("click inviteButton");
  game.Run(0.3);
  CHECK(cleo.network.lobby.LastInvite().value().fromUsername == "Ann");
  CHECK_FALSE(LobbyInviteWindow::IsOpen());  // the lobby's page has taken its place
  CHECK(game.Shows("Invitation envoyée"));
}

TEST_CASE("an invitation waits for an answer, whatever Escape says") {
  AmongFriends game;
  // Two things are open before the invitation comes. Escape must not dismiss the popup above them,
  // and joining must clear both away.
  REQUIRE(menu::Destinations::TryOpen(menu::Destination::ArenaLessons));
  ui::SettingsPanel::OfScene()->Open();
  game.bob.network.lobby.CreateLobby("Duel", 30);
  game.Run(0.2);
  game.bob.network.lobby.InviteToLobby(game.ann);
  game.Act("wait 0.2; key Escape");
  REQUIRE(InvitationPopup::IsOpen());
  CHECK(game.Shows("Duel 1v1 · 30 s par tour"));
  game.Act("click REJOINDRE");
  CHECK(game.network().lobby.CurrentLobbyId() == game.bob.network.lobby.CurrentLobbyId());
  CHECK_FALSE(menu::Destinations::IsOpen(menu::Destination::ArenaLessons));  // it would lie over the lobby
  CHECK_FALSE(IsActive(ui::SettingsPanel::OfScene()));
}

TEST_CASE("an invitation that comes while a name is typed waits below that window") {
  bool isPhone = false;
  SUBCASE("by keyboard") {}
  SUBCASE("on a phone, whose keyboard stays") { isPhone = true; }
  AmongFriends game({.isPhone = isPhone});
  UsernameChangeWindow::Open();
  game.bob.network.lobby.CreateLobby("Duel");
  game.Run(0.2);
  game.bob.network.lobby.InviteToLobby(game.ann);
  game.Run(0.2);
  REQUIRE(InvitationPopup::IsOpen());
  // The typing goes to the name window although the invitation is already there. The field starts
  // out with the present name, so "Roger" is added to "Ann". Once that window has closed, the
  // invitation can be clicked.
  game.Act("type Roger; click VALIDER; wait 0.6; click REJOINDRE");
  CHECK(account::CognitoAuthService::Username() == "AnnRoger");
  CHECK(game.network().lobby.CurrentLobbyId() == game.bob.network.lobby.CurrentLobbyId());
}

TEST_CASE("an invitation outlives the lobby in which it came") {
  AmongFriends game;
  auto invite = [&](app::OtherPlayer& host) {
    host.network.lobby.CreateLobby("Duel");
    // The lobby has to exist on the server before anyone can be invited to it.
    game.standIn.Settle();
    host.network.lobby.InviteToLobby(game.ann);
    game.Run(0.3);
  };
  app::OtherPlayer& cleo = game.standIn.AddPlayer("Cleo");
  invite(game.bob);
  game.Act("click REJOINDRE");
  invite(cleo);
  // Ann sits in Bob's lobby with Cleo's invitation unanswered. That Bob goes must not take it
  // away.
  game.bob.network.lobby.LeaveLobby();
  game.Run(0.3);
  game.Act("click REJOINDRE");
  CHECK(game.network().lobby.CurrentLobbyId() == cleo.network.lobby.CurrentLobbyId());

  invite(game.bob);
  REQUIRE(InvitationPopup::IsOpen());
  // With this reason, the news that the lobby is gone does withdraw the open invitation, unlike
  // Bob's departure above.
  game.Hear(R"({"type": "lobbyDisbanded", "reason": "lobbyNotFound"})");  // after a long break
  CHECK_FALSE(InvitationPopup::IsOpen());
}

TEST_CASE("without its window, the older panel has friends, requests and a chat") {
  AmongFriends game;
  // Takes the window's prefab out of the screen's asset, which leaves the older panel in charge.
  // The destructor puts it back, also when a REQUIRE ends the test early, so that later tests have
  // the window again.
  struct Without {
    SocialScreenSO::Layout kept = std::exchange(SocialScreenSO::Load()->friendsWindowPrefab, nullptr);
    ~Without() { SocialScreenSO::Load()->friendsWindowPrefab = kept; }
  } without;
  FriendsPanel& panel = *FriendsPanel::Instance();
  game.standIn.AccountOf("Cleo");
  game.bob.network.friends.SendFriendRequest(game.ann);
  game.Act("click Social; wait 0.3; click addFriendTabButton; click addFriendInput; type Cleo; click searchAddButton");
  game.Act("click sendRequestButton; wait 0.3; click requestsTabButton");
  CHECK(game.TextsIn(panel.requestsContent) == "REÇUES|Bob|ENVOYÉES|Cleo (envoyée)");
  // Pressed by its place in the list: the button at index 1 accepts Bob's request, and the chat
  // below depends on that.
  panel.requestsContent->AllInChildren<Button>()[1]->Invoke();
  game.Act("click friendsTabButton");
  game.BobWrites("salut");
  CHECK(panel.UnreadCount() == 1);
  game.Act("click Friend; wait 0.3; click messageInput; type hello; key Enter");
  CHECK(panel.UnreadCount() == 0);
  CHECK((game.Shows("salut") && game.Shows("hello")));
  game.Act("click inviteButton");
  CHECK(game.bob.network.lobby.LastInvite().has_value());
  CHECK_FALSE(panel.IsVisible());
  game.Act("click Social; wait 0.3; click Friend; wait 0.3; click ChatInvite");
  // One invitation from the list and one from the chat make two messages.
  CHECK(game.Sent("\"inviteToLobby\"") == 2);
}

TEST_CASE("times, modes and filters in words") {
  RunningGame game;
  // The pairs stand on both sides of a border: 59 seconds are still "now" and 60 are a minute,
  // 3599 are 59 minutes and 3600 an hour. "Yesterday" goes from 86400 to 172799 seconds, the last
  // before two full days. A time in the future, as from clocks that disagree, counts as now.
  for (auto [seconds, words] : std::initializer_list<std::pair<int, std::string>>{{-5, "à l'instant"},
                                                                                  {59, "à l'instant"},
                                                                                  {60, "il y a 1 min"},
                                                                                  {3599, "il y a 59 min"},
                                                                                  {3600, "il y a 1 h"},
                                                                                  {86'400, "hier"},
                                                                                  {172'799, "hier"},
                                                                                  {172'800, "il y a 2 j"}})
    CHECK(SocialUi::Ago(base::IsoText(base::UtcMilliseconds() - seconds * 1000)) == words);
  // A time that can't be read gives an empty text, not an error.
  CHECK(SocialUi::Ago("soon") == "");
  CHECK(SocialUi::ModeLine("", 45, false) == "");
  CHECK(SocialUi::ModeLine("tdmultiplayer", 0, false) == "Duel 1v1");
  CHECK(SocialUi::ModeLine("Duel", 45, true) == "Duel 1v1 · temps illimité");
  CHECK(SocialUi::Matches("Zoé", " zoe "));
  CHECK_FALSE(SocialUi::Matches("", "z"));
  // Found without regard to case or accent, but shown as written: "le" marks "Lé".
  CHECK(SocialUi::Highlight("Léa", "le") == "<color=#46DCFF>Lé</color>a");
  CHECK(SocialUi::Highlight("Léa", "x") == "Léa");
}

TEST_CASE("what is written without a connection stays in its field, and what was lost with one is sent again") {
  AmongFriends game;
  std::vector<std::string> heard;
  game.bob.network.friends.OnChatMessageReceived.Connect(
      [&](auto&, auto&, auto&, auto& text, auto&) { heard.push_back(text); });
  game.ChatWithBob();
  game.Act("click chatInput; type un; key Enter");
  game.Command("fault Ann chatMessageSent Reset");  // the message arrives, but not the answer
  // Turns the next attempt to connect away, so that Ann is still offline when she writes the third
  // message.
  game.Command("fault Ann * RefuseOpen");
  game.Act("type deux; key Enter");
  REQUIRE_FALSE(game.network().IsConnected());
  // Written offline, the text isn't sent but stays in the field with a sentence about it. Once the
  // connection is back, Enter is enough.
  game.Act("type trois; key Enter");
  CHECK(game.Shows("Tu n'es pas connecté au serveur"));
  CHECK(game.view().chatInput->text == "trois");
  float endOfChat = ui::OnScreen(game.view().chatScroll->object()).y;
  CHECK(ui::OnScreen(*game.view().chatContent->Children().back()).y > endOfChat - 1);
  CHECK(ui::OnScreen(game.view().chatFeedbackText->object()).Top() <= endOfChat);  // above a phone's keyboard

  // Without a connection no invitation may be noted as pending, since none went out.
  game.Act("click chatInviteButton");
  CHECK(menu::PendingLobbyInvites::Entries().empty());
  game.Act("click infoOkButton");
  game.RunUntil([&] { return game.network().IsConnected(); }, 40);
  game.Act("click chatInput; key Enter");
  // Bob had "deux" before the line broke, but Ann's side couldn't know. Sending it again must not
  // make him hear it twice, nor give Ann a fourth bubble.
  CHECK(base::Join(heard, " ") == "un deux trois");
  CHECK(game.view().chatContent->AllInChildren<ChatBubbleView>().size() == 3);
}

TEST_CASE("who is accepted as the line breaks is a friend when it is back") {
  AmongFriends game;
  game.bob.network.friends.SendFriendRequest(game.ann);
  game.Act("wait 0.3; click Social; wait 0.3; click RequestsTab");
  // The line breaks before the server has read Ann's yes. No further click follows, so the game
  // itself has to bring the answer once it is connected again.
  game.Command("fault Ann respondFriendRequest Unread");
  game.Act("click acceptButton");
  game.RunUntil([&] { return game.Shows("1 en ligne"); }, 40);
}

TEST_CASE("a search or a friend request whose answer got lost can be sent again") {
  AmongFriends game;
  // Two kinds of loss: the search breaks off before the server reads it, the friend request when
  // its answer is due. In both cases the window must say so and stop waiting, so that the player
  // can try again.
  game.Command("fault Ann searchPlayer Unread");
  game.Act("click Social; wait 0.2; click friendsEmptyAddButton; click addInput; type Bob; key Enter; wait 0.3");
  CHECK(game.Shows("Pas de réponse du serveur"));
  game.RunUntil([&] { return game.network().IsConnected(); }, 40);
  // The name is still in the field, so Enter alone repeats the search.
  game.Act("key Enter; wait 0.3");
  game.Command("fault Ann friendRequestSent Reset");
  game.Act("click addSendButton; wait 0.2");
  CHECK(game.Shows("Pas de réponse du serveur"));
  CHECK(game.view().addSendButton->isInteractable);
}
