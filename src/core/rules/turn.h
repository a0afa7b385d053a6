#pragma once
// Internal to the rules: the turn being resolved, and the phases that make it up, by the file that holds them.

#include <span>
#include <vector>

#include "core/model/action.h"
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/model/turn_result.h"
#include "core/rules/summon_charges.h"

namespace core {

// A few pawns by id. One that is added again stands there twice, which nobody can tell.
class PawnSet {
 public:
  bool Contains(base::Name pawnId) const { return std::find(_ids.begin(), _ids.end(), pawnId) != _ids.end(); }
  void Add(base::Name pawnId) { _ids.push_back(pawnId); }
  bool IsEmpty() const { return _ids.empty(); }
  void Clear() { _ids.clear(); }

 private:
  base::SmallList<base::Name, 32> _ids;
};

// What the phases of one turn tell each other. Trials on copies of the state write here too.
struct TurnMemory {
  PawnSet aliveAtTurnStart;        // and pawns that appeared since: only these can have their death recorded
  PawnSet duelKilledPawns;         // their duel event tells the death
  PawnSet displacedPawns;          // cast nothing more this turn and cannot revive
  PawnSet deathsAlreadyProcessed;  // one death event and one energy drop a turn
  bool hasPopulationChanged = true;  // since deaths were last processed: somebody fell or appeared
  PawnSet paidByTileOrb;           // collected an energy tile's own orb, so the tile pays them no income
  std::vector<const GameAction*> consumedChargeActions;
  std::array<TurnResult, 2> trials;  // memory for them, used again and again

  bool IsConsumed(const GameAction& action) const {
    return std::find(consumedChargeActions.begin(), consumedChargeActions.end(), &action) !=
           consumedChargeActions.end();
  }
  void Clear();
};

// Diagnostic lines, made only when somebody takes them: log("[Bomb] ", id, ":", spellId, " TurnsRemaining=", turns).
// Takes texts, names, numbers, positions, and truth values as "True" and "False".
class TurnLog {
 public:
  explicit TurnLog(const std::function<void(std::string_view)>& sink) : _sink(sink) {}
  bool IsOn() const { return static_cast<bool>(_sink); }  // ask before joining lists for a line
  template <class... Parts>
  void operator()(const Parts&... parts) const {
    if (!_sink) return;
    std::string line;
    (Append(line, parts), ...);
    _sink(line);
  }

 private:
  static void Append(std::string& line, std::string_view text) { line += text; }
  static void Append(std::string& line, const char* text) { line += text; }
  static void Append(std::string& line, const std::string& text) { line += text; }
  static void Append(std::string& line, base::Name name) { line += name.Text(); }
  static void Append(std::string& line, int number) { line += std::to_string(number); }
  static void Append(std::string& line, std::size_t number) { line += std::to_string(number); }
  static void Append(std::string& line, bool value) { line += value ? "True" : "False"; }
  static void Append(std::string& line, Position position) { line += position.ToString(); }
  template <class Enum>
    requires std::is_enum_v<Enum>
  static void Append(std::string& line, Enum value) {
    line += base::NameOf(value);
  }

  const std::function<void(std::string_view)>& _sink;
};

// The planned actions of one kind, player by player, in the order in which they were planned.
class PlannedActions {
 public:
  PlannedActions(std::span<const PlayerActions> plans, ActionType type) : _plans(plans), _type(type) {}
  class Iterator {
   public:
    Iterator(const PlannedActions& all) : _all(all) { Skip(); }
    const GameAction& operator*() const { return _all._plans[_player].Actions[_action]; }
    Iterator& operator++() {
      ++_action;
      Skip();
      return *this;
    }
    bool operator==(std::nullptr_t) const { return _player == _all._plans.size(); }

   private:
    void Skip() {
      for (; _player < _all._plans.size(); ++_player, _action = 0)
        for (; _action < _all._plans[_player].Actions.size(); ++_action)
          if (_all._plans[_player].Actions[_action].Type == _all._type) return;
    }
    const PlannedActions& _all;
    std::size_t _player = 0, _action = 0;
  };
  Iterator begin() const { return Iterator(*this); }
  std::nullptr_t end() const { return nullptr; }
  bool empty() const { return begin() == nullptr; }

 private:
  std::span<const PlayerActions> _plans;
  ActionType _type;
};

// A planned spell and who casts it, looked up once for all the phases that ask.
struct PlannedCast {
  const GameAction* action;
  Pawn* caster;  // living or dead; none when nobody had that id at the turn's start

  // The spell as a living caster can use it now. None as well when no spell of the caster ever has the trait.
  const Spell* UsableSpell(SpellTrait trait) const {
    if (!caster || !caster->IsAlive || !caster->Spells.MayHave(trait)) return nullptr;
    const Spell* spell = caster->FindAvailableSpellById(action->SpellId);
    return spell && HasTrait(*spell, trait) ? spell : nullptr;
  }
};

// The working turn. Phases change `state` in place and tell what they did:
//
//   turn.Emit([&] { return MoveEvent{.PawnId = pawn.Id, .From = from, .To = pawn.Position}; });
//
// The function only runs when somebody reads events of that class, so it must not change anything.
struct Turn {
  Turn(TurnResult& into, std::span<const PlayerActions> allPlans, TurnMemory& turnMemory, TurnLog turnLog,
       EventKinds wantedEvents, bool wantPaths)
      : result(into),
        state(into.NewState),
        plans(allPlans),
        memory(turnMemory),
        log(turnLog),
        wanted(wantedEvents),
        wantsPaths(wantPaths) {}

