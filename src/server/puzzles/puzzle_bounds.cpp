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

bool IsWithin(int value, int least, int most) {
  return value >= least && value <= most;
}

template <class Enumeration>
bool IsKnown(Enumeration value) {
  return !base::NameOf(value).empty();
}

bool IsId(const std::string& id) {
  return !id.empty() && id.size() <= longestId &&
         all_of(id, [](unsigned char sign) { return std::isalnum(sign) || sign == '-' || sign == '_'; });
}

bool IsKeepable(const PuzzlePawnData& pawn, const PuzzleData& puzzle) {
  auto isBounded = [](const core::PuzzleStatusEffectData& effect) {
    return IsKnown(effect.Type) && IsWithin(effect.Value, 0, highestEffectValue);
  };
  return IsId(pawn.PawnId) && IsKnown(pawn.Level) && IsWithin(pawn.Position.X, 0, puzzle.GridWidth - 1) &&
         IsWithin(pawn.Position.Y, 0, puzzle.GridHeight - 1) && pawn.StatusEffects.size() <= mostEffects &&
         all_of(pawn.StatusEffects, isBounded);
}

bool HasRoomForEverybody(const PuzzleData& puzzle) {
  std::set<int> taken;
  auto hasRoom = [&](const PuzzlePawnData& pawn) {
    int tile = pawn.Position.Y * puzzle.GridWidth + pawn.Position.X;
    return pawn.StartsDead ||
           (puzzle.Tiles[static_cast<std::size_t>(tile)] != core::TileType::Hole && taken.insert(tile).second);
  };
  return all_of(puzzle.PlayerPawns, hasRoom) && all_of(puzzle.EnemyPawns, hasRoom);
}

}  // namespace

bool IsKeepableDraft(const PuzzleData& puzzle) {
  auto isKeepable = [&](const PuzzlePawnData& pawn) { return IsKeepable(pawn, puzzle); };
  return IsId(puzzle.PuzzleId) && IsWithin(puzzle.GridWidth, 1, longestSide) &&
         IsWithin(puzzle.GridHeight, 1, longestSide) &&
         std::ssize(puzzle.Tiles) == puzzle.GridWidth * puzzle.GridHeight &&
         all_of(puzzle.Tiles, IsKnown<core::TileType>) && all_of(puzzle.PlayerPawns, isKeepable) &&
         all_of(puzzle.EnemyPawns, isKeepable) && puzzle.WinConditions.size() <= mostRules &&
         all_of(puzzle.WinConditions, [](const auto& rule) { return IsKnown(rule.Condition); }) &&
         IsKeepableSolution(puzzle.BestSolution);
}

bool IsKeepableSolution(const std::vector<core::PuzzleSolutionTurnData>& solution) {
  return solution.size() <= longestSolution &&
         all_of(solution, [](const auto& turn) { return turn.Actions.size() <= mostActions; });
}

bool IsPlayablePuzzle(const PuzzleData& puzzle) {
  auto playable = content::PuzzleDataConverter::ToPuzzleSO(&puzzle, &content::Get().pawns);
  auto isLivingKing = [](const content::PuzzlePawnEntry& pawn) { return pawn.pawnSO->isKing && !pawn.startsDead; };
  return playable && !puzzle.DisplayName.empty() && !puzzle.WinConditions.empty() && !playable->playerPawns.empty() &&
         std::ranges::any_of(playable->enemyPawns, isLivingKing) && HasRoomForEverybody(puzzle);
}

}  // namespace server
