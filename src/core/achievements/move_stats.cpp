// Jumps, charges, and leaps out of harm's way.
#include <algorithm>

#include "core/achievements/turn_stats.h"
#include "core/model/spell.h"

namespace core {
namespace {

void RecordBurrows(TurnStats& turn) {
  for (const MoveEvent& jump : turn.All<MoveEvent>()) {
    if (!jump.IsBombMarkTeleport || turn.Base(jump.PawnId) != "huz") continue;
    int length = jump.From.DistanceTo(jump.To);
    // The distances build on each other: a jump of 9 counts for the challenge only, one of 10
    // earns the flag too.
    if (length >= 9) turn.Challenge(jump.PawnId, "burrow_jumps");
    if (length >= 10) turn.Flag(jump.PawnId, "HUZ_BURROW_10");
    // Every burrow jump counts here whatever its length, and the third in the match by pawns of
    // the same player raises the flag.
    if (turn.InMatch(jump.PawnId, "huz_jumps") > 2) turn.Flag(jump.PawnId, "HUZ_BURROW_3");
  }
}

void RecordBombMarks(TurnStats& turn) {
  base::OrderedMap<int, base::Name> marks;
  for (const BombMark& mark : turn.after.BombMarks)
    if (base::Name player = turn.Owner(mark.OwnerPawnId); player && ++marks[player] == 5)
      turn.Of(player).Flag("HUZ_MARKS_5");
}

// Measures from the tile where the charge ended to the enemy kings as they stood before the turn.
// A distance below 2 counts as beside, and one move adds at most 1, even if it ends next to two
// kings.
void RecordCharge(TurnStats& turn, base::Name player, Position to) {
  bool isBesideKing = std::ranges::any_of(turn.players, [&](base::Name other) {
    const Pawn* king = other == player ? nullptr : TurnStats::KingOf(turn.before, other);
    return king && king->Position.DistanceTo(to) < 2;
  });
  if (player && isBesideKing) turn.Of(player).Inc(ChampionChallenges::Key("kyria", "charge_king"), 1);
}

// The charge is cast, then the creatures of its caster move like any pawn.
void RecordCharges(TurnStats& turn) {
  constexpr std::string_view charge = "kyria_attaque";
  // The casters are gathered before any move is looked at, so the order of casts and moves among
  // the events does not matter.
  base::OrderedSet<base::Name> chargers;
  for (const SpellCastEvent& cast : turn.All<SpellCastEvent>())
    if (cast.SpellId == charge) chargers.Add(cast.CasterId);
  for (const MoveEvent& move : turn.All<MoveEvent>()) {
    const Pawn* pawn = turn.Find(move.PawnId);
    if (pawn && pawn->IsSummon && chargers.Contains(pawn->SummonOwnerPawnId.value_or(base::Name())))
      RecordCharge(turn, turn.Owner(move.PawnId), move.To);
  }
  // These moves name their spell themselves and need no lookup in chargers. If the caster has no
  // known owner, the owner of the creature gets the credit.
  for (const SummonMoveEvent& move : turn.All<SummonMoveEvent>())
    if (base::Name player = turn.Owner(move.CasterId); move.SpellId == charge)
      RecordCharge(turn, player ? player : turn.Owner(move.SummonPawnId), move.To);
}

// One place where a spell took effect. The area points into the event it came from, so a strike
// must not outlive the events of the turn.
struct Strike {
  base::Name caster, spellId;
  Position target;
  const Tiles* area;
};

std::vector<Strike> FindStrikes(const TurnStats& turn) {
  std::vector<Strike> strikes;
  // A delayed cast does not strike yet and is left out; impacts are added separately below.
  for (const SpellCastEvent& cast : turn.All<SpellCastEvent>())
    if (!cast.IsDelayed) strikes.push_back({cast.CasterId, cast.SpellId, cast.TargetPosition, &cast.AffectedTiles});
  for (const SpellImpactEvent& impact : turn.All<SpellImpactEvent>())
    strikes.push_back({impact.CasterId, impact.SpellId, impact.TargetPosition, &impact.AffectedTiles});
  return strikes;
}

// Tells whether the strike would have damaged a pawn on the tile. The spell is looked up on its
// caster, so an unknown caster or a spell missing from its list means no. A spell that damages
// only its target must hit the exact tile, others need it within their area.
bool WouldHit(const TurnStats& turn, const Strike& strike, Position tile) {
  const Pawn* caster = turn.Find(strike.caster);
  const Spell* spell = caster ? caster->Spells.Find(strike.spellId) : nullptr;
  if (!spell || spell->Type != SpellType::Damage || spell->NoDamage) return false;
  return spell->DamageTargetOnly ? strike.target == tile : std::ranges::find(*strike.area, tile) != strike.area->end();
}

// Bonds away from a tile that an enemy struck, by pawns that nothing else protected.
void RecordDodges(TurnStats& turn) {
  auto strikes = FindStrikes(turn);
  for (const SpellCastEvent& bond : turn.All<SpellCastEvent>()) {
    // Shield and invulnerability are judged by the state before the turn, so protection gained
    // during the turn does not rule out a dodge.
    const Pawn* caster = turn.before.FindPawn(bond.CasterId);
    if (bond.SpellId != "joel_bond" || !bond.DashFromPosition || !caster) continue;
    if (caster->Shield > 0 || caster->HasEffect(StatusEffectType::Invulnerability)) continue;
    // Strikes from the whole turn are considered, before or after the bond. One match is enough,
    // so a bond away from two strikes counts once.
    bool hasDodged = std::ranges::any_of(strikes, [&](const Strike& strike) {
      return turn.AreEnemies(strike.caster, bond.CasterId) && WouldHit(turn, strike, *bond.DashFromPosition);
    });
    if (hasDodged) turn.Challenge(bond.CasterId, "bond_dodges");
  }
}

}  // namespace

void RecordMoves(TurnStats& turn) {
  RecordBurrows(turn);
  RecordBombMarks(turn);
  RecordCharges(turn);
  RecordDodges(turn);
}

}  // namespace core
