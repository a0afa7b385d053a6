#pragma once
// The templates that the community's windows are made of. A window whose desktop template is missing is not available,
// and the editor falls back on plainer panels.

#include "content/device/layouts.h"
#include "features/common.h"

namespace features {

constexpr float CommunityPatience = 10;  // seconds, for the server's answer

struct CommunityCatalogScreenSO : content::ScreenAsset<CommunityCatalogScreenSO> {
  static constexpr std::string_view ResourcePath = "CommunityCatalogScreen";
  Ref<engine::Template> panelPrefab, panelPrefabMobile;
  std::vector<Ref<Sprite>> tabIcons;
  FIELDS(CommunityCatalogScreenSO, panelPrefab, panelPrefabMobile, tabIcons)
};

struct MyPuzzlesScreenSO : content::ScreenAsset<MyPuzzlesScreenSO> {
  static constexpr std::string_view ResourcePath = "MyPuzzlesScreen";
  Ref<engine::Template> panelPrefab, panelPrefabMobile;
  FIELDS(MyPuzzlesScreenSO, panelPrefab, panelPrefabMobile)
};

struct PuzzleSocialScreenSO : content::ScreenAsset<PuzzleSocialScreenSO> {
  static constexpr std::string_view ResourcePath = "PuzzleSocialScreen";
  Ref<engine::Template> notificationsPrefab, commentsPrefab;
  FIELDS(PuzzleSocialScreenSO, notificationsPrefab, commentsPrefab)
};

}  // namespace features
