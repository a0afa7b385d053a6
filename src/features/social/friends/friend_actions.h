#pragma once
// What the buttons above the chat do to its friend: invite, watch, remove.

#include "features/social/chat/chat_pane.h"
#include "features/social/friends/friend_deeds.h"

namespace features {

class FriendActions {
 public:
  FriendActions(FriendsWindowView& view, ChatPane& chat);

  LobbyInvitation invitation;

  bool HideTopBox();  // false where none is shown
  void HideBoxes();
  void OnInviteSent(bool success, const std::string& targetUsername);
  void OnSpectateError(const net::Text& reason);

 private:
  void OnInviteClicked(const net::FriendInfo& one);
  void OnSpectateClicked(const net::FriendInfo& one);
  void OnRemoveClicked(const net::FriendInfo& one);
  void ConfirmRemove(const net::FriendInfo& one);
  void Feedback(const std::string& text, bool error) { _chat.Tell(text, error); }
  void ShowInfo(const std::string& text);

  FriendsWindowView& _view;
  ChatPane& _chat;
};

}  // namespace features
