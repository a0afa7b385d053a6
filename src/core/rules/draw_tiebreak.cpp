/*
 * Picks a winner when a game between two players ends in a draw. Rules are tried in a fixed order,
 * and the first on which the players differ decides: living champions, energy, summed levels,
 * distance to the enemy king, whose king was struck down later, and finally a winner given by the
 * caller. The board supplies the first three, the turn's events help with the next two. The
 * outcome is written back into the result and its state, with the rule and mostly the values
 * compared.
 */
#include "core/rules/draw_tiebreak.h"

#include "core/model/turn_events.h"

namespace core {
namespace {

// Stands for "nothing found". As the largest int it gives way to any smaller value in a minimum,
// and two of them are equal, which passes the decision on to the next rule.
constexpr int noValue = INT32_MAX;

// Kings, summons and shadows count for none of the rules built on this.
bool IsLivingChampion(const Pawn& pawn, base::Name playerId) {
  return pawn.PlayerId == playerId && pawn.IsAlive && !pawn.IsKing && !pawn.IsSummon && !pawn.IsShadow;
}

template <class Measure>
int SumOverChampions(const GameState& state, base::Name playerId, Measure measure) {
  int sum = 0;
  for (const Pawn& pawn : state.Pawns)
    if (IsLivingChampion(pawn, playerId)) sum += measure(pawn);
  return sum;
}

int DistanceToEnemyKing(const GameState& state, const TurnEvents& events, base::Name playerId, base::Name enemyId) {
  const Pawn* king = state.GetKing(enemyId);
  if (!king) return noValue;
  Position target = king->Position;
  // A death event overrides the position on the board, so the distance is measured to where the
  // king fell. The last such event counts.
  for (const auto& event : events)
    if (auto* death = event->As<DeathEvent>(); death && death->PawnId == king->Id) target = death->DeathPosition;
  int nearest = noValue;
  for (const Pawn& pawn : state.Pawns)
    if (IsLivingChampion(pawn, playerId) && !pawn.Position.IsNone())
      nearest = std::min(nearest, pawn.Position.DistanceTo(target));
  return nearest;
}

bool IsLethalTo(const TurnEvent& event, base::Name kingId) {
  if (auto* damage = event.As<DamageEvent>()) return damage->TargetPawnId == kingId && damage->Killed;
  if (auto* death = event.As<DeathEvent>()) return death->PawnId == kingId;
  auto* duel = event.As<DuelEvent>();
  if (!duel) return false;
  // When the list of participants is there it decides alone; the fields for a pair are read only
  // without it.
  if (duel->Participants)
    return std::ranges::any_of(*duel->Participants, [kingId](const DuelParticipant& participant) {
      return participant.PawnId == kingId && participant.Died;
    });
  bool fought = duel->Pawn1Id == kingId || duel->Pawn2Id == kingId;
  // A duel with neither a winner nor both dead is not lethal.
  return fought && (duel->BothDied || (duel->WinnerId && duel->WinnerId != kingId));
}

int FirstLethalOrder(const GameState& state, const TurnEvents& events, base::Name playerId) {
  const Pawn* king = state.GetKing(playerId);
  int first = noValue;
  for (const auto& event : events)
    if (king && IsLethalTo(*event, king->Id)) first = std::min(first, event->Order);
  return first;
}

}  // namespace

std::optional<TiebreakInfo> DrawTiebreak::Apply(TurnResult& result, base::Name fallbackWinnerId) {
  GameState& state = result.NewState;
  // The draw flag is lowered below, so a second call on the same result changes nothing and
  // returns no tiebreak.
  if (!state.IsDraw || state.Players.size() != 2) return std::nullopt;
  result.Tiebreak = Decide(state, result.Events, state.Players[0].Id, state.Players[1].Id, fallbackWinnerId);
  state.IsDraw = false;
  state.WinnerId = result.WinnerId = result.Tiebreak->WinnerId;
  return result.Tiebreak;
}

TiebreakInfo DrawTiebreak::Decide(const GameState& state, const TurnEvents& events, base::Name a, base::Name b,
                                  base::Name fallbackWinnerId) {
  auto higher = [&](const char* rule, int ofA, int ofB) {
    // Equal values would fall to b, so callers compare first. With 2 against 3 b wins, and the
    // info holds 3 and then 2.
    bool aWins = ofA > ofB;
    return TiebreakInfo{rule, aWins ? a : b, aWins ? b : a, std::max(ofA, ofB), std::min(ofA, ofB)};
  };
  auto champions = [&](base::Name id) { return SumOverChampions(state, id, [](const Pawn&) { return 1; }); };
  auto energy = [&](base::Name id) { return state.GetPlayer(id) ? state.GetPlayer(id)->Energy : 0; };
  auto levels = [&](base::Name id) {
    return SumOverChampions(state, id, [](const Pawn& pawn) { return static_cast<int>(pawn.Level); });
  };

  if (champions(a) != champions(b)) return higher("pawnsAlive", champions(a), champions(b));
  if (energy(a) != energy(b)) return higher("energy", energy(a), energy(b));
  if (levels(a) != levels(b)) return higher("pawnLevels", levels(a), levels(b));
  int fromA = DistanceToEnemyKing(state, events, a, b), fromB = DistanceToEnemyKing(state, events, b, a);
  // Here the smaller value wins: 2 against 4 goes to a. A side without a placed living champion
  // has noValue and loses to one that has.
  if (fromA != fromB)
    return {"closestToKing", fromA < fromB ? a : b, fromA < fromB ? b : a, std::min(fromA, fromB),
            std::max(fromA, fromB)};
  int lethalToA = FirstLethalOrder(state, events, a), lethalToB = FirstLethalOrder(state, events, b);
  // The king struck first loses: orders 4 for a and 9 for b make b the winner.
  if (lethalToA != lethalToB) return {"resolutionOrder", lethalToA < lethalToB ? b : a, lethalToA < lethalToB ? a : b};
  // Any fallback other than b, even an id of neither player, lets a win, so there is a winner in
  // every case.
  bool bWins = fallbackWinnerId == b;
  return {"seed", bWins ? b : a, bWins ? a : b};
}

}  // namespace core
