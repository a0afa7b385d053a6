#pragma once
// The templates that the social windows are made of: assets/SocialScreen.json. A window whose desktop template is
// missing is not available, and its callers fall back on plainer panels.

#include "content/device/layouts.h"

namespace features {

struct SocialScreenSO : content::ScreenAsset<SocialScreenSO> {
  static constexpr std::string_view ResourcePath = "SocialScreen";

  using Layout = engine::Ref<engine::Template>;
  Layout friendsWindowPrefab, friendsWindowPrefabMobile, invitationPopupPrefab, invitationPopupPrefabMobile;
  Layout lobbyInvitePrefab, toastPrefab;
  FIELDS(SocialScreenSO, friendsWindowPrefab, friendsWindowPrefabMobile, invitationPopupPrefab,
         invitationPopupPrefabMobile, lobbyInvitePrefab, toastPrefab)
};

}  // namespace features