  // The same turn tried on a copy of the state that `scratch` holds: its events are dropped, the memory is shared.
  Turn Trial(TurnResult& scratch) const { return Turn(scratch, plans, memory, log, EventKinds::None(), false); }

  TurnResult& result;
  GameState& state;  // the result's new state
  std::span<const PlayerActions> plans;
  TurnMemory& memory;
  TurnLog log;
  EventKinds wanted;
  bool wantsPaths;
  int eventOrder = 0;
  base::SmallList<PlannedCast, 12> casts;  // in the order in which they were planned

  PlannedActions Planned(ActionType type) const { return {plans, type}; }

  template <class Make>
  void Emit(Make make) {
    using Event = std::invoke_result_t<Make>;
    if (wanted.Has<Event>()) Append(std::make_shared<Event>(make()));
    else ++eventOrder;
  }
  // An event made earlier gets its number now; none stands for one that nobody reads.
  void Append(std::shared_ptr<TurnEvent> event) {
    if (event) {
      event->Order = eventOrder;
      result.Events.push_back(std::move(event));
    }
    ++eventOrder;
  }
};

// --- movement.cpp ---------------------------------------------------------------------------------------

void ApplyPreMovementEffects(Turn& turn);  // self-effects that count for this turn's move
void ApplyMovements(Turn& turn);
Tiles FindPath(const GameState& state, Position from, Position to);  // the walk that a move event shows
void LeaveShadowClone(Turn& turn, const Pawn& owner, Position origin, const Spell& spell);

// --- duels.cpp ------------------------------------------------------------------------------------------

void ResolveDuels(Turn& turn);  // one pass: tile duels, then duels between neighbours
void SyncShadowDuelScores(GameState& state);

// --- evolution.cpp, revival.cpp -------------------------------------------------------------------------

void ExecuteEvolveActions(Turn& turn);
void ExecuteResurrectActions(Turn& turn);

// --- deaths.cpp -----------------------------------------------------------------------------------------

void Kill(Turn& turn, Pawn& pawn);  // it falls at once; all that follows comes when deaths are processed
void ProcessDeaths(Turn& turn);     // records new deaths, then clears orphaned marks
void ProcessEndOfTurnKills(Turn& turn);
void RecordDeath(Turn& turn, const Pawn& pawn, bool isPredatorMarkKill = false);  // its event, energy and spells
int GetDeathDropAmount(const Pawn& pawn);
void CancelDelayedSpellsForDeadPawn(Turn& turn, const Pawn& pawn);

// --- energy.cpp -----------------------------------------------------------------------------------------

void AddOrStackEnergyPickup(GameState& state, Position tile, int amount, bool isFromDeath);
int HarvestMultiplier(const Pawn& pawn);
bool PayForSpell(GameState& state, const Pawn& caster, const Spell& spell);  // what is paid stays paid
void CollectEnergy(Turn& turn);
void GainEnergyIncome(Turn& turn);
void UpdateTileEffects(GameState& state);

// --- win_conditions.cpp ---------------------------------------------------------------------------------

void CheckWinCondition(Turn& turn);

// --- spell_phase.cpp; its steps are in spells.h ---------------------------------------------------------

void ExecuteSpells(Turn& turn, SpellDuelPhase phase);

// --- spell_effects.cpp ----------------------------------------------------------------------------------

// Puts an effect on a pawn for a spell's caster: only duel bonuses and maluses stack.
void ApplySingleStatusEffect(Turn& turn, Pawn& pawn, const StatusEffect& effect);

// --- status_effects.cpp ---------------------------------------------------------------------------------

void EnsurePassiveSpellEffects(GameState& state);
void TickStatusEffects(Turn& turn);    // at the turn's start, all but crowd control
void TickCCStatusEffects(Turn& turn);  // after the movement
void CleanupExpiredEffects(Turn& turn);
// Puts an effect on a pawn by the rule of auras: duel bonuses stack, predator marks replace their hunter's own.
void ApplyStatusEffect(Turn& turn, Pawn& pawn, const StatusEffect& effect);
void ApplySelfStatusEffects(Turn& turn, Pawn& caster, const Spell& spell);
StatusEffectAppliedEvent AppliedEvent(const Pawn& pawn, const StatusEffect& effect);

// --- passive_auras.cpp ----------------------------------------------------------------------------------

void ProcessPassiveAuras(Turn& turn);     // mobility, energy steal, and the duel bonus that it earns
void ApplyStartOfTurnAuras(Turn& turn);   // status effects around their owner
void ApplyCleanseAuras(Turn& turn);
void ApplyAllyShieldAuras(Turn& turn);
bool IsInFlowerPattern(Position center, Position target);

// --- summon_auras.cpp, marks.cpp ------------------------------------------------------------------------

void ProcessSummonAuras(Turn& turn);
void ProcessPredatorMarks(Turn& turn);
void ClearOrphanPredatorMarks(Turn& turn);
void ClearOrphanBombMarks(Turn& turn);

// --- summon_charges.cpp ---------------------------------------------------------------------------------

void ProcessSummonCharges(Turn& turn);  // active, then passive ones

}  // namespace core
