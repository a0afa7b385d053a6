/*
 * The base holds the widgets and the steps that both shapes share, and each shape overrides Fill
 * to add its own. Fill comes first and switches the hover actions off; OfferActions then switches
 * them on for an entry whose title and pin may be changed.
 */
#pragma once
// One achievement in the profile: a row on phones, a tile elsewhere.

#include "engine/ui/panel.h"
#include "features/achievements/achievement_parts.h"

namespace features {

struct AchievementItemView : Component {
  Ref<Picture> icon;
  Ref<Text> nameText, goalText, valueText, rarityText, showcaseButtonText, titleButtonText;
  Ref<Object> track, actions;
  Ref<Graphic> background, trackFill;
  // Copied once for each level along the track.
  Ref<AchievementMarkView> tickTemplate;
  Ref<Button> showcaseButton, titleButton;
  FIELDS(AchievementItemView, icon, nameText, goalText, valueText, rarityText, showcaseButtonText, titleButtonText,
         track, actions, background, trackFill, tickTemplate, showcaseButton, titleButton)

  virtual void Fill(const net::AchievementEntry& entry) = 0;
  void OfferActions(bool holdsTitle, bool isPinned);

 protected:
  // Each shape passes its own alpha for a locked name and for the goal; the rest looks the same in
  // both.
  void FillCommon(const net::AchievementEntry& entry, int lockedNameAlpha, int goalAlpha);

 private:
  void BuildTrack(const net::AchievementEntry& entry);
};

struct AchievementRowView : AchievementItemView {
  Ref<Graphic> stripe, iconRing;
  FIELDS_AFTER(AchievementItemView, AchievementRowView, stripe, iconRing)

  void Fill(const net::AchievementEntry& entry) override;
};

struct AchievementTileView : AchievementItemView {
  Ref<engine::Panel> border, badgeFrame;
  Ref<Text> badgeText;
  FIELDS_AFTER(AchievementItemView, AchievementTileView, border, badgeFrame, badgeText)

  void Fill(const net::AchievementEntry& entry) override;

 private:
  void FillBadge(const net::AchievementEntry& entry);
  void FillValue(const net::AchievementEntry& entry);
};

}  // namespace features
