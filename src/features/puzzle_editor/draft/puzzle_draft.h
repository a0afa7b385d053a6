#pragma once
// The puzzle that is being made, and all that can be done to it. Whatever changes it takes its solution away: the
// author has to win it again.

#include "features/puzzle_editor/draft/summon_rules.h"

namespace features {

struct PuzzlePawnSlot {
  bool isPlayer = false;
  int index = -1;  // in its team; below 0: nobody

  explicit operator bool() const { return index >= 0; }
  friend bool operator==(const PuzzlePawnSlot&, const PuzzlePawnSlot&) = default;
};

enum class PuzzleRule { PlayerStartEnergy, EnemyStartEnergy, OrbsPerEnergyTile, ActionsPerTurn, ActionsPerTurnBot };

class PuzzleDraft {
 public:
  using Position = core::Position;

  explicit PuzzleDraft(const content::PawnDatabase& pawns) : summons(pawns) {}
  static std::string NameOfNew();  // until its author has given it one
  static core::PuzzleData NewPuzzle(int gridSize);

  core::PuzzleData data;
  SummonRules summons;

  void Open(core::PuzzleData puzzle);  // and corrects what is out of range
  bool IsOpen() const { return _isOpen; }
  bool IsLocked() const { return data.Status != core::PuzzleStatus::Draft; }
  void RequireKillingTheKing();
  std::vector<std::string> Validate() const;  // what keeps it from being played, in the player's words

  // --- the solution ---
  bool IsValidatedSolution() const { return !data.BestSolution.empty(); }
  void InvalidateSolution();
  bool OfferSolution(std::vector<core::PuzzleSolutionTurnData> solution, int turns);  // whether it is the best so far

  // --- tiles ---
  bool InBounds(Position tile) const;
  core::TileType TileAt(Position tile) const;  // holes all around the grid
  bool IsWalkable(Position tile) const { return TileAt(tile) != core::TileType::Hole; }
  bool PaintTile(Position tile, std::optional<core::TileType> brush);  // none: the eraser. Whether anything changed

  // --- pawns; after all but the first two, `CleanupOrphanSummons` has its word ---
  PuzzleTeam& Team(bool isPlayer) { return isPlayer ? data.PlayerPawns : data.EnemyPawns; }
  const PuzzleTeam& Team(bool isPlayer) const { return isPlayer ? data.PlayerPawns : data.EnemyPawns; }
  core::PuzzlePawnData* PawnIn(PuzzlePawnSlot slot);
  PuzzlePawnSlot FindPawnAt(Position tile) const;  // the living hide the dead
  void Place(const std::string& pawnId, bool isPlayer, core::EvolutionLevel level, Position tile);
  void Move(PuzzlePawnSlot slot, Position tile);  // swaps with who stands there
  void Remove(PuzzlePawnSlot slot);
  PuzzlePawnSlot CleanupOrphanSummons(PuzzlePawnSlot followed = {});  // gives the slot of that pawn afterwards

  // --- states ---
  static core::PuzzleStatusEffectData* FindState(core::PuzzlePawnData& pawn, core::StatusEffectType type);
  bool ApplyState(core::PuzzlePawnData& pawn, core::StatusEffectType type, int value, int turns);  // false: it is full

  // --- rules ---
  struct Limits {
    int min, max;
  };
  static Limits LimitsOf(PuzzleRule rule);  // the computer's actions may also be 0: as many as the player's
  int Effective(PuzzleRule rule) const;
  bool BotInherits() const { return data.ActionsPerTurnBot < 1; }
  void SetRule(PuzzleRule rule, int value);

 private:
  void MakeRoomFor(const std::string& pawnId, PuzzleTeam& team) const;

  bool _isOpen = false;
};

}  // namespace features
