/*
 * Defines the records that make up a turn's history and a way to tell them apart by number.
 * AllEvents fixes the number of each class: EventOf stores it in kind when a record is built, As
 * compares it before casting, and EventKinds uses it as a bit position. The same number leads to
 * the class name, which tags a record in JSON and from which MakeTagged builds an empty one again.
 * A new record therefore needs an entry in AllEvents, EventOf as its base and its members in
 * FIELDS_AFTER.
 */
#pragma once
// What happened in a turn, in order: plain records that the client plays back, reports read and the server sends.

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/model/effects.h"
#include "core/model/position.h"

namespace core {

// The classes need only be declared, not defined, to be counted here, which lets AllEvents stand
// above the records it names.
template <class... Events>
struct EventList {
  static constexpr int size = sizeof...(Events);
  template <class Event>
  static constexpr int IndexOf() {
    int index = 0;
    // The fold stops at the first match and counts the classes passed on the way: for DuelEvent it
    // passes MoveEvent and ends at 1. Without a match the count is dropped for -1.
    bool found = ((std::is_same_v<Event, Events> || (++index, false)) || ...);
    return found ? index : -1;
  }
};

using AllEvents = EventList<
    struct MoveEvent, struct DuelEvent, struct DuelPhaseMarkerEvent, struct RevealEvent, struct DeathEvent,
    struct EliminationEvent, struct EvolveEvent, struct ResurrectEvent, struct SpellCastEvent, struct SpellImpactEvent,
    struct DamageEvent, struct HealEvent, struct ControlEffectEvent, struct DisplacementEvent, struct HookClashEvent,
    struct SwapEvent, struct SummonEvent, struct SummonMoveEvent, struct DelayedSpellTickEvent,
    struct DelayedSpellCancelledEvent, struct EnergyTileDestroyedEvent, struct BombMarkPlacedEvent,
    struct BombMarksClearedEvent, struct BombDetonatedEvent, struct StatusEffectAppliedEvent,
    struct StatusEffectTickEvent, struct StatusEffectExpiredEvent, struct AuraEffectEvent, struct PassiveAuraTickEvent,
    struct SummonAuraEvent, struct PredatorMarkBlockedEvent, struct EnergyCollectedEvent, struct EnergyIncomeEvent,
    struct EnergyStealEvent, struct EnemySentEvent, struct EnemyReceivedEvent, struct TDIncomeEvent>;

struct TurnEvent {
  int Order = 0;  // the event's place in its turn
  // Must stay as EventOf set it, since As casts on its word alone. The default 0 is also
  // MoveEvent's index, so records are to be built as their own class, not as a bare TurnEvent.
  int kind = 0;   // the index of its class in AllEvents

  std::string EventType() const;  // the name of its class, and its tag in JSON
  FIELDS(TurnEvent, Order, EventType)

  static constexpr base::Tagged tagged{"EventType", "MoveEvent"};
  static std::shared_ptr<TurnEvent> MakeTagged(std::string_view eventType);  // none, with a warning, for an unknown one
  const base::Type& DynamicType() const;

