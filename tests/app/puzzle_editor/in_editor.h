#pragma once
// The whole program with the puzzle editor open, and an author who does everything there by mouse or finger.

#include "app/running_game.h"
#include "engine/graphics/screen.h"
#include "features/puzzle_editor/puzzle_editor_ui.h"
#include "match/input/at_mouse.h"
#include "match/orchestration/game_manager.h"

struct InEditor : AtMouse<RunningGame> {
  explicit InEditor(bool isPhone = false, const std::string& player = "Ann")
      : AtMouse(Start{.scene = "MainMenu", .player = player, .isPhone = isPhone}) {}

  void Open() {
    match::GameManager::Instance().Choose(match::GameMode::PuzzleEdit);
    engine::LoadScene("Game");
    RunUntil(&features::PuzzleEditorUI::Instance);
  }
  void Edit(const core::PuzzleData& puzzle) {
    Open();
    Editor().ShowEditor(puzzle);
    Run(2);  // the camera settles
  }

  static features::PuzzleEditorUI& Editor() { return *features::PuzzleEditorUI::Instance(); }
  static core::PuzzleData& Puzzle() { return Editor().session().draft.data; }

  // A tile as scripts name it.
  std::string At(core::Position tile) const {
    base::Vec2 pixel = PixelOf(tile);
    return base::Format("{0},{1}", base::Round(pixel.x), base::Round(engine::CurrentScreen().size.y - pixel.y));
  }
  bool CanClick(std::string_view name) { return world().FindObject(name)->Get<engine::Button>()->CanInteract(); }
  std::size_t TimesLogged(std::string_view part) { return base::Split(logged.Text(), part).size() - 1; }
};
