#pragma once
// A player in a list. Its marks and buttons are hidden until a list shows those that it needs.

#include "features/common.h"
#include "features/social/friends/friend_lists.h"
#include "ui/style/rgb.h"

namespace features {

struct FriendRowView : Component {
  static constexpr Color OnlineColor = ui::Rgb(0x58E3FF), OfflineDotColor = ui::Rgb(0x5B6380);
  static constexpr float OfflineAlpha = 0.55f;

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

}  // namespace features
