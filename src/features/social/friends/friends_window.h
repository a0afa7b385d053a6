#pragma once
// The social window of the main menu: friends, requests, adding somebody, and the chat with one friend. Once it has
// been open it keeps following the server, so that a friend who comes online is heard.

#include "features/social/friends/friend_actions.h"
#include "features/social/friends/friend_pages.h"
#include "features/social/friends/profile_entrance.h"
#include "features/social/social_screen.h"
#include "menu/shell/window.h"
#include "ui/escape/escape_router.h"

namespace features {

class FriendsWindow : public menu::Window<FriendsWindow, FriendsWindowView>, public ui::Closable {
 public:
  using Tab = FriendsTab;
  static constexpr std::string_view ObjectName = "FriendsWindow", MenuSceneName = "MainMenu";

  static content::Layouts Look() {
    return content::Layouts::Of(&SocialScreenSO::friendsWindowPrefab, &SocialScreenSO::friendsWindowPrefabMobile);
  }
  static bool TryShow(Tab tab);
  static bool IsReading(std::string_view userId) { return IsOpen() && Instance()._chat->FriendId() == userId; }
  void Show(Tab tab);
  void Close() override;

  bool CanCloseOnEscape() const override { return IsOpen(); }
  void CloseOnEscape() override;
  Part EscapeWindow() const override { return _view; }
  bool ClosesWhileTyping() const override { return true; }

 private:
  void Built() override;
  void Wire();
  void SetTab(Tab tab);
  void RefreshAll();
  void RefreshFriends();

  void FollowFriends();
  void FollowChat();
  void FollowActions();
  void OnPresence(const std::string& userId, bool isOnline);

  void OpenProfile(const std::string& userId);
  void OpenFriendProfile();
  void ReopenAfterProfile();

  FriendLists _lists;
  std::optional<FriendPages> _pages;  // these four are there as soon as the view is
  std::optional<AddFriendPage> _add;
  std::optional<ChatPane> _chat;
  std::optional<FriendActions> _actions;
  Tab _tab = Tab::Friends;
  std::string _lobbyId;  // in which the player was last: who enters another one looks at it
};

}  // namespace features
