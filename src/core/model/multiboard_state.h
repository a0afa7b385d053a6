#pragma once
// A match of tower-defence versus: one board for each player. On every board its owner plays as "player1" and all
// enemies as "player2", whatever the real ids are.

#include "base/containers.h"
#include "core/model/sendable_enemy.h"
#include "core/model/turn_result.h"

namespace core {

struct TDPlayerState {
  base::Name PlayerId;  // also the key of the player's board
  std::string DisplayName;
  std::string RidozId;
  std::string BoatId;
  int SlotIndex = 0;
  int IncomePerTurn = 5;
  int TotalEnemyValueReceived = 0;
  bool IsEliminated = false;
  int EliminationOrder = 0;
  FIELDS(TDPlayerState, PlayerId, DisplayName, RidozId, BoatId, SlotIndex, IncomePerTurn, TotalEnemyValueReceived,
         IsEliminated, EliminationOrder)
};

struct BoardEntry {
  std::optional<base::Name> playerId;
  std::optional<GameState> board;
  FIELDS(BoardEntry, playerId, board)
};

struct MultiboardGameState {
  base::Name GameId;
  int TurnNumber = 0;
  GamePhase Phase = GamePhase::Preparation;
  int TurnDurationSeconds = 45;
  std::int64_t TurnDeadlineUtc = 0;
  bool NoTurnLimit = false;
  base::OrderedMap<GameState, base::Name> Boards;  // by player; they travel as a list of entries
  std::vector<TDPlayerState> Players;              // in the order of the seats
  std::vector<TDSendableEnemy> EnemyCatalog;
  std::optional<base::Name> WinnerId;
  int KillBonusEnergy = 1;       // for each enemy killed
  int EvolveCostMultiplier = 1;  // applied when the boards are built
  int EnemyPawnCounter = 0;      // makes the ids of sent enemies unique

  std::vector<BoardEntry> BoardEntries() const;
  void SetBoardEntries(std::vector<BoardEntry> entries);  // replaces the boards; the later of two for one player counts

  const TDPlayerState* GetPlayerState(base::Name playerId) const;
  TDPlayerState* GetPlayerState(base::Name playerId) {
    return const_cast<TDPlayerState*>(std::as_const(*this).GetPlayerState(playerId));
  }
  std::vector<TDPlayerState> ActivePlayers() const;
  int ActivePlayerCount() const;
  int MaxSendsPerTurn() const { return std::max(2, 6 - ActivePlayerCount()); }

  static std::span<const base::Field> DescribedFields();
};

struct MultiboardTurnResult {
  base::Shared<MultiboardGameState> NewState;
  base::OrderedMap<TurnResult, base::Name> BoardResults;  // by player
  TurnEvents GlobalEvents;  // income, sends, arrivals and eliminations
  std::optional<base::Name> WinnerId;
};

}  // namespace core
