// The lists of the older friends panel. While it is hidden no rows are made.
#include "engine/text/rich_text.h"
#include "features/parts.h"
#include "features/social/older/friends_panel.h"
#include "ui/loc/loc.h"

namespace features {

using engine::Inactive, ui::Loc;

namespace {

// Counts components by their order in the prefab, inactive ones included, so reordering a row's
// children changes which text or button is filled. Past the end the result is null.
template <class T>
T* NthIn(Object& row, std::size_t index) {
  std::vector<T*> all = row.AllInChildren<T>(Inactive::Include);
  return index < all.size() ? all[index] : nullptr;
}

std::string PresenceText(const net::FriendInfo& one) {
  if (one.isInGame) return Loc::T("code.friendspanel.en_partie");
  return one.isOnline ? Loc::T("code.friendspanel.en_ligne") : Loc::T("code.friendspanel.hors_ligne");
}

}  // namespace

void FriendsPanel::BuildFriendRows() {
  SetActive(noFriendsText, _lists.friends.empty());
  if (!IsActive(panelRoot) || !friendListContainer || !friendEntryPrefab) return;
  friendListContainer->ClearChildren();
  for (const net::FriendInfo& one : _lists.friends) {
    Object& row = *Clone(friendEntryPrefab, friendListContainer, "Friend");
    row.SetActive(true);
    // The name is escaped so that markup typed into it shows as plain text; the tag of the dot is
    // added afterwards and still works.
    SetText(NthIn<Text>(row, 0), engine::EscapeRich(one.username) + (one.hasUnread ? " <color=#FF4444>●</color>" : ""));
    SetText(NthIn<Text>(row, 1), PresenceText(one));
    // The id is copied because one refers into a list that may have changed by the time of the
    // click.
    if (Button* button = row.Get<Button>()) WhenClicked(button, *button, [this, id = one.userId] { Select(id); });
  }
}

void FriendsPanel::BuildRequestRows() {
  // Old rows go before the early return, so a hidden panel keeps no outdated requests.
  DestroyAll(_requestEntries);
  SetActive(noRequestsText, _lists.pending.empty() && _lists.sent.empty());
  if (!IsActive(panelRoot) || !requestEntryPrefab || !requestsContent) return;

  std::size_t place = receivedLabel ? receivedLabel->SiblingIndex() + 1 : 0;
  for (const net::PendingRequestInfo& request : _lists.pending) {
    Object& row = AddRequestRow(request.fromUsername, place++);
    for (bool accept : {true, false})
      if (Button* button = NthIn<Button>(row, accept ? 1 : 2))
        WhenClicked(button, *button, [id = request.fromUserId, accept] { FriendLists::Respond(id, accept); });
  }

  // Read only after the received rows are in, because they push this label down. With the received
  // label at 0, the sent label right after it and two pending requests, the rows take 1 and 2, the
  // label moves to 3 and sent rows start at 4.
  place = sentLabel ? sentLabel->SiblingIndex() + 1 : requestsContent->ChildCount();
  for (const net::SentRequestInfo& request : _lists.sent) {
    Object& row = AddRequestRow(Loc::T("code.friendspanel.0_envoyee", request.toUsername), place++);
    // A sent request cannot be answered from here, so only a button on the row object itself stays
    // active and those below it are hidden.
    for (Button* button : row.AllInChildren<Button>(Inactive::Include)) SetActive(button, &button->object() == &row);
  }
}

Object& FriendsPanel::AddRequestRow(const std::string& text, std::size_t place) {
  Object& row = *Clone(requestEntryPrefab, requestsContent, "Request");
  row.SetActive(true);
  row.SetSiblingIndex(place);
  SetText(NthIn<Text>(row, 0), text);
  _requestEntries.emplace_back(row);
  return row;
}

}  // namespace features
