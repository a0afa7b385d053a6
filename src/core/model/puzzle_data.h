/*
 * Describes a puzzle from its setup to its life in the community: the board, the pawns of both
 * sides, the conditions for winning, recorded solutions, moderation and ratings. PuzzleData is the
 * centre and nests the smaller records, while completions and notifications stand apart and point
 * to it by PuzzleId. The types hold data and defaults only, so checking that the parts agree is
 * left to whoever fills them.
 */
#pragma once
// The puzzle as the game server stores and exchanges it, and the records around it.

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/model/action.h"
#include "core/model/effects.h"
#include "core/model/map_definition.h"

namespace core {

// Dates of records travel and stay as ISO 8601 texts.
using DateText = std::string;
// Stands for "not set" where a date is not optional. In texts of the same format it sorts before
// every later date.
inline const DateText noDate = "0001-01-01T00:00:00";

// The values count from 0 for KillEnemyKing to 5 for ReachTileWithPawn. One inserted in the middle
// would shift those after it, which matters wherever the number is kept.
enum class PuzzleWinConditionType {
  KillEnemyKing,
  SurviveNTurns,
  DontLoseAnyPawn,
  KillAllEnemyChampions,
  CollectNOrbs,
  ReachTileWithPawn
};
// Repeats the enumerators, so a new one has to be added in both places.
ENUM(PuzzleWinConditionType, KillEnemyKing, SurviveNTurns, DontLoseAnyPawn, KillAllEnemyChampions, CollectNOrbs,
     ReachTileWithPawn)

enum class PuzzleStatus { Draft, Published, Validated, Hidden, Rejected, Withdrawn };
ENUM(PuzzleStatus, Draft, Published, Validated, Hidden, Rejected, Withdrawn)

enum class PuzzleNotificationType { PuzzleValidated, PuzzleRejected, PuzzleWithdrawn, PuzzleComment, RecordReset };
ENUM(PuzzleNotificationType, PuzzleValidated, PuzzleRejected, PuzzleWithdrawn, PuzzleComment, RecordReset)

enum class PuzzleMedal { None, Bronze, Silver, Gold };
ENUM(PuzzleMedal, None, Bronze, Silver, Gold)

// What the community must do for a puzzle to be validated.
struct PuzzleConstants {
  static constexpr int ValidationRatingThreshold = 5;
  // Has the type and scale of PuzzleData::RatingInterest, so an average of 34.6 is compared as it
  // is and not rounded to 35 first.
  static constexpr float ValidationMinInterest = 35.0f;  // the average, of 100
  static constexpr int ValidationCompletionThreshold = 5;
};

// One flat record serves all the conditions, and Condition tells them apart. TargetTile starts off
// the board because (0, 0) is a real tile.
struct PuzzleWinRuleData {
  PuzzleWinConditionType Condition = PuzzleWinConditionType::KillEnemyKing;
  int TurnCount = 0;
  int TargetValue = 0;
  std::string TargetPawnRef;
  Position TargetTile = Position::None;
  FIELDS(PuzzleWinRuleData, Condition, TurnCount, TargetValue, TargetPawnRef, TargetTile)
};

// The source is a text reference because a puzzle pawn has no id of its own, only that of its
// champion.
struct PuzzleStatusEffectData {
  StatusEffectType Type = StatusEffectType::Shield;
  int Value = 0;
  int RemainingTurns = -1;
  std::string SourcePawnRef;  // "player:narkuss:0" or "enemy:..."
  FIELDS(PuzzleStatusEffectData, Type, Value, RemainingTurns, SourcePawnRef)
};

// Does not say whose pawn it is: that follows from the list that holds it, PlayerPawns or
// EnemyPawns.
struct PuzzlePawnData {
  std::string PawnId;  // of the champion
  core::Position Position;
  EvolutionLevel Level = EvolutionLevel::Bronze;
  bool StartsDead = false;
  std::vector<PuzzleStatusEffectData> StatusEffects;
  FIELDS(PuzzlePawnData, PawnId, Position, Level, StartsDead, StatusEffects)
};

struct PuzzleSolutionActionData {
  ActionType Type = ActionType::Move;
  std::string PawnId;
  Position TargetPosition = Position::None;
  std::string SpellId;
  std::string TargetPawnId;
  FIELDS(PuzzleSolutionActionData, Type, PawnId, TargetPosition, SpellId, TargetPawnId)
};

// The place in the solution's list gives the order of the turns, so a turn without actions still
// needs its entry.
struct PuzzleSolutionTurnData {
  std::vector<PuzzleSolutionActionData> Actions;
  FIELDS(PuzzleSolutionTurnData, Actions)
};

struct PuzzleData {
  std::string PuzzleId;
  std::string OwnerId;
  std::string OwnerUsername;
  std::string DisplayName;
  std::string Description;
  int GridWidth = 0;
  int GridHeight = 0;
  // Only GridWidth tells where a row begins: with a width of 8, item 8 opens the second row.
  std::vector<TileType> Tiles;  // in rows
  std::vector<PuzzlePawnData> PlayerPawns;
  std::vector<PuzzlePawnData> EnemyPawns;
  // The double braces make a list with one default rule, KillEnemyKing; a single pair would leave
  // it empty.
  std::vector<PuzzleWinRuleData> WinConditions{{}};
  int TurnLimit = 0;
  int ActionsPerTurn = 3;
  // With ActionsPerTurn 3 and 0 here, the bot has 3 actions too. The 0 is kept as it is, so a
  // reader has to resolve it.
  int ActionsPerTurnBot = 0;  // 0: as the player
  int PlayerStartEnergy = 0;
  int EnemyStartEnergy = 0;
  int OrbsPerEnergyTile = 4;
  int BestSolutionTurns = 0;
  std::vector<PuzzleSolutionTurnData> BestSolution;
  int RecordSolutionTurns = 0;
  std::string RecordHolderId;
  std::string RecordHolderUsername;
  std::vector<PuzzleSolutionTurnData> RecordSolution;
  std::optional<DateText> RecordSetAt;
  DateText CreatedAt = noDate;
  DateText UpdatedAt = noDate;
  bool IsPublic = false;
  PuzzleStatus Status = PuzzleStatus::Draft;
  std::optional<DateText> PublishedAt;
  std::optional<DateText> ValidatedAt;
  std::string ModerationMessage;
  std::optional<DateText> ModeratedAt;
  std::string ModeratedBy;
  int CompletionsCount = 0;
  int RatingsCount = 0;
  float RatingDifficulty = 0;  // averages, of 100
  float RatingInterest = 0;
  int CommentsCount = 0;
  // These three speak of one user, unlike the rest, so a copy filled for one does not fit another.
  bool YouCompleted = false;
  bool YouRated = false;
  int YourBestTurns = 0;

