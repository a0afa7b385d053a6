#pragma once
// The parts of the friends window. Labels that never change are the template's own business.

#include "engine/ui/scroll_view.h"
#include "features/social/chat/chat_views.h"
#include "features/social/friends/friend_row_view.h"
#include "features/social/social_ui.h"

namespace features {

struct FriendsWindowView : Component {
  Ref<Text> onlineText;
  Ref<Button> closeButton, dimButton;
  std::array<Ref<Button>, 3> tabButtons;  // these four in the order of `FriendsTab`
  std::array<Ref<Text>, 3> tabLabels;
  std::array<Ref<Object>, 3> tabLines, pages;

  Ref<Object> friendsContent, friendsEmpty, requestsContent, requestsEmptyText;
  Ref<Button> friendsEmptyAddButton, addSearchButton, addSendButton;
  Ref<InputField> addInput;
  Ref<Text> addStatusText;
  Ref<FriendRowView> addResultRow;

  Ref<Object> chat, chatContent, chatSpinner;
  Ref<Picture> chatAvatar;
  Ref<Text> chatNameText, chatStatusText, chatFeedbackText;
  Ref<Button> chatCloseButton, chatProfileButton, chatAvatarButton, chatNameButton;
  Ref<Button> chatInviteButton, chatSpectateButton, chatRemoveButton, chatSendButton;
  Ref<engine::ScrollView> chatScroll;
  Ref<InputField> chatInput;

  Ref<Object> confirmRoot, infoRoot;
  Ref<Picture> confirmAvatar;
  Ref<Text> confirmText, infoText;
  Ref<Button> confirmYesButton, confirmNoButton, infoOkButton;

  Ref<FriendRowView> friendRowTemplate, requestRowTemplate;
  Ref<Text> groupHeaderTemplate, dayLabelTemplate;
  Ref<ChatGroupView> myGroupTemplate, theirGroupTemplate;

  Color tabColor = ui::Rgb(0x62A6CF), tabActiveColor;
  Color onlineColor = FriendRowView::OnlineColor, inGameColor = ui::Rgb(0xF3C461), offlineColor = ui::Rgb(0x8B93AD);
  Color unreadColor = ui::Rgb(0xFFD7DC), errorColor = ui::Rgb(0xFF9A9A);
  float offlineAlpha = FriendRowView::OfflineAlpha;

  FIELDS(FriendsWindowView, onlineText, closeButton, dimButton, tabButtons, tabLabels, tabLines, pages, tabColor,
         tabActiveColor, friendsContent, friendsEmpty, friendsEmptyAddButton, requestsContent, requestsEmptyText,
         addInput, addSearchButton, addStatusText, addResultRow, addSendButton, chat, chatAvatar, chatNameText,
         chatStatusText, chatCloseButton, chatProfileButton, chatAvatarButton, chatNameButton, chatInviteButton,
         chatSpectateButton, chatRemoveButton, chatFeedbackText, chatScroll, chatContent, chatSpinner, chatInput,
         chatSendButton, confirmRoot, confirmAvatar, confirmText, confirmYesButton, confirmNoButton, infoRoot, infoText,
         infoOkButton, friendRowTemplate, requestRowTemplate, groupHeaderTemplate, myGroupTemplate, theirGroupTemplate,
         dayLabelTemplate, onlineColor, inGameColor, offlineColor, unreadColor, errorColor, offlineAlpha)

  void ShowPresence(Ref<Text> label, Presence presence) const {
    Write(label, StatusText(presence), presence == Presence::Offline ? offlineColor : DotColor(presence));
  }
  Color DotColor(Presence presence) const {
    if (presence == Presence::Offline) return FriendRowView::OfflineDotColor;
    return presence == Presence::InGame ? inGameColor : onlineColor;
  }
};

}  // namespace features
