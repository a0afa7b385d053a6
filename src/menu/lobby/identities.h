#pragma once
// How players look in lobbies and drafts. What is empty or unknown shows as the server's default.

#include "menu/common.h"
#include "ui/identity/avatar_border_view.h"
#include "ui/identity/plate_composite.h"

namespace menu {

std::string OwnUserId();        // empty without a connection
ui::PlayerLook EquippedLook();  // without a name
ui::PlayerLook Resolved(ui::PlayerLook look);

void ShowName(Ref<Text> label, std::string_view name, const std::string& nameStyleId);
// Whether it has a picture.
bool ShowAvatar(Ref<ui::AvatarView> avatar, const std::string& avatarId, const std::string& borderId);

}  // namespace menu
