#pragma once
// Where the player picks somebody for the lobby: a friend who is free, or anybody by name.

#include <set>

#include "features/social/invitations/lobby_invitation.h"
#include "features/social/invitations/lobby_invite_view.h"
#include "features/social/lasting.h"
#include "features/social/social_screen.h"
#include "ui/escape/escape_router.h"

namespace features {

class LobbyInviteWindow : public Lasting<LobbyInviteWindow>, public ui::Closable {
 public:
  static constexpr std::string_view ObjectName = "LobbyInviteWindow";
  static constexpr double CloseAfterSuccessSeconds = 1.2;

  static bool IsAvailable() { return SocialScreenSO::Has(&SocialScreenSO::lobbyInvitePrefab); }
  static bool IsOpen() { return HasInstance() && IsActive(Instance()._view); }
  static bool TryShow(std::optional<Vec2> anchorScreen);
  static void Hide();

  void Created() override;
  bool CanCloseOnEscape() const override { return IsOpen(); }
  void CloseOnEscape() override { Close(); }
  Part EscapeWindow() const override { return _view; }
  bool ClosesWhileTyping() const override { return true; }

 private:
  void Show(std::optional<Vec2> anchorScreen);
  void Close();
  Sequence CloseLater();
  void Attach();

  std::string Query() const { return SocialUi::Typed(_view->input); }
  std::vector<net::FriendInfo> Available() const;  // those that match the query
  void Refresh();
  void FillRow(FriendRowView& row, const net::FriendInfo& one, std::string_view highlighted);
  void SetStatus(const std::string& text) { SocialUi::SetOrHide(_view->statusText, text); }

  void OnQueryChanged();
  void OnSubmit();
  void OnSearchAll();
  void OnSearchResult(bool found, const std::string& username, const std::string& userId, bool isOnline);
  void Invite(const std::string& userId, const std::string& username);
  void OnInviteSent(bool success, const std::string& targetUsername);

  Ref<LobbyInviteView> _view;
  FriendLists _lists;
  std::set<std::string> _invited;  // since it was opened
  std::optional<net::FriendInfo> _found;
  LobbyInvitation _invitation;
  engine::SequenceHandle _closeLater;
};

}  // namespace features
