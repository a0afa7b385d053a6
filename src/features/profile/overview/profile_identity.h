#pragma once
// Avatar, name, level and a line of facts; and what can be done about this player.

#include "features/common.h"
#include "features/profile/shown_player.h"
#include "ui/identity/avatar_border_view.h"

namespace features {

class ProfileIdentity : public Component {
 public:
  static constexpr float MobileReportGap = 18, RenameGap = 16;
  Ref<ui::AvatarView> avatarImage;
  Ref<Button> avatarEditButton, renameButton, addFriendButton, throneRoomButton;
  Ref<Picture> xpRing;
  Ref<Text> levelBadgeText, usernameText, factsText, xpText;
  Ref<Object> onlineRoot;
  Ref<Text> titleText;  // these two are hidden until `ProfileAchievements` fills them
  Ref<Object> showcaseRoot;
  FIELDS(ProfileIdentity, avatarImage, avatarEditButton, renameButton, addFriendButton, throneRoomButton, xpRing,
         levelBadgeText, usernameText, factsText, xpText, onlineRoot, titleText, showcaseRoot)

  void Wire(const ShownPlayer& player);
  void FillIdentity();
  void FillName();
  static std::string FactsOf(const net::PlayerProfileInfo& profile);

  void Late() override;

 private:
  void FillLevel(const net::PlayerProfileInfo& profile);
  void ShowAvatar();
  void SetupNameActions();
  void OfferFriendship();
  void AddFriend();
  bool CanVisitThroneRoom() const;
  void VisitThroneRoom();

  const ShownPlayer* _player = nullptr;
};

}  // namespace features
