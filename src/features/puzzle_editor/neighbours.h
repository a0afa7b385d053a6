#pragma once
// Screens that stand beside the editor and are shown by it. Each is a component anywhere in the scene, inactive too;
// where there is none, the editor does without.

#include "core/model/puzzle_data.h"

namespace features {

// After a puzzle of the community was won and reported. `PuzzleTestPlay::OnTestReturnClicked` leads back.
struct PuzzleRatingScreens {
  virtual void ShowRatingPanelWaiting(const core::PuzzleData& played, int turns) = 0;
  virtual void HideRating() = 0;

 protected:
  ~PuzzleRatingScreens() = default;
};

// The plain lists that serve where the community's windows are missing.
struct OlderPuzzleBrowsers {
  virtual void ShowOwnPuzzles() = 0;  // and asks for them
  virtual void ShowPublicPuzzles() = 0;
  virtual void HideBrowsers() = 0;
  virtual void RefreshBrowser() = 0;
  virtual void MarkHidden(const std::string& puzzleId) = 0;
  virtual const core::PuzzleData* FindOwnPuzzle(const std::string& puzzleId) const = 0;

 protected:
  ~OlderPuzzleBrowsers() = default;
};

// What happened to the player's puzzles.
struct PuzzleNotificationScreens {
  virtual int UnreadCount() const = 0;
  virtual void OpenNotifications() = 0;

 protected:
  ~PuzzleNotificationScreens() = default;
};

}  // namespace features
