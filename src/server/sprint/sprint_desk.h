#pragma once
// Sprints: hands out puzzles that get harder, and keeps the result. Puzzles are played on the player's device, so
// solving one is taken on trust; but a run scores only with the puzzles that it was handed, and only once.

#include <functional>

#include "core/model/puzzle_data.h"
#include "server/sprint/sprint_board.h"

namespace base {
class Random;
}

namespace server {

class Actions;
class Clock;
class Connections;
struct Data;

class SprintDesk {
 public:
  struct Parts {
    Actions& actions;
    Connections& connections;
    Store& store;
    Clock& clock;
    Users& users;
    const Data& data;
    base::Random& random;
  };
  explicit SprintDesk(const Parts& parts);

  // Those that others have validated are handed out beside the authored ones.
  std::function<std::vector<core::PuzzleData>()> playersPuzzles;
  SprintBoard board;

 private:
  struct PuzzleRequest;
  struct ResultRequest;
  struct Run;
  void HandOut(const UserId& player, const PuzzleRequest& ask);
  void SendPuzzle(const UserId& player, const std::string& runId, const core::PuzzleData* puzzle);
  void KeepResult(const UserId& player, const ResultRequest& result);
  void Refuse(const UserId& player, std::string why);
  std::vector<core::PuzzleData> Supply() const;
  const core::PuzzleData* Nearest(std::vector<core::PuzzleData>& supply, int target,
                                  std::span<const std::string> played);

  Parts _parts;
};

}  // namespace server
