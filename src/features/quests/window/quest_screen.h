/*
 * Holds the panels and icons of the quest window as one loadable asset, and picks the icon for a
 * kind of reward.
 */
#pragma once
// What the quest window is made of: assets/QuestScreen.json.

#include "content/device/layouts.h"
#include "features/quests/quest_facts.h"

namespace features {

struct QuestScreenSO : content::ScreenAsset<QuestScreenSO> {
  static constexpr std::string_view ResourcePath = "QuestScreen";

  Ref<engine::Template> panelPrefab, panelPrefabMobile;
  Ref<Sprite> goldIcon, diamondIcon, xpIcon, chestIcon;
  FIELDS(QuestScreenSO, panelPrefab, panelPrefabMobile, goldIcon, diamondIcon, xpIcon, chestIcon)

  static Ref<Sprite> IconOf(QuestRewardKind kind) {
    Ref<QuestScreenSO> screen = Load();
    if (!screen) return nullptr;
    // The kind is the index, so this order must follow the enum's values; a new kind needs an
    // entry here.
    return std::array{screen->goldIcon, screen->diamondIcon, screen->xpIcon, screen->chestIcon}[static_cast<int>(kind)];
  }
};

}  // namespace features
