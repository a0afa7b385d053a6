/*
 * Connects the training to the rest of the program: it registers the components and the catalogue,
 * then gives the menu, the puzzle lists and the tours functions to open, close and find the panel.
 */
#include "features/features_setup.h"

#include "features/puzzles/play/puzzle_list_window.h"
#include "features/training/champion_training_panel.h"
#include "features/training/champion_training_view.h"
#include "features/tutorials/onboarding/tour_windows.h"
#include "menu/shell/destinations.h"

namespace features {

using Training = ChampionTrainingPanel;

// Opens the list only if the training handles it. The result tells the caller whether it did, so a
// false leaves the list to be shown elsewhere.
static bool TryShowList(const content::PuzzleListSO& list, int index) {
  if (Training::Handles(&list)) Training::Instance().Show(&list, index);
  return Training::Handles(&list);
}

// The box of the reward only shows once the server has told of one.
static Object* PartForTour(std::string_view part) {
  // Falls back step by step: a missing "reward" becomes "puzzles", and any part still not found
  // becomes the whole window.
  Object* found = Training::Instance().TutorialRect(part);
  if (!found && part == "reward") found = Training::Instance().TutorialRect("puzzles");
  return found ? found : Training::Instance().TutorialRect("window");
}

void RegisterTraining() {
  engine::Register<ChampionTileView, ChampionTrainingView, PuzzleRowView, TrainingPreview, TutoRewardAnimator,
                   TutoRewardBox>();
  engine::RegisterRecords<ChampionTutorialCatalogSO>("training catalogue", "");
  menu::Destinations::Fill(
      menu::Destination::ChampionTraining,
      {.open = &Training::TryShowFromMenu, .isOpen = &Training::IsOpenNow, .close = &Training::Hide});
  PuzzleListWindows::training = &TryShowList;
  TourWindows::training = {&Training::TryShowFromMenu, &Training::IsOpenNow, [] { Training::Instance().Hide(); },
                           &PartForTour};
}

}  // namespace features
