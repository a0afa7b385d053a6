#pragma once
// What a match looked like: its board after each turn, its key moments, and what every pawn did.

#include "base/containers.h"
#include "core/model/game_state.h"

namespace core {

struct MatchReportSpell {
  base::Name Id;
  SpellType Type = SpellType::Damage;
  bool Unlocked = false;  // at the pawn's level
  int Range = 0;
  int AreaWidth = 0, AreaHeight = 0;
  SpellShape Shape = SpellShape::Rectangle;
  bool NoDamage = false, IsPassive = false, CasterMovesToTarget = false;
  FIELDS(MatchReportSpell, Id, Type, Unlocked, Range, AreaWidth, AreaHeight, Shape, NoDamage, IsPassive,
         CasterMovesToTarget)
};

// A template is what a pawn's id says behind its player's: "narkuss_0", "king".
struct MatchReportPawn {
  base::Name Id, Template, PlayerId;
  int Level = 1;
  bool IsAlive = false;
  int X = 0, Y = 0;
  bool IsKing = false, IsSummon = false, IsShadow = false;
  base::Name SkinId;
  int DuelScore = 0;
  int Mobility = 0;  // with its bonus
  bool WinsAllDuels = false;
  std::vector<MatchReportSpell> Spells;
  FIELDS(MatchReportPawn, Id, Template, PlayerId, Level, IsAlive, X, Y, IsKing, IsSummon, IsShadow, SkinId, DuelScore,
         Mobility, WinsAllDuels, Spells)

  core::Position Position() const { return {X, Y}; }
};

struct MatchTurnSnapshot {
  int Turn = 0;
  base::OrderedMap<int> Energy;  // by player
  std::vector<MatchReportPawn> Pawns;
  FIELDS(MatchTurnSnapshot, Turn, Energy, Pawns)
};

enum class MatchMomentKind { Kill, Death, Evolve, Revive, Hook, Swap, Summon, Resummon };
ENUM(MatchMomentKind, Kill, Death, Evolve, Revive, Hook, Swap, Summon, Resummon)

struct MatchMoment {
  int Turn = 0;
  MatchMomentKind Kind = MatchMomentKind::Kill;  // a death with a known killer
  base::Name ActorId, ActorTemplate;
  std::optional<base::Name> ActorPlayerId;  // absent without an actor, empty where nobody owns it
  base::Name TargetId, TargetTemplate;
  std::optional<base::Name> TargetPlayerId;
  base::Name Detail;  // the spell, or "duel", "duel_forced", "mark", "aura"
  int Level = 0;      // the new one of an evolution
  std::optional<Position> At;
  FIELDS(MatchMoment, Turn, Kind, ActorId, ActorTemplate, ActorPlayerId, TargetId, TargetTemplate, TargetPlayerId,
         Detail, Level, At)
};

struct MatchChampionStats {
  base::Name PawnId, Template, PlayerId;
  bool IsKing = false, IsSummon = false, IsShadow = false;
  base::Name SkinId;
  int Level = 1;
  bool Alive = true;
  int Kills = 0, Deaths = 0;
  int DuelsWon = 0, DuelsLost = 0;
  int Energy = 0;  // collected or produced
  int Spells = 0;  // cast
  int Evolves = 0;
  int Revived = 0;  // how often it came back
  FIELDS(MatchChampionStats, PawnId, Template, PlayerId, IsKing, IsSummon, IsShadow, SkinId, Level, Alive, Kills,
         Deaths, DuelsWon, DuelsLost, Energy, Spells, Evolves, Revived)
};

struct MatchReport {
  base::Name GameId;
  base::Shared<MapDefinition> Map;
  std::vector<base::Name> PlayerIds;
  base::OrderedMap<base::Name> PlayerNames;
  std::optional<base::Name> WinnerId;
  bool IsDraw = false;
  float DurationSeconds = 0;                 // real ones; 0 when the beginning was missed
  std::vector<MatchTurnSnapshot> Snapshots;  // the first one is the board before the first turn
  std::vector<MatchMoment> Moments;
  std::vector<MatchChampionStats> Champions;  // all pawns, in the order in which they appeared
  FIELDS(MatchReport, GameId, Map, PlayerIds, PlayerNames, WinnerId, IsDraw, DurationSeconds, Snapshots, Moments,
         Champions)

  // Which pawn called which summon, as far as states told: `MatchReportSummons` notes and reads it.
  base::OrderedMap<base::Name, base::Name> NotedOwners;

  int TurnCount() const { return Snapshots.empty() ? 0 : Snapshots.back().Turn; }
  const MatchChampionStats* FindChampion(base::Name pawnId) const;
  std::optional<base::Name> OtherPlayer(base::Name playerId) const;  // the first one who is not this one
};

}  // namespace core
