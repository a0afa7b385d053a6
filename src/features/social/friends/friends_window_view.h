/*
 * Holds the references, sizes and colours that the friends window draws with, and the small
 * helpers that need nothing else. Nothing here asks the server; the window and its pages do that
 * and write the results into these parts. Presence takes one path to the screen: StatusText()
 * gives the words, and the view picks the colours for label and dot.
 */
#pragma once
// The parts of the friends window. Labels that never change are the template's own business.

#include "engine/ui/scroll_view.h"
#include "features/common.h"
#include "features/social/friends/friend_lists.h"
#include "features/social/social_ui.h"
#include "ui/style/rgb.h"

namespace features {

// A player in a list. Its marks and buttons are hidden until a list shows those that it needs.
struct FriendRowView : Component {
  // The lobby's invite window takes these straight from the row, and the view below starts its own
  // colours from them, so both windows agree by default.
  static constexpr Color OnlineColor = ui::Rgb(0x58E3FF), OfflineDotColor = ui::Rgb(0x5B6380);
  static constexpr float OfflineAlpha = 0.55f;

  // The invite button is used by the lobby's list, where it stays visible but can't be pressed for
  // somebody offline or already invited.
  Ref<Button> button, acceptButton, declineButton, inviteButton;
  Ref<Picture> avatar;
  Ref<Graphic> statusDot;
  Ref<Text> nameText, statusText, inviteLabel;
  Ref<Object> unreadDot, selectedGlow;
  Ref<Group> group;
  FIELDS(FriendRowView, button, avatar, statusDot, nameText, statusText, unreadDot, selectedGlow, group, acceptButton,
         declineButton, inviteButton, inviteLabel)

  void Show(std::string_view avatarId, std::string_view name);
  void ShowDot(Color color);
};

std::string StatusText(Presence presence);

// What a chat is drawn with.
struct ChatBubbleView : Component {
  Ref<Text> messageText, timeText;
  Ref<engine::LayoutElement> bubbleLayout;
  // The padding is added to the text's width once, not per side. The limits hold for the whole
  // bubble, and minWidth wins if the two cross.
  float maxWidth = 300, horizontalPadding = 30, minWidth = 70;
  FIELDS(ChatBubbleView, messageText, (timeText, MayMiss), bubbleLayout, maxWidth, horizontalPadding, minWidth)

  void Fit();
};

// What one player wrote in one go.
struct ChatGroupView : Component {
  Ref<Picture> avatar;
  Ref<Object> column;
  Ref<ChatBubbleView> bubbleTemplate;
  Ref<Text> timeText;
  FIELDS(ChatGroupView, avatar, column, bubbleTemplate, timeText)

  float ColumnOffset() const;  // from its left edge
};

// The reader's place in a chat, counted from its end: older messages above it leave it where it is.
struct ChatScroll {
  // Take it before the messages change and hand it to Place() afterwards: at 100 from the end,
  // content that grows from 400 hidden to 900 moves the position from 0.25 to about 0.11. Without
  // a scroll view it is 0, the end.
  static float FromBottom(Ref<engine::ScrollView> scroll);
  static void Place(Ref<engine::ScrollView> scroll, float fromBottom);  // lays the messages out first
};

struct FriendsWindowView : Component {
  Ref<Text> onlineText;
  Ref<Button> closeButton, dimButton;
  // SetTab() walks the other three by the size of `pages`, so a new tab has to grow all these
  // arrays together.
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
  // The last three lead to the same profile; of them only chatProfileButton is hidden when no
  // profiles are available.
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
    // Offline is the one presence whose words and dot differ by default: 0x8B93AD for the label,
    // the darker 0x5B6380 for the dot.
    Write(label, StatusText(presence), presence == Presence::Offline ? offlineColor : DotColor(presence));
  }
  Color DotColor(Presence presence) const {
    if (presence == Presence::Offline) return FriendRowView::OfflineDotColor;
    return presence == Presence::InGame ? inGameColor : onlineColor;
  }
};

}  // namespace features
