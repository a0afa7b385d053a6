#pragma once
// Which courses are offered, and in which window: assets/TDCourseScreen.json.

#include "base/name.h"
#include "engine/assets/template.h"
#include "features/common.h"

namespace features {

struct TDCourseScreenSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "TDCourseScreen";
  std::vector<base::Name> courses;
  Ref<engine::Template> panelPrefab, mobilePanelPrefab;
  Ref<Sprite> kingPortrait;
  Ref<Sprite> xpIcon, chestIcon;  // without them, amounts say in words what they count
  FIELDS(TDCourseScreenSO, courses, panelPrefab, (mobilePanelPrefab, MayMiss), kingPortrait, xpIcon, chestIcon)

  static Ref<TDCourseScreenSO> Load() { return engine::Load<TDCourseScreenSO>(ResourcePath); }
};

}  // namespace features
