/*
 * Settles predator marks that have run out and removes marks whose owner is gone. Marks on pawns
 * are status effects that name their hunter, while bomb marks lie in a list of the state, grouped
 * by owner. In each case an owner that can't be found counts as dead.
 */
#include "core/model/turn_events.h"
#include "core/rules/turn.h"

namespace core {
namespace {

bool IsMark(const StatusEffect& effect) { return effect.Type == StatusEffectType::PredatorMark; }
bool IsDueMark(const StatusEffect& effect) { return IsMark(effect) && effect.RemainingTurns < 1; }

bool IsAlive(const GameState& state, base::Name pawnId) {
  const Pawn* pawn = state.FindPawn(pawnId);
  return pawn && pawn->IsAlive;
}

void StrikeMarked(Turn& turn, Pawn& pawn) {
  // Invulnerability stops the strike, and the mark is used up all the same. A shield is not asked
  // about.
  if (pawn.HasEffect(StatusEffectType::Invulnerability)) {
    turn.Emit([&] {
      return PredatorMarkBlockedEvent{
          .PawnId = pawn.Id, .Position = pawn.Position, .Level = static_cast<int>(pawn.Level)};
    });
    return;
  }
  Kill(turn, pawn);
  RecordDeath(turn, pawn, true);
}

}  // namespace

// A due mark kills if its hunter lives, and leaves in any case.
void ProcessPredatorMarks(Turn& turn) {
  for (Pawn& pawn : turn.state.LivingPawns()) {
    if (!pawn.HasEffect(StatusEffectType::PredatorMark)) continue;
    bool isDue = false, strikes = false;
    for (const StatusEffect& effect : pawn.StatusEffects) {
      if (!IsDueMark(effect)) continue;
      isDue = true;
      // One living hunter among the due marks is enough. Life is read at this moment: if two pawns
      // hold due marks on each other, the first in the list dies and its own mark no longer
      // strikes the second.
      strikes |= IsAlive(turn.state, effect.SourcePawnId);
    }
    if (!isDue) continue;
    if (strikes) StrikeMarked(turn, pawn);
    // Done after the loop, which still reads the list. Marks with turns left stay.
    pawn.StatusEffects.EraseIf(IsDueMark);
    turn.Emit([&] {
      return StatusEffectExpiredEvent{.TargetPawnId = pawn.Id, .EffectType = StatusEffectType::PredatorMark};
    });
  }
}

void ClearOrphanPredatorMarks(Turn& turn) {
  for (Pawn& pawn : turn.state.LivingPawns()) {
    if (!pawn.HasEffect(StatusEffectType::PredatorMark)) continue;
    // Here the remaining turns don't matter, just the hunter's life.
    auto removed = pawn.StatusEffects.EraseIf(
        [&turn](const StatusEffect& effect) { return IsMark(effect) && !IsAlive(turn.state, effect.SourcePawnId); });
    if (!removed) continue;
    turn.Emit([&] {
      return StatusEffectExpiredEvent{
          .TargetPawnId = pawn.Id, .EffectType = StatusEffectType::PredatorMark, .Position = pawn.Position};
    });
  }
}

void ClearOrphanBombMarks(Turn& turn) {
  std::vector<BombMark>& marks = turn.state.BombMarks;
  // The index stands still after a removal, because the next mark has moved into its place. Marks
  // before it have living owners, so nothing shifts there.
  for (std::size_t i = 0; i < marks.size();) {
    base::Name owner = marks[i].OwnerPawnId;
    bool isKnown = i > 0 && marks[i - 1].OwnerPawnId == owner;  // to live: its last mark was kept
    if (isKnown || IsAlive(turn.state, owner)) {
      ++i;
      continue;
    }
    Tiles tiles;
    // Gathered before the removal, for the event.
    for (const BombMark& mark : marks)
      if (mark.OwnerPawnId == owner) tiles.push_back(mark.Position);
    std::erase_if(marks, [owner](const BombMark& mark) { return mark.OwnerPawnId == owner; });
    turn.Emit([&] { return BombMarksClearedEvent{.OwnerPawnId = owner, .Positions = tiles}; });
  }
}

}  // namespace core
