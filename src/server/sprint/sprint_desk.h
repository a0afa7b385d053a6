#pragma once
// Sprints: hands out puzzles that get harder, and keeps the result. Puzzles are played on the player's device, so
// solving one is taken on trust; but a run scores only with the puzzles that it was handed, and only once.

#include "server/desk_parts.h"
#include "server/sprint/sprint_board.h"

namespace server {

class PuzzleShelf;

class SprintDesk {
 public:
  explicit SprintDesk(const DeskParts& parts);

  // Those that others have validated are handed out beside the authored ones.
  PuzzleShelf* playersPuzzles = nullptr;
  SprintBoard board;

 private:
  struct PuzzleRequest;
  struct ResultRequest;
  struct Run;
  struct Choice {
    std::string puzzleId;  // none when there is nothing left
    float difficulty = 0;
  };
  using Supply = std::vector<Choice>;
  void HandOut(const UserId& player, const PuzzleRequest& ask);
  void SendPuzzle(const UserId& player, const std::string& runId, const std::string& puzzleId);
  void KeepResult(const UserId& player, const ResultRequest& result);
  void Refuse(const UserId& player, std::string why);
  Supply AllPuzzles() const;
  std::string Nearest(Supply& supply, int target, std::span<const std::string> played);

  DeskParts _parts;
};

}  // namespace server
