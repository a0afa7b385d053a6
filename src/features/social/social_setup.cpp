/*
 * Connects the social windows to the rest of the game. RegisterSocial makes the view types and the
 * window templates known to the engine, hands the menu an object through which it shows and hides
 * social windows, and fills the menu's destinations for friends and friend requests. The small
 * functions above it choose between the older panel and the newer window: the panel wins whenever
 * an instance of it exists.
 */
#include "features/features_setup.h"

#include "features/social/friend_request_tracker.h"
#include "features/social/friends/friends_window.h"
#include "features/social/invitations/invitation_popup.h"
#include "features/social/invitations/lobby_invite_window.h"
#include "features/social/moderation/account_banned_screen.h"
#include "features/social/moderation/report_window.h"
#include "features/social/moderation/username_change_window.h"
#include "features/social/older/friends_panel.h"
#include "features/social/social_toast.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"

namespace features {
namespace {

// With a panel this always succeeds; without one the result is that of the window, which can
// refuse.
bool OpenFriends() {
  if (!FriendsPanel::Instance()) return FriendsWindow::TryShow(FriendsTab::Friends);
  FriendsPanel::Instance()->Show();
  return true;
}

bool ShowOlderRequests() {
  if (!OpenFriends()) return false;
  FriendsPanel::Instance()->SetTab(FriendsTab::Requests);
  return true;
}

// Asks the panel alone, and is false when there is none.
bool AreFriendsOpen() { return FriendsPanel::Instance() && FriendsPanel::Instance()->IsVisible(); }

// Passes the menu's calls on to the social windows, so the menu depends only on the interface. The
// Try methods return whether the window could be shown, which lets the caller choose something
// else.
struct WindowsOfMenu : menu::SocialWindows {
  bool TryShowInviteWindow(std::optional<Vec2> anchor) override { return LobbyInviteWindow::TryShow(anchor); }
  void HideInviteWindow() override { LobbyInviteWindow::Hide(); }
  bool TryShowInvitation(const net::LobbyInviteInfo* details, const std::string& senderName,
                         std::function<void(bool)> answer) override {
    return InvitationPopup::TryShow(details, senderName, std::move(answer));
  }
  void HideInvitation() override { InvitationPopup::Hide(); }
  bool TryShowToast(const menu::SocialNotice& notice) override { return SocialToast::TryShow(notice); }
  void HideFriends() override {
    if (AreFriendsOpen()) FriendsPanel::Instance()->Hide();
  }
};

}  // namespace

void RegisterSocial() {
  using engine::Register, menu::Destination, menu::Destinations;
  Register<ChatBubbleView, ChatGroupView, FriendRowView, FriendsWindowView, SocialSpinner, SocialToastView>();
  Register<ChatPanel, FriendsPanel, InvitationPopupView, LobbyInviteView>();
  Register<AccountBannedScreenView, ReportWindowView, UsernameChangeWindowView>();
  engine::RegisterRecords<SocialScreenSO>("social windows", "");

  // Static, because Current keeps a bare pointer to it after this function has returned.
  static WindowsOfMenu windows;
  menu::SocialWindows::Current = &windows;
  menu::MenuSlots::Add(menu::MenuSlot::Popup, "social/older_panel");
  Destinations::Fill(Destination::Friends, {.open = &OpenFriends, .isOpen = &AreFriendsOpen});
  Destinations::Fill(Destination::FriendRequests, {.open = [] { return FriendsWindow::TryShow(FriendsTab::Requests); },
                                                   .older = &ShowOlderRequests});
}

// The call is made for its effect; the tracker it returns is not needed here.
void TrackFriendRequests() { FriendRequestTracker::Instance(); }

}  // namespace features
