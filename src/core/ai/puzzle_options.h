#pragma once
// What the puzzle opponent thinks a pawn might usefully do: a guess that aims at where the other side is and will be.
// The validator refuses what is illegal afterwards.

#include "core/ai/pawn_options.h"
#include "core/ai/puzzle_settings.h"
#include "core/ai/rival_picture.h"

namespace core {

class PuzzleOptions {
 public:
  struct Width {
    int maxMoves;    // tiles kept for a pawn that is no king
    int maxTargets;  // tiles kept for a spell
  };
  PuzzleOptions(const GameState& state, const RivalPicture& rival, const PuzzleAISettings& settings, Width width)
      : _state(state), _rival(rival), _settings(settings), _width(width) {}

  PawnOptions GeneratePawnOptions(const Pawn& pawn) const;
  std::vector<Position> GetSpellTargets(Position from, const Spell& spell, const Pawn& caster) const;

 private:
  std::vector<Position> ChooseMoves(const Pawn& pawn) const;
  std::vector<const Spell*> ChooseSpells(const Pawn& pawn) const;
  std::vector<Position> ChooseTargets(Position from, const Spell& spell, const Pawn& caster) const;
  void AddKingSwapTargets(std::vector<Position>& targets, Position from, const Spell& spell) const;
  void AddRelocationTargets(std::vector<Position>& targets, Position from, const Spell& spell) const;
  std::vector<Position> GetAllyTargets(Position from, const Spell& spell, const Pawn& caster) const;
  std::vector<Position> GetSummonTargets(Position from, const Spell& spell, const Pawn& caster) const;
  std::vector<Position> GetResurrectSpawnTiles(Position kingTile, base::Name ownerId) const;
  std::optional<Position> FindTileTowards(Position from, const Spell& spell) const;
  Position FindFocus(Position from) const;

  const GameState& _state;
  const RivalPicture& _rival;
  const PuzzleAISettings& _settings;
  Width _width;
};

// Whether an attacker would win a duel. It wins ties.
bool Beats(int attackerScore, bool attackerWinsAll, const Pawn& target);
bool SummonWinsDuel(const Spell& spell, const Pawn& target);

}  // namespace core
