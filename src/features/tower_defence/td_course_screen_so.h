#pragma once
// Which courses are offered, and in which window: assets/TDCourseScreen.json.

#include "base/name.h"
#include "content/device/layouts.h"
#include "features/common.h"

namespace features {

struct TDCourseScreenSO : content::ScreenAsset<TDCourseScreenSO> {
  static constexpr std::string_view ResourcePath = "TDCourseScreen";
  std::vector<base::Name> courses;
  Ref<engine::Template> panelPrefab, mobilePanelPrefab;
  Ref<Sprite> kingPortrait;
  Ref<Sprite> xpIcon, chestIcon;  // without them, amounts say in words what they count
  FIELDS(TDCourseScreenSO, courses, panelPrefab, (mobilePanelPrefab, MayMiss), kingPortrait, xpIcon, chestIcon)
};

}  // namespace features
