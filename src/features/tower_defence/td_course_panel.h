#pragma once
// Solo tower defence in the menu: choose a level and a tier, claim what first wins have brought, and play. It outlives
// the scenes, and so does the choice of course and level.

#include "features/common.h"
#include "features/tower_defence/course_choice.h"
#include "features/tower_defence/course_rewards.h"

namespace features {

class TDCourseView;

class TDCoursePanel : public Component {
 public:
  static std::vector<const TDCourseSO*> Courses();  // those that are offered
  static bool IsAvailable();
  static bool TryShow();
  static bool IsOpenNow() { return _instance && _instance->IsOpen(); }
  static TDCoursePanel& Instance();

  void Show();
  void Hide();
  bool IsOpen() const;
  void SelectCourse(int index);
  void SelectLevel(int index);
  void SelectTier(int tier);
  void Claim(const std::string& levelId, int tier);
  void Play();

  void Created() override;

 private:
  bool Build();
  bool HasChoice() const { return _levelIdx >= 0; }
  CourseChoice Choice() const { return {*_courses[_courseIdx], _levelIdx, _tier}; }
  void ChooseLevel(int index);
  void RefreshAll();
  void RequestRewards();
  void OnRewardClaimed(const net::TDRewardClaimed& claim);

  static inline Ref<TDCoursePanel> _instance;
  std::vector<const TDCourseSO*> _courses;
  int _courseIdx = 0, _levelIdx = -1, _tier = 0;
  CourseRewards _rewards;
  Ref<TDCourseView> _view;
};

}  // namespace features
