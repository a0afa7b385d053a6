/*
 * Holds the boards and players of a match and turns the boards into a list of entries and back.
 * BoardEntries and SetBoardEntries are the two directions, paired in the field description so that
 * the map itself is not listed there. The player queries read Players alone and never look at
 * Boards.
 */
#include "core/model/multiboard_state.h"

namespace core {

FIELDS_OF(MultiboardGameState, GameId, TurnNumber, Phase, TurnDurationSeconds, TurnDeadlineUtc, NoTurnLimit,
          (BoardEntries, base::SetBy<&MultiboardGameState::SetBoardEntries>), Players, EnemyCatalog, WinnerId,
          KillBonusEnergy, EvolveCostMultiplier, EnemyPawnCounter)

std::vector<BoardEntry> MultiboardGameState::BoardEntries() const {
  std::vector<BoardEntry> entries;
  for (const auto& [playerId, board] : Boards) entries.push_back({playerId, board});
  return entries;
}

void MultiboardGameState::SetBoardEntries(std::vector<BoardEntry> entries) {
  Boards.clear();
  for (BoardEntry& entry : entries) {
    // An entry without a player has no key and is skipped; one without a board takes back what an
    // earlier entry set for that player.
    if (!entry.playerId) continue;
    if (entry.board) Boards[*entry.playerId] = std::move(*entry.board);
    else Boards.Remove(*entry.playerId);
  }
}

const TDPlayerState* MultiboardGameState::GetPlayerState(base::Name playerId) const {
  auto found = std::ranges::find(Players, playerId, &TDPlayerState::PlayerId);
  // Points into Players, so it is good only until that list changes.
  return found == Players.end() ? nullptr : &*found;
}

std::vector<TDPlayerState> MultiboardGameState::ActivePlayers() const {
  std::vector<TDPlayerState> active = Players;
  std::erase_if(active, [](const TDPlayerState& player) { return player.IsEliminated; });
  return active;
}

int MultiboardGameState::ActivePlayerCount() const {
  return static_cast<int>(std::ranges::count(Players, false, &TDPlayerState::IsEliminated));
}

}  // namespace core
