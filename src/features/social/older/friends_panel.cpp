#include "features/social/older/friends_panel.h"

#include "features/social/friend_request_tracker.h"
#include "features/social/friends/friends_window.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"

namespace features {

using Id = const std::string&;

void FriendsPanel::Created() {
  _instance = this;
  FriendRequestTracker::Instance();  // the pips that it feeds come with the first menu, too
  WhenClicked(closeButton, *this, &FriendsPanel::Hide);
  WhenClicked(friendsTabButton, *this, [this] { SetTab(Tab::Friends); });
  WhenClicked(requestsTabButton, *this, [this] { SetTab(Tab::Requests); });
  WhenClicked(addFriendTabButton, *this, [this] { SetTab(Tab::Add); });
  WireActions();
  if (chatPanel) WhileAlive(chatPanel->OnChatClosed, &FriendsPanel::CloseActionPanel);
}

void FriendsPanel::Enabled() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  FollowFriends(network);
  FollowActions(network);
}

void FriendsPanel::FollowFriends(net::NetworkManager& network) {
  net::FriendsChannel& channel = network.friends;
  WhileEnabled(channel.OnFriendsListReceived, [this](const auto& friends, const auto& pending, const auto& sent) {
    _lists = {friends, pending, sent};
    BuildFriendRows();
    BuildRequestRows();
  });
  auto askAnew = [](const auto&...) { FriendLists::AskAnew(); };
  WhileEnabled(channel.OnFriendRequestReceived, askAnew);
  WhileEnabled(channel.OnFriendRequestAccepted, askAnew);
  WhileEnabled(channel.OnFriendRequestDeclined, askAnew);
  WhileEnabled(channel.OnFriendRemoved, askAnew);
  auto rebuildIf = [this](bool hasChanged) {
    if (hasChanged && _currentTab == Tab::Friends) BuildFriendRows();
  };
  WhileEnabled(channel.OnFriendOnline, [=, this](Id userId, Id) { rebuildIf(_lists.SetOnline(userId, true)); });
  WhileEnabled(channel.OnFriendOffline, [=, this](Id userId) { rebuildIf(_lists.SetOnline(userId, false)); });
  WhileEnabled(channel.OnChatMessageReceived, [=, this](Id userId, const auto&...) {
    bool isRead = chatPanel && chatPanel->IsVisible() && chatPanel->CurrentFriendUserId() == userId;
    rebuildIf(!isRead && _lists.MarkUnread(userId));
  });
}

void FriendsPanel::Show() {
  bool hasWindow = FriendsWindow::TryShow(Tab::Friends);
  SetActive(panelRoot, !hasWindow);
  if (hasWindow && chatPanel) chatPanel->Hide();
  if (hasWindow) return;
  SetTab(Tab::Friends);
  BuildFriendRows();
  BuildRequestRows();
  FriendLists::AskAnew();
}

void FriendsPanel::Hide() {
  FriendsWindow::Hide();
  SetActive(panelRoot, false);
  CloseActionPanel();
  if (chatPanel) chatPanel->Hide();
}

bool FriendsPanel::IsVisible() const { return IsActive(panelRoot) || FriendsWindow::IsOpen(); }

int FriendsPanel::UnreadCount() const {
  return static_cast<int>(std::ranges::count_if(_lists.friends, &net::FriendInfo::hasUnread));
}

void FriendsPanel::SetTab(Tab tab) {
  _currentTab = tab;
  CloseActionPanel();
  SetActive(friendsTabContent, tab == Tab::Friends);
  SetActive(requestsTabContent, tab == Tab::Requests);
  SetActive(addFriendTabContent, tab == Tab::Add);
  if (tab != Tab::Add) return;
  _searchedUserId.clear();
  SetText(addFriendStatusText, "");
  SetActive(sendRequestButton, false);
}

}  // namespace features