  template <class Event>
  const Event* As() const {
    // Gives null for a record of another class, so callers test the result before using it.
    return kind == AllEvents::IndexOf<Event>() ? static_cast<const Event*>(this) : nullptr;
  }
  template <class Event>
  Event* As() {
    // Without as_const the call would pick this overload again and never end. Taking const away
    // afterwards is fine, because this overload is called only on a record that is not const.
    return const_cast<Event*>(std::as_const(*this).As<Event>());
  }
};

// Shared between a turn's result and the players' views of it, which replace what they mask by copies.
using TurnEvents = std::vector<std::shared_ptr<TurnEvent>>;

// Self is the record class itself, passed to its own base so that the constructor can store the
// right index. Copies keep it, as kind is an ordinary member.
template <class Self>
struct EventOf : TurnEvent {
  EventOf() { kind = AllEvents::IndexOf<Self>(); }
};

// A choice of event classes, for readers that need only some of them: EventKinds::Of<MoveEvent, DeathEvent>().
struct EventKinds {
  // Bit n stands for the class with index n; the 37 classes fit in 64 bits.
  std::uint64_t bits = 0;
  static constexpr EventKinds All() { return {~0ull}; }
  static constexpr EventKinds None() { return {}; }
  template <class... Events>
  static constexpr EventKinds Of() {
    // MoveEvent has index 0 and DeathEvent 4, so the two give 1 | 16 = 17. Each class must be in
    // AllEvents, as a shift by -1 is undefined; with no classes the result is 0.
    return {((1ull << AllEvents::IndexOf<Events>()) | ... | 0ull)};
  }
  template <class Event>
  constexpr bool Has() const {
    // The shift binds before the &: 17 >> 4 & 1 is 1 for DeathEvent, while 17 >> 1 & 1 is 0 for
    // DuelEvent.
    return bits >> AllEvents::IndexOf<Event>() & 1;
  }
};

// --- movement, duels, life and death ------------------------------------------------------------------

struct MoveEvent : EventOf<MoveEvent> {
  base::Name PawnId;
  Position From, To;
  Tiles Path;  // `From` first, `To` last
  int Mobility = 0;
  base::Name PlayerId;
  bool IsBombMarkTeleport = false;
  FIELDS_AFTER(TurnEvent, MoveEvent, PawnId, From, To, Path, Mobility, PlayerId, IsBombMarkTeleport)
};

struct DuelParticipant {
  base::Name PawnId;
  base::Name PlayerId;
  // Starts at -1 rather than 0, so that an unset team differs from a team numbered 0.
  int TeamId = -1;
  int Score = 0;
  bool Died = false;
  bool IsWinner = false;
  FIELDS(DuelParticipant, PawnId, PlayerId, TeamId, Score, Died, IsWinner)
};

// A tile duel has participants and no pawn positions, a duel between neighbours the reverse.
struct DuelEvent : EventOf<DuelEvent> {
  base::Name Pawn1Id, Pawn2Id;
  base::Name Pawn1PlayerId, Pawn2PlayerId;
  // Written with core:: because the member takes the name of its type; inside this struct a plain
  // Position would then mean the member.
  core::Position Position;
  std::optional<base::Name> WinnerId;
  bool BothDied = false;
  int Pawn1Score = 0, Pawn2Score = 0;
  bool IsAdjacentDuel = false;
  core::Position Pawn1Position, Pawn2Position;
  // Absent and empty are different values, so test that it is there before walking it.
  std::optional<std::vector<DuelParticipant>> Participants;
  int EnergyDropAmount = 0;
  int EnergyCollectedAmount = 0;
  FIELDS_AFTER(TurnEvent, DuelEvent, Pawn1Id, Pawn2Id, Pawn1PlayerId, Pawn2PlayerId, Position, WinnerId, BothDied,
               Pawn1Score, Pawn2Score, IsAdjacentDuel, Pawn1Position, Pawn2Position, Participants, EnergyDropAmount,
               EnergyCollectedAmount)
};

struct DuelPhaseMarkerEvent : EventOf<DuelPhaseMarkerEvent> {
  int Phase = 0;  // 1 or 2
  FIELDS_AFTER(TurnEvent, DuelPhaseMarkerEvent, Phase)
};

struct RevealEvent : EventOf<RevealEvent> {
  base::Name PawnId;
  core::Position Position;
  std::string Reason;  // "duel", "lethal_damage" or "displacement"
  FIELDS_AFTER(TurnEvent, RevealEvent, PawnId, Position, Reason)
};

struct DeathEvent : EventOf<DeathEvent> {  // not of duels: their event tells who died
  base::Name PawnId;
  Position DeathPosition;
  int EnergyDropAmount = 0;
  bool IsPredatorMarkKill = false;
  std::optional<base::Name> EndOfTurnSpellId;
  FIELDS_AFTER(TurnEvent, DeathEvent, PawnId, DeathPosition, EnergyDropAmount, IsPredatorMarkKill, EndOfTurnSpellId)
};

struct EliminationEvent : EventOf<EliminationEvent> {
  base::Name PlayerId;
  int Placement = 0;
  FIELDS_AFTER(TurnEvent, EliminationEvent, PlayerId, Placement)
};

struct EvolveEvent : EventOf<EvolveEvent> {
  base::Name PawnId;
  int NewLevel = 0;
  int EnergyCost = 0;
  // Whoever fills it leaves it unset when no effect was gained, so that readers need only ask
  // whether it is there.
  std::optional<std::vector<StatusEffectType>> GainedPassiveEffects;  // absent, never empty
  FIELDS_AFTER(TurnEvent, EvolveEvent, PawnId, NewLevel, EnergyCost, GainedPassiveEffects)
};

struct ResurrectEvent : EventOf<ResurrectEvent> {
  base::Name KingId;  // the reviving pawn, also when it is a champion
  base::Name RevivedPawnId;
  Position SpawnPosition;
  int EnergyCost = 0;
  FIELDS_AFTER(TurnEvent, ResurrectEvent, KingId, RevivedPawnId, SpawnPosition, EnergyCost)
};

// --- spells -------------------------------------------------------------------------------------------

struct SpellCastEvent : EventOf<SpellCastEvent> {
  base::Name CasterId, SpellId;
  Position TargetPosition;
  Tiles AffectedTiles;
  Position CasterPosition;  // after any dash
  bool IsDelayed = false;
  bool IsTargetHidden = false;
  // The start of a dash, with its end in CasterPosition: a dash from (2,3) to (5,3) has (2,3) here
  // and (5,3) there. Absent without a dash.
  std::optional<Position> DashFromPosition;
  int SpellAreaHeight = 0;
  std::optional<std::string> SimultaneousGroupId;
  bool IsSimultaneousMovementPhase = false;
  FIELDS_AFTER(TurnEvent, SpellCastEvent, CasterId, SpellId, TargetPosition, AffectedTiles, CasterPosition, IsDelayed,
               IsTargetHidden, DashFromPosition, SpellAreaHeight, SimultaneousGroupId, IsSimultaneousMovementPhase)
};

struct SpellImpactEvent : EventOf<SpellImpactEvent> {
  base::Name CasterId, SpellId;
  Position TargetPosition;
  Tiles AffectedTiles;
  Position CasterPosition;
  int SpellAreaHeight = 0;
  FIELDS_AFTER(TurnEvent, SpellImpactEvent, CasterId, SpellId, TargetPosition, AffectedTiles, CasterPosition,
               SpellAreaHeight)
};

struct DamageEvent : EventOf<DamageEvent> {
  base::Name TargetPawnId, SourceSpellId, SourcePawnId;
  // There is no amount of damage here, only whether a shield took the hit and whether the target
  // died.
  bool ShieldAbsorbed = false;
  bool Killed = false;
  FIELDS_AFTER(TurnEvent, DamageEvent, TargetPawnId, SourceSpellId, SourcePawnId, ShieldAbsorbed, Killed)
};

struct HealEvent : EventOf<HealEvent> {
  base::Name TargetPawnId;
  int Amount = 0;
  FIELDS_AFTER(TurnEvent, HealEvent, TargetPawnId, Amount)
};

struct ControlEffectEvent : EventOf<ControlEffectEvent> {
  base::Name TargetPawnId;
  std::string EffectName;  // the spell's display name
  int Duration = 0;
  FIELDS_AFTER(TurnEvent, ControlEffectEvent, TargetPawnId, EffectName, Duration)
};

struct DisplacementEvent : EventOf<DisplacementEvent> {
  base::Name CasterId, TargetPawnId, SpellId;
  Position From, To;
  FIELDS_AFTER(TurnEvent, DisplacementEvent, CasterId, TargetPawnId, SpellId, From, To)
};

// Two hooks thrown at each other; one event for each caster.
struct HookClashEvent : EventOf<HookClashEvent> {
  // The two events mirror each other: the caster of one is the OtherCasterId of the second.
  base::Name CasterId, SpellId, OtherCasterId;
  Position From;
  Position Direction;
  // A double, so that a meeting point between two tiles can be told, such as 1.5.
  double MeetDistance = 0;
  FIELDS_AFTER(TurnEvent, HookClashEvent, CasterId, SpellId, OtherCasterId, From, Direction, MeetDistance)
};

struct SwapEvent : EventOf<SwapEvent> {
  base::Name CasterId, TargetPawnId, SpellId;
  // All four ends are stored, so a reader need not assume that each pawn landed exactly where the
  // other stood.
  Position CasterFrom, CasterTo, TargetFrom, TargetTo;
  FIELDS_AFTER(TurnEvent, SwapEvent, CasterId, TargetPawnId, SpellId, CasterFrom, CasterTo, TargetFrom, TargetTo)
};

struct SummonEvent : EventOf<SummonEvent> {
  base::Name CasterId, SpellId, SummonPawnId;
  Position SpawnPosition;
  bool IsShadow = false;
  FIELDS_AFTER(TurnEvent, SummonEvent, CasterId, SpellId, SummonPawnId, SpawnPosition, IsShadow)
};

struct SummonMoveEvent : EventOf<SummonMoveEvent> {
  base::Name CasterId, SpellId, SummonPawnId;
  Position From, To;
  Tiles Path;
  FIELDS_AFTER(TurnEvent, SummonMoveEvent, CasterId, SpellId, SummonPawnId, From, To, Path)
};

struct DelayedSpellTickEvent : EventOf<DelayedSpellTickEvent> {
  base::Name CasterId, SpellId;
  // The count after the tick, not the amount taken off; 2 with an OriginalDelay of 3 means that 2
  // turns are still to go.
  int NewTurnsRemaining = 0;
  int OriginalDelay = 0;
  Position CasterPosition;
  FIELDS_AFTER(TurnEvent, DelayedSpellTickEvent, CasterId, SpellId, NewTurnsRemaining, OriginalDelay, CasterPosition)
};

struct DelayedSpellCancelledEvent : EventOf<DelayedSpellCancelledEvent> {
  base::Name CasterId, SpellId;
  FIELDS_AFTER(TurnEvent, DelayedSpellCancelledEvent, CasterId, SpellId)
};

struct EnergyTileDestroyedEvent : EventOf<EnergyTileDestroyedEvent> {
  core::Position Position;
  base::Name SourcePawnId, SourceSpellId;
  FIELDS_AFTER(TurnEvent, EnergyTileDestroyedEvent, Position, SourcePawnId, SourceSpellId)
};

struct BombMarkPlacedEvent : EventOf<BombMarkPlacedEvent> {
  base::Name OwnerPawnId, SpellId;
  core::Position Position;
  FIELDS_AFTER(TurnEvent, BombMarkPlacedEvent, OwnerPawnId, SpellId, Position)
};

struct BombMarksClearedEvent : EventOf<BombMarksClearedEvent> {
  base::Name OwnerPawnId;
  // One event covers all the tiles cleared, whereas BombMarkPlacedEvent holds a single tile.
  Tiles Positions;
  FIELDS_AFTER(TurnEvent, BombMarksClearedEvent, OwnerPawnId, Positions)
};

struct BombDetonatedEvent : EventOf<BombDetonatedEvent> {
  base::Name OwnerPawnId, SpellId;
  core::Position Position;
  Tiles AffectedTiles;
  FIELDS_AFTER(TurnEvent, BombDetonatedEvent, OwnerPawnId, SpellId, Position, AffectedTiles)
};

// --- effects, auras, energy ---------------------------------------------------------------------------

struct StatusEffectAppliedEvent : EventOf<StatusEffectAppliedEvent> {
  base::Name TargetPawnId;
  // Shield is only a starting value; a maker that leaves the type unset reports a shield.
  StatusEffectType EffectType = StatusEffectType::Shield;
  int Value = 0;
  int Duration = 0;
  base::Name SourceSpellId, SourcePawnId;
  FIELDS_AFTER(TurnEvent, StatusEffectAppliedEvent, TargetPawnId, EffectType, Value, Duration, SourceSpellId,
               SourcePawnId)
};

struct StatusEffectTickEvent : EventOf<StatusEffectTickEvent> {
  base::Name TargetPawnId;
  StatusEffectType EffectType = StatusEffectType::Shield;
  int NewRemainingTurns = 0;
  base::Name SourceSpellId, SourcePawnId;
  FIELDS_AFTER(TurnEvent, StatusEffectTickEvent, TargetPawnId, EffectType, NewRemainingTurns, SourceSpellId,
               SourcePawnId)
};

struct StatusEffectExpiredEvent : EventOf<StatusEffectExpiredEvent> {
  base::Name TargetPawnId;
  StatusEffectType EffectType = StatusEffectType::Shield;
  base::Name SourceSpellId, SourcePawnId;
  core::Position Position;
  FIELDS_AFTER(TurnEvent, StatusEffectExpiredEvent, TargetPawnId, EffectType, SourceSpellId, SourcePawnId, Position)
};

struct AuraEffectEvent : EventOf<AuraEffectEvent> {
  base::Name SourcePawnId, AffectedPawnId, SpellId;
  int MobilityChange = 0;
  FIELDS_AFTER(TurnEvent, AuraEffectEvent, SourcePawnId, AffectedPawnId, SpellId, MobilityChange)
};

struct PassiveAuraTickEvent : EventOf<PassiveAuraTickEvent> {
  base::Name SourcePawnId, SourceSpellId;
  FIELDS_AFTER(TurnEvent, PassiveAuraTickEvent, SourcePawnId, SourceSpellId)
};

struct SummonAuraEvent : EventOf<SummonAuraEvent> {
  base::Name SummonPawnId;
  // Capitalised, unlike the values of Reason and Source, which matters when the text is compared.
  std::string AuraType;  // "Paralyze" or "Kill"
  std::vector<base::Name> AffectedPawnIds;
  FIELDS_AFTER(TurnEvent, SummonAuraEvent, SummonPawnId, AuraType, AffectedPawnIds)
};

struct PredatorMarkBlockedEvent : EventOf<PredatorMarkBlockedEvent> {
  base::Name PawnId;
  core::Position Position;
  int Level = 0;
  FIELDS_AFTER(TurnEvent, PredatorMarkBlockedEvent, PawnId, Position, Level)
};

struct EnergyCollectedEvent : EventOf<EnergyCollectedEvent> {
  base::Name PlayerId, PawnId;
  core::Position Position;
  int Amount = 0;
  bool IsFromDeath = false;
  FIELDS_AFTER(TurnEvent, EnergyCollectedEvent, PlayerId, PawnId, Position, Amount, IsFromDeath)
};

struct EnergyIncomeEvent : EventOf<EnergyIncomeEvent> {
  base::Name PlayerId;
  int Amount = 0;
  // An empty name rather than an absent optional, so ask whether it is empty before looking up a
  // pawn.
  base::Name PawnId;  // empty for passive income
  std::string Source;  // "passive" or "tile"
  FIELDS_AFTER(TurnEvent, EnergyIncomeEvent, PlayerId, Amount, PawnId, Source)
};

struct EnergyStealEvent : EventOf<EnergyStealEvent> {
  base::Name SourcePawnId, TargetPawnId, SpellId;
  // Gain and loss are kept apart because they need not be equal; do not work out one from the
  // other.
  int Amount = 0;  // gained by the thief's player
  int TargetLoss = 0;  // lost by the victim's
  Position SourcePosition, TargetPosition;
  FIELDS_AFTER(TurnEvent, EnergyStealEvent, SourcePawnId, TargetPawnId, SpellId, Amount, TargetLoss, SourcePosition,
               TargetPosition)
};

// --- tower defence between players, with a counter of its own -----------------------------------------

struct EnemySentEvent : EventOf<EnemySentEvent> {
  base::Name SenderPlayerId, EnemyId;
  int Cost = 0;
  // The income that the sender has afterwards, not the rise.
  int NewIncome = 0;
  FIELDS_AFTER(TurnEvent, EnemySentEvent, SenderPlayerId, EnemyId, Cost, NewIncome)
};

struct EnemyReceivedEvent : EventOf<EnemyReceivedEvent> {
  base::Name ReceiverPlayerId, SenderPlayerId, EnemyId;
  Position SpawnPosition;
  // Ties the sent enemy to a pawn on the board: EnemyId is also in EnemySentEvent, this id is not.
  base::Name PawnId;
  FIELDS_AFTER(TurnEvent, EnemyReceivedEvent, ReceiverPlayerId, SenderPlayerId, EnemyId, SpawnPosition, PawnId)
};

struct TDIncomeEvent : EventOf<TDIncomeEvent> {
  base::Name PlayerId;
  int IncomeGained = 0;
  // A total after the gain, where IncomeGained is the difference: 10 energy and a gain of 4 make
  // 14.
  int NewEnergy = 0;
  int NewIncomePerTurn = 0;
  FIELDS_AFTER(TurnEvent, TDIncomeEvent, PlayerId, IncomeGained, NewEnergy, NewIncomePerTurn)
};

}  // namespace core
