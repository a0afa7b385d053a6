#pragma once
// Internal to the spell rules: a spell that is due, a spell being carried out, and its steps by the file they are in.

#include "core/model/spell.h"
#include "core/rules/spell_executor.h"
#include "core/rules/turn.h"

namespace core {

// A cast planned for this turn, or the impact of a delayed spell of an earlier one.
struct SpellEntry {
  int order = 0;                       // lower first
  Pawn* caster = nullptr;              // living or dead
  const Spell* spell = nullptr;        // by its id, available or not
  const GameAction* action = nullptr;  // of a cast
  PendingDelayedSpell pending;         // of an impact

  bool IsImpact() const { return !action; }
  Position Target() const { return action ? action->TargetPosition : pending.TargetPosition; }
};
using SpellEntries = base::SmallList<SpellEntry, 12>;

// What an execution did, where the turn has to remember it.
struct SpellEffect {
  Pawn* displaced = nullptr;
  Pawn* summoned = nullptr;
  bool isTold = false;  // has an event
};

// A spell being carried out. Its events wait here, because the cast's own event comes first and is only known after.
struct SpellCast {
  Turn& turn;
  Pawn& caster;
  const Spell& spell;
  Position target;
  bool isImpact = false;  // of a delayed spell: then the turn remembers none of its effects
  Position origin = caster.Position;

  Tiles area = {};  // the valid tiles that the spell covers, in the order in which it strikes them
  base::SmallList<SpellEffect, 8> effects = {};
  TurnEvents events = {};  // of the told effects, in order
  bool hasKilled = false;

  GameState& State() const { return turn.state; }
  bool IsAlly(const Pawn& pawn) const { return turn.state.AreAllies(caster.PlayerId, pawn.PlayerId); }

  template <class Make>
  void Emit(Make make, SpellEffect effect = {}) {
    using Event = std::invoke_result_t<Make>;
    effect.isTold = turn.wanted.Has<Event>();
    if (effect.isTold) events.push_back(std::make_shared<Event>(make()));
    effects.push_back(effect);
  }
};

// --- spell_casts.cpp, spell_groups.cpp ------------------------------------------------------------------

void ExecuteSingleSpellEntry(Turn& turn, const SpellEntry& entry);
// Two casts of one rank: one after the other when it doesn't matter which comes first, else together.
void TrySimulateAndExecute(Turn& turn, const SpellEntry& first, const SpellEntry& second);
void ExecutePhasedSimultaneous(Turn& turn, std::span<const SpellEntry> entries);
// Who was displaced, silenced or stunned casts nothing more this turn.
bool IsKeptFromCasting(const Turn& turn, const Pawn& caster);

struct GroupPart {
  int id;
  bool isMovement;  // the first part: who goes where
};
// The event of a cast or an impact, and then those of what it did.
void TellCast(SpellCast& cast, std::optional<GroupPart> part = std::nullopt);
void TellImpact(SpellCast& impact);

// --- spell_effects.cpp ----------------------------------------------------------------------------------

void ExecuteSpell(SpellCast& cast);
// The same in two steps, for casts that resolve together: first everybody moves, then everything strikes.
void ExecuteMovementOnly(SpellCast& cast);
void ExecuteEffectsOnly(SpellCast& cast);  // on the area that the first step fixed
// Strikes an area by the rules of `blast`, in the name of the cast spell.
void ExecuteDamageSpell(SpellCast& cast, const Spell& blast, const Tiles& area, Position center);
// Puts an effect on a pawn: duel bonuses and maluses stack, crystals add up, predator marks replace their hunter's own.
void AddStatusEffect(SpellCast& cast, Pawn& pawn, Spell::Applied applied);

// --- spell_areas.cpp, displacements.cpp, summons.cpp, bomb_marks.cpp ------------------------------------

Tiles GetValidTiles(const GameState& state, const Spell& spell, Position casterPosition, Position target);
void ExecuteDisplacementSpell(SpellCast& cast);
void ExecuteDisplacementsSimultaneous(std::span<SpellCast*> casts);
void ExecuteSwapSpell(SpellCast& cast);
void ExecuteSummonSpell(SpellCast& cast);
void PlaceBombMark(SpellCast& cast);
void ExecuteBombReactivation(SpellCast& cast);

}  // namespace core
