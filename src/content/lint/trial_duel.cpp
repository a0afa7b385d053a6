/*
 * Sets up duels between two teams and plays them out without a screen. A line-up becomes a team,
 * two teams on the duel map become a state, and PlayDuel asks both opponents for plans and
 * resolves them turn by turn until someone wins or the limit is reached. MeasureBalance repeats
 * this with mixed line-ups and counts for each champion how often it played and won.
 */
#include "content/lint/trial_duel.h"

#include "content/catalogues.h"
#include "content/maps/spawns.h"
#include "content/pawns/starters.h"
#include "core/achievements/achievement_catalog.h"
#include "core/ai/simple_ai.h"
#include "core/planning/local_action_server.h"
#include "core/rules/draw_tiebreak.h"
#include "core/rules/energy_tiles.h"
#include "core/rules/turn_resolver.h"

namespace content {
namespace {

constexpr int startEnergy = 50, teamSize = 5;
// Ends duels in which neither side ever wins; they keep the winner -1.
constexpr int longestDuel = 300;  // turns

}  // namespace

LineUp Starters() { return {std::begin(StarterPawnIds), std::end(StarterPawnIds)}; }

LineUps MixedLineUps(base::Random& random) {
  LineUp all(core::AchievementCatalog::Game::Champions.begin(), core::AchievementCatalog::Game::Champions.end());
  random.Shuffle(all);
  // The first five and the last five of the shuffled champions. The sides share none as long as
  // there are at least ten: of 12, they get the places 0 to 4 and 7 to 11.
  return {LineUp(all.begin(), all.begin() + teamSize), LineUp(all.end() - teamSize, all.end())};
}

std::vector<core::Pawn> MakeTeam(base::Name playerId, const LineUp& champions) {
  std::vector<core::Pawn> team{Get().pawns.CreateKing(playerId, {0, 0})};
  for (std::size_t i = 0; i < champions.size(); ++i) {
    team.push_back(Get().pawns.CreatePawn(champions[i], playerId, {0, 0}).value());
    // The index keeps ids apart even if a line-up names a champion twice.
    team.back().Id = playerId.String() + "_" + champions[i].String() + "_" + std::to_string(i);
  }
  return team;
}

core::GameState NewDuel(const LineUps& sides) {
  const MapData* map = Get().FindMap("Map_1v1");
  if (!map) throw std::runtime_error("there is no assets/content here with the duel map");
  core::GameState state{
      .GameId = "trial", .Phase = core::GamePhase::Preparation, .MapId = map->mapId, .Map = map->ToMapDefinition()};
  for (int seat = 0; seat < 2; ++seat) {
    base::Name playerId = "player" + std::to_string(seat + 1);
    state.Players.push_back(
        {.Id = playerId, .Name = playerId, .Energy = startEnergy, .TeamId = seat, .SlotIndex = seat});
    std::vector<core::Pawn> team = MakeTeam(playerId, sides[seat]);
    // Until here all pawns stand at 0, 0. They must be placed before they are copied into the
    // state.
    PositionPawnsAtSpawns(team, seat, *map);
    for (const core::Pawn& pawn : team) state.Pawns.push_back(pawn);
  }
  // Comes after both teams are in, since it works on the pawns of the state.
  core::TurnResolver::EnsurePassiveSpellEffects(state);
  core::SpawnEnergyPickups(state);
  return state;
}

Opponent SimpleOpponent(base::Random random) {
  // Copies of the returned function share one AI. Where both seats get the same opponent, as in
  // MeasureBalance, they draw on the same AI object.
  return [simple = std::make_shared<core::SimpleAI>(random)](const core::GameState& state, base::Name playerId) {
    core::LocalActionServer planner;
    return simple->GenerateActions(state, playerId, planner);
  };
}

DuelOutcome PlayDuel(core::GameState state, const std::array<Opponent, 2>& opponents, const TurnWatcher& watch) {
  core::TurnResolver resolver;
  DuelOutcome outcome;
  for (; outcome.turns < longestDuel && outcome.winner < 0; ++outcome.turns) {
    core::SpawnEnergyPickups(state);
    std::vector<core::PlayerActions> plans;
    // Both plan on the same state, and neither is shown the other's plan.
    for (int seat = 0; seat < 2; ++seat) plans.push_back(opponents[seat](state, state.Players[seat].Id));
    core::TurnResult result = resolver.Resolve(state, plans);
    // The player named here changes each turn, player1 in turn 0 and player2 in turn 1, so that
    // neither seat is always the one.
    core::DrawTiebreak::Apply(result, state.Players[outcome.turns % 2].Id);
    if (result.WinnerId) outcome.winner = result.WinnerId == state.Players[0].Id ? 0 : 1;
    // Must come before the move below, which empties result.NewState.
    if (watch) watch(state, result);
    state = std::move(result.NewState);
  }
  return outcome;
}

Balance MeasureBalance(int duels, const Opponent& opponent) {
  // The fixed seed gives the same line-ups in each run, so that two measurements can be compared.
  base::Random random(1);
  Balance balance;
  for (int i = 0; i < duels; ++i) {
    LineUps sides = MixedLineUps(random);
    int winner = PlayDuel(NewDuel(sides), {opponent, opponent}).winner;
    balance.endless += winner < 0;
    // A duel without a winner counts only as endless and leaves the scores alone. Otherwise all
    // ten champions get a game played and the five of the winning seat a game won.
    for (int seat = 0; seat < 2 && winner >= 0; ++seat)
      for (base::Name champion : sides[seat]) {
        Balance::Score& score = balance.champions[champion.String()];
        ++score.played;
        score.won += seat == winner;
      }
  }
  return balance;
}

}  // namespace content
