/*
 * Turns the friend lists into rows and keeps them in step with the server. A full list from the
 * server replaces _lists, while presence and chat events patch single friends in it. Rows are made
 * only while panelRoot is active, so events that come while it is hidden change the data alone,
 * and Show builds both lists after it has activated the panel. Show first offers the job to the
 * friends window and stays hidden if that takes it.
 */
#include "features/social/older/friends_panel.h"

#include "engine/text/rich_text.h"
#include "features/parts.h"
#include "features/social/friends/friends_window.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using engine::Inactive, ui::Loc;

// Finds a part of a row by its position, inactive ones included, so the order inside the template
// matters. An index past the end gives null, not an error.
template <class T>
T* NthIn(Object& row, std::size_t index) {
  std::vector<T*> all = row.AllInChildren<T>(Inactive::Include);
  return index < all.size() ? all[index] : nullptr;
}

std::string PresenceText(const net::FriendInfo& one) {
  // Tested before isOnline, so a friend who is both reads as in game.
  if (one.isInGame) return Loc::T("code.friendspanel.en_partie");
  return one.isOnline ? Loc::T("code.friendspanel.en_ligne") : Loc::T("code.friendspanel.hors_ligne");
}

}  // namespace

using Id = const std::string&;

void FriendsPanel::Created() {
  _instance = this;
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
  // These events lead to a request for whole lists rather than a patch. A hidden panel can skip
  // it, because Show asks anyway. The generic parameters let one lambda serve events of different
  // shapes.
  auto askAnew = [this](const auto&...) {
    if (IsActive(panelRoot)) FriendLists::AskAnew();
  };
  WhileEnabled(channel.OnFriendRequestReceived, askAnew);
  WhileEnabled(channel.OnFriendRequestAccepted, askAnew);
  WhileEnabled(channel.OnFriendRequestDeclined, askAnew);
  WhileEnabled(channel.OnFriendRemoved, askAnew);
  auto rebuildIf = [this](bool hasChanged) {
    if (hasChanged && _currentTab == Tab::Friends) BuildFriendRows();
  };
  // The helper is a local, so the handlers copy it; they are called long after this function has
  // returned.
  WhileEnabled(channel.OnFriendOnline, [=, this](Id userId, Id) { rebuildIf(_lists.SetOnline(userId, true)); });
  WhileEnabled(channel.OnFriendOffline, [=, this](Id userId) { rebuildIf(_lists.SetOnline(userId, false)); });
  WhileEnabled(channel.OnChatMessageReceived, [=, this](Id userId, const auto&...) {
    bool isRead = chatPanel && chatPanel->IsVisible() && chatPanel->CurrentFriendUserId() == userId;
    // A message in the chat on display is not marked as unread. The mark is made before rebuildIf
    // looks at the tab, so the unread count is right on the other tabs too.
    rebuildIf(!isRead && _lists.MarkUnread(userId));
  });
}

void FriendsPanel::Show() {
  bool hasWindow = FriendsWindow::TryShow(Tab::Friends);
  SetActive(panelRoot, !hasWindow);
  if (hasWindow && chatPanel) chatPanel->Hide();
  if (hasWindow) return;
  // panelRoot is active by now, which both builders require. They show the lists already known,
  // and the request comes last to replace them.
  SetTab(Tab::Friends);
  BuildFriendRows();
  BuildRequestRows();
  ui::AskServer(panelRoot, &FriendLists::AskAnew);
}

void FriendsPanel::Hide() {
  FriendsWindow::Hide();
  SetActive(panelRoot, false);
  CloseActionPanel();
  // Hiding the chat raises OnChatClosed, which runs CloseActionPanel once more, so that method
  // must bear being called twice.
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
  // The rest concerns the Add tab alone: each time it is opened the last search is forgotten, and
  // the send button stays hidden so that no request goes to the user found before.
  if (tab != Tab::Add) return;
  _searchedUserId.clear();
  SetText(addFriendStatusText, "");
  SetActive(sendRequestButton, false);
}

void FriendsPanel::BuildFriendRows() {
  // Set before the early return, so that the notice is right even when no rows can be made.
  SetActive(noFriendsText, _lists.friends.empty());
  if (!IsActive(panelRoot) || !friendListContainer || !friendEntryPrefab) return;
  friendListContainer->ClearChildren();
  for (const net::FriendInfo& one : _lists.friends) {
    Object& row = *Clone(friendEntryPrefab, friendListContainer, "Friend");
    row.SetActive(true);
    // Only the name is escaped. The red dot is added afterwards, because its colour tag has to
    // work as markup.
    SetText(NthIn<Text>(row, 0), engine::EscapeRich(one.username) + (one.hasUnread ? " <color=#FF4444>●</color>" : ""));
    SetText(NthIn<Text>(row, 1), PresenceText(one));
    // The id is copied, as `one` belongs to a list that the next answer replaces while the row may
    // still be there.
    if (Button* button = row.Get<Button>()) WhenClicked(button, *button, [this, id = one.userId] { Select(id); });
  }
}

void FriendsPanel::BuildRequestRows() {
  // Removed one by one and not with ClearChildren, because the two labels may stand in the same
  // container and must stay.
  DestroyAll(_requestEntries);
  SetActive(noRequestsText, _lists.pending.empty() && _lists.sent.empty());
  if (!IsActive(panelRoot) || !requestEntryPrefab || !requestsContent) return;

  // Rows go right below their label: with the label at 0, two requests take places 1 and 2.
  // Without a label they start at the top.
  std::size_t place = receivedLabel ? receivedLabel->SiblingIndex() + 1 : 0;
  for (const net::PendingRequestInfo& request : _lists.pending) {
    Object& row = AddRequestRow(request.fromUsername, place++);
    for (bool accept : {true, false})
      if (Button* button = NthIn<Button>(row, accept ? 1 : 2))
        WhenClicked(button, *button, [id = request.fromUserId, accept] { FriendLists::Respond(id, accept); });
  }

  // Read only now, because the rows above have pushed this label down. With the labels at 0 and 1
  // and two received requests, it stands at 3 and the first sent row goes to 4. Without a label
  // the rows go to the end.
  place = sentLabel ? sentLabel->SiblingIndex() + 1 : requestsContent->ChildCount();
  for (const net::SentRequestInfo& request : _lists.sent) {
    Object& row = AddRequestRow(Loc::T("code.friendspanel.0_envoyee", request.toUsername), place++);
    // A request that was sent can't be accepted or declined here, so only a button on the row
    // itself stays.
    for (Button* button : row.AllInChildren<Button>(Inactive::Include)) SetActive(button, &button->object() == &row);
  }
}

Object& FriendsPanel::AddRequestRow(const std::string& text, std::size_t place) {
  Object& row = *Clone(requestEntryPrefab, requestsContent, "Request");
  row.SetActive(true);
  row.SetSiblingIndex(place);
  SetText(NthIn<Text>(row, 0), text);
  // Remembered so that the next BuildRequestRows can remove the row.
  _requestEntries.emplace_back(row);
  return row;
}

}  // namespace features