  static std::span<const base::Field> DescribedFields();
};

struct PuzzleCompletionRecord {
  std::string PuzzleId;
  std::string UserId;
  int BestTurns = 0;
  DateText CompletedAt = noDate;
  // A 0 is also the starting value, so RatedAt is the better sign of whether a rating was given.
  int RatedDifficulty = 0;
  int RatedInterest = 0;
  std::optional<DateText> RatedAt;
  std::string RatedComment;
  std::string RatedByUsername;
  FIELDS(PuzzleCompletionRecord, PuzzleId, UserId, BestTurns, CompletedAt, RatedDifficulty, RatedInterest, RatedAt,
         RatedComment, RatedByUsername)
};

struct PuzzleNotification {
  std::string Id;
  std::string UserId;
  // Starts as a real type, not a neutral one, so whoever fills a notification must set it.
  PuzzleNotificationType Type = PuzzleNotificationType::PuzzleValidated;
  std::string Title;
  std::string Body;
  std::string PuzzleId;
  std::string FromUsername;
  std::string SourceUserId;
  std::string CreatedAt;
  bool Read = false;
  FIELDS(PuzzleNotification, Id, UserId, Type, Title, Body, PuzzleId, FromUsername, SourceUserId, CreatedAt, Read)
};

}  // namespace core
