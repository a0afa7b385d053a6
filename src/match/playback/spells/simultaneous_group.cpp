/*
 * Plays spells that take effect at the same time, in two halves. First everything that moves pawns
 * starts together and is waited for; then smoke rises where pawns arrived at a duel, and after a
 * pause the remaining casts play together. A cast can be in the group twice, once for its movement
 * and once for its effects, and IsSimultaneousMovementPhase tells them apart. Cancelling is
 * checked after each wait that has more steps behind it.
 */
#include "match/playback/spells/simultaneous_group.h"

#include <algorithm>

#include "content/spells/spell_so.h"
#include "match/playback/pawns/displacements.h"
#include "match/playback/spells/spell_casts.h"

namespace match::playback {

using namespace core;
using engine::NextFrame, engine::Seconds;

// Leaves the displacements empty; a caller whose cast moves pawns adds them itself.
CastOutcome TurnContext::OutcomeOf(const SpellCastEvent& cast) const {
  return {.damage = CausedBy<DamageEvent>(ordered, cast.CasterId, cast.SpellId),
          .effects = CausedBy<StatusEffectAppliedEvent>(ordered, cast.CasterId, cast.SpellId)};
}

void TurnContext::SmokeAt(DuelSmokes& smokes, const Tiles& arrivals) const {
  smokes.SpawnPreDuelSmokes(Where(
      duels, [&](const DuelEvent& duel) { return std::ranges::find(arrivals, duel.Position) != arrivals.end(); }));
}

Tiles ArrivalsOf(const std::vector<DisplacementEvent>& displacements) {
  Tiles tiles;
  for (const DisplacementEvent& displacement : displacements) tiles.push_back(displacement.To);
  return tiles;
}

namespace {

// Starts whatever moves pawns. `merged` gets the casts whose effects come with their dash.
std::vector<engine::SequenceHandle> StartMovements(Stage& stage, const SpellBatches::Needs& needs,
                                                   const GroupEvents& group, const TurnContext& turn,
                                                   std::vector<const SpellCastEvent*>& merged) {
  std::vector<engine::SequenceHandle> running;
  // Displacements that no cast has claimed yet; what remains after the loop is played without one.
  std::vector<DisplacementEvent> others = group.displacements;
  for (const SpellCastEvent& cast : group.casts) {
    if (!cast.IsSimultaneousMovementPhase) continue;
    if (cast.DashFromPosition) {
      // The dash is played with the full outcome, so its counterpart with the same caster and
      // spell is noted in `merged` and not played again in the second half.
      auto effects = std::ranges::find_if(group.casts, [&](const SpellCastEvent& other) {
        return !other.IsSimultaneousMovementPhase && other.CasterId == cast.CasterId && other.SpellId == cast.SpellId;
      });
      if (effects != group.casts.end()) merged.push_back(&*effects);
      running.push_back(stage.Start(needs.casts.PlaySpellEvent(cast, turn.OutcomeOf(cast))));
      continue;
    }
    const content::SpellSO* spell = SpellOf(cast.SpellId);
    // A swap shows just the gesture here, as the pawns are moved by the group's swap events below.
    if (spell && spell->Type == SpellType::Swap) needs.casts.PlayOnlyGesture(cast);
    if (!spell || spell->Type != SpellType::Displacement) continue;
    running.push_back(stage.Start(needs.casts.PlaySpellEvent(
        cast, {.displacements = Where(group.displacements, IsOf(cast)), .effects = turn.OutcomeOf(cast).effects})));
    // Played with its cast already; left in, these pawns would be moved twice.
    std::erase_if(others, IsOf(cast));
  }
  for (const DisplacementEvent& displacement : others)
    running.push_back(
        stage.Start(needs.displacements.PlaySingleDisplacement(displacement, stage.settings.displacementDuration)));
  for (const SwapEvent& swap : group.swaps) running.push_back(stage.Start(needs.displacements.PlaySwapEvent(swap)));
  return running;
}

}  // namespace

// The group is taken by value so that the pointers in `merged` stay valid across the waits. Stage,
// needs and turn are not copied and have to outlive the sequence.
Sequence PlaySimultaneousSpellGroup(Stage* stage, const SpellBatches::Needs* needs, GroupEvents group,
                                    const TurnContext* turn) {
  std::vector<const SpellCastEvent*> merged;
  auto movements = StartMovements(*stage, *needs, group, *turn, merged);
  co_await NextFrame();
  co_await WaitForAll(std::move(movements));
  if (stage->isCancelled) co_return;

  Tiles arrivals = ArrivalsOf(group.displacements);
  bool hasMovement = !group.displacements.empty() || !group.swaps.empty();
  for (const SpellCastEvent& cast : group.casts) {
    hasMovement |= cast.IsSimultaneousMovementPhase;
    // A dash isn't among the displacements, so its end, the caster's position in the cast, is
    // added by hand.
    if (cast.IsSimultaneousMovementPhase && cast.DashFromPosition) arrivals.push_back(cast.CasterPosition);
  }
  turn->SmokeAt(needs->smokes, arrivals);
  if (hasMovement) co_await Seconds(stage->settings.delayBetweenEvents);
  if (stage->isCancelled) co_return;

  std::vector<engine::SequenceHandle> effects;
  // Compares addresses, not contents, which is why the loop must go over the group's own casts by
  // reference.
  for (const SpellCastEvent& cast : group.casts)
    if (!cast.IsSimultaneousMovementPhase && std::ranges::find(merged, &cast) == merged.end())
      effects.push_back(stage->Start(needs->casts.PlaySpellEvent(cast, turn->OutcomeOf(cast))));
  co_await NextFrame();
  co_await WaitForAll(std::move(effects));
}

}  // namespace match::playback
