/*
 * Ties the friends window together: one set of friend lists serves the pages and the chat, and the
 * server's events feed it. A new list replaces `_lists` whole, the chat finds its friend in it
 * again, and then rows and chat header are redrawn. The subscriptions are made once, in Built(),
 * and go on while the window is closed, so handlers that only matter on screen ask IsOpen() first.
 */
#include "features/social/friends/friends_window.h"

#include "base/log.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "net/connection/connection.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using net::NetworkManager, ui::Loc, ui::SoundManager, ui::Sounds;
using Id = const std::string&;

bool FriendsWindow::TryShow(Tab tab) {
  if (IsAvailable()) Instance().Show(tab);
  return IsAvailable();
}

void FriendsWindow::Built() {
  // `_actions` takes the chat, so that comes before it, and the handlers set up below reach into
  // all of these parts.
  _pages.emplace(*_view, _lists);
  _add.emplace(*_view, _lists);
  _chat.emplace(*_view, _lists);
  _actions.emplace(*_view, *_chat);
  Wire();
  FollowFriends();
  FollowChat();
  FollowActions();
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &FriendsWindow::RefreshAll);
}

void FriendsWindow::Wire() {
  for (Tab tab : {Tab::Friends, Tab::Requests, Tab::Add})
    WhenClicked(_view->tabButtons[static_cast<int>(tab)], *this, [this, tab] {
      // A click on the current tab gets no tab sound, but SetTab() still runs and opens the add
      // page afresh.
      if (tab != _tab) ui::UiSfx::Replace(&Sounds::uiTab);
      SetTab(tab);
    });
  WhenClicked(_view->friendsEmptyAddButton, *this, [this] { SetTab(Tab::Add); });
  for (Ref<Button> button : {_view->chatProfileButton, _view->chatAvatarButton, _view->chatNameButton})
    WhenClicked(button, *this, &FriendsWindow::OpenFriendProfile);
  _pages->onFriendClicked = [this](Id userId) { _chat->Toggle(userId); };
  _pages->onAvatarClicked = [this](Id userId) { OpenProfile(userId); };
  _chat->onMarksChanged = [this] { RefreshFriends(); };
}

void FriendsWindow::Show(Tab tab) {
  if (!Open()) return;
  _actions->HideBoxes();
  _chat->Close();
  SetActive(_view->chatProfileButton, ProfileEntrance::Available());
  SetTab(tab);
  RefreshAll();
  ui::AskServer(_view, &FriendLists::AskAnew);
}

void FriendsWindow::Close() {
  // The optionals are filled together with the view; without one, `_chat->` would reach into
  // nothing.
  if (!_view) return;
  _chat->Close();
  _actions->HideBoxes();
  Window::Close();
}

void FriendsWindow::CloseOnEscape() {
  // One press undoes one layer: first the topmost box, then the chat, and only with neither left
  // the window itself.
  if (_actions->HideTopBox()) return;
  _chat->Friend() ? _chat->Close() : Close();
}

void FriendsWindow::SetTab(Tab tab) {
  _tab = tab;
  for (std::size_t i = 0; i < _view->pages.size(); ++i) {
    bool isCurrent = static_cast<Tab>(i) == tab;
    SetActive(_view->pages[i], isCurrent);
    SetActive(_view->tabLines[i], isCurrent);
    SetColor(_view->tabLabels[i], isCurrent ? _view->tabActiveColor : _view->tabColor);
  }
  if (tab == Tab::Add) _add->Open();
}

void FriendsWindow::RefreshAll() {
  if (!IsOpen()) return;
  RefreshFriends();
  _pages->RefreshRequests();
}

void FriendsWindow::RefreshFriends() {
  if (!IsOpen()) return;
  _pages->RefreshFriends(_chat->FriendId());
  _chat->RefreshHeader();
}

// --- the server ---

void FriendsWindow::FollowFriends() {
  net::FriendsChannel& channel = NetworkManager::Instance().friends;
  WhileAlive(channel.OnFriendsListReceived, [this](const auto& friends, const auto& pending, const auto& sent) {
    _lists = {friends, pending, sent};
    // The chat looks its friend up right after the swap, before RefreshAll() draws its header from
    // the new lists.
    _chat->FindFriendAgain();
    RefreshAll();
  });
  // These events are not worked into the lists, they only make the window ask for them whole.
  // Closed, it can skip that, as Show() asks anyway.
  auto askAnew = [](const auto&...) {
    if (IsOpen()) FriendLists::AskAnew();
  };
  WhileAlive(channel.OnFriendRequestReceived, askAnew);
  WhileAlive(channel.OnFriendRequestAccepted, askAnew);
  WhileAlive(channel.OnFriendRequestDeclined, askAnew);
  WhileAlive(channel.OnFriendRemoved, askAnew);
  WhileAlive(channel.OnFriendOnline, [this](Id userId, Id) { OnPresence(userId, true); });
  WhileAlive(channel.OnFriendOffline, [this](Id userId) { OnPresence(userId, false); });
  WhileAlive(channel.OnSearchPlayerResult, [this](bool found, Id username, Id userId, bool isOnline) {
    // The lobby's invite window searches over the same event, so an answer counts here only while
    // the add tab is up.
    if (IsOpen() && _tab == Tab::Add) _add->OnSearchResult(found, username, userId, isOnline);
  });
  WhileAlive(NetworkManager::Instance().connection.OnDisconnected, [this] {
    // Over a lost connection neither the search nor the lobby that an invitation waits for will be
    // answered.
    _add->EndWaiting();
    _actions->invitation.Forget();
  });
  WhileAlive(channel.OnFriendRequestSent, [this](bool success, Id, Id username, Id error) {
    if (IsOpen()) _add->OnFriendRequestSent(success, username, error);
  });
}

