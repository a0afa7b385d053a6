/*
 * Lists the members of PuzzleData for its field description, kept out of the header because the
 * list is long.
 */
#include "core/model/puzzle_data.h"

namespace core {

// Written by hand: a new member stays out of the description until its name is added here.
FIELDS_OF(PuzzleData, PuzzleId, OwnerId, OwnerUsername, DisplayName, Description, GridWidth, GridHeight, Tiles,
          PlayerPawns, EnemyPawns, WinConditions, TurnLimit, ActionsPerTurn, ActionsPerTurnBot, PlayerStartEnergy,
          EnemyStartEnergy, OrbsPerEnergyTile, BestSolutionTurns, BestSolution, RecordSolutionTurns, RecordHolderId,
          RecordHolderUsername, RecordSolution, RecordSetAt, CreatedAt, UpdatedAt, IsPublic, Status, PublishedAt,
          ValidatedAt, ModerationMessage, ModeratedAt, ModeratedBy, CompletionsCount, RatingsCount, RatingDifficulty,
          RatingInterest, CommentsCount, YouCompleted, YouRated, YourBestTurns)

}  // namespace core
