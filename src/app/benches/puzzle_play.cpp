// Puzzles, the campaign and the sprint, for a player who has come some way.
#include "app/benches/pages.h"

#include "app/stand_in/stand_in.h"
#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "features/puzzles/play/puzzle_ui.h"
#include "features/puzzles/sprint/sprint_ascension_panel.h"
#include "features/puzzles/sprint/sprint_lobby_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "menu/shell/destinations.h"
#include "menu/shell/scene/main_menu_controller.h"

namespace app {
namespace {

using match::GameManager;

// Gives the first four levels 3, 2, 3 and 1 as medals, in order. The list must exist and hold at
// least four levels.
void EarnStars() {
  const auto& levels = content::Get().FindPuzzleList("kill_the_king")->puzzles;
  for (int i = 0; int medal : {3, 2, 3, 1})
    match::PuzzleProgress().SyncPuzzleProgress(levels[i++]->puzzleId.String(),
                                               static_cast<content::PuzzleMedal>(medal));
}

// Each name gets its account before a score is set for it. Ann comes last with 5, below five
// others, so the board has climbers above her.
void AddClimbers(StandIn& standIn) {
  for (auto [name, score] :
       {std::pair{"Bartholomew", 24}, {"Cleo", 12}, {"Dan", 9}, {"Eve", 7}, {"Finn", 6}, {"Ann", 5}}) {
    standIn.AccountOf(name);
    standIn.Command(base::Format("sprint {0} {1}", name, score));
  }
}

// Works on a copy, so the catalogue keeps its own turn limit. The copy is static because the
// caller receives a reference; the next call overwrites it.
const content::PuzzleSO& WithoutMedals(const content::PuzzleSO& puzzle) {
  static content::PuzzleSO plain;
  plain = puzzle;
  plain.goldNbTurns = 0;
  return plain;
}

// A puzzle by its id, else one that suits the state.
std::pair<const content::PuzzleListSO*, int> FindLevel(const std::string& state) {
  // An id found in any list wins over the named states. The level is a zero-based index, so the
  // fallback's 1 means the second puzzle: of "kill_the_king" for "level", of "tutos" for the rest,
  // such as "medals" or "sprint".
  for (const content::PuzzleListSO& list : content::Get().puzzleLists.lists)
    for (int level = 0; level < std::ssize(list.puzzles); ++level)
      if (list.puzzles[level]->puzzleId.Text() == state) return {&list, level};
  return {content::Get().FindPuzzleList(state == "level" ? "kill_the_king" : "tutos"), 1};
}

struct PuzzleUsher : engine::Component {
  engine::Sequence ShowInMenu(StandIn* standIn, std::string state) {
    // Stars or scores are set up before the menu loads. "tower" and "leaderboard" both take the
    // climbers.
    state == "campaign" ? EarnStars() : AddClimbers(*standIn);
    engine::LoadScene("MainMenu");
    co_await engine::Until([] { return menu::MainMenuController::Instance(); });
    co_await engine::NextFrame();
    standIn->Settle();
    if (state == "leaderboard")
      co_return engine::Spawn<features::SprintLeaderboardPanel>("puzzles/sprint/leaderboard")->Open();
    menu::Destinations::Open(state == "campaign" ? menu::Destination::KillTheKing : menu::Destination::SprintLobby);
  }

  // Starts the list first, then waits for a game state and one more frame, since the steps below
  // need a running puzzle.
  engine::Sequence ShowInGame(StandIn* standIn, std::string state) {
    auto [list, level] = FindLevel(state);
    features::PlayPuzzleList(*list, level);
    co_await engine::Until([] { return GameManager::Instance().CurrentState(); });
    co_await engine::NextFrame();
    match::PuzzleFlow& puzzles = GameManager::Instance().puzzles();
    if (state == "lists") {
      features::PuzzleListWindows::training = nullptr;  // which would open its own window for this list
      world().Find<features::PuzzleUI>()->ShowListModal();
    }
    if (state == "sprint" || state == "summit") Sprint(*standIn, state == "summit");
    // Loads the current puzzle again from the changed copy, then goes on to the completion below.
    if (state == "plain") puzzles.LoadPuzzle(WithoutMedals(*puzzles.CurrentPuzzle()));
    if (state != "medals" && state != "failed" && state != "plain") co_return;
    // The medal is set before the event is raised, so that listeners can read it. Only "medals"
    // raises true; "failed" and "plain" raise false.
    puzzles.LastPuzzleMedal = content::PuzzleMedal::Silver;
    puzzles.OnPuzzleComplete.Raise(state == "medals");
  }

  // Plays a sprint by handing it outcomes instead of solving puzzles. The lobby's leaderboard is
  // shown and settled after the climbers have their scores, and the ascension panel is hidden
  // before the start.
  void Sprint(StandIn& standIn, bool ends) {
    AddClimbers(standIn);
    auto* lobby = world().Find<features::SprintLobbyController>();
    lobby->ShowLeaderboard();
    standIn.Settle();
    features::SprintAscensionPanel::Hide();
    lobby->StartSprintNow();
    match::PuzzleSprint& sprint = GameManager::Instance().sprint();
    for (char outcome : std::string_view("++-+++--+++-")) {
      standIn.Settle();
      sprint.Take(outcome == '+');
    }
    // "summit" closes the sprint; "sprint" leaves it running after the last outcome.
    if (ends) sprint.EndSprint();
  }
};

}  // namespace

void ShowPuzzlePlay(engine::World& world, const std::string& state) {
  StandIn& standIn = StandIn::SignedIn(world);
  engine::Object& object = world.Create("Usher");
  object.SurviveScenes();
  PuzzleUsher& usher = object.Add<PuzzleUsher>();
  // These three states load the menu; any other name, puzzle ids included, starts a puzzle.
  bool isInMenu = state == "campaign" || state == "tower" || state == "leaderboard";
  usher.Start(isInMenu ? usher.ShowInMenu(&standIn, state) : usher.ShowInGame(&standIn, state));
}

}  // namespace app
