#pragma once
// Where the player picks somebody for the lobby: a friend who is free, or anybody by name.

#include <set>

#include "features/social/invitations/lobby_invitation.h"
#include "features/social/invitations/lobby_invite_view.h"
#include "features/social/social_screen.h"
#include "menu/shell/window.h"

namespace features {

class LobbyInviteWindow : public menu::Window<LobbyInviteWindow, LobbyInviteView> {
 public:
  static constexpr std::string_view ObjectName = "LobbyInviteWindow";
  static constexpr double CloseAfterSuccessSeconds = 1.2;

  static content::Layouts Look() { return content::Layouts::Of(&SocialScreenSO::lobbyInvitePrefab); }
  static bool TryShow(std::optional<Vec2> anchorScreen);
  void Show(std::optional<Vec2> anchorScreen);

 private:
  void Built() override;
  void Opened() override;
  void Closed() override { _closeLater.Stop(); }
  Sequence CloseLater();

  std::string Query() const { return SocialUi::Typed(_view->input); }
  std::vector<net::FriendInfo> Available() const;  // those that match the query
  void Refresh();
  void FillRow(FriendRowView& row, const net::FriendInfo& one, std::string_view highlighted);
  void SetStatus(const std::string& text) { SetOrHide(_view->statusText, text); }

  void OnQueryChanged();
  void OnSubmit();
  void OnSearchAll();
  void OnSearchResult(bool found, const std::string& username, const std::string& userId, bool isOnline);
  void Invite(const std::string& userId, const std::string& username);
  void OnInviteSent(bool success, const std::string& targetUsername);

  FriendLists _lists;
  std::set<std::string> _invited;  // since it was opened
  std::optional<net::FriendInfo> _found;
  LobbyInvitation _invitation;
  engine::SequenceHandle _closeLater;
};

}  // namespace features
