#pragma once
// What the tournament screens are made of: assets/TournamentScreen.json.

#include "engine/assets/template.h"
#include "engine/graphics/sprite.h"

namespace ui {

struct TournamentScreenSO : engine::Asset {
  engine::Ref<engine::Template> page, pageMobile;
  engine::Ref<engine::Sprite> goldIcon, diamondIcon, xpIcon, chestIcon;
  FIELDS(TournamentScreenSO, page, pageMobile, goldIcon, diamondIcon, xpIcon, chestIcon)

  static engine::Ref<TournamentScreenSO> Load() { return engine::Load<TournamentScreenSO>("TournamentScreen"); }
};

}  // namespace ui
