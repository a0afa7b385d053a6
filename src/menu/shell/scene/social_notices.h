/*
 * Declares the component that shows invitations, friend requests and the friends' badge, with
 * popups of its own for when SocialWindows answers false.
 */
#pragma once
// What other players want of this one: invitations, friend requests, unread messages.

#include "menu/common.h"
#include "net/wire/absent.h"

namespace net {
class NetworkManager;
}

namespace menu {

class SocialNotices : public Component {
 public:
  Ref<Object> invitePopup, friendRequestToast;     // for where the social windows are missing
  Ref<Text> inviteFromText, friendRequestToastText;  // read no tags
  Ref<Object> friendsBadge;
  Ref<Text> friendsBadgeText;
  FIELDS(SocialNotices, invitePopup, inviteFromText, friendRequestToast, friendRequestToastText, friendsBadge,
         friendsBadgeText)
  OPERATIONS(SocialNotices, OnAcceptInviteClicked, OnDeclineInviteClicked, HideFriendRequestToast)

  void ListenTo(net::NetworkManager& network);
  void Frame() override;
  void Destroyed() override;
  // For the buttons of the scene's popup; a social window reaches Answer through the callback it
  // was given.
  void OnAcceptInviteClicked() { Answer(true); }
  void OnDeclineInviteClicked() { Answer(false); }
  void HideFriendRequestToast() { SetActive(friendRequestToast, false); }
  // Hides only the scene's popup, whereas HideInvitations also closes the one of the social
  // windows.
  void HideOwnInvitation() { SetActive(invitePopup, false); }
  void HideInvitations();

 private:
  void ShowLastInvitation();
  void OnInviteReceived(const net::Text& fromUserId, const net::Text& fromUsername, const net::Text& lobbyId);
  void OnInviteCancelled(const std::string& lobbyId, const std::string& fromUserId, const std::string& fromUsername,
                         bool hasExpired);
  void Answer(bool accept);
  void OnFriendRequestReceivedToast(const std::string& fromUserId, const std::string& fromUsername);
  void ShowWaiting();

  // Lobby of the invitation shown last; absent before the first one and after a cancellation.
  net::Text _pendingInviteLobbyId;
  // Whether the onboarding chrome was active in the previous frame, so that Frame acts only on a
  // change.
  bool _isShownAround = false;
  engine::SequenceHandle _toastHiding;
};

}  // namespace menu
