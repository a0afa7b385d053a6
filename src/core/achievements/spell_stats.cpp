// Spells cast, and pawns pushed, pulled, revived, evolved and sacrificed by them.
#include <algorithm>
#include <set>

#include "core/achievements/turn_stats.h"

namespace core {
namespace {

void RecordCasts(TurnStats& turn) {
  // Pairs of caster and spell already counted. The same spell cast twice by one pawn counts once,
  // while two pawns casting it count once each.
  std::set<std::pair<std::string_view, std::string_view>> seen;
  for (const SpellCastEvent& cast : turn.All<SpellCastEvent>())
    if (cast.CasterId && seen.emplace(cast.CasterId.Text(), cast.SpellId.Text()).second)
      turn.Challenge(cast.CasterId, ChampionChallenges::Casts);
}

void RecordSound(TurnStats& turn) {
  auto isSound = [](const DisplacementEvent& push) { return push.SpellId == "sound"; };
  // Three different enemies are needed; pushing one of them three times is not enough.
  for (const auto& [caster, targets] : turn.Enemies(&DisplacementEvent::CasterId, isSound))
    if (targets.size() >= 3) turn.Flag(caster, "WAKZ_SOUND_3");

  // Enemies who stood where the caster's king stands now.
  for (const DisplacementEvent& push : turn.All<DisplacementEvent>()) {
    if (!isSound(push) || !turn.AreEnemies(push.CasterId, push.TargetPawnId)) continue;
    const Pawn* king = TurnStats::KingOf(turn.after, turn.Owner(push.CasterId));
    // The king's place after the turn is compared with the tile the enemy was pushed from. Each
    // matching push counts.
    if (king && king->Position == push.From) turn.Challenge(push.CasterId, "sound_king");
  }
}

void RecordHooks(TurnStats& turn) {
  // Both kinds of hook are in these targets, so one enemy caught by "hook" and two by "hook_gold"
  // give the 3 for JIRAYA_HOOK_3.
  for (const auto& [caster, targets] : turn.HookedEnemies()) {
    if (std::ranges::any_of(targets, [&](base::Name target) { return turn.IsKing(target); }))
      turn.Flag(caster, "JIRAYA_HOOK_KING");
    if (targets.size() >= 3) turn.Flag(caster, "JIRAYA_HOOK_3");
    turn.Challenge(caster, "hooked", static_cast<std::int64_t>(targets.size()));
  }

  TurnStats::Targets golden;  // allies, too
  for (const DisplacementEvent& hook : turn.All<DisplacementEvent>())
    if (hook.SpellId == "hook_gold") golden[hook.CasterId].Add(hook.TargetPawnId);
  for (const auto& [caster, targets] : golden)
    if (targets.size() >= 2) turn.Challenge(caster, "hook_gold_multi");

  for (const HookClashEvent& clash : turn.All<HookClashEvent>()) turn.Flag(clash.CasterId, "SECRET_HOOK_CLASH");
}

void RecordRevivals(TurnStats& turn) {
  for (const ResurrectEvent& revival : turn.All<ResurrectEvent>()) {
    // A king without a known owner cannot be credited, so the credit falls to the revived pawn.
    // The lyegaia test below still asks about the king.
    base::Name credited = turn.Owner(revival.KingId) ? revival.KingId : revival.RevivedPawnId;
    turn.Inc(credited, "revives");
    if (turn.Base(revival.KingId) == "lyegaia") turn.Flag(credited, "LYE_RESURRECT");
  }
}

void RecordEvolutions(TurnStats& turn) {
  for (const EvolveEvent& evolution : turn.All<EvolveEvent>()) {
    turn.Inc(evolution.PawnId, "evolves");
    // An evolution to gold counts in both numbers, as evolves was already raised above.
    if (evolution.NewLevel == static_cast<int>(EvolutionLevel::Gold)) turn.Inc(evolution.PawnId, "gold_evolves");
    turn.Challenge(evolution.PawnId, ChampionChallenges::Evolves);
  }
}

void RecordSacrifices(TurnStats& turn) {
  for (const SwapEvent& swap : turn.All<SwapEvent>()) {
    const Pawn *before = turn.before.FindPawn(swap.CasterId), *after = turn.after.FindPawn(swap.CasterId);
    // The swap counts as a sacrifice if its caster was alive before the turn and is dead after it.
    // The event itself is not asked for the cause, and a pawn missing from either state does not
    // count.
    if (turn.Base(swap.CasterId) == "shark" && before && after && before->IsAlive && !after->IsAlive)
      turn.Inc(swap.CasterId, "shark_sacrifice");
  }
}

void RecordLasers(TurnStats& turn) {
  auto isLaser = [](const DamageEvent& damage) { return damage.SourceSpellId == "laser"; };
  // Hits are grouped by source, so two enemies hit by two different pawns do not make a multi.
  for (const auto& [source, targets] : turn.Enemies(&DamageEvent::SourcePawnId, isLaser))
    if (targets.size() >= 2) turn.Challenge(source, "laser_multi");
}

void RecordShadows(TurnStats& turn) {
  // A shadow is new if the state before the turn does not know its id. One that appeared and
  // vanished within the turn is not counted.
  for (const Pawn& pawn : turn.after.Pawns)
    if (pawn.IsShadow && !turn.before.FindPawn(pawn.Id)) turn.Challenge(pawn.Id, "shadows");
}

}  // namespace

void RecordSpells(TurnStats& turn) {
  RecordCasts(turn);
  RecordSound(turn);
  RecordHooks(turn);
  RecordRevivals(turn);
  RecordEvolutions(turn);
  RecordSacrifices(turn);
  RecordLasers(turn);
  RecordShadows(turn);
}

}  // namespace core
