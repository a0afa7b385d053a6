// A walk through the whole game: what it holds at each place, and how long players wait there for a frame.
#include <GLES3/gl3.h>

#include <thread>

#include "app/benches/speed.h"
#include "app/benches/timing.h"
#include "app/quenvale.h"
#include "base/clock.h"
#include "engine/app/program.h"
#include "engine/graphics/counters.h"
#include "engine/graphics/texture_memory.h"
#include "engine/graphics/window.h"
#include "match/hud/game_hud.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/online_match.h"
#include "menu/shell/destinations.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/scene/game_scene.h"
#include "ui/escape/escape_router.h"

namespace app {
namespace {

using engine::TextureMemory, match::GameMode, menu::Destination, menu::Destinations, menu::MenuNavigator;

// Runs the program frame by frame and gathers figures on the way. Stay and StayUntil let time
// pass; Note writes down what has gathered since the last Note and starts afresh. Both the program
// and the figures must outlive it.
class Walk {
 public:
  Walk(engine::Program& program, engine::Figures& figures) : _program(program), _figures(figures) {}

  // Runs frames for the given time and works out the rate of fresh pages over that time alone. A
  // place is therefore given a long stay to settle and a short one to be measured: after Stay(3)
  // and Stay(1), only the last second counts for the rate.
  void Stay(double seconds) {
    double before = FreshPages();
    for (double end = base::Uptime() + seconds; base::Uptime() < end;) Pass();
    _freshPages = (FreshPages() - before) / seconds;
  }
  // Gives up after a minute and goes on without telling, so that a stuck game can't hang the
  // measuring. If the condition already holds, no frame passes. The page rate is left as it was.
  template <class Condition>
  void StayUntil(Condition holds) {
    constexpr double longest = 60;
    for (double end = base::Uptime() + longest; base::Uptime() < end && !holds();) Pass();
  }
  void Note(const std::string& place) {
    _figures.Add("memory." + place, ResidentMebibytes(), "MiB");
    _figures.Add("held." + place, HeldMebibytes(), "MiB");
    _figures.Add("textures." + place, static_cast<double>(TextureMemory::Get().InUse()) / TextureMemory::mebibyte,
                 "MiB");
    // Not reset yet, unlike the two below, since the last line still compares it with the overall
    // longest.
    _figures.Add("frame." + place, _longestHere);
    _figures.Add("still." + place, std::exchange(_stoodHere, 0));
    _figures.Add("waits." + place, std::exchange(_waits, 0), "pictures");
    _figures.Add("fresh." + place, _freshPages, "pages a second");
    longestFrame = std::max(longestFrame, std::exchange(_longestHere, 0));
  }

  // The longest frame is brought up to date only by Note, the most held by each frame.
  double longestFrame = 0, mostHeld = 0;

 private:
  // In real time, as other threads have work. Drawing itself is no part of a frame.
  void Pass() {
    // One frame: measure it, show it if it is whole, let the graphics finish, then sleep until the
    // next is due.
    double began = base::Uptime();
    bool isWhole = false;
    double took =
        ProcessorMilliseconds([&] { isWhole = _program.FrameToShow(began - std::exchange(_begunAt, began)); });
    // A frame of 9 ms with 4 ms of drawing counts as 5.
    _longestHere = std::max(_longestHere, took - engine::Count().drawing);
    if (isWhole) _shownAt = began;
    // How long players have been looking at the same picture. If the last whole frame began at 0
    // and those at 16 and 33 ms aren't whole, it is 33; a whole one adds nothing.
    _stoodHere = std::max(_stoodHere, (began - _shownAt) * 1000);
    _waits += engine::Count().waits;
    if (isWhole) _program.window().Present();
    glFinish();  // here, not in the next frame
    mostHeld = std::max(mostHeld, HeldMebibytes());
    // A frame that took too long makes this negative, and then there is no sleep.
    std::this_thread::sleep_for(std::chrono::duration<double>(began + frame - base::Uptime()));
  }

