#pragma once
// Plans drawn at random from the options of a player's pawns. Half of the choices are strikes at the enemy's king,
// where there are any: they decide matches, and are few among all that a pawn can do.

#include "base/random.h"
#include "core/ai/pawn_options.h"

namespace core {

class PlanDraw {
 public:
  PlanDraw(const std::vector<PawnOptions>& pawns, int actingPawns, base::Random& random);

  struct Part {  // of a plan: what one pawn does
    int pawn, option;
  };
  using Parts = base::SmallList<Part, 4>;
  Parts Draw();
  Parts Change(Parts parts);  // one of the pawns does something else, or another one acts in its place
  static std::uint64_t NumberOf(const Parts& parts);  // the same only for parts that make the same plan
  void Write(const Parts& parts, PlayerActions& plan) const;

 private:
  Part DrawFor(int pawn);
  const std::vector<PawnOptions>& _pawns;
  std::vector<std::vector<int>> _strikes;  // of each pawn's options
  std::vector<int> _order;  // of all pawns; the first ones act
  std::size_t _acting;
  base::Random& _random;
};

}  // namespace core
