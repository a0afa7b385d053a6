#pragma once
// Where the player picks somebody for the lobby: a friend who is free, or anybody by name.

#include <set>

#include "features/social/friends/friend_deeds.h"
#include "features/social/friends/friends_window_view.h"
#include "features/social/social_screen.h"
#include "features/social/social_ui.h"
#include "menu/shell/window.h"
#include "ui/escape/escape_router.h"

namespace features {

struct LobbyInviteView : ui::ClosableView {
  Ref<Object> window, listScroll, listContent, searchBlock, foundLabel;
  Ref<Button> dimButton, searchAllButton;
  Ref<InputField> input;
  Ref<Text> groupLabel, noMatchText, statusText;
  Ref<FriendRowView> rowTemplate, foundRow;
  float anchorGap = 24;
  FIELDS_AFTER(ui::ClosableView, LobbyInviteView, window, dimButton, input, groupLabel, listScroll, listContent,
               rowTemplate, searchBlock, noMatchText, searchAllButton, foundLabel, foundRow, statusText, anchorGap)

  bool ClosesWhileTyping() const override { return true; }

  // Under the top bar's social button; without that over the anchor, a pixel; without that in the middle.
  void Place(std::optional<Vec2> anchorScreen);

 private:
  bool PlaceBeside(Vec2 pixel, float side, float topMargin);  // 1: over it, -1: under it
};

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
  void Invite(const net::FriendInfo& one);
  void OnInviteSent(bool success, const std::string& targetUsername);

  FriendLists _lists;
  std::set<std::string> _invited;  // since it was opened
  std::optional<net::FriendInfo> _found;
  LobbyInvitation _invitation;
  engine::SequenceHandle _closeLater;
};

}  // namespace features
