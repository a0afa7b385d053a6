// Creatures that spells call. All pawns of one player that summon the same kind share its ids and its limit.
#include "base/text.h"
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/path_finder.h"
#include "core/rules/spells.h"

namespace core {
namespace {

base::Name KindOf(const Spell& spell) { return spell.SummonPawnId.value_or(base::Name()); }

void Relocate(SpellCast& cast, Pawn& summon) {
  Position from = summon.Position;
  summon.Position = cast.target;
  cast.Emit([&] {
    // When nobody wants paths the event carries an empty one. The straight path stands in only if
    // a search was made and found no way.
    auto path = cast.turn.wantsPaths ? PathFinder::FindBfsPath(cast.State(), from, cast.target) : Tiles();
    return SummonMoveEvent{.CasterId = cast.caster.Id,
                           .SpellId = cast.spell.Id,
                           .SummonPawnId = summon.Id,
                           .From = from,
                           .To = cast.target,
                           .Path = path ? *path : PathFinder::BuildStraightPath(from, cast.target)};
  });
}

// A dead summon comes back as it was, without its effects.
Pawn& Revive(Pawn& summon, const SpellCast& cast) {
  summon.Position = cast.target;
  summon.IsAlive = true;
  summon.Shield = 0;
  // The aura follows the spell being cast now, not the one the summon had when it fell.
  summon.SummonAuraType = cast.spell.SummonAuraType;
  summon.StatusEffects.clear();
  return summon;
}

Pawn& Create(base::Name id, const SpellCast& cast) {
  const Spell& spell = cast.spell;
  return cast.State().Pawns.emplace_back(Pawn{.Id = id,
                                              .Name = spell.SummonPawnName.value_or(KindOf(spell)),
                                              .PlayerId = cast.caster.PlayerId,
                                              .TeamId = cast.caster.TeamId,
                                              .Class = PawnClass::Invocateur,
                                              .Position = cast.target,
                                              .DuelScore = spell.SummonDuelScore,
                                              .EnergyDropOverride = spell.SummonEnergyDrop,
                                              .IsSummon = true,
                                              .SummonOwnerPawnId = cast.caster.Id,
                                              .SummonAuraType = spell.SummonAuraType});
}

}  // namespace

// A spell without a kind does nothing. At the limit an existing summon moves to the target and no
// SummonEvent is told. Below it, the next id decides: a pawn already found under that id is taken
// as fallen and revived, otherwise a new one is made.
void ExecuteSummonSpell(SpellCast& cast) {
  GameState& state = cast.State();
  if (!KindOf(cast.spell)) return;
  if (auto* moved = SpellExecutor::FindSummonToRelocate(state, cast.caster, cast.spell, cast.target))
    return Relocate(cast, state.RequirePawn(moved->Id));
  base::Name id = SpellExecutor::NextSummonId(state, cast.caster, cast.spell);
  Pawn* dead = state.FindPawn(id);
  Pawn& summon = dead ? Revive(*dead, cast) : Create(id, cast);
  cast.Emit(
      [&] {
        return SummonEvent{
            .CasterId = cast.caster.Id, .SpellId = cast.spell.Id, .SummonPawnId = id, .SpawnPosition = cast.target};
      },
      {.summoned = &summon});
}

// Gives none while the caster may still call another summon. With a limit of 2, one summon yields
// none, while two at distances 3 and 5 from the target yield the one at 5; among equals the first
// stays chosen. The count covers the player's summons of this kind, whoever called them, while the
// limit is the caster's own. A given positionOf replaces the pawns' current positions.
const Pawn* SpellExecutor::FindSummonToRelocate(const GameState& state, const Pawn& caster, const Spell& spell,
                                                Position target, const PositionOf& positionOf) {
  const Pawn* farthest = nullptr;
  int farthestDistance = 0, count = 0;
  for (const Pawn& pawn : state.GetPlayerPawns(caster.PlayerId)) {
    if (!IsSummonOf(pawn, caster.PlayerId, spell)) continue;
    int distance = (positionOf ? positionOf(pawn) : pawn.Position).DistanceTo(target);
    if (!farthest || distance > farthestDistance) farthest = &pawn, farthestDistance = distance;
    ++count;
  }
  return count < MaxSummonsOfType(&caster) ? nullptr : farthest;
}

// Only the living hold an id: the next summon takes that of a dead one, and so brings it back.
base::Name SpellExecutor::NextSummonId(const GameState& state, const Pawn& caster, const Spell& spell) {
  // The first summon has no number: for player p1 and kind wolf the ids run p1_wolf, p1_wolf_2 and
  // so on, up to one above the limit. If living pawns hold them all, the base id is returned
  // although it is taken.
  std::string baseId = caster.PlayerId.String() + "_" + KindOf(spell).String();
  if (!state.FindLivingPawn(baseId)) return baseId;
  for (int number = 2; number <= MaxSummonsOfType(&caster) + 1; ++number)
    if (base::Name id = baseId + "_" + std::to_string(number); !state.FindLivingPawn(id)) return id;
  return baseId;
}

int SpellExecutor::MaxSummonsOfType(const Pawn* caster) {
  return caster && caster->Has(SpellTrait::GrantsExtraSummon) ? 2 : 1;
}

// With the base id wolf, both wolf and wolf_2 fit, but wolfhound and wolf_cub do not: what follows
// must be an underscore and a number.
bool SpellExecutor::IsSameSummonType(std::string_view pawnId, std::string_view baseId) {
  if (!pawnId.starts_with(baseId)) return false;
  std::string_view number = pawnId.substr(baseId.size());
  return number.empty() || (number[0] == '_' && base::ParseNumber<int>(number.substr(1)));
}

// Goes by the id alone, not by the IsSummon flag, so it also recognises pawns not yet linked. The
// underscore test keeps player p1 from claiming p10_wolf.
bool SpellExecutor::IsSummonOf(const Pawn& pawn, base::Name playerId, const Spell& spell) {
  if (!KindOf(spell)) return false;
  std::string_view id = pawn.Id.Text(), player = playerId.Text();
  if (!id.starts_with(player) || !id.substr(player.size()).starts_with('_')) return false;
  return IsSameSummonType(id.substr(player.size() + 1), KindOf(spell).Text());
}

void SpellExecutor::LinkPlacedSummonsToOwners(Pawns& pawns) {
  for (const Pawn& owner : pawns)
    for (const Spell& spell : owner.Spells)
      for (Pawn& pawn : pawns) {
        // Setting IsSummon below also ends the search for that pawn: the first owner and spell
        // that fit, in list order, keep it, and later ones pass it by.
        bool isFree = &pawn != &owner && !pawn.IsSummon && pawn.PlayerId == owner.PlayerId;
        if (!isFree || !IsSummonOf(pawn, owner.PlayerId, spell)) continue;
        pawn.IsSummon = true;
        pawn.SummonOwnerPawnId = owner.Id;
        pawn.SummonAuraType = spell.SummonAuraType;
      }
}

}  // namespace core
