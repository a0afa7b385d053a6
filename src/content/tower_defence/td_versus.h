#pragma once
// A match of tower-defence versus on a map, with the content's champions: its first state, and its turns.

#include "content/tower_defence/td_versus_so.h"
#include "core/td/td_multiplayer_resolver.h"
#include "core/td/td_send_ai.h"

namespace content {

struct TDMultiplayerConfig {
  int PlayerCount = 2;
  int BaseIncome = 5;
  int StartingOrbs = 10;
  int KillBonusEnergy = 1;
  int EvolveCostMultiplier = 1;
  std::vector<core::TDSendableEnemy> EnemyCatalog;
  // By seat; the lists may be shorter. Without an id the seats are "player1", "player2" and so on.
  std::vector<std::string> PlayerIds, Names, RidozIds, BoatIds;
  std::function<std::vector<core::Pawn>(base::Name playerId)> CreatePlayerTeam;  // the king first
};

TDMultiplayerConfig ConfigOf(const TDVersusSO& authored);  // all but who plays
core::MultiboardGameState BuildVersus(const TDMultiplayerConfig& config, const MapData* map);

class TDVersusTurns {
 public:
  explicit TDVersusTurns(const MapData* map, base::Random random = base::Random());

  // Computer players only send enemies.
  core::PlayerActions PlanOfComputer(const core::MultiboardGameState& state, base::Name playerId);
  core::MultiboardTurnResult Resolve(const core::MultiboardGameState& state, const core::PlansByPlayer& plans);

 private:
  const MapData* _map;
  base::Random _random;
};

}  // namespace content
