/*
 * Draws random plans as short lists of parts, each a pawn and the index of one of its options, and
 * turns them into actions only in `Write`. The constructor gathers the indices of each pawn's
 * strikes, which `DrawFor` favours. The options and the random source are held by reference and
 * have to outlive the object.
 */
#include "core/ai/plan_draw.h"

#include <numeric>

namespace core {

PlanDraw::PlanDraw(const std::vector<PawnOptions>& pawns, int actingPawns, base::Random& random)
    : _pawns(pawns),
      _strikes(pawns.size()),
      _order(pawns.size()),
      _acting(std::min(pawns.size(), static_cast<std::size_t>(actingPawns))),
      _random(random) {
  std::iota(_order.begin(), _order.end(), 0);
  for (std::size_t pawn = 0; pawn < pawns.size(); ++pawn)
    for (int option = 0; option < std::ssize(pawns[pawn]); ++option)
      if (pawns[pawn][static_cast<std::size_t>(option)].IsStrike) _strikes[pawn].push_back(option);
}

PlanDraw::Part PlanDraw::DrawFor(int pawn) {
  const std::vector<int>& strikes = _strikes[static_cast<std::size_t>(pawn)];
  // One strike among ten options comes up in 55 of 100 draws: half directly, and a tenth of the
  // other half.
  if (!strikes.empty() && _random.Below(2) == 0) return {pawn, _random.Pick(strikes)};
  return {pawn, _random.Below(static_cast<int>(_pawns[static_cast<std::size_t>(pawn)].size()))};
}

PlanDraw::Parts PlanDraw::Draw() {
  _random.Shuffle(_order);
  Parts parts;
  for (std::size_t i = 0; i < _acting; ++i) parts.push_back(DrawFor(_order[i]));
  return parts;
}

PlanDraw::Parts PlanDraw::Change(Parts parts) {
  Part& changed = _random.Pick(parts);
  int pawn = _random.Pick(_order);
  // No pawn may have two parts. If the picked one acts already, the changed part is drawn again
  // for its own pawn.
  bool isFree = std::ranges::find(parts, pawn, &Part::pawn) == parts.end();
  changed = DrawFor(isFree ? pawn : changed.pawn);
  return parts;
}

std::uint64_t PlanDraw::NumberOf(const Parts& parts) {
  // Doing nothing is option 0 and is skipped, so pawn 2 with option 1 gives 1002 whether or not an
  // idle pawn is listed too.
  std::uint64_t number = 0;
  for (auto [pawn, option] : parts)
    if (option > 0) number = number * 1'000'003 + static_cast<std::uint64_t>(option * 1000 + pawn);
  return number;
}

void PlanDraw::Write(const Parts& parts, PlayerActions& plan) const {
  plan.Actions.clear();
  for (auto [pawn, option] : parts) {
    const PawnOption& chosen = _pawns[static_cast<std::size_t>(pawn)][static_cast<std::size_t>(option)];
    plan.Actions.insert(plan.Actions.end(), chosen.begin(), chosen.end());
  }
}

}  // namespace core
