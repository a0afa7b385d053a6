/*
 * Builds match states by code, for benches that look at a board or measure one. Begin makes a
 * state with a map and players but no pawns, and Place then adds one side's pawns from a short
 * table. Both examples go through these two in that order, because Place appends and later lines
 * rely on where a pawn ended up in the list.
 */
#include "app/benches/board_states.h"

#include "content/catalogues.h"

namespace app {
namespace {

using namespace core;
using enum StatusEffectType;

struct Entry {
  const char* champion;
  Position tile;
  EvolutionLevel level = EvolutionLevel::Bronze;
  StatusEffects effects = {};
};

// Appends the pawns in the order of the table. The name "king" takes another path, on which the
// entry's level and effects are not used; other names must be known to the champions' catalogue.
void Place(GameState& state, base::Name player, std::span<const Entry> pawns) {
  const content::PawnDatabase& champions = content::Get().pawns;
  for (const Entry& entry : pawns) {
    std::string_view champion = entry.champion;
    if (champion == "king") {
      state.Pawns.push_back(champions.CreateKing(player, entry.tile));
      continue;
    }
    Pawn pawn = champions.CreatePawn(champion, player, entry.tile).value();
    // The number of pawns already in the state makes the id unique, even when both sides field the
    // same champion: the fifth pawn placed ends in "_4".
    pawn.Id = pawn.Id.String() + "_" + std::to_string(state.Pawns.size());
    pawn.Level = entry.level;
    pawn.StatusEffects = entry.effects;
    state.Pawns.push_back(pawn);
  }
}

GameState Begin(int players) {
  GameState state;
  const content::MapData& map = *content::Get().FindMap("Map_1v1");
  state.MapId = map.mapId;
  state.Map = map.ToMapDefinition();
  for (int i = 0; i < players; ++i) state.Players.push_back({.Id = "player" + std::to_string(i + 1), .SlotIndex = i});
  return state;
}

}  // namespace

GameState BoardExample() {
  using enum EvolutionLevel;
  GameState state = Begin(2);
  const Entry here[] = {
      {"king", {4, 0}},
      {"narkuss", {3, 3}, Gold, {{Invulnerability, 0, 1}, {WinAllDuels, 0, 1}}},
      {"jeel", {5, 4}, Silver, {{Cristallisation, 1, -1}}},
      {"wakz", {2, 5}, Bronze, {{DuelBonus, 2, 2}}},
      {"kyria", {7, 2}, Silver},
      {"tioo", {6, 1}},
  };
  const Entry there[] = {
      {"king", {5, 9}},
      {"sakor", {5, 7}, Silver, {{Shield, 1, -1}}},
      {"shark", {7, 6}, Gold, {{Stun, 0, 1}, {MobilityDebuff, 1, 2}, {PredatorMark, 0, 2}}},
      {"lyegaia", {3, 8}},
      {"gobgg", {1, 7}, Silver, {{Immobile, 0, 1}}},
      {"joel", {8, 8}},
  };
  Place(state, "player1", here);
  Place(state, "player2", there);
  state.EnergyPickups = {{{1, 4}, 4}, {{8, 4}, 4}, {{8, 5}, 4}, {{4, 6}, 7, true}};
  // Index 5 is player1's tioo, the sixth entry of the first table, so both marks belong to it. A
  // change in that table's order would give them to another pawn.
  state.BombMarks = {{state.Pawns[5].Id, {8, 3}}, {state.Pawns[5].Id, {5, 2}}};
  return state;
}

GameState FullBoard() {
  GameState state = Begin(4);
  const char* champions[] = {"narkuss", "jeel", "sakor", "tioo", "wakz", "kyria_cat"};
  for (int player = 0; player < 4; ++player) {
    // The kings stand side by side in row 0, and each player's six champions fill a row of their
    // own: 1, 3, 5 and 7. That makes 28 pawns, a number MeasureBoard counts on.
    std::vector<Entry> pawns{{"king", {player, 0}}};
    for (int i = 0; i < 6; ++i)
      pawns.push_back({champions[i],
                       {i, player * 2 + 1},
                       EvolutionLevel::Gold,
                       {{Stun, 0, 1}, {DuelBonus, 2, 2}, {MobilityDebuff, 1, 1}, {Shield, 1, -1}, {Silence, 0, 3}}});
    Place(state, state.Players[static_cast<std::size_t>(player)].Id, pawns);
  }
  return state;
}

}  // namespace app
