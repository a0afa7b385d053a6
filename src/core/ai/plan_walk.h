#pragma once
// All plans that can be made of the options of a player's pawns, when a few of them act. Plans that would surely bring
// two pawns onto one tile are left out, whole rows of them at once.
//
//   for (PlanWalk plans(playerId, options, 3); plans.Next();) Judge(plans.Plan());

#include "core/ai/pawn_options.h"

namespace core {

// All choices of k of the numbers below n, in lexicographic order.
std::vector<std::vector<int>> GetCombinations(int n, int k);

// Counts like an odometer: the last place turns fastest. An earlier one can be turned, too; those behind it then start
// again. False once every tuple was there.
bool IncrementIndices(std::vector<int>& indices, const std::vector<int>& counts, std::size_t place);

class PlanWalk {
 public:
  PlanWalk(base::Name playerId, const std::vector<PawnOptions>& pawns, int actingPawns);
  bool Next();
  PlayerActions& Plan() { return _plan; }  // made anew by every step, so it may be changed

 private:
  bool EnterNextChoice();
  std::optional<std::size_t> FindClash() const;
  const PawnOption& Chosen(std::size_t place) const { return _pawns[_choices[_choice][place]][_indices[place]]; }

  const std::vector<PawnOptions>& _pawns;
  std::vector<std::vector<int>> _choices;  // of those who act
  std::size_t _choice = 0;
  std::vector<Position> _standing;  // the tiles of the others
  std::vector<int> _indices, _counts;
  bool _hasBegun = false;
  PlayerActions _plan;
};

struct ScoredCandidate {
  PlayerActions Actions;
  float Score = 0;
};

// The casts, revivals and evolutions of a plan: opponents like to act.
int CountActs(const PlayerActions& plan);

}  // namespace core
