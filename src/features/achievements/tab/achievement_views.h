/*
 * Declares the rows and tiles that show achievements and the buttons that choose among them. Rows
 * and tiles share a base with the common widgets and steps, so the tab can fill either through the
 * same virtual Fill and then call OfferActions where title and pin may be changed. The buttons for
 * categories, champions and filters are filled by the tab, which also connects their clicks and
 * remembers the choice.
 */
#pragma once
// What the tab is made of: achievements, and what there is to choose from.

#include "engine/ui/panel.h"
#include "features/achievements/achievement_parts.h"
#include "features/achievements/tab/achievement_order.h"

namespace features {

// One achievement in the profile: a row on phones, a tile elsewhere.
struct AchievementItemView : Component {
  Ref<Picture> icon;
  Ref<Text> nameText, goalText, valueText, rarityText, showcaseButtonText, titleButtonText;
  Ref<Object> track, actions;
  Ref<Graphic> background, trackFill;
  // Stays hidden and is copied for each level of an entry; without it the track has a fill but no
  // marks.
  Ref<AchievementMarkView> tickTemplate;
  Ref<Button> showcaseButton, titleButton;
  FIELDS(AchievementItemView, icon, nameText, goalText, valueText, rarityText, showcaseButtonText, titleButtonText,
         track, actions, background, trackFill, tickTemplate, showcaseButton, titleButton)

  virtual void Fill(const net::AchievementEntry& entry) = 0;
  // Call it after Fill, which turns the hover reveal off and would undo this.
  void OfferActions(bool holdsTitle, bool isPinned);

 protected:
  // Leaves valueText and the wording of rarityText to each shape, since the two differ there.
  void FillCommon(const net::AchievementEntry& entry, int lockedNameAlpha, int goalAlpha);

 private:
  void BuildTrack(const net::AchievementEntry& entry);
};

// Ring and stripe both take the accent of the tier reached.
struct AchievementRowView : AchievementItemView {
  Ref<Graphic> stripe, iconRing;
  FIELDS_AFTER(AchievementItemView, AchievementRowView, stripe, iconRing)

  void Fill(const net::AchievementEntry& entry) override;
};

// Filling a tile also hands the entry to its tooltip trigger, which a row does not do.
struct AchievementTileView : AchievementItemView {
  Ref<engine::Panel> border, badgeFrame;
  Ref<Text> badgeText;
  FIELDS_AFTER(AchievementItemView, AchievementTileView, border, badgeFrame, badgeText)

  void Fill(const net::AchievementEntry& entry) override;

 private:
  void FillBadge(const net::AchievementEntry& entry);
  // Chooses the text size as well, by whether the value is a running count.
  void FillValue(const net::AchievementEntry& entry);
};

// --- categories, champions and filters ---

struct AchievementCategoryView : Component {
  Ref<Button> button;
  Ref<Text> label, countText;
  Ref<Graphic> barFill;
  Ref<Object> selected;
  FIELDS(AchievementCategoryView, button, label, countText, barFill, selected)

  void Fill(const std::string& category, const AchievementSelection& its, bool isSelected);
};

// Expects a selection already narrowed to the one champion, as ring, count and portrait tint are
// drawn from it.
struct ProfileChampionChipView : Component {
  Ref<Button> button;
  Ref<Object> selectedBackground;
  Ref<Picture> portrait, progressRing;
  Ref<Text> nameText, countText;
  FIELDS(ProfileChampionChipView, button, selectedBackground, portrait, progressRing, nameText, countText)

  void Fill(const std::string& championId, const AchievementSelection& its, bool isSelected);
};

// Has no count to fill, so showing whether it is selected is all it needs.
struct AchievementFilterView : Component {
  Ref<Button> button;
  Ref<Text> label;
  Ref<Object> selected;
  FIELDS(AchievementFilterView, button, label, selected)

  void Show(bool isSelected);
};

}  // namespace features
