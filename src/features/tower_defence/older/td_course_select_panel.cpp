/*
 * Draws a simple picker for the levels and tiers of one course and starts the chosen one. Show
 * picks the first level still to be won, and each choice goes through SelectLevel or
 * SelectDifficulty, which store it and build the affected buttons anew from the pattern in their
 * grid. The two selected indices are the whole state, while progress is read afresh at every
 * rebuild.
 */
#include "features/tower_defence/older/td_course_select_panel.h"

#include "base/log.h"
#include "content/catalogues.h"
#include "features/tower_defence/td_course_rows.h"
#include "ui/loc/loc.h"

namespace features {

void TDLevelButtonView::Bind(std::string_view levelName, int levelNumber, bool unlocked, bool selected) {
  SetText(nameLabel, levelName);
  SetText(numberLabel, std::to_string(levelNumber));
  // Locked comes before selected, so a locked level that is selected keeps the locked colour on
  // its labels, though its border shows the selection.
  for (Ref<Text> label : {nameLabel, numberLabel})
    SetColor(label, !unlocked ? lockedColor : selected ? selectedColor : unlockedColor);
  SetActive(lockObject, !unlocked);
  SetColor(border, selected ? borderSelected : borderUnselected);
}

void TDDifficultyButtonView::Bind(std::string_view difficultyName, std::string_view buffText, State state,
                                  bool buffActive) {
  SetActive(selectedState, state == State::Selected);
  SetActive(notSelectedState, state == State::Available);
  SetActive(lockedState, state == State::Locked);
  for (Ref<Text> label : {selectedLabel, notSelectedLabel, lockedLabel}) SetText(label, difficultyName);
  SetText(buffLabel, buffText);
  SetColor(buffLabel, buffActive ? buffActiveColor : buffInactiveColor);
}

// Empties the grid, and gives the pattern of its buttons.
template <class View>
static Ref<View> PrepareTemplate(Ref<Object> grid, const std::string& field) {
  // A missing grid, an empty one, or a first child without the view all end in a null pattern,
  // which the loops of the callers test before each copy.
  Ref<View> pattern = grid && grid->Child(0) ? grid->Child(0)->Get<View>() : nullptr;
  if (!pattern) base::LogError("[TDCourseSelectPanel] " + field + " non assigné ou sans template (1er enfant).");
  else grid->ClearChildren(1);
  // The pattern stays in the grid for the next rebuild, hidden so that it does not show up as a
  // button.
  SetActive(pattern, false);
  return pattern;
}

template <class Handler>
static void Offer(Component& view, bool isUnlocked, Handler choose) {
  Ref<Button> button = view.object().Get<Button>();
  SetInteractable(button, isUnlocked);
  WhenClicked(button, view, choose);
}

void TDCourseSelectPanel::Created() {
  WhenClicked(playButton, *this, &TDCourseSelectPanel::OnPlay);
  WhenClicked(closeButton, *this, &TDCourseSelectPanel::Hide);
  // A separate root starts closed. A panel that is its own root is left as it is.
  if (&Root() != &object()) Hide();
}

const TDCourseSO* TDCourseSelectPanel::Course() const { return content::Get().FindCourse(course); }

std::optional<LevelProgress> TDCourseSelectPanel::SelectedLevel() const {
  // Covers the start value -1 as well as an index that the course does not have.
  if (!Course() || _selectedLevel < 0 || _selectedLevel >= std::ssize(Course()->levels)) return std::nullopt;
  return LevelProgress(*Course(), _selectedLevel);
}

void TDCourseSelectPanel::Show() {
  Root().SetActive(true);
  SetText(headerLabel, Course() ? Course()->LocalizedName() : ui::Loc::T("td.course.header"));
  // With no level to select, the rebuild finds no SelectedLevel and hides the grid of tiers.
  if (Course() && !Course()->levels.empty()) SelectLevel(FirstLevelToWin(*Course()));
  else RebuildDifficulties();
}

void TDCourseSelectPanel::SelectLevel(int index) {
  if (!Course() || index < 0 || index >= std::ssize(Course()->levels)) return;
  // Must be stored first, as SelectedLevel() on the next line reads it.
  _selectedLevel = index;
  // The tier is kept where the new level has it open and lowered where not: tier 3 becomes 1 on a
  // level open up to 1.
  _selectedDifficulty = std::min(_selectedDifficulty, SelectedLevel()->HighestUnlockedTier());
  RebuildLevels();
  RebuildDifficulties();
}

void TDCourseSelectPanel::SelectDifficulty(int difficulty) {
  if (!SelectedLevel() || !SelectedLevel()->IsTierOpen(difficulty)) return;
  _selectedDifficulty = difficulty;
  // All buttons are rebuilt, since the choice also changes which maluses are lit on the others.
  RebuildDifficulties();
}

void TDCourseSelectPanel::OnPlay() {
  if (SelectedLevel()) PlayLevel(*Course(), _selectedLevel, _selectedDifficulty);
}

// Needs a course, which SelectLevel has checked before it calls this.
void TDCourseSelectPanel::RebuildLevels() {
  Ref<TDLevelButtonView> pattern = PrepareTemplate<TDLevelButtonView>(levelGrid, "levelGrid");
  for (int i = 0; pattern && i < std::ssize(Course()->levels); ++i) {
    LevelProgress own(*Course(), i);
    TDLevelButtonView& view = *ShowCopy(pattern, levelGrid);
    view.Bind(LevelName(own.level), i + 1, own.IsUnlocked(), i == _selectedLevel);
    Offer(view, own.IsUnlocked(), [this, i] { SelectLevel(i); });
  }
}

void TDCourseSelectPanel::RebuildDifficulties() {
  using State = TDDifficultyButtonView::State;
  std::optional<LevelProgress> own = SelectedLevel();
  // A tutorial level offers no choice of tier.
  bool hasChoice = own && !own->level.isTutorial;
  SetActive(difficultyGrid, hasChoice);
  if (!difficultyGrid || !hasChoice) return;
  Ref<TDDifficultyButtonView> pattern = PrepareTemplate<TDDifficultyButtonView>(difficultyGrid, "difficultyGrid");
  for (int tier = 0; pattern && tier < TierCount; ++tier) {
    // Tier 0 has no malus, and tier n shows entry n - 1. With two entries, tiers 1 and 2 have a
    // text and tier 3 has none.
    bool hasMalus = tier > 0 && tier <= std::ssize(own->level.difficultyMaluses);
    State state = !own->IsTierOpen(tier)        ? State::Locked
                  : tier == _selectedDifficulty ? State::Selected
                                                : State::Available;
    TDDifficultyButtonView& view = *ShowCopy(pattern, difficultyGrid);
    // Maluses add up in the display: choosing tier 2 lights the texts of tiers 0 to 2.
    view.Bind(TierName(tier), hasMalus ? own->level.LocalizedMalus(tier - 1) : "", state, _selectedDifficulty >= tier);
    Offer(view, state != State::Locked, [this, tier] { SelectDifficulty(tier); });
  }
}

}  // namespace features
