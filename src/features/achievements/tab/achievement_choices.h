/*
 * Three kinds of button narrow the achievements tab; the caller fills them, connects their clicks
 * and decides which one is selected.
 */
#pragma once
// What the tab offers to choose from: categories, champions, filters.

#include "features/achievements/tab/achievement_order.h"
#include "features/common.h"

namespace features {

struct AchievementCategoryView : Component {
  Ref<Button> button;
  Ref<Text> label, countText;
  Ref<Graphic> barFill;
  Ref<Object> selected;
  FIELDS(AchievementCategoryView, button, label, countText, barFill, selected)

  void Fill(const std::string& category, const AchievementSelection& its, bool isSelected);
};

// Ring and count both come from the selection passed to Fill, so it has to be narrowed to this
// champion beforehand.
struct ProfileChampionChipView : Component {
  Ref<Button> button;
  Ref<Object> selectedBackground;
  Ref<Picture> portrait, progressRing;
  Ref<Text> nameText, countText;
  FIELDS(ProfileChampionChipView, button, selectedBackground, portrait, progressRing, nameText, countText)

  void Fill(const std::string& championId, const AchievementSelection& its, bool isSelected);
};

struct AchievementFilterView : Component {
  Ref<Button> button;
  Ref<Text> label;
  Ref<Object> selected;
  FIELDS(AchievementFilterView, button, label, selected)

  void Show(bool isSelected);
};

}  // namespace features
