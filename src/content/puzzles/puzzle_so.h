#pragma once
// A puzzle as it is played: authored, or made from the record of a player's own.

#include "content/maps/map_data.h"
#include "content/pawns/pawn_so.h"
#include "core/model/game_state.h"
#include "core/model/puzzle_data.h"

namespace content {

using core::PuzzleMedal;
using PuzzleWinCondition = core::PuzzleWinConditionType;
using PuzzleWinRule = core::PuzzleWinRuleData;
using PuzzleStatusEffect = core::PuzzleStatusEffectData;
using PuzzleSolutionTurn = core::PuzzleSolutionTurnData;
using PuzzleSolutionAction = core::PuzzleSolutionActionData;

struct PuzzlePawnEntry {
  Link<PawnSO> pawnSO;
  core::Position position;
  core::EvolutionLevel level = core::EvolutionLevel::Bronze;
  bool startsDead = false;
  std::vector<PuzzleStatusEffect> statusEffects;
  FIELDS(PuzzlePawnEntry, pawnSO, position, level, startsDead, statusEffects)
};

struct PuzzleSO {
  base::Name puzzleId;
  std::string displayName;
  std::string description;
  int difficulty = 0;
  std::optional<MapData> mapData;
  SpriteId previewSprite;
  std::vector<PuzzlePawnEntry> playerPawns;
  std::vector<PuzzlePawnEntry> enemyPawns;
  std::vector<PuzzleWinRule> winConditions;
  int turnLimit = 1;
  int goldNbTurns = 0;  // the most turns for each medal; all three or none
  int silverNbTurns = 0;
  int bronzeNbTurns = 0;
  int actionsPerTurn = 3;
  int actionsPerTurnBot = 0;  // 0: as the player
  int playerStartEnergy = 0;
  int enemyStartEnergy = 0;
  int orbsPerEnergyTile = 1;
  bool aiKnowsKingMovement = true;
  bool aiRetryLastTurnBlind = false;
  int aiTimeLimitMs = 2000;
  int aiMaxEvaluations = 20000;
  bool hideInfoPanel = false;
  std::vector<PuzzleSolutionTurn> scriptedAIActions;
  std::vector<PuzzleSolutionTurn> solution;

  static std::span<const base::Field> DescribedFields();

  // "player1" against the computer, "player2". None, with a line in the log, without a map.
  std::optional<core::GameState> ToGameState(base::Name playerKingSkinId = {}) const;
  // "enemy:wakz:0" is the pawn player2_wakz_0. None for a text of another form.
  static std::optional<std::string> ResolveSourceRef(std::string_view sourceRef);

  int EffectiveActionsPerTurnBot() const { return actionsPerTurnBot < 1 ? actionsPerTurn : actionsPerTurnBot; }
  bool HasMedals() const { return goldNbTurns >= 1 && silverNbTurns >= 1 && bronzeNbTurns >= 1; }
  PuzzleMedal GetMedal(int turns) const;
  std::string LocalizedName() const;
  std::string LocalizedDescription() const;
};

struct PuzzleListSO {
  base::Name listId;
  std::string displayName;
  std::vector<Link<PuzzleSO>> puzzles;
  Link<TileTheme> themeOverride;
  MapEnvironment environmentOverride = MapEnvironment::None;
  FIELDS(PuzzleListSO, listId, displayName, puzzles, themeOverride, environmentOverride)

  std::string LocalizedName() const;
};

}  // namespace content
