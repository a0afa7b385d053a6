#pragma once
// Somebody in the editor who has a puzzle that is easily won.

#include "app/benches/puzzle_editor.h"
#include "app/puzzle_editor/in_editor.h"
#include "net/puzzles/puzzle_channel.h"

// One step wins it.
inline core::PuzzleData MateInOne() {
  using enum core::StatusEffectType;
  core::PuzzleData puzzle = app::ExampleDraft();
  puzzle.PlayerPawns = {{"king", {2, 2}},
                        {"narkuss", {4, 3}, core::EvolutionLevel::Bronze, false, {{WinAllDuels, 1, -1}}}};
  puzzle.EnemyPawns = {{"king", {5, 3}, core::EvolutionLevel::Bronze, false, {{Stun, 1, -1}}}};
  return puzzle;
}

struct Author : InEditor {
  using InEditor::InEditor;

  void Win(core::Position king) {
    Run(3);
    Enter({.Type = core::ActionType::Move, .PawnId = Pawn("narkuss").Id, .TargetPosition = king});
    ClickButton("submitTurnButton");
  }

  // The puzzle in the editor, which may be published then.
  void TestAndWin() {
    Do("click testButton");
    Win({5, 3});
    RunUntil([&] { return Shows("SOLUTION TROUVÉE"); }, 30);
  }

  std::vector<core::PuzzleData> OnServer() {
    std::optional<std::vector<core::PuzzleData>> own;
    base::Connection listening =
        network().puzzles.OnMyPuzzlesReceived.Connect([&](const net::PuzzleListPage& page) { own = page.Puzzles; });
    network().puzzles.SendGetMyPuzzles();
    RunUntil([&] { return own.has_value(); });
    listening.Disconnect();
    return *own;
  }
};
