/*
 * Builds versus matches from the catalogues and checks what is for sale, whose the defenders are
 * and where sent enemies arrive. MatchOf turns the authored asset into a match, whose boards the
 * tests read by player name, before or after resolving a turn. The expected evolution cost and
 * number of orbs are read from the same catalogues, so they follow a change of the data.
 */
#include <doctest/doctest.h>

#include "content/catalogues.h"
#include "content/tower_defence/td_level_rules.h"
#include "content/tower_defence/td_versus.h"

using namespace content;

namespace {

core::MultiboardGameState MatchOf(int players) {
  const TDVersusSO& authored = Get().versus;
  TDMultiplayerConfig config = ConfigOf(authored);
  config.PlayerCount = players;
  config.CreatePlayerTeam = [&](base::Name id) { return CreateTDTeam(id, authored.playerPawns, Get().pawns, {}); };
  return BuildVersus(config, authored.mapData);
}

}  // namespace

TEST_CASE("enemies for sale come from the pool, unless others are named") {
  // The second entry of the pool names no pawn and is left out, hence one enemy from two entries.
  TDVersusSO authored{
      .tdEnemyPool = {{.pawnSO = Get().FindPawnAsset("td_archer"), .waveCost = 4, .incomeBonus = 2}, {}}};
  std::vector<core::TDSendableEnemy> catalogue = authored.BuildEnemyCatalog();
  REQUIRE(catalogue.size() == 1);
  CHECK(std::tuple(catalogue[0].SendCost, catalogue[0].DispatchValue, catalogue[0].IncomeBonus) == std::tuple(4, 4, 2));
  CHECK(catalogue[0].Spells.size() == 1);
  // The pool stays filled, which shows that the override takes its place and is not added to it.
  authored.catalogOverride = {{.displayName = "Nobody"}};
  catalogue = authored.BuildEnemyCatalog();
  REQUIRE(catalogue.size() == 1);
  CHECK(catalogue[0].DisplayName == "Nobody");
}

TEST_CASE("on every board of versus the defenders are player1's, and dearer to raise") {
  core::MultiboardGameState match = MatchOf(3);
  const core::Pawn& wakz = match.Boards.Find("player3")->RequirePawn("player1_wakz_0");
  CHECK(wakz.PlayerId == "player1");
  CHECK(wakz.EvolutionCostSilver == 3 * Get().FindPawnAsset("wakz")->evolutionCostSilver);
}

TEST_CASE("in versus sent enemies appear on the map's tiles for them, and a tile's orb comes back") {
  const MapData& map = *Get().versus.mapData;
  core::MultiboardGameState match = MatchOf(2);
  // Emptied first, so that orbs found afterwards must have come back during the turn.
  match.Boards["player1"].EnergyPickups.clear();
  core::PlansByPlayer plans;
  plans["player1"].Actions = {{.Type = core::ActionType::SendEnemy, .PawnId = "player1", .SpellId = "td_walker"}};
  match = *TDVersusTurns(&map).Resolve(match, plans).NewState;
  // Sent by player1, the walker stands on player2's board and carries player2's name in its id.
  core::Position tile = match.Boards["player2"].RequirePawn("player2_td_walker_1").Position;
  CHECK(map.GetSpawnTeam(tile.X, tile.Y) > 0);
  CHECK(match.Boards["player1"].EnergyPickups.size() == map.energySpawnPositions.size());
}
