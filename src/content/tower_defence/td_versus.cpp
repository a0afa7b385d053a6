/*
 * Builds a versus match as one tower-defence board for each seat and resolves its turns. On each
 * board the defenders belong to "player1", whatever the seat's own id, so the boards are told
 * apart by their key in the state and the pawns by their remapped ids. TDVersusTurns lends the
 * core resolver what it needs from the content: an AI for the enemies, a maker of enemy pawns and
 * the free spawn tiles. All its randomness is drawn from one generator, so the order of calls
 * affects the results.
 */
#include "content/tower_defence/td_versus.h"

#include "base/random.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/tower_defence/td_level_rules.h"
#include "core/rules/energy_tiles.h"
#include "core/td/tower_defence_ai.h"

namespace content {
namespace {

using base::Name;
using core::GameState, core::Pawn, core::Position;

// A seat beyond the end of the list gets `otherwise`, which is how the lists can be shorter than
// the number of players.
std::string OfSeat(const std::vector<std::string>& list, int seat, std::string otherwise = {}) {
  return seat < std::ssize(list) ? list[static_cast<std::size_t>(seat)] : otherwise;
}

std::vector<Pawn> DefendersOf(const TDMultiplayerConfig& config, Name playerId) {
  std::vector<Pawn> team = config.CreatePlayerTeam(playerId);
  for (Pawn& pawn : team) {
    // The seat's id has to go into the pawn's id, because PlayerId becomes the same on all boards
    // just below.
    pawn.Id = core::TDMultiplayerResolver::RemapPawnId(pawn.Id, playerId);
    pawn.PlayerId = "player1";
    pawn.TeamId = 0;
    // A multiplier of 1 or less leaves the costs alone. With 3, an evolution for 4 costs 12, and
    // revivals rise by the same factor.
    if (config.EvolveCostMultiplier >= 2)
      ApplyEnergyCostMultiplier(pawn, static_cast<float>(config.EvolveCostMultiplier));
  }
  return team;
}

// Looks for a champion of the content first and then for an offer in the match's own catalogue. An
// id that neither knows gives no pawn.
std::optional<Pawn> CreateEnemy(const core::MultiboardGameState& state, Name enemyId, Name playerId, Position tile) {
  if (const PawnSO* champion = Get().FindPawnAsset(enemyId)) {
    Pawn pawn = champion->ToPawnModel(playerId, tile);
    pawn.TeamId = 1;
    return pawn;
  }
  auto offer = std::ranges::find(state.EnemyCatalog, enemyId, &core::TDSendableEnemy::EnemyId);
  if (offer == state.EnemyCatalog.end()) return std::nullopt;
  // An offer has no asset to build from, so its values are copied one by one.
  Pawn pawn{.Id = enemyId, .Name = offer->DisplayName, .PlayerId = playerId, .TeamId = 1};
  pawn.Position = tile;
  pawn.DuelScore = offer->DuelScore;
  pawn.Health = offer->Health;
  pawn.Mobility = offer->Mobility;
  pawn.Class = offer->Class;
  pawn.Spells = offer->Spells;
  return pawn;
}

std::vector<Position> FreeEnemySpawns(const MapData& map, const GameState& board) {
  std::vector<Position> free;
  // Team 0 is the defenders', so the enemies get the starts of teams 1 to 3.
  for (int team = 1; team <= 3; ++team) {
    if (!map.HasTeamSpawns(team)) continue;
    std::vector<Position> tiles = map.GetPawnSpawnPositions(team);
    // The king's start goes in front, so each team's tiles are listed with it first.
    tiles.insert(tiles.begin(), map.GetKingSpawnPosition(team));
    for (Position tile : tiles)
      if (board.IsValidPosition(tile) && !board.GetPawnAt(tile) && std::ranges::find(free, tile) == free.end())
        free.push_back(tile);
  }
  return free;
}

}  // namespace

// The seats and CreatePlayerTeam keep their defaults. CreatePlayerTeam must be set before
// BuildVersus, which calls it for each seat; an empty std::function throws.
TDMultiplayerConfig ConfigOf(const TDVersusSO& authored) {
  return {.BaseIncome = authored.baseIncome,
          .StartingOrbs = authored.startingOrbs,
          .KillBonusEnergy = authored.killBonusEnergy,
          .EvolveCostMultiplier = authored.evolveCostMultiplier,
          .EnemyCatalog = authored.BuildEnemyCatalog()};
}

core::MultiboardGameState BuildVersus(const TDMultiplayerConfig& config, const MapData* map) {
  core::MultiboardGameState state{.GameId = base::NewGuid(),
                                  .EnemyCatalog = config.EnemyCatalog,
                                  .KillBonusEnergy = config.KillBonusEnergy,
                                  .EvolveCostMultiplier = config.EvolveCostMultiplier};
  for (int seat = 0; seat < config.PlayerCount; ++seat) {
    // Seat 0 without an id becomes "player1". Given ids must differ, since a second seat with the
    // same one would replace the first one's board.
    Name playerId = OfSeat(config.PlayerIds, seat, base::Format("player{0}", seat + 1));
    std::string name = OfSeat(config.Names, seat, base::Format("AI {0}", seat + 1));
    GameState& board = state.Boards[playerId] =
        NewTDBoard(map, DefendersOf(config, playerId), name, config.StartingOrbs);
    // NewTDBoard gives each board an id of its own; here they all take the match's.
    board.GameId = state.GameId;
    state.Players.push_back({.PlayerId = playerId,
                             .DisplayName = name,
                             .RidozId = OfSeat(config.RidozIds, seat),
                             .BoatId = OfSeat(config.BoatIds, seat),
                             .SlotIndex = seat,
                             .IncomePerTurn = config.BaseIncome});
  }
  return state;
}

// --- turns ------------------------------------------------------------------------------------------------------

TDVersusTurns::TDVersusTurns(const MapData* map, base::Random random) : _map(map), _random(random) {}

core::PlayerActions TDVersusTurns::PlanOfComputer(const core::MultiboardGameState& state, Name playerId) {
  // Each plan gets a fresh generator seeded from _random, so asking twice for the same state can
  // give two different plans.
  return core::TDSendAI(base::Random(_random.Next())).GenerateSendActions(state, playerId);
}

core::MultiboardTurnResult TDVersusTurns::Resolve(const core::MultiboardGameState& state,
                                                  const core::PlansByPlayer& plans) {
  core::TDMultiplayerResolver resolver{base::Random(_random.Next())};
  // The callbacks hold `this` and references to the state and the map. That works because the
  // resolver ends with this call; the map has to outlive this object, which keeps only a pointer.
  resolver.GenerateEnemyAI = [this](const GameState& board, Name enemyPlayerId) {
    return core::TowerDefenseAI(base::Random(_random.Next())).GenerateActions(board, enemyPlayerId);
  };
  resolver.CreateEnemyPawn = std::bind_front(&CreateEnemy, std::cref(state));
  // Without a map the resolver is left with its own way of finding tiles.
  if (_map) resolver.GetSpawnPositions = std::bind_front(&FreeEnemySpawns, std::cref(*_map));
  core::MultiboardTurnResult result = resolver.Resolve(state, plans);
  // Tiles pay nobody in tower defence: the orbs that players see there have to be on the boards that count.
  for (auto& [playerId, board] : result.NewState.Edit().Boards) core::SpawnEnergyPickups(board);
  return result;
}

}  // namespace content
