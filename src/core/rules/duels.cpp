/*
 * Resolves the fights of a turn: first on tiles where hostile pawns stand together, then between
 * neighbours where one has the adjacent-duel trait. On a tile the strongest pawn of each side
 * fights, and neighbours fight pair by pair. Both kinds reveal the fighters, kill the losers
 * through Fall, hand their energy to the winner or leave it on the ground, and report a DuelEvent.
 * Apart from this, shadows can have their scores brought in line with their owners.
 */
#include "core/model/spell.h"
#include "core/model/tile_set.h"
#include "core/model/turn_events.h"
#include "core/rules/duel_calculator.h"
#include "core/rules/turn.h"

namespace core {
namespace {

void Reveal(Turn& turn, Pawn& pawn) {
  // No event for a pawn that was visible anyway.
  if (!pawn.RemoveEffects(StatusEffectType::Invisibility)) return;
  turn.Emit([&] { return RevealEvent{.PawnId = pawn.Id, .Position = pawn.Position, .Reason = "duel"}; });
}

// Neither shield nor invulnerability helps in a duel, and its own event tells the death.
void Fall(Turn& turn, Pawn& loser) {
  Kill(turn, loser);
  // Remembered for the rest of the turn as killed by a duel.
  turn.memory.duelKilledPawns.Add(loser.Id);
}

// --- on one tile --------------------------------------------------------------------------------------------

// The strongest pawn of one side. Its companions on the tile neither fight nor die.
struct Champion {
  Pawn* pawn;
  int score;
};
using Champions = base::SmallList<Champion, 4>;

// Tiles with several living pawns, in the order of their first pawns.
Tiles CrowdedTiles(const GameState& state) {
  TileMap held, crowded;
  bool isAnyCrowded = false;
  // Add is false for a tile already in the set, so the second pawn on a tile marks it as crowded.
  for (const Pawn& pawn : state.LivingPawns())
    if (!held.Add(pawn.Position)) isAnyCrowded |= crowded.Add(pawn.Position);
  Tiles tiles;
  if (!isAnyCrowded) return tiles;
  for (const Pawn& pawn : state.LivingPawns()) {
    if (!crowded.Has(pawn.Position)) continue;
    tiles.push_back(pawn.Position);
    // Taken out once listed, so pawns standing on A, B, A, B give the list A, B.
    crowded.Remove(pawn.Position);
  }
  return tiles;
}

// One for each side, strongest first; equally strong ones in the order in which their sides stand in the state.
Champions ChampionsOn(GameState& state, Position tile) {
  Champions champions;
  for (Pawn& pawn : state.GetPawnsAt(tile)) {
    Champion entrant{&pawn, DuelCalculator::GetDuelStrength(pawn)};
    auto* ally = std::ranges::find_if(
        champions, [&](const Champion& champion) { return state.AreAllies(champion.pawn->PlayerId, pawn.PlayerId); });
    if (ally == champions.end()) champions.push_back(entrant);
    else if (entrant.score > ally->score) *ally = entrant;
  }
  std::ranges::stable_sort(champions, std::ranges::greater(), &Champion::score);
  return champions;
}

std::vector<DuelParticipant> Participants(const GameState& state, const Champions& champions) {
  std::vector<DuelParticipant> participants;
  for (const auto& [pawn, score] : champions) {
    // A pawn without a known player is reported with team -1.
    const Player* player = state.GetPlayer(pawn->PlayerId);
    participants.push_back({.PawnId = pawn->Id,
                            .PlayerId = pawn->PlayerId,
                            .TeamId = player ? player->TeamId : -1,
                            .Score = score,
                            .Died = !pawn->IsAlive,
                            .IsWinner = pawn->IsAlive});
  }
  return participants;
}

bool IsContested(const GameState& state, Position tile) {
  // Dereferenced below without a test, so the tile must hold a pawn, as those from CrowdedTiles
  // do. Comparing with this one pawn is enough to tell a shared tile of friends from a fight.
  const Pawn* first = state.GetPawnAt(tile);
  for (const Pawn& pawn : state.GetPawnsAt(tile))
    if (state.AreEnemies(pawn.PlayerId, first->PlayerId)) return true;
  return false;
}

void DuelOnTile(Turn& turn, Position tile) {
  GameState& state = turn.state;
  if (!IsContested(state, tile)) return;
  bool isKingThere = false;
  // Companions are revealed too, and a king counts even if he is not the champion of his side.
  for (Pawn& pawn : state.GetPawnsAt(tile)) {
    Reveal(turn, pawn);
    isKingThere |= pawn.IsKing;
  }

  Champions champions = ChampionsOn(state, tile);
  Pawn& best = *champions[0].pawn;
  // The contest guarantees a second side, hence a second entry. A tie at the top kills the weaker
  // champions as well: 5, 5, 3 leaves none of the three, while 5, 3, 3 leaves the first.
  bool isTie = champions[0].score == champions[1].score;
  int released = 0, collected = 0;
  for (const auto& [pawn, score] : champions) {
    if (pawn == &best && !isTie) continue;
    // The drop is read before the pawn is killed.
    released += GetDeathDropAmount(*pawn);
    Fall(turn, *pawn);
  }
  if (!isTie) {
    // The winner's multiplier applies to the sum: losers that drop 1 and 2 bring a winner with
    // multiplier 2 six energy.
    collected = released * HarvestMultiplier(best);
    state.RequirePlayer(best.PlayerId).Energy += collected;
  } else if (released > 0 && !isKingThere) {
    // With nobody to collect it, the energy stays on the tile, unless a king stood there.
    AddOrStackEnergyPickup(state, tile, released, true);
  }

  // Sent after the deaths because Participants reads IsAlive to tell winner from dead. The paired
  // fields hold the two strongest; further champions appear just among the participants.
  turn.Emit([&] {
    const auto& [first, firstScore] = champions[0];
    const auto& [second, secondScore] = champions[1];
    return DuelEvent{.Pawn1Id = first->Id,
                     .Pawn2Id = second->Id,
                     .Pawn1PlayerId = first->PlayerId,
                     .Pawn2PlayerId = second->PlayerId,
                     .Position = tile,
                     .WinnerId = isTie ? std::nullopt : std::optional(best.Id),
                     .BothDied = isTie,
                     .Pawn1Score = firstScore,
                     .Pawn2Score = secondScore,
                     .Participants = Participants(state, champions),
                     .EnergyDropAmount = released,
                     .EnergyCollectedAmount = collected};
  });
  for (const auto& [pawn, score] : champions) CancelDelayedSpellsForDeadPawn(turn, *pawn);
}

// --- between neighbours -------------------------------------------------------------------------------------

constexpr Position neighbours[] = {{0, 1}, {0, -1}, {1, 0}, {-1, 0}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}};

struct Pair {
  Pawn* duellist;
  Pawn* enemy;
};
using Pairs = base::SmallList<Pair, 8>;

Pairs AdjacentPairs(GameState& state) {
  Pairs pairs;
  // Two neighbours that both have the trait find each other, so a pair also counts as listed the
  // other way round.
  auto isListed = [&pairs](const Pawn* a, const Pawn* b) {
    return std::ranges::any_of(pairs, [a, b](const Pair& pair) {
      return (pair.duellist == a && pair.enemy == b) || (pair.duellist == b && pair.enemy == a);
    });
  };
  for (Pawn& duellist : state.LivingPawns()) {
    if (!duellist.Has(SpellTrait::AdjacentDuel)) continue;
    // Diagonals count as neighbours. The order of the steps is the order of a pawn's duels, which
    // matters because a pawn that falls misses its later ones.
    for (Position step : neighbours) {
      Pawn* enemy = state.GetPawnAt(duellist.Position + step);
      if (enemy && state.AreEnemies(enemy->PlayerId, duellist.PlayerId) && !isListed(&duellist, enemy))
        pairs.push_back({&duellist, enemy});
    }
  }
  return pairs;
}

void DuelBetweenNeighbours(Turn& turn, Pawn& duellist, Pawn& enemy) {
  // The pairs were gathered before the first duel. If A has killed B, the pair of B and C drops
  // out here.
  if (!duellist.IsAlive || !enemy.IsAlive) return;
  GameState& state = turn.state;
  Reveal(turn, duellist);
  Reveal(turn, enemy);

  DuelResult duel = DuelCalculator::ResolveDuel(duellist, enemy);
  // Without a winner the comparison is false and the names are mere labels: enemy becomes winner
  // and duellist loser, and the sum below takes both drops.
  Pawn& winner = duel.WinnerId == duellist.Id ? duellist : enemy;
  Pawn& loser = &winner == &enemy ? duellist : enemy;
  int released = GetDeathDropAmount(loser) + (duel.BothDied ? GetDeathDropAmount(winner) : 0);
  int collected = duel.BothDied ? 0 : released * HarvestMultiplier(winner);
  // Sent before the pawns fall, with energy amounts already worked out above.
  turn.Emit([&] {
    return DuelEvent{.Pawn1Id = duellist.Id,
                     .Pawn2Id = enemy.Id,
                     .Pawn1PlayerId = duellist.PlayerId,
                     .Pawn2PlayerId = enemy.PlayerId,
                     .Position = duellist.Position,
                     .WinnerId = duel.WinnerId,
                     .BothDied = duel.BothDied,
                     .Pawn1Score = duel.Pawn1Score,
                     .Pawn2Score = duel.Pawn2Score,
                     .IsAdjacentDuel = true,
                     .Pawn1Position = duellist.Position,
                     .Pawn2Position = enemy.Position,
                     .EnergyDropAmount = released,
                     .EnergyCollectedAmount = collected};
  });

  if (duel.BothDied) {
    Fall(turn, duellist);
    Fall(turn, enemy);
    CancelDelayedSpellsForDeadPawn(turn, duellist);
    CancelDelayedSpellsForDeadPawn(turn, enemy);
    // The energy of both lands on the duellist's tile, not split between the two. If a king is
    // among the dead, nothing is left.
    if (released > 0 && !duellist.IsKing && !enemy.IsKing)
      AddOrStackEnergyPickup(state, duellist.Position, released, true);
  } else {
    Fall(turn, loser);
    CancelDelayedSpellsForDeadPawn(turn, loser);
    state.RequirePlayer(winner.PlayerId).Energy += collected;
  }
}

// Pairs in which both win all duels come last.
void ResolveAdjacentDuels(Turn& turn) {
  Pairs pairs = AdjacentPairs(turn.state);
  auto isHopeless = [](const Pair& pair) {
    return pair.duellist->HasEffect(StatusEffectType::WinAllDuels) &&
           pair.enemy->HasEffect(StatusEffectType::WinAllDuels);
  };
  // Such a duel kills both, which would cost them the duels they can win. Stable, so the other
  // pairs keep their order.
  if (pairs.size() > 1) std::ranges::stable_partition(pairs, std::not_fn(isHopeless));
  for (auto [duellist, enemy] : pairs) DuelBetweenNeighbours(turn, *duellist, *enemy);
}

}  // namespace

void ResolveDuels(Turn& turn) {
  // Tile duels come first, so those who fall there take no part in the adjacent ones.
  for (Position tile : CrowdedTiles(turn.state)) DuelOnTile(turn, tile);
  ResolveAdjacentDuels(turn);
}

// A shadow fights with the full score of its living owner, bonuses included.
void SyncShadowDuelScores(GameState& state) {
  for (Pawn& shadow : state.LivingPawns()) {
    if (!shadow.IsShadow) continue;
    const Pawn* owner = state.FindPawn(shadow.SummonOwnerPawnId);
    // Without a living owner the shadow keeps the score it last had.
    if (!owner || !owner->IsAlive) continue;
    // The owner's effective score already contains his bonus and malus. With 3 + 2 the shadow gets
    // 5; a bonus of 2 left on it would make 7.
    shadow.RemoveEffects(StatusEffectType::DuelBonus);
    shadow.RemoveEffects(StatusEffectType::DuelMalus);
    shadow.DuelScore = DuelCalculator::GetEffectiveDuelScore(*owner);
  }
}

}  // namespace core
