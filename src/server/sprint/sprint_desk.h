#pragma once
// Sprints: hands out puzzles that get harder, and keeps the result. Puzzles are played on the player's device, so
// solving one is taken on trust; but a run scores only with the puzzles that it was handed, and only once.

#include <functional>

#include "core/model/puzzle_data.h"
#include "server/desk_parts.h"
#include "server/sprint/sprint_board.h"

namespace server {

class SprintDesk {
 public:
  explicit SprintDesk(const DeskParts& parts);

  // Those that others have validated are handed out beside the authored ones.
  std::function<const std::vector<core::PuzzleData>&()> playersPuzzles;
  SprintBoard board;

 private:
  struct PuzzleRequest;
  struct ResultRequest;
  struct Run;
  using Supply = std::vector<const core::PuzzleData*>;
  void HandOut(const UserId& player, const PuzzleRequest& ask);
  void SendPuzzle(const UserId& player, const std::string& runId, const core::PuzzleData* puzzle);
  void KeepResult(const UserId& player, const ResultRequest& result);
  void Refuse(const UserId& player, std::string why);
  Supply AllPuzzles() const;
  const core::PuzzleData* Nearest(Supply& supply, int target, std::span<const std::string> played);

  DeskParts _parts;
};

}  // namespace server
