/*
 * Declares a screen with three tabs, a panel of actions for the selected friend and a chat beside
 * them. Its state is the last known lists, the open tab and the ids of the selected and the
 * searched user. Building the rows and acting on a friend are kept in separate sources that share
 * this state. Created and Enabled connect both halves.
 */
#pragma once
// The older friends screen of the main menu. It defers to the friends window, and shows itself only without that. While
// it is hidden its lists make no rows.

#include "features/social/friends/friend_deeds.h"
#include "features/social/friends/friend_lists.h"
#include "features/social/older/chat_panel.h"

namespace net {
// Only references to it appear below, so the full type isn't needed here.
class NetworkManager;
}

namespace features {

class FriendsPanel : public Component {
 public:
  using Tab = FriendsTab;

  // SetTab keeps one of the three contents active; panelRoot decides whether rows are made at all.
  Ref<Object> panelRoot, friendsTabContent, requestsTabContent, addFriendTabContent;
  Ref<Button> closeButton, friendsTabButton, requestsTabButton, addFriendTabButton;
  Ref<Object> friendListContainer, noFriendsText;
  Ref<Object> friendEntryPrefab;  // its first text is the name, its second the presence
  Ref<Object> friendActionPanel, removeConfirmPopup, actionInfoPopup;
  Ref<Button> inviteButton, removeFriendButton, spectateButton;
  Ref<Button> removeConfirmYesButton, removeConfirmNoButton, actionInfoOkButton;
  Ref<Text> inviteFeedbackText, removeConfirmText, actionInfoText;
  // The labels mark where the rows of received and sent requests begin. Their sibling index is
  // used as a place in requestsContent, so they have to be direct children of it.
  Ref<Object> requestsContent, receivedLabel, sentLabel, noRequestsText;
  Ref<Object> requestEntryPrefab;  // its buttons: its own, accept, decline
  Ref<InputField> addFriendInput;
  Ref<Button> searchAddButton, sendRequestButton;
  Ref<Text> addFriendStatusText;
  // May be absent, so it is tested before use.
  Ref<ChatPanel> chatPanel;
  FIELDS(FriendsPanel, panelRoot, friendsTabButton, requestsTabButton, addFriendTabButton, friendsTabContent,
         requestsTabContent, addFriendTabContent, friendListContainer, friendEntryPrefab, noFriendsText,
         friendActionPanel, inviteButton, removeFriendButton, spectateButton, inviteFeedbackText, removeConfirmPopup,
         removeConfirmText, removeConfirmYesButton, removeConfirmNoButton, actionInfoPopup, actionInfoText,
         actionInfoOkButton, requestsContent, receivedLabel, sentLabel, requestEntryPrefab, noRequestsText,
         addFriendInput, searchAddButton, sendRequestButton, addFriendStatusText, closeButton, chatPanel)

  static FriendsPanel* Instance() { return _instance.Get(); }  // none outside the main menu
  void Show();
  void Hide();
  bool IsVisible() const;
  void SetTab(Tab tab);
  bool CanInviteSelectedFriend() const { return !_selectedUserId.empty(); }
  // Counted from the last known lists, so it also works while the panel is hidden.
  int UnreadCount() const;

  void Created() override;
  void Enabled() override;

 private:
  void FollowFriends(net::NetworkManager& network);

  void BuildFriendRows();
  void BuildRequestRows();
  // The row belongs to requestsContent and lasts until the next BuildRequestRows, so the reference
  // is not for keeping.
  Object& AddRequestRow(const std::string& text, std::size_t place);

  // friends_panel_actions.cpp
  void WireActions();
  void FollowActions(net::NetworkManager& network);
  void Select(const std::string& userId);
  void CloseActionPanel();
  void Invite(const net::FriendInfo& one);
  void Search();
  void OnSearchResult(bool found, const std::string& username, const std::string& userId, bool isOnline);
  void SendRequest();
  void OnRequestSent(bool success, const std::string&, const std::string& username, const std::string& error);

  // Set in Created, so there is no instance before that has run.
  static inline Ref<FriendsPanel> _instance;
  FriendLists _lists;
  // Holds the request rows alone, which lets them be removed without touching the labels.
  std::vector<Ref<Object>> _requestEntries;
  // Ids, with empty for none. The searched one is cleared whenever the Add tab is opened.
  std::string _searchedUserId, _selectedUserId;
  LobbyInvitation _invitation;
  // Presence and unread changes rebuild the friend rows only while this is Friends.
  Tab _currentTab = Tab::Friends;
};

}  // namespace features
