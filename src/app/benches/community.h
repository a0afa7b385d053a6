#pragma once
// The community's windows without an editor behind them.

#include "features/community/catalogue/community_catalog_panel.h"
#include "features/community/mine/my_puzzles_panel.h"

namespace app {

// Leads from window to window and talks to the server. What only an editor could do is noted.
struct BareCommunityHost : engine::Component, features::ICommunityCatalogHost, features::IMyPuzzlesHost {
  using Puzzle = const core::PuzzleData&;
  std::vector<std::string> asked;

  void Created() override;
  void PlayPuzzle(Puzzle puzzle) override { asked.push_back("play " + puzzle.DisplayName); }
  void EditPuzzle(Puzzle puzzle) override { asked.push_back("edit " + puzzle.DisplayName); }
  void CreatePuzzle() override { asked.push_back("create"); }
  void OpenNotifications() override { asked.push_back("notifications"); }
  void CloseCatalog() override { asked.push_back("close"); }
  void CloseWindow() override { CloseCatalog(); }
  void OpenComments(Puzzle puzzle) override;
  void OpenMyPuzzles() override;
  void BackToCommunity() override;
  void DuplicatePuzzle(Puzzle puzzle) override;
  void DeletePuzzle(Puzzle puzzle) override;
  void HidePuzzle(Puzzle puzzle) override;
  bool IsLocked(Puzzle puzzle) const override { return puzzle.Status != core::PuzzleStatus::Draft; }
  const content::PawnDatabase* Pawns() const override;
};

void ShowCommunity(engine::World& world, const std::string& state);

}  // namespace app
