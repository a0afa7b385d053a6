/*
 * Judges puzzles by two measures and changes nothing. IsKeepableDraft limits sizes, ranges and
 * enumerations, so that even an unfinished puzzle can be stored; IsPlayablePuzzle asks whether it
 * converts for play and has all that a game needs. The second does not repeat the first: it counts
 * on pawns inside the board and on one tile for each square.
 */
#include "server/puzzles/puzzle_bounds.h"

#include <algorithm>
#include <cctype>
#include <set>

#include "content/catalogues.h"
#include "content/puzzles/puzzle_data_converter.h"

namespace server {
namespace {

using core::PuzzleData;
using core::PuzzlePawnData;
using std::ranges::all_of;

constexpr int longestSide = 20, highestEffectValue = 99;
constexpr std::size_t longestId = 64, longestSolution = 50, mostActions = 32, mostEffects = 32, mostRules = 8;
constexpr std::size_t mostPawns = 256;
// In bytes of JSON, 32,768 for each.
constexpr std::size_t longestBoard = 32 << 10, longestPlans = 32 << 10;  // as they are stored

bool IsWithin(int value, int least, int most) { return value >= least && value <= most; }

template <class Enumeration>
bool IsKnown(Enumeration value) {
  // Relies on NameOf giving an empty name to a value outside the enumeration.
  return !base::NameOf(value).empty();
}

template <class Record>
std::size_t SizeOf(const Record& record) {
  return base::WriteJson(record).size();
}

bool IsReference(const std::string& name) { return name.size() <= longestId; }  // to a pawn or spell; may be empty

// Positions count from zero: a board 8 wide takes X from 0 to 7.
bool IsKeepable(const PuzzlePawnData& pawn, const PuzzleData& puzzle) {
  auto isBounded = [](const core::PuzzleStatusEffectData& effect) {
    return IsKnown(effect.Type) && IsWithin(effect.Value, 0, highestEffectValue) && IsReference(effect.SourcePawnRef);
  };
  return IsId(pawn.PawnId) && IsKnown(pawn.Level) && IsWithin(pawn.Position.X, 0, puzzle.GridWidth - 1) &&
         IsWithin(pawn.Position.Y, 0, puzzle.GridHeight - 1) && pawn.StatusEffects.size() <= mostEffects &&
         all_of(pawn.StatusEffects, isBounded);
}

// Needs a puzzle that passes IsKeepableDraft, because a pawn off the board would index outside the
// tiles.
bool HasRoomForEverybody(const PuzzleData& puzzle) {
  std::set<int> taken;
  auto hasRoom = [&](const PuzzlePawnData& pawn) {
    // Tiles lie row by row: on a board 8 wide, X 3 and Y 2 is tile 19.
    int tile = pawn.Position.Y * puzzle.GridWidth + pawn.Position.X;
    // Those who start dead take no tile. The set serves both sides, so a player's pawn and an
    // enemy can't share one either.
    return pawn.StartsDead ||
           (puzzle.Tiles[static_cast<std::size_t>(tile)] != core::TileType::Hole && taken.insert(tile).second);
  };
  return all_of(puzzle.PlayerPawns, hasRoom) && all_of(puzzle.EnemyPawns, hasRoom);
}

}  // namespace

bool IsId(const std::string& id) {
  // The sign is taken as unsigned because std::isalnum is undefined for negative values.
  return !id.empty() && id.size() <= longestId &&
         all_of(id, [](unsigned char sign) { return std::isalnum(sign) || sign == '-' || sign == '_'; });
}

bool IsKeepableDraft(const PuzzleData& puzzle) {
  auto isKeepable = [&](const PuzzlePawnData& pawn) { return IsKeepable(pawn, puzzle); };
  auto isRule = [](const core::PuzzleWinRuleData& rule) {
    return IsKnown(rule.Condition) && IsReference(rule.TargetPawnRef);
  };
  // The order matters: with both sides known to be 1 to 20, their product is at most 400 and can't
  // overflow. The solution has its own allowance, so its size is taken off: 40,000 bytes with a
  // solution of 10,000 leave 30,000, which fits.
  return IsId(puzzle.PuzzleId) && IsWithin(puzzle.GridWidth, 1, longestSide) &&
         IsWithin(puzzle.GridHeight, 1, longestSide) &&
         std::ssize(puzzle.Tiles) == puzzle.GridWidth * puzzle.GridHeight &&
         all_of(puzzle.Tiles, IsKnown<core::TileType>) &&
         puzzle.PlayerPawns.size() + puzzle.EnemyPawns.size() <= mostPawns && all_of(puzzle.PlayerPawns, isKeepable) &&
         all_of(puzzle.EnemyPawns, isKeepable) && puzzle.WinConditions.size() <= mostRules &&
         all_of(puzzle.WinConditions, isRule) && IsKeepableSolution(puzzle.BestSolution) &&
         SizeOf(puzzle) - SizeOf(puzzle.BestSolution) <= longestBoard;
}

bool IsKeepableSolution(const std::vector<core::PuzzleSolutionTurnData>& solution) {
  auto isNamed = [](const core::PuzzleSolutionActionData& action) {
    return IsReference(action.PawnId) && IsReference(action.SpellId) && IsReference(action.TargetPawnId);
  };
  auto isTurn = [&](const core::PuzzleSolutionTurnData& turn) {
    return turn.Actions.size() <= mostActions && all_of(turn.Actions, isNamed);
  };
  // An empty solution passes. The limit in bytes is not idle, since 50 turns of 32 actions with
  // three ids of 64 signs would come to over 300,000.
  return solution.size() <= longestSolution && all_of(solution, isTurn) && SizeOf(solution) <= longestPlans;
}

bool IsPlayablePuzzle(const PuzzleData& puzzle) {
  auto playable = content::PuzzleDataConverter::ToPuzzleSO(&puzzle, &content::Get().pawns);
  auto isLivingKing = [](const content::PuzzlePawnEntry& pawn) { return pawn.pawnSO->isKing && !pawn.startsDead; };
  // The conversion is tested first because the later tests read its result. A king who starts dead
  // doesn't count, nor does one on the player's side.
  return playable && !puzzle.DisplayName.empty() && !puzzle.WinConditions.empty() && !playable->playerPawns.empty() &&
         std::ranges::any_of(playable->enemyPawns, isLivingKing) && HasRoomForEverybody(puzzle);
}

}  // namespace server
