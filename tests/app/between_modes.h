/*
 * Enters the modes one by one and waits until each is under way; BeginTurn() and Leave() then work
 * in whichever is on. Setting() turns the state around a match into a set of facts, and
 * ChangesSince() compares it with an earlier one, so a test can show what a mode left behind.
 * Modes() pairs names with member pointers for a loop over the ways in; Duel() is not among them,
 * as it serves as the yardstick.
 */
#pragma once
// A player who goes through everything that shares the scene "Game".

#include <set>

#include "app/benches/resolution.h"
#include "app/puzzle_editor/author.h"
#include "app/puzzles/at_puzzles.h"
#include "features/lessons/runner/arena_lesson_runner.h"
#include "features/trailer_studio/trailer_studio_entry.h"
#include "features/trailer_studio/trailer_studio_ui.h"
#include "match/orchestration/history/replay_controller.h"
#include "match/orchestration/online/online_match.h"
#include "match/orchestration/planning/turn_planning.h"
#include "menu/shell/scene/game_scene.h"
#include "net/match/match_channel.h"

struct BetweenModes : AtPuzzles {
  using GameMode = match::GameMode;
  using AtPuzzles::AtPuzzles;

  void Load(GameMode mode) {
    Match().Begin(mode);
    Reach("Game");
  }
  void Solo() {
    match::LoadGameScene();
    Reach("Game");
  }
  void Puzzle() { Load(GameMode::Puzzle); }
  void Tower() { Load(GameMode::TowerDefense); }
  void Versus() { Load(GameMode::TDMultiplayer); }
  void Sprint() {
    hub().OpenSprintLeaderboard();
    Do("wait 0.3; click goButton");
    WaitForBoard();
  }
  void Editor() {
    Load(GameMode::PuzzleEdit);
    InEditor::Editor().ShowEditor(MateInOne());
    Run(0.3);
  }
  // Goes through the editor with a mate in one, so this also covers what the editor itself
  // switches on.
  void TestPlay() {
    Editor();
    Do("click testButton; wait 1");
  }
  void Lesson() {
    features::ArenaLessonRunner::Launch("order");
    Reach("Game");
  }
  void Replay() {
    match::ReplayController::Begin(std::make_shared<const match::ReplaySession>(app::ExampleMatch()), "", "");
    Reach("Game");
    // Waits until the playback is resolving a turn, so that whatever comes next interrupts it.
    RunUntil([] { return Match().IsResolving; });
  }
  void Studio() {
    features::TrailerStudioBoot::Launch("Game", "");
    Reach("Game");
    // The director is fetched after the scene is reached, and both kings are placed before the
    // match is built from them.
    auto& director = *features::TrailerStudioDirector::Instance();
    director.PlacePawn(0, "king", 4, 0, 1, "");
    director.PlacePawn(1, "king", 4, 9, 1, "");
    director.BuildMatch();
    // Leaves a tab and a pawn on the brush chosen, as someone in the middle of editing would.
    The<features::TrailerStudioUI>().tab = features::TrailerStudioUI::Pions;
    The<features::TrailerStudioUI>().brush.pawnId = "sakor";
  }
  void Duel() {
    bob.network.match.JoinGame();
    network().match.JoinGame();
    RunUntil([] { return Match().IsOnServer() && Match().actionServer; });
    Run(0.6);
  }

  // Only a match with an action server has a turn to submit here; in the others time just passes.
  void BeginTurn() {
    if (Match().actionServer) Match().planning().SubmitTurn();
    Run(0.3);
  }
  void Leave() {
    // An online match is given up first, then left like any other.
    if (Match().IsOnServer()) network().match.ForfeitGame();
    Match().ReturnToMainMenu();
    Reach("MainMenu");
  }

  // All that a match should begin with, whatever came before it: its switches, and the panels that show.
  std::set<std::string> Setting() {
    // These two are facts in every match, with their value. The switches below appear only while
    // they hold.
    std::set<std::string> facts{base::Format("time scale {0}", engine::TimeScale()),
                                base::Format("mode {0}", base::NameOf(Match().gameMode))};
    // Either may be missing from the scene, which then counts as not holding.
    auto* input = world().Find<match::PlayerInputController>();
    auto* studio = world().Find<features::TrailerStudioUI>();
    for (auto [name, holds] : std::initializer_list<std::pair<const char*, bool>>{
             {"input", input && input->IsEnabled() && !input->InputBlocked},
             {"studio", studio && studio->IsShown()},
             {"no computer", Match().DisableAI},
             {"scripted plans", !Match().ScriptedSoloActions.empty()},
             {"no fog", Match().SkipResultFilter},
             {"lesson", Match().gameMode == GameMode::Lesson || features::ArenaLessonRunner::Instance()},
             {"replay", Match().IsReplay || Match().isLiveSpectator || match::ReplayController::Instance()},
             {"turn", Match().TurnSubmitted || Match().IsResolving || Match().IsPuzzlePlayLocked},
             {"sprint", Match().IsPuzzleSprint()},
             {"recording", Puzzles().IsPuzzleSolutionRecording},
             {"boards", Match().MultiboardState || Match().realUserId || Match().viewedPlayerId}})
      if (holds) facts.insert(name);
    for (engine::Graphic* graphic : world().All<engine::Graphic>()) {
      if (graphic->IsInWorld()) continue;
      std::string path = graphic->object().Path();
      auto names = base::Split(path, "/");
      // Keeps at most three parts: "a/b/c/d" becomes "a/b/c", so the many graphics of a panel make
      // one fact. Taking the smaller size keeps short paths from being padded with empty parts.
      names.resize(std::min<std::size_t>(names.size(), 3));
      facts.insert(base::Join(names, "/"));
    }
    return facts;
  }
  // Empty when nothing differs. If "input" went and "studio" came, the result is " +studio
  // -input".
  std::string ChangesSince(const std::set<std::string>& before) {
    std::set<std::string> now = Setting();
    std::string changes;
    for (const std::string& fact : now) changes += before.contains(fact) ? "" : " +" + fact;
    for (const std::string& fact : before) changes += now.contains(fact) ? "" : " -" + fact;
    return changes;
  }

  struct Mode {
    std::string name;
    // Called on a player as (game.*mode.enter)().
    void (BetweenModes::*enter)();
  };
  static std::vector<Mode> Modes() {
    using B = BetweenModes;
    return {{"studio", &B::Studio},      {"solo", &B::Solo},     {"puzzle", &B::Puzzle},
            {"sprint", &B::Sprint},      {"tower", &B::Tower},   {"versus", &B::Versus},
            {"test play", &B::TestPlay}, {"lesson", &B::Lesson}, {"replay", &B::Replay}};
  }

  // Initialised after the base class, so standIn exists by then.
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
};
