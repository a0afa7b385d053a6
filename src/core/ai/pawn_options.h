#pragma once
// What one pawn may do in a turn: nothing, a step, an act, or a step and an act. Opponents make their plans of these.

#include <optional>
#include <span>
#include <vector>

#include "core/model/action.h"
#include "core/model/game_state.h"
#include "core/model/tile_set.h"

namespace core {

struct PawnOption : base::SmallList<GameAction, 2> {
  std::optional<Position> End;  // the pawn's tile afterwards; unknown for a dash that follows an ally
  bool IsStrike = false;        // at an enemy's king, where it stands now
};
using PawnOptions = std::vector<PawnOption>;  // the first one is to do nothing

// Collects the options of a pawn: those from its own tile, then those from every tile that it may step on.
class OptionList {
 public:
  explicit OptionList(const Pawn& pawn) : _pawn(pawn), _step{{}, pawn.Position} { _options.push_back(_step); }
  void StepTo(Position tile);  // acts added from now on come after this step
  void Cast(const Spell& spell, Position target);
  void Evolve();
  void Revive(const Pawn& fallen, Position tile = Position::None);
  PawnOptions Take() { return std::move(_options); }

 private:
  void Add(const GameAction& act);
  const Pawn& _pawn;
  PawnOption _step;
  PawnOptions _options;
};

// Energy is looked at for each act alone: the validator refuses plans that spend too much.
bool MayEvolve(const Pawn& pawn, int energy);
std::vector<const Pawn*> FindRevivable(const GameState& state, const Pawn& reviver);
int EnergyOf(const GameState& state, base::Name playerId);
bool IsSilenced(const Pawn& pawn);

int NearestDistance(Position tile, std::span<const Position> others);  // INT32_MAX without any
// Those nearest to one of the others first; tiles at the same distance keep their order.
void SortByDistance(std::vector<Position>& tiles, std::span<const Position> others);

// Whether range and ground allow a cast from one tile at another.
bool CanAim(const GameState& state, const Spell& spell, Position from, Position target);
// Where a spell may be aimed to strike one of these tiles: at them, and beside them when it covers more than one.
std::vector<Position> FindAims(const GameState& state, const Spell& spell, Position from, const TileSet& wanted);
void KeepNearest(std::vector<Position>& tiles, Position from, int most);  // in their order when nothing is cut

}  // namespace core