void FriendsWindow::FollowChat() {
  NetworkManager& network = NetworkManager::Instance();
  WhileAlive(network.friends.OnChatHistoryReceived,
             [this](Id userId, const auto& page, bool hasMore) { _chat->OnChatHistory(userId, page, hasMore); });
  WhileAlive(network.friends.OnChatMessageReceived, [this](Id userId, Id, Id messageId, Id content, Id sentAt) {
    _chat->OnChatMessageReceived({messageId, userId, content, sentAt});
  });
  WhileAlive(network.friends.OnChatMessageSent,
             [this](Id userId, const auto& message) { _chat->OnChatMessageSent(userId, message); });
  WhileAlive(network.friends.OnChatMessageRefused, [this](const auto& line, Id error) {
    base::LogWarning("[Social] message non envoye : " + error);
    _chat->OnChatMessageRefused(line.friendUserId, line.content, error);
  });
}

void FriendsWindow::FollowActions() {
  NetworkManager& network = NetworkManager::Instance();
  auto onLobbyState = [this](const net::LobbyState& lobby) {
    // `exchange` stores the new id and gives back the old one: after "A", an update with "A" is no
    // change, while "B" counts as another lobby and closes the window. SendWaiting() stands first
    // in the condition below, so that a waiting invitation goes out in either case.
    bool isAnother = std::exchange(_lobbyId, lobby.lobbyId) != lobby.lobbyId;
    if (_actions->invitation.SendWaiting() || isAnother) Close();
  };
  // Without this start value the first update of a lobby entered before would look like a new one
  // and close the window.
  _lobbyId = network.lobby.CurrentLobbyId();
  WhileAlive(network.lobby.OnMatchFound, [this](const auto&) { Close(); });
  WhileAlive(network.lobby.OnLobbyCreated, onLobbyState);
  WhileAlive(network.lobby.OnLobbyUpdated, onLobbyState);
  WhileAlive(network.lobby.OnLobbyDisbanded, [this](Id) {
    _actions->invitation.Forget();
    _lobbyId.clear();
  });
  WhileAlive(network.lobby.OnInviteSent, [this](bool success, Id username, Id) {
    if (IsOpen()) _actions->OnInviteSent(success, username);
  });
  WhileAlive(network.spectating.OnSpectateError, [this](const net::Text& reason) {
    if (IsOpen()) _actions->OnSpectateError(reason);
  });
}

void FriendsWindow::OnPresence(Id userId, bool isOnline) {
  const net::FriendInfo* one = _lists.Find(userId);
  if (!one) return;
  // Must run before SetOnline() overwrites the old state: only a change from offline is heard, and
  // a repeated event for somebody online stays silent.
  if (isOnline && !one->isOnline && engine::ActiveScene() == MenuSceneName) SoundManager::Sfx(&Sounds::friendOnline);
  _lists.SetOnline(userId, isOnline);
  RefreshFriends();
}

// --- profiles ---

void FriendsWindow::OpenProfile(Id userId) {
  ProfileEntrance* profiles = ProfileEntrance::Available();
  if (!profiles) return;
  _profile = profiles->OpenFrom(userId, {.label = [] { return Loc::T("social.title"); },
                                         .reopen = [tab = _tab] { TryShow(tab); },
                                         .hide = &FriendsWindow::Hide});
}

void FriendsWindow::OpenFriendProfile() {
  ProfileEntrance* profiles = ProfileEntrance::Available();
  // A copy, because it is still needed after Close() has closed the chat.
  std::string userId = _chat->FriendId();
  if (!profiles || userId.empty()) return;
  // The view is only hidden here, not closed, so the chat with this friend is still there when the
  // player returns.
  _profile = profiles->OpenFrom(userId, {.label = [] { return Loc::TOr("social.back_label", "Amis"); },
                                         .reopen = [] { Instance().ReopenAfterProfile(); },
                                         .hide = [view = _view] { SetActive(view, false); }});
  // No surface means that the profile can't be opened with this way back; the window then closes
  // and the profile opens by itself.
  if (_profile) return;
  Close();
  profiles->Open(userId);
}

void FriendsWindow::ReopenAfterProfile() {
  SetActive(_view, true);
  RefreshAll();
  _chat->CatchUp();
}

}  // namespace features
