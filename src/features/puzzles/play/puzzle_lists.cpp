/*
 * Links lists and puzzles, as templates name them, to the running game and to saved progress. Ids
 * are resolved through the content catalogue, play is handed to the game manager, and medals are
 * read back as a number of stars.
 */
#include "features/puzzles/play/puzzle_lists.h"

#include "content/catalogues.h"
#include "match/match_scene.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "net/account/player_profile.h"
#include "net/account/progress_channel.h"
#include "net/network_manager.h"

namespace features {

// Order and repeats of the ids are kept; an id that finds no list is dropped, so the result may be
// shorter or empty.
std::vector<const PuzzleListSO*> FindPuzzleLists(std::span<const base::Name> ids) {
  std::vector<const PuzzleListSO*> lists;
  for (base::Name id : ids)
    if (const PuzzleListSO* list = content::Get().FindPuzzleList(id)) lists.push_back(list);
  return lists;
}

void StartSprintOf(std::span<const base::Name> listIds, base::Name themeId, content::MapEnvironment environment) {
  match::GameManager::Instance().sprint().StartPuzzleSprint(FindPuzzleLists(listIds),
                                                            {content::Get().FindTheme(themeId), environment});
}

void PlayPuzzleList(const PuzzleListSO& list, int index) {
  match::GameManager& game = match::GameManager::Instance();
  // The list is captured by reference, so it must stay alive until start has run, also when Begin
  // is given it to call.
  auto start = [&game, &list, index] { game.puzzles().StartPuzzleList(list, index); };
  if (game.IsPuzzleMode() && match::InMatch()) start();
  else game.Begin(match::GameMode::Puzzle, start);
}

bool IsSolved(const PuzzleSO* puzzle) {
  return puzzle && match::PuzzleProgress().IsPuzzleCompleted(puzzle->puzzleId.Text());
}

int BestStarsOf(const PuzzleSO* puzzle) {
  return puzzle ? MedalToStars(match::PuzzleProgress().GetBestMedal(puzzle->puzzleId.Text())) : 0;
}

// The medal's numeric value is the star count itself, so the enum's values 1 to 3 must keep that
// meaning; any other value counts as no star.
int MedalToStars(content::PuzzleMedal medal) {
  int stars = static_cast<int>(medal);
  return stars >= 1 && stars <= 3 ? stars : 0;
}

}  // namespace features
