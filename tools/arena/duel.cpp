#include <iostream>

#include "arena.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/maps/spawns.h"
#include "core/ai/game_ai.h"
#include "core/ai/simple_ai.h"
#include "core/planning/local_action_server.h"
#include "core/rules/draw_tiebreak.h"
#include "core/rules/energy_tiles.h"
#include "core/rules/turn_resolver.h"
#include "match_record.h"

namespace arena {
namespace {

constexpr const char* starters[] = {"wakz", "narkuss", "shark", "tioo", "sakor"};
constexpr int startEnergy = 50;
constexpr int longestMatch = 100;  // turns; nobody wants to play more

using Opponent = std::function<core::PlayerActions(const core::GameState&, base::Name playerId)>;

struct Match {
  int winner = -1;  // none while it goes on
  int turns = 0;
};

Match PlayMatch(core::GameState state, std::span<const Opponent> opponents, MatchRecord& record) {
  core::TurnResolver resolver;
  Match match;
  for (; match.turns < longestMatch && match.winner < 0; ++match.turns) {
    core::SpawnEnergyPickups(state);
    std::vector<core::PlayerActions> plans;
    for (std::size_t i = 0; i < opponents.size(); ++i) plans.push_back(opponents[i](state, state.Players[i].Id));
    core::TurnResult result = resolver.Resolve(state, plans);
    core::DrawTiebreak::Apply(result, state.Players[match.turns % 2].Id);
    if (result.WinnerId) match.winner = result.WinnerId == state.Players[0].Id ? 0 : 1;
    record.Add(state, result);
    state = std::move(result.NewState);
  }
  return match;
}

}  // namespace

std::vector<core::Pawn> MakeTeam(base::Name playerId) {
  std::vector<core::Pawn> team{content::Get().pawns.CreateKing(playerId, {0, 0})};
  for (std::size_t i = 0; i < std::size(starters); ++i) {
    team.push_back(content::Get().pawns.CreatePawn(starters[i], playerId, {0, 0}).value());
    team.back().Id = playerId.String() + "_" + starters[i] + "_" + std::to_string(i);
  }
  return team;
}

core::GameState NewDuel() {
  const content::MapData* map = content::Get().FindMap("Map_1v1");
  if (!map) throw std::runtime_error("there is no assets/content here with the duel map");
  core::GameState state{
      .GameId = "arena", .Phase = core::GamePhase::Preparation, .MapId = map->mapId, .Map = map->ToMapDefinition()};
  for (int seat = 0; seat < 2; ++seat) {
    base::Name playerId = "player" + std::to_string(seat + 1);
    state.Players.push_back(
        {.Id = playerId, .Name = playerId, .Energy = startEnergy, .TeamId = seat, .SlotIndex = seat});
    std::vector<core::Pawn> team = MakeTeam(playerId);
    content::PositionPawnsAtSpawns(team, seat, *map);
    for (const core::Pawn& pawn : team) state.Pawns.push_back(pawn);
  }
  core::TurnResolver::EnsurePassiveSpellEffects(state);
  core::SpawnEnergyPickups(state);
  return state;
}

int PlayOpponents(int matches, int plans) {
  core::GameState start = NewDuel();
  core::SimpleAI simpleAI(base::Random(1));
  Opponent simple = [&](const core::GameState& state, base::Name playerId) {
    core::LocalActionServer planner;
    return simpleAI.GenerateActions(state, playerId, planner);
  };
  Opponent clever = [&](const core::GameState& state, base::Name playerId) {
    core::LocalActionServer planner;
    base::Name other = playerId == "player1" ? "player2" : "player1";
    return core::GameAI({.maxEvaluations = plans, .humanPlayerId = other}).GenerateActions(state, playerId, planner);
  };
  int won = 0, lost = 0, turns = 0;
  for (int i = 0; i < matches; ++i) {
    int seat = i % 2;  // they take turns at the first one
    std::array<Opponent, 2> opponents{simple, simple};
    opponents[seat] = clever;
    MatchRecord record(start);
    Match match = PlayMatch(start, opponents, record);
    turns += match.turns;
    won += match.winner == seat;
    lost += match.winner == 1 - seat;
    std::cout << "match " << i + 1 << ", " << match.turns << " turns: "
              << (match.winner < 0       ? "no end"
                  : match.winner == seat ? "the offline opponent wins"
                                         : "the simple one wins")
              << std::endl;
    if (matches == 1) record.Print(std::cout);
  }
  auto share = [matches](int count) { return base::FormatNumber(100.0 * count / std::max(matches, 1), "0") + " %"; };
  std::cout << "won by the offline opponent " << share(won) << ", by the simple one " << share(lost) << ", without end "
            << share(matches - won - lost) << "; " << base::FormatNumber(1.0 * turns / std::max(matches, 1), "0.0")
            << " turns a match\n";
  return won + lost == matches ? 0 : 1;
}

}  // namespace arena
