#include "app/menu/in_menu.h"
#include "match/orchestration/hand_offs.h"
#include "menu/shell/social_windows.h"
#include "net/lobby/lobby_channel.h"

using menu::MenuState;

namespace {

// With the scene's own plain panels.
struct Alone : InMenu {
  // The base has started the menu by the time this runs, so the windows it made are set aside
  // here. The destructor puts them back while the base still exists.
  menu::SocialWindows* before = std::exchange(menu::SocialWindows::Current, nullptr);
  Alone() { AddPage("Lobby"); }
  ~Alone() { menu::SocialWindows::Current = before; }

  void FindBob() {
    controller().OnFriendInviteClicked();
    Hear(R"({"type":"searchPlayerResult","found":true,"username":"Bob","targetUserId":"b","isOnline":true})");
  }
  // What is added goes inside lobbyState, so it has to begin with a comma.
  void HearOfLobby(const std::string& type, const std::string& more = "") {
    Hear(R"({"type":")" + type + R"(","lobbyState":{"lobbyId":"l","hostUserId":"b")" + more + "}}");
  }
};

}  // namespace

TEST_CASE("who is invited from the menu is asked once the lobby stands") {
  Alone game;
  // The server's own answer is swallowed, so the test decides when the lobby stands and can see
  // that no invitation goes out before.
  game.standIn.Command("fault Ann lobbyCreated Swallow");
  game.FindBob();
  game.Do("click sendInviteButton; wait 0.1");
  CHECK(game.Sent(R"("createLobby")") == 1);
  CHECK(game.logged.Has(R"("gameMode":"Duel")"));
  game.HearOfLobby("lobbyCreated");
  CHECK(game.Sent(R"("inviteToLobby","targetUserId":"b")") == 1);
  CHECK(game.Status() == "Invitation envoyée à Bob");
  CHECK(game.navigator().IsPageActive("Lobby"));

  game.Hear(R"({"type":"inviteDeclined","targetUsername":"Bob"})");
  // A refusal doesn't end the lobby: the host stays in it and can ask someone else.
  CHECK(game.Sent(R"("leaveLobby")") == 0);
  CHECK(game.controller().State() == MenuState::InLobby);
  CHECK(game.Status() == "Bob a décliné l'invitation");
  game.Run(10);
  CHECK(!game.IsActive("strip"));
}

TEST_CASE("who was only searched for is not invited to the next lobby") {
  Alone game;
  game.FindBob();
  // Bob was found, but the invite button wasn't clicked, so nothing is waiting for the lobby.
  game.HearOfLobby("lobbyCreated");
  CHECK(game.Sent(R"("inviteToLobby")") == 0);
  CHECK(game.controller().State() == MenuState::InLobby);
}

TEST_CASE("an invitation stays until it is answered or taken back by its own lobby") {
  Alone game;
  game.Hear(R"({"type":"inviteReceived","fromUsername":"Bob","lobbyId":"l"})");
  // Another lobby's cancellation must leave Bob's invitation open.
  game.Hear(R"({"type":"inviteCancelled","fromUsername":"Cleo","lobbyId":"other"})");
  CHECK(game.Shows("Bob t'invite"));
  game.Do("click ACCEPTER");
  CHECK(game.Sent(R"("respondLobbyInvite","lobbyId":"l","accept":true)") == 1);
  game.Hear(R"({"type":"inviteReceived","fromUsername":"Bob","lobbyId":"m"})");
  game.Hear(R"({"type":"inviteCancelled","fromUsername":"Bob","lobbyId":"m"})");
  CHECK(!game.IsActive("invitePopup"));
}

TEST_CASE("a lobby that searches lists its players, and says why it ends") {
  Alone game;
  game.HearOfLobby("lobbyUpdated", R"(,"gameMode":"TDMultiplayer","isSearching":true,"maxPlayers":4,)"
                                   R"("players":[{"userId":"b","username":"<b>Bob"}])");
  CHECK(game.Shows("1/4"));
  CHECK(game.Shows("Bob"));
  // The tag in front of the name must not be readable in the list.
  CHECK(!game.Shows("<b>Bob ★"));
  // A reason that isn't known gets the general line. The second round also shows that the message
  // is handled when the lobby is already gone.
  for (auto [reason, line] : {std::pair{"kicked", "Tu as été exclu du lobby"}, {"what", "Le lobby a été dissous"}}) {
    game.Hear(base::Format(R"({{"type":"lobbyDisbanded","reason":"{0}"}})", reason));
    CHECK(game.Status() == line);
    CHECK(!game.IsActive("lobbyPanel"));
  }
}

TEST_CASE("the friends' badge counts who has written and who wants to be a friend") {
  Alone game;
  auto& badge = *game.controller().notices->friendsBadgeText;
  game.Hear(R"({"type":"friendsList","friends":[{"userId":"b","hasUnread":true},{"userId":"c"}],)"
            R"("pendingRequests":[{"fromUserId":"d"}]})");
  CHECK(badge.text == "2");
  for (const auto& [writer, count] : {std::pair{"b", "2"}, {"c", "3"}, {"c", "3"}}) {
    game.Hear(base::Format(R"({{"type":"chatMessageReceived","fromUserId":"{0}"}})", writer));
    CHECK(badge.text == count);
  }
  // Missing lists count as empty, and a badge with nothing to count is hidden.
  game.Hear(R"({"type":"friendsList"})");
  CHECK(!IsActive(badge));
}

TEST_CASE("back in the menu a lobby that still stands comes before the one to return to") {
  Alone game;
  game.network().lobby.CreateLobby("Duel");
  game.Run(0.2);
  // Both ways into a lobby are open when the scene loads again. The one that stands wins, and the
  // other is cleared so that it can't take effect later.
  match::HandOffs::Get().PendingReturnLobby = "duel_bot";
  engine::LoadScene("MainMenu");
  game.Run(0.2);
  CHECK(game.controller().State() == MenuState::InLobby);
  CHECK(game.Sent(R"("lobbyPresent")") >= 1);
  CHECK(match::HandOffs::Get().PendingReturnLobby.empty());
}
