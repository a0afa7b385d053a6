#pragma once
// Solo tower defence in the menu: choose a level and a tier, claim what first wins have brought, and play. It outlives
// the scenes, and so does the choice of course and level.

#include "features/tower_defence/courses.h"
#include "features/tower_defence/td_course_view.h"
#include "menu/shell/window.h"

namespace features {

class TDCoursePanel : public menu::Window<TDCoursePanel, TDCourseView> {
 public:
  static constexpr std::string_view ObjectName = "TDCoursePanel";
  static std::vector<const TDCourseSO*> Courses();  // those that are offered
  static content::Layouts Look();                   // none without a course

  void Show();
  void SelectCourse(int index);
  void SelectLevel(int index);
  void SelectTier(int tier);
  void Claim(const std::string& levelId, int tier);
  void Play();

  void Created() override;

 private:
  void Built() override;
  bool HasChoice() const { return _levelIdx >= 0; }
  CourseChoice Choice() const { return {*_courses[_courseIdx], _levelIdx, _tier}; }
  void ChooseLevel(int index);
  void RefreshAll();
  void OnRewardClaimed(const net::TDRewardClaimed& claim);

  std::vector<const TDCourseSO*> _courses;
  int _courseIdx = 0, _levelIdx = -1, _tier = 0;
  CourseRewards _rewards;
};

}  // namespace features
