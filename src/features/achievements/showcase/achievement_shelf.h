#pragma once
// The pinned achievements of a profile, on its overview and on its tab.

#include "features/common.h"
#include "net/wire/achievement_records.h"

namespace features {

struct AchievementSlotView : Component {
  Ref<Picture> icon;
  Ref<Text> nameText, tierText;
  FIELDS(AchievementSlotView, icon, nameText, tierText)

  void Fill(const net::AchievementEntry* entry);  // none until the achievements have arrived
};

struct AchievementShelf : Component {
  Ref<Object> showcaseContainer, showcaseEmptyText;
  Ref<AchievementSlotView> showcaseSlotTemplate;
  FIELDS(AchievementShelf, showcaseContainer, showcaseEmptyText, showcaseSlotTemplate)

  void FillShowcase(const std::vector<std::string>& ids, std::span<const net::AchievementEntry> known);
};

}  // namespace features
