// What spells, auras and cleansings did to the state of others.
#include <algorithm>

#include "core/achievements/turn_stats.h"

namespace core {
namespace {

using Applied = StatusEffectAppliedEvent;
using enum StatusEffectType;

// Groups the applied effects that pass the test by the pawn that caused them. Each group is a set
// of enemy pawns, so the sizes compared below count different targets, and one pawn hit twice
// counts once.
template <class Test>
TurnStats::Targets EnemiesUnder(const TurnStats& turn, Test test) {
  return turn.Enemies(&Applied::SourcePawnId, test);
}

void RecordStuns(TurnStats& turn) {
  auto slipped = EnemiesUnder(turn, [](const Applied& effect) {
    return effect.SourceSpellId == "banana" && TurnStats::IsStun(effect.EffectType);
  });
  for (const auto& [source, targets] : slipped)
    if (targets.size() >= 3) turn.Flag(source, "NARKUSS_BANANA_3");

  auto landedOn = EnemiesUnder(turn, [](const Applied& effect) {
    // IsStun does not cover Freeze, so it is named here as well for a landing that freezes.
    return effect.SourceSpellId == "jetpack" && (TurnStats::IsStun(effect.EffectType) || effect.EffectType == Freeze);
  });
  for (const auto& [source, targets] : landedOn)
    if (targets.size() >= 2) turn.Challenge(source, "jetpack_multi");
}

void RecordSlime(TurnStats& turn) {
  for (const auto& [source, targets] :
       EnemiesUnder(turn, [](const Applied& effect) { return effect.SourceSpellId == "slime"; })) {
    if (targets.size() >= 2) turn.Flag(source, "SAKOR_SLIME_2");
    // Adds the number of different enemies, so three slimed pawns add 3 for this source.
    turn.Challenge(source, "slimed", static_cast<std::int64_t>(targets.size()));
  }
}

void RecordFreezes(TurnStats& turn) {
  auto frozen = EnemiesUnder(turn, [&](const Applied& effect) {
    // Any spell will do here, as long as the pawn behind the effect is a jeel.
    return effect.EffectType == Freeze && turn.Base(effect.SourcePawnId) == "jeel";
  });
  for (const auto& [jeel, targets] : frozen) {
    if (targets.size() >= 3) turn.Flag(jeel, "JEEL_FREEZE_3");
    for (base::Name target : targets) {
      if (!turn.IsKing(target)) continue;
      turn.Flag(jeel, "JEEL_FREEZE_KING");
      // HadEffect looks at the state before the turn. A king who was already frozen then still
      // earns the flag above, but adds nothing to king_frozen.
      if (!turn.HadEffect(target, Freeze)) turn.Challenge(jeel, "king_frozen");
    }
  }

  // Targets that were frozen before the turn are dropped before the set is counted: of three pawns
  // hit, one of them already frozen, two remain, which is just enough.
  auto newlyFrozen = EnemiesUnder(turn, [&](const Applied& effect) {
    return effect.EffectType == Freeze && effect.SourceSpellId == "kingdom" &&
           !turn.HadEffect(effect.TargetPawnId, Freeze);
  });
  for (const auto& [source, targets] : newlyFrozen)
    if (targets.size() >= 2) turn.Challenge(source, "kingdom_multi");
}

void RecordDuelBonuses(TurnStats& turn) {
  for (const Applied& effect : turn.All<Applied>())
    if (effect.EffectType == DuelBonus && turn.Base(effect.TargetPawnId) == "sakor")
      turn.Challenge(effect.TargetPawnId, "swag_bonus", std::max(1, effect.Value));
}

void RecordCats(TurnStats& turn) {
  for (const SummonAuraEvent& aura : turn.All<SummonAuraEvent>()) {
    if (aura.AuraType != "Paralyze") continue;
    // The two sets serve different rules. With one own pawn and two enemies in the aura, caught
    // reaches the 3 for the flag while cat_paralyzed grows by 2.
    base::OrderedSet<base::Name> caught, enemies;
    for (base::Name pawnId : aura.AffectedPawnIds) {
      caught.Add(pawnId);
      if (turn.AreEnemies(aura.SummonPawnId, pawnId)) enemies.Add(pawnId);
    }
    if (caught.size() >= 3) turn.Flag(aura.SummonPawnId, "KYRIA_CAT_3");
    if (turn.Base(aura.SummonPawnId) == "kyria_cat")
      turn.Challenge(aura.SummonPawnId, "cat_paralyzed", static_cast<std::int64_t>(enemies.size()));
  }
}

void RecordCleansings(TurnStats& turn) {
  // Collected by player rather than by pawn, so that the targets of several lyegaia pawns of one
  // player add up, and a target they share counts once.
  base::OrderedMap<base::OrderedSet<base::Name>, base::Name> cleansed;  // by player
  for (const StatusEffectExpiredEvent& effect : turn.All<StatusEffectExpiredEvent>()) {
    bool isCleansing = effect.SourceSpellId.Text().find("cleanse") != std::string_view::npos;
    if (!isCleansing || turn.Base(effect.SourcePawnId) != "lyegaia") continue;
    // Counts every expired effect, whereas the set below counts pawns: two states taken from one
    // pawn add 2 here and 1 to lye_cleansed.
    turn.Challenge(effect.SourcePawnId, "states_cleansed");
    if (base::Name player = turn.Owner(effect.SourcePawnId)) cleansed[player].Add(effect.TargetPawnId);
  }
  for (const auto& [player, pawns] : cleansed) {
    turn.Of(player).Inc("lye_cleansed", static_cast<std::int64_t>(pawns.size()));
    if (pawns.size() >= 3) turn.Of(player).Flag("LYE_CLEANSE_3");
  }
}

// What pawns carry after the turn.
void RecordCarriedEffects(TurnStats& turn) {
  for (const Pawn& pawn : turn.after.LivingPawns()) {
    std::string_view champion = turn.Base(pawn.Id);
    if (champion == "tioo" && pawn.GetEffectValue(DuelBonus) >= 5) turn.Flag(pawn.Id, "TIOO_DAGGER_5");
    // Highest takes the strongest single effect and does not add effects up. Other champions get 0
    // and so leave at the check for 8 below.
    int crystals = champion == "jeel" ? TurnStats::Highest(pawn, Cristallisation) : 0;
    if (crystals >= 10) turn.Flag(pawn.Id, "JEEL_CRYSTAL_10");
    // An amount of 0 reads the counter without raising it. The counter belongs to the owner, so
    // two jeel pawns of one player share the single credit. The flag for 10 stands above this
    // check, or it could not be earned after the credit for 8.
    if (crystals < 8 || turn.InMatch(pawn.Id, "jeel_crystal8", 0) > 0) continue;
    turn.InMatch(pawn.Id, "jeel_crystal8");
    turn.Challenge(pawn.Id, "crystal8");  // once a match
  }
}

}  // namespace

void RecordStatusEffects(TurnStats& turn) {
  RecordStuns(turn);
  RecordSlime(turn);
  RecordFreezes(turn);
  RecordDuelBonuses(turn);
  RecordCats(turn);
  RecordCleansings(turn);
  RecordCarriedEffects(turn);
}

}  // namespace core