  engine::Program& _program;
  engine::Figures& _figures;
  // The order matters: _shownAt copies _begunAt, which must be declared before it.
  double _begunAt = base::Uptime(), _shownAt = _begunAt, _longestHere = 0, _stoodHere = 0;
  double _freshPages = 0;  // during the last stay
  int _waits = 0;
};

constexpr Destination pages[] = {
    Destination::ThroneRoom,   Destination::Shop,         Destination::Quests,           Destination::Collection,
    Destination::Ranking,      Destination::Tournaments,  Destination::Friends,          Destination::Profile,
    Destination::AvatarPicker, Destination::ArenaLessons, Destination::ChampionTraining, Destination::KillTheKing,
    Destination::SprintLobby,  Destination::TDCourses};

constexpr double untilTidied = 15;  // seconds: what a new scene doesn't need has gone

void ArriveInMenu(Walk& walk) {
  walk.StayUntil([] { return MenuNavigator::Instance() != nullptr; });
  walk.Stay(2);
}

// Windows are closed before going back, and going back is repeated until the navigator has nowhere
// left to go. The frames of this way back come after the Note, so they count for the next place.
void LookAtPages(Walk& walk) {
  for (Destination page : pages) {
    Destinations::Open(page);
    walk.Stay(3);  // what it needs has come, and films have begun
    walk.Stay(1);
    walk.Note(std::string(base::NameOf(page)));
    ui::EscapeRouter::CloseWindows();
    while (MenuNavigator::Instance()->TryGoBack()) walk.Stay(0.4);
  }
}

// Plays two turns in the given mode, notes the game in use and again at rest, and returns to the
// menu, so that the next mode starts from the same place.
void Play(Walk& walk, void (*start)(), const std::string& name) {
  constexpr int turns = 2;
  start();
  match::GameManager& game = match::GameManager::Instance();
  // A locked puzzle counts as ready too, or the walk would wait out the full minute after a puzzle
  // has ended. The HUD is tested before its controller is used.
  auto isPlanningOrOver = [&game] {
    if (game.IsPuzzlePlayLocked) return true;
    return game.actionServer && !game.TurnSubmitted && !game.IsResolving && match::GameHUD::Live() &&
           match::GameHUD::Live()->inputController->IsEnabled();
  };
  for (int turn = 0; turn < turns; ++turn) {
    walk.StayUntil(isPlanningOrOver);
    walk.Stay(1);
    match::GameHUD::Live()->inputController->SubmitTurn();
    // Time for the turn to get under way before the next wait asks whether planning is on.
    walk.Stay(1);
  }
  walk.StayUntil(isPlanningOrOver);
  walk.Note(name);
  walk.Stay(untilTidied);
  walk.Stay(1);
  walk.Note(name + "_at_rest");
  game.ReturnToMainMenu();
  ArriveInMenu(walk);
}

}  // namespace

// The order of the walk is part of the measure: each figure includes what earlier places have left
// in memory. If the program can't start, there are no figures.
void MeasureMemory(engine::Figures& figures) {
  // The last 0 keeps a value that is already set. It has to come before the program starts, and
  // the driver with it.
  setenv("LP_NUM_THREADS", "0", 0);  // else the driver on the processor keeps the pictures of many earlier frames
  // Pass subtracts the drawing time, which is therefore to be measured from the first frame on.
  engine::timesDrawing = true;
  auto program = engine::Program::Start(Quenvale(), {.scene = "MainMenu", .online = engine::Options::Online::StandIn},
                                        engine::Program::Kind::Hidden);
  if (!program) return;
  Walk walk(*program, figures);
  ArriveInMenu(walk);
  walk.Stay(untilTidied);
  walk.Note("menu");
  LookAtPages(walk);
  Play(walk, &match::LoadGameScene, "duel");
  Play(
      walk, [] { match::GameManager::Instance().Begin(GameMode::Puzzle); }, "puzzle");
  Play(
      walk, [] { match::GameManager::Instance().Begin(GameMode::TowerDefense); }, "tower_defence");
  // Tidied like the first "menu", so that the difference between the two is what the games have
  // left behind.
  walk.Stay(untilTidied);
  walk.Note("after");
  figures.Add("memory.peak", PeakResidentMebibytes(), "MiB");
  figures.Add("held.peak", walk.mostHeld, "MiB");
  figures.Add("memory.longest_frame", walk.longestFrame);
}

}  // namespace app
