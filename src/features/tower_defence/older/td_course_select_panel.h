#pragma once
// The plainer picker of one course's levels, for when the course window is not available.

#include "base/name.h"
#include "features/common.h"
#include "features/tower_defence/courses.h"

namespace features {

struct TDLevelButtonView : Component {
  Ref<Text> nameLabel, numberLabel;
  Ref<Object> lockObject;
  Ref<Graphic> border;
  Color selectedColor{0.62f, 0.36f, 0.92f}, unlockedColor, lockedColor{0.5f, 0.5f, 0.5f};
  Color borderSelected, borderUnselected{0, 0, 0};
  FIELDS(TDLevelButtonView, nameLabel, numberLabel, lockObject, border, selectedColor, unlockedColor, lockedColor,
         borderSelected, borderUnselected)

  void Bind(std::string_view levelName, int levelNumber, bool unlocked, bool selected);
};

struct TDDifficultyButtonView : Component {
  enum class State { Locked, Selected, Available };
  Ref<Object> selectedState, notSelectedState, lockedState;
  Ref<Text> selectedLabel, notSelectedLabel, lockedLabel, buffLabel;
  Color buffActiveColor, buffInactiveColor{0.5f, 0.5f, 0.5f};
  FIELDS(TDDifficultyButtonView, selectedState, notSelectedState, lockedState, selectedLabel, notSelectedLabel,
         lockedLabel, buffLabel, buffActiveColor, buffInactiveColor)

  void Bind(std::string_view difficultyName, std::string_view buffText, State state, bool buffActive);
};

class TDCourseSelectPanel : public Component {
 public:
  base::Name course;                      // the one that the scene "Game" plays when it is told none
  Ref<Object> panelRoot;                  // none: its own object
  Ref<Object> levelGrid, difficultyGrid;  // the first child of each is the pattern of its buttons
  Ref<Button> playButton, closeButton;
  Ref<Text> headerLabel;
  FIELDS(TDCourseSelectPanel, course, panelRoot, levelGrid, difficultyGrid, playButton, closeButton, headerLabel)

  void Show();
  void Hide() { Root().SetActive(false); }
  void SelectLevel(int index);
  void SelectDifficulty(int difficulty);
  void OnPlay();

  void Created() override;

 private:
  Object& Root() const { return panelRoot ? *panelRoot : object(); }
  const TDCourseSO* Course() const;
  std::optional<LevelProgress> SelectedLevel() const;
  void RebuildLevels();
  void RebuildDifficulties();

  int _selectedLevel = -1, _selectedDifficulty = 0;
};

}  // namespace features
