#pragma once
// The templates that the community's windows are made of. A window whose desktop template is missing is not available,
// and the editor falls back on plainer panels.

#include "engine/assets/template.h"
#include "features/common.h"

namespace features {

struct CommunityCatalogScreenSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "CommunityCatalogScreen";
  Ref<engine::Template> panelPrefab, panelPrefabMobile;
  std::vector<Ref<Sprite>> tabIcons;
  FIELDS(CommunityCatalogScreenSO, panelPrefab, panelPrefabMobile, tabIcons)

  static Ref<CommunityCatalogScreenSO> Load() { return engine::Load<CommunityCatalogScreenSO>(ResourcePath); }
};

struct MyPuzzlesScreenSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "MyPuzzlesScreen";
  Ref<engine::Template> panelPrefab, panelPrefabMobile;
  FIELDS(MyPuzzlesScreenSO, panelPrefab, panelPrefabMobile)

  static Ref<MyPuzzlesScreenSO> Load() { return engine::Load<MyPuzzlesScreenSO>(ResourcePath); }
};

struct PuzzleSocialScreenSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "PuzzleSocialScreen";
  Ref<engine::Template> notificationsPrefab, commentsPrefab;
  FIELDS(PuzzleSocialScreenSO, notificationsPrefab, commentsPrefab)

  static Ref<PuzzleSocialScreenSO> Load() { return engine::Load<PuzzleSocialScreenSO>(ResourcePath); }
};

}  // namespace features
