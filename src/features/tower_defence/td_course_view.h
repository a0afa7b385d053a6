/*
 * Declares the course window's view and the component that sizes its reward list on phones. The
 * window is driven from outside: its owner calls ShowCourse or ShowLevel with a choice and listens
 * to the four click events, whose number is a tab, level or tier index from 0. ShowLevel leaves
 * the tabs, level rows and overall progress as they were, so a change that touches those needs
 * ShowCourse.
 */
#pragma once
// The course window: it shows a choice, and tells of clicks.

#include <span>

#include "engine/ui/fitter.h"
#include "features/common.h"
#include "features/tower_defence/td_course_rows.h"
#include "ui/escape/escape_router.h"

namespace features {

class TDCourseView : public ui::ClosableView {
 public:
  Ref<Text> titleText, progressText;
  Ref<Object> courseTabsRow, levelList;
  // Must be the first child of courseTabsRow, because refilling removes the children after the
  // first. The same holds for the other patterns and their lists.
  Ref<Text> courseTabTemplate;
  Ref<TDLevelRowView> levelRowTemplate;

  Ref<Text> levelNameText, goalText, descriptionText;
  Ref<Object> goalSurviveIcon, goalBossIcon, teamRow, portraitTemplate;
  // Index is the tier number. Entries must be set, since they are used without a check; so must
  // those of rewardRows.
  std::vector<Ref<TDTierButtonView>> tierButtons;
  Ref<Object> malusBox, malusList;
  Ref<Text> malusTitleText;
  Ref<TDMalusLineView> malusLineTemplate;
  Ref<Object> previewLockOverlay;
  Ref<Text> previewLockText, previewTagText;
  Ref<Picture> previewImage;
  Ref<engine::AspectFitter> previewFitter;

  std::vector<Ref<TDRewardRowView>> rewardRows;
  Ref<Button> playButton;
  Ref<Object> playLockIcon, playGlow;
  Ref<Text> playLabel;

  // Indexed by tier; malus line i takes the colour of tier i + 1.
  TierColors tierColors{ui::Rgb(0x2F7FF0), ui::Rgb(0xD98A2B), ui::Rgb(0xD23B3B), ui::Rgb(0x7A45E0)};
  Color courseTabActiveColor, courseTabInactiveColor = ui::Rgb(0xCDD2EB).WithAlpha(0.5f);
  float courseTabActiveSize = 30, courseTabInactiveSize = 24;
  Color malusActiveColor = ui::Rgb(0xE3E7FA), malusInactiveColor = ui::Rgb(0x5B6494);
  FIELDS_AFTER(ui::ClosableView, TDCourseView, titleText, progressText, courseTabsRow, courseTabTemplate, levelList,
               levelRowTemplate, levelNameText, goalSurviveIcon, goalBossIcon, goalText, descriptionText, teamRow,
               portraitTemplate, tierButtons, malusBox, malusTitleText, malusList, malusLineTemplate,
               previewLockOverlay, previewLockText, previewImage, previewFitter, previewTagText, rewardRows, playButton,
               playLockIcon, playLabel, playGlow, tierColors, courseTabActiveColor, courseTabInactiveColor,
               courseTabActiveSize, courseTabInactiveSize, malusActiveColor, malusInactiveColor)

  base::Event<int> courseClicked, levelClicked, tierClicked, claimClicked;

  void ShowCourse(std::span<const TDCourseSO* const> offered, const CourseChoice& choice, const CourseRewards& rewards);
  void ShowLevel(const CourseChoice& choice, const CourseRewards& rewards);  // all that follows the tier, too

  void Created() override;

 private:
  // Gives a default Color outside the range, so a button list longer than TierCount does not read
  // past the array.
  Color TierColor(int tier) const { return tier >= 0 && tier < TierCount ? tierColors[tier] : Color(); }
  void ShowProgress(const CourseChoice& choice);
  void ShowTabs(std::span<const TDCourseSO* const> offered, const TDCourseSO& current);
  void ShowLevelRows(const CourseChoice& choice, const CourseRewards& rewards);
  void ShowGoal(const TDLevelSO& level);
  void ShowPreview(const CourseChoice& choice);
  void ShowTeam(const TDLevelSO& level);
  void AddPortrait(Ref<Sprite> sprite, bool isKing);
  void ShowMaluses(const TDLevelSO& level, int tier);
  void ShowPlay(const CourseChoice& choice);
};

// On phones the rewards scroll, and a whole number of their rows shows above the Play button.
class TDRewardsListFit : public Component {
 public:
  // Filled in by Install. Apply does nothing until all three are set and the viewport has a
  // parent.
  Ref<Object> viewport, content, playHost;
  float gapAbovePlay = 40;
  FIELDS(TDRewardsListFit, viewport, content, playHost, gapAbovePlay)

  static void Install(Object& column, Part playButton);
  void Apply();

  // Repeats the fit after Install, so a later change of the parent's height is picked up.
  void Late() override { Apply(); }

 private:
  float TallestRow() const;

  // Starts below any real height, so the first Apply is not taken for a repeat.
  float _lastHeight = -1;
};

}  // namespace features
