/*
 * Applies what passive spells do to pawns around their owner: change mobility, steal energy, put
 * on effects, cleanse and shield. ProcessPassiveAuras works out mobility from scratch and then
 * lets the thieves act; the other entry points each handle one kind of aura. Cleansing and
 * shielding share HelpCompanions and differ in their reach and in what they do to a companion. Two
 * distances are in use: DistanceTo adds up the steps along both axes, so a diagonal neighbour is 2
 * away, while by ChebyshevDistance it is 1 away.
 */
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/turn.h"

namespace core {
namespace {

StatusEffect EffectOf(const Spell& spell, const Pawn& source, StatusEffectType type, int value, int turns) {
  return {.Type = type, .Value = value, .RemainingTurns = turns, .SourceSpellId = spell.Id, .SourcePawnId = source.Id};
}

void LogPassives(const Turn& turn) {
  // Spares building the strings when nobody reads them.
  if (!turn.log.IsOn()) return;
  turn.log("[PassiveAuras] Processing ", turn.state.Pawns.size(), " pawns...");
  for (const Pawn& pawn : turn.state.Pawns) {
    std::string passives;
    for (const Spell& spell : pawn.AvailableSpells())
      if (spell.IsPassive)
        passives += (passives.empty() ? "" : ", ") + spell.Id.String() +
                    "(steal=" + std::to_string(spell.EnergyStealPerEnemy) +
                    ",mob=" + std::to_string(spell.MobilityModifier) + ")";
    if (!passives.empty())
      turn.log("[PassiveAuras]   ", pawn.Id, " (alive=", pawn.IsAlive, ", level=", pawn.Level, ", pos=", pawn.Position,
               ") — passives: ", passives);
  }
}

// --- mobility -----------------------------------------------------------------------------------------------

void ChangeMobilityAround(Turn& turn, Pawn& source, const Spell& spell) {
  // Sums the sizes of the changes, whatever their sign, for the gold bonus below.
  int total = 0;
  for (Pawn& enemy : turn.state.LivingPawns()) {
    if (source.Position.DistanceTo(enemy.Position) > spell.Range) continue;
    if (turn.state.AreAllies(enemy.PlayerId, source.PlayerId)) continue;
    // Added to the bonus, not set, so several auras on one pawn add up.
    enemy.MobilityBonus += spell.MobilityModifier;
    total += std::abs(spell.MobilityModifier);
    turn.Emit([&] {
      return AuraEffectEvent{.SourcePawnId = source.Id,
                             .AffectedPawnId = enemy.Id,
                             .SpellId = spell.Id,
                             .MobilityChange = spell.MobilityModifier};
    });
  }
  bool gainsWhatOthersLose = source.Level >= EvolutionLevel::Gold && source.Spells.HasGoldPassive();
  // With a modifier of -1 and three enemies in reach, each of them loses 1 and the source gains 3.
  if (gainsWhatOthersLose && total > 0) source.MobilityBonus += total;
}

// --- energy steal -------------------------------------------------------------------------------------------

// The thief gains the full amount even from an empty purse. Whether anybody was in reach.
bool StealEnergyAround(Turn& turn, const Pawn& thief, const Spell& spell) {
  GameState& state = turn.state;
  turn.log("[EnergySteal] ", thief.Id, " has steal passive '", spell.Id,
           "' (EnergyStealPerEnemy=", spell.EnergyStealPerEnemy, ", Range=", spell.Range, ", pos=", thief.Position,
           ")");
  Player& gainer = state.RequirePlayer(thief.PlayerId);
  // Reaches the neighbouring tiles even if the spell's range is 0.
  int range = std::max(1, spell.Range);
  bool hasStolen = false;
  for (const Pawn& enemy : state.LivingPawns()) {
    int distance = thief.Position.ChebyshevDistance(enemy.Position);
    // With the log on, enemies out of reach get this far so that their distance is logged. The
    // second range test below then drops them, so logging doesn't change the outcome.
    if ((distance > range && !turn.log.IsOn()) || state.AreAllies(enemy.PlayerId, thief.PlayerId)) continue;
    Player& loser = state.RequirePlayer(enemy.PlayerId);
    turn.log("[EnergySteal]   vs ", enemy.Id, " at ", enemy.Position, " — Chebyshev dist=", distance,
             ", auraRange=", range, ", enemyPlayer.Energy=", loser.Energy);
    if (distance > range) continue;
    // The loss stops at an empty purse, the gain doesn't. If a player with 4 energy has two pawns
    // in reach of a steal of 3, he loses 3 and then 1, while the thief's player gains 6.
    int amount = spell.EnergyStealPerEnemy, loss = std::min(amount, loser.Energy);
    turn.log("[EnergySteal]   => STEALING ", amount, " (target loses ", loss, ") from ", enemy.Id, "!");
    loser.Energy -= loss;
    gainer.Energy += amount;
    // Set even when the victim had nothing to lose, so the reward doesn't depend on the loss.
    hasStolen = true;
    turn.Emit([&] {
      return EnergyStealEvent{.SourcePawnId = thief.Id,
                              .TargetPawnId = enemy.Id,
                              .SpellId = spell.Id,
                              .Amount = amount,
                              .TargetLoss = loss,
                              .SourcePosition = thief.Position,
                              .TargetPosition = enemy.Position};
    });
  }
  return hasStolen;
}

// Every turn in which a pawn or its shadow steals makes it stronger for good.
void RewardThieves(Turn& turn, const PawnSet& thieves) {
  for (Pawn& pawn : turn.state.LivingPawns()) {
    const Spell* spell = pawn.First(SpellTrait::DuelBonusOnSteal);
    if (!spell) continue;
    // Looks through the whole pawn list, since the theft may have been done by a shadow. However
    // many thieves match, the pawn gets one bonus of 1 per call.
    bool hasStolen = std::ranges::any_of(turn.state.Pawns, [&](const Pawn& thief) {
      return (thief.Id == pawn.Id || (thief.IsShadow && thief.SummonOwnerPawnId == pawn.Id)) &&
             thieves.Contains(thief.Id);
    });
    if (hasStolen) ApplyStatusEffect(turn, pawn, EffectOf(*spell, pawn, StatusEffectType::DuelBonus, 1, -1));
  }
}

// --- status effects -----------------------------------------------------------------------------------------

int EffectAuraRadius(const Pawn& source, const Spell& spell) {
  // A growing aura reads its radius from the counter that GrowAura raises. Others use the value of
  // a required effect, or the spell's range if none is required.
  if (spell.GrowsAuraEachTurn && spell.GrantsPassiveEffect) return source.GetEffectValue(*spell.GrantsPassiveEffect);
  return spell.RequiresEffect ? source.GetEffectValue(*spell.RequiresEffect) : spell.Range;
}

// The aura's radius is the value of an effect on its owner.
void GrowAura(Turn& turn, Pawn& source, const Spell& spell) {
  StatusEffectType type = *spell.GrantsPassiveEffect;
  const StatusEffect* counter = source.FindEffect(type);
  // Built before the old counter is removed, because the pointer leads into the list that changes
  // next.
  StatusEffect grown = EffectOf(spell, source, type, (counter ? counter->Value : 0) + 1, -1);
  source.RemoveEffects(type);
  // Replaces the counter, so the pawn holds one effect of this type with the new value, not two.
  source.StatusEffects.push_back(grown);
  turn.Emit([&] { return AppliedEvent(source, grown); });
}

void ApplyEffectAura(Turn& turn, Pawn& source, const Spell& spell) {
  // The applied effect is dereferenced untested, so a spell with the effect-aura trait must have
  // one.
  StatusEffect effect =
      EffectOf(spell, source, *spell.AppliedEffect, spell.AppliedEffectValue, spell.AppliedEffectDuration);
  // An aura on its owner needs no radius and doesn't grow.
  if (spell.EffectOnSelf) return ApplyStatusEffect(turn, source, effect);
  int radius = EffectAuraRadius(source, spell);
  // Returns before the growth as well, so the counter has to be at 1 or more for the aura to start
  // growing.
  if (radius < 1) return;
  for (Pawn& enemy : turn.state.LivingPawns())
    if (source.Position.ChebyshevDistance(enemy.Position) <= radius &&
        turn.state.AreEnemies(enemy.PlayerId, source.PlayerId))
      ApplyStatusEffect(turn, enemy, effect);
  // Grows after it has acted: with a counter of 2 the aura reaches 2 tiles this time and 3 the
  // next.
  if (spell.GrowsAuraEachTurn && spell.GrantsPassiveEffect) GrowAura(turn, source, spell);
}

// --- cleansing and shields ----------------------------------------------------------------------------------

void Cleanse(Turn& turn, Pawn& pawn, const Pawn& source, const Spell& spell) {
  using enum StatusEffectType;
  for (StatusEffectType type : {Silence, Paralysis, Freeze, Immobile, Stun, Cancelled}) {
    // One event per kind of effect removed, and none for a kind the pawn didn't have.
    if (!pawn.RemoveEffects(type)) continue;
    turn.Emit([&] {
      return StatusEffectExpiredEvent{
          .TargetPawnId = pawn.Id, .EffectType = type, .SourceSpellId = spell.Id, .SourcePawnId = source.Id};
    });
  }
}

void GiveShield(Turn& turn, Pawn& pawn, const Pawn& source, const Spell& spell) {
  // Shields from several auras don't stack, and a pawn that still has one causes no event.
  if (pawn.Shield > 0) return;
  pawn.Shield = 1;
  turn.Emit([&] { return AppliedEvent(pawn, EffectOf(spell, source, StatusEffectType::Shield, 1, -1)); });
}

// Tells that the aura acts, then calls act(companion, source, spell) for the other pawns of the source's player
// that stand where `reaches(source, spell, tile)` holds. Each source acts once, with the first such spell.
template <class Reaches, class Act>
void HelpCompanions(Turn& turn, SpellTrait aura, Reaches reaches, Act act) {
  for (const Pawn& source : turn.state.LivingPawns()) {
    const Spell* spell = source.First(aura);
    if (!spell) continue;
    // Sent even if no companion is in reach.
    turn.Emit([&] { return PassiveAuraTickEvent{.SourcePawnId = source.Id, .SourceSpellId = spell->Id}; });
    // Goes by player, so pawns of a teammate get no help, and the source itself is left out.
    for (Pawn& companion : turn.state.GetPlayerPawns(source.PlayerId))
      if (companion.Id != source.Id && reaches(source, *spell, companion.Position))
        act(turn, companion, source, *spell);
  }
}

}  // namespace

void ProcessPassiveAuras(Turn& turn) {
  LogPassives(turn);
  // The bonuses are rebuilt with each call. Without this reset they would pile up from turn to
  // turn. Dead pawns are reset too.
  for (Pawn& pawn : turn.state.Pawns) pawn.MobilityBonus = 0;
  for (Pawn& source : turn.state.LivingPawns())
    for (const Spell& spell : source.SpellsWith(SpellTrait::MobilityAura)) ChangeMobilityAround(turn, source, spell);
  // Filled completely before rewards are given, so a pawn whose shadow steals later in the list is
  // rewarded as well.
  PawnSet thieves;
  for (const Pawn& thief : turn.state.LivingPawns())
    for (const Spell& spell : thief.SpellsWith(SpellTrait::EnergySteal))
      if (StealEnergyAround(turn, thief, spell)) thieves.Add(thief.Id);
  if (!thieves.IsEmpty()) RewardThieves(turn, thieves);
}

void ApplyStartOfTurnAuras(Turn& turn) {
  for (Pawn& source : turn.state.LivingPawns())
    for (const Spell& spell : source.SpellsWith(SpellTrait::EffectAura)) ApplyEffectAura(turn, source, spell);
}

void ApplyCleanseAuras(Turn& turn) {
  // Neither the source's own tile nor the four tiles beside it belong to the pattern, so a
  // companion right next to it isn't cleansed.
  auto reaches = [](const Pawn& source, const Spell&, Position tile) {
    return IsInFlowerPattern(source.Position, tile);
  };
  HelpCompanions(turn, SpellTrait::CleanseAura, reaches, Cleanse);
}

void ApplyAllyShieldAuras(Turn& turn) {
  auto reaches = [](const Pawn& source, const Spell& spell, Position tile) {
    // With a range of 1 or less this covers the four tiles beside the source and its own, but no
    // diagonal ones.
    return source.Position.DistanceTo(tile) <= std::max(1, spell.Range);
  };
  HelpCompanions(turn, SpellTrait::AllyShieldAura, reaches, GiveShield);
}

// The eight tiles two steps away and the eight of a knight's move.
bool IsInFlowerPattern(Position center, Position target) {
  int distance = center.DistanceTo(target);
  // At distance 3 the offset (1, 2) passes, while (3, 0) fails because it lies in the same row.
  return distance == 2 || (distance == 3 && center.X != target.X && center.Y != target.Y);
}

}  // namespace core
