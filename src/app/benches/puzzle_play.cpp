// Puzzles, the campaign and the sprint, for a player who has come some way.
#include "app/benches/puzzle_play.h"

#include "app/stand_in/stand_in.h"
#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "features/puzzles/play/champion_training_launch.h"
#include "features/puzzles/play/puzzle_ui.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"

namespace app {
namespace {

using match::GameManager;

struct PuzzleUsher : engine::Component {
  engine::Sequence ShowInGame(std::string state) {
    const char* list = state == "level" ? "kill_the_king" : state == "plain" ? "tuto_general" : "tutos";
    if (state == "medals") list = "tuto_narkuss";
    features::ChampionTrainingLaunch::Set(content::Get().FindPuzzleList(list), 1);
    match::HandOffs::PendingBootMode = match::GameMode::Puzzle;
    engine::LoadScene("Game");
    co_await engine::Until([] { return GameManager::Instance() && GameManager::Instance()->CurrentState(); });
    co_await engine::NextFrame();
    match::PuzzleFlow& puzzles = GameManager::Instance()->puzzles();
    if (state == "lists") world().Find<features::PuzzleUI>()->ShowListModal();
    if (state != "medals" && state != "plain" && state != "failed") co_return;
    puzzles.LastPuzzleMedal = content::PuzzleMedal::Silver;
    puzzles.OnPuzzleComplete.Raise(state != "failed");
  }
};

}  // namespace

void ShowPuzzlePlay(engine::World& world, const std::string& state) {
  StandIn::SignedIn(world);
  engine::Object& object = world.Create("Usher");
  object.SurviveScenes();
  PuzzleUsher& usher = object.Add<PuzzleUsher>();
  usher.Start(usher.ShowInGame(state));
}

}  // namespace app
