/*
 * Turns events of the lobby and friends channels into popups, toasts, sounds and a badge. ListenTo
 * subscribes to them and then shows what was already waiting. An invitation is offered to the
 * social windows first, and the scene's own popup stands in if they answer false; both lead to
 * Answer, which replies with the lobby id kept in _pendingInviteLobbyId. Frame holds invitations
 * back while the onboarding chrome is active.
 */
#include "menu/shell/scene/social_notices.h"

#include "engine/text/rich_text.h"
#include "match/tournament/tournament_client.h"
#include "menu/shell/destinations.h"
#include "menu/shell/navigation/menu_onboarding_chrome.h"
#include "menu/shell/social_windows.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/pips/pip_counts.h"
#include "ui/sound/sound_manager.h"

namespace menu {

using net::NetworkManager, ui::Loc, ui::PipCounts, ui::PipSource, ui::SoundManager, ui::Sounds;

// For the player, and counted by the friends' badge.
constexpr PipSource waiting[] = {PipSource::FriendRequests, PipSource::UnreadFriends};

void SocialNotices::ListenTo(NetworkManager& network) {
  WhileAlive(network.lobby.OnInviteReceived, &SocialNotices::OnInviteReceived);
  WhileAlive(network.lobby.OnInviteCancelled, &SocialNotices::OnInviteCancelled);
  WhileAlive(network.lobby.OnLobbyDisbanded, [this, &network](const std::string&) {
    if (!network.lobby.LastInvite()) HideInvitations();  // else the player's own lobby has ended
  });
  WhileAlive(network.lobby.OnInviteExpired, [] {
    ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.invite_cancelled", "Invitation annulée"),
                                Loc::T("code.mainmenucontroller.l_invitation_a_expire"));
  });
  WhileAlive(network.friends.OnFriendRequestReceived, &SocialNotices::OnFriendRequestReceivedToast);
  WhileAlive(network.friends.OnChatMessageReceived, [](const auto&...) {
    if (!Destinations::IsOpen(Destination::Friends)) SoundManager::Sfx(&Sounds::chatMessageReceived);
  });
  // The number that comes with the event is ignored: ShowWaiting reads both sources anew, so the
  // badge holds their sum whichever of them changed.
  for (PipSource source : waiting) WhileAlive(PipCounts::Changed(source), [this](int) { ShowWaiting(); });
  ShowWaiting();
  ShowLastInvitation();  // friends may invite who still reads the result of a match
}

// Who is being shown around could neither join nor go on: an invitation waits until he has seen it all.
void SocialNotices::Frame() {
  bool isBusy = MenuOnboardingChrome::Active();
  // The exchange stores the new state and yields the old one, so what follows runs only in a frame
  // where the state changes: false to true hides the invitation, true to false brings back the
  // last one.
  if (std::exchange(_isShownAround, isBusy) == isBusy) return;
  if (isBusy) HideInvitations();
  else ShowLastInvitation();
}

// Nobody would hear the answer to an invitation that outlives the menu.
void SocialNotices::Destroyed() { SocialWindows::Get().HideInvitation(); }

// --- invitations ---

void SocialNotices::ShowLastInvitation() {
  if (const auto& last = NetworkManager::Instance().lobby.LastInvite())
    OnInviteReceived(last->fromUserId, last->fromUsername, last->lobbyId);
}

// Serves the event as well as ShowLastInvitation. The id is stored before anything is shown,
// because Answer takes it from the field and not from the window. The details go along only if the
// last invite is for this same lobby; otherwise the window gets null and has just the name.
void SocialNotices::OnInviteReceived(const net::Text&, const net::Text& fromUsername, const net::Text& lobbyId) {
  if (MenuOnboardingChrome::Active()) return;
  _pendingInviteLobbyId = lobbyId;
  const std::optional<net::LobbyInviteInfo>& last = NetworkManager::Instance().lobby.LastInvite();
  // The callback is handed to a window that this component doesn't own, so it holds a Ref and
  // checks it before answering.
  auto answer = [self = Ref<SocialNotices>(this)](bool accept) {
    if (self) self->Answer(accept);
  };
  const std::string& name = net::OrEmpty(fromUsername);
  bool isShown =
      SocialWindows::Get().TryShowInvitation(last && last->lobbyId == lobbyId ? &*last : nullptr, name, answer);
  // Set either way: if a social window took the invitation, a popup left from an earlier one is
  // switched off.
  SetActive(invitePopup, !isShown);
  SetText(inviteFromText, Loc::T("code.mainmenucontroller.0_vous_invite_a_jouer", name));
}

// Accepting first leaves the tournament's lobby mode and a match being watched, and only then
// tells the server. Declining leaves both as they are.
void SocialNotices::Answer(bool accept) {
  NetworkManager& network = NetworkManager::Instance();
  HideOwnInvitation();
  if (accept) match::TournamentClient::ExitLobbyMode(true);
  if (accept && network.spectating.IsWatching()) network.spectating.LeaveSpectate();
  network.lobby.RespondLobbyInvite(_pendingInviteLobbyId, accept);
}

void SocialNotices::OnInviteCancelled(const std::string& lobbyId, const std::string&, const std::string& fromUsername,
                                      bool hasExpired) {
  // With "A" pending, the cancellation of "B" is ignored and the popup for "A" stays. With no id
  // pending, the player is still told.
  if (!net::IsEmpty(_pendingInviteLobbyId) && _pendingInviteLobbyId != lobbyId) return;
  _pendingInviteLobbyId.reset();
  HideInvitations();
  std::string message = hasExpired ? Loc::T("code.mainmenucontroller.l_invitation_a_expire")
                                   : Loc::TOr("social.toast.cancelled", "a annulé son invitation");
  if (SocialWindows::Get().TryShowToast({.title = fromUsername, .message = message, .isAlert = true})) return;
  // The social toast has a title for the name; here it must go into the message itself, escaped so
  // that tags in a name aren't read. The text for an expired invitation does without a name.
  if (!hasExpired) message = engine::EscapeRich(fromUsername) + " " + message;
  ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.invite_cancelled", "Invitation annulée"), message);
}

void SocialNotices::HideInvitations() {
  SocialWindows::Get().HideInvitation();
  HideOwnInvitation();
}

// --- friends ---

void SocialNotices::OnFriendRequestReceivedToast(const std::string&, const std::string& fromUsername) {
  constexpr double shownSeconds = 5;
  SoundManager::Sfx(&Sounds::friendRequestReceived);
  SocialNotice notice{.title = fromUsername,
                      .message = Loc::TOr("social.toast.request", "veut devenir ton ami"),
                      .actionLabel = Loc::TOr("social.toast.see", "VOIR"),
                      .action = [] { Destinations::Open(Destination::FriendRequests); }};
  if (SocialWindows::Get().TryShowToast(notice)) return;
  SetText(friendRequestToastText, Loc::T("code.mainmenucontroller.0_veut_etre_votre_ami", fromUsername));
  SetActive(friendRequestToast, true);
  // A second request starts the time anew: with one at 0 and another at 3 seconds, the toast goes
  // at 8 and not at 5.
  _toastHiding.Restart(*this, engine::After(shownSeconds, [this] { HideFriendRequestToast(); }));
}

// Two friend requests and three unread friends make 5; at 0 the badge is hidden.
void SocialNotices::ShowWaiting() {
  int count = 0;
  for (PipSource source : waiting) count += PipCounts::Of(source);
  SetActive(friendsBadge, count > 0);
  SetText(friendsBadgeText, std::to_string(count));
}

}  // namespace menu
