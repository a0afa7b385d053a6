/*
 * Walks through the plans that a limited number of pawns can make, one for each call of `Next`.
 * For every choice of acting pawns, one index per pawn counts through its options while the others
 * stand still. When a pawn would end on a taken tile, its index is turned at once, which skips all
 * settings of the places behind it. Doing nothing has to be each pawn's first option, since the
 * tiles of those who stand are read from it.
 */
#include "core/ai/plan_walk.h"

namespace core {

std::vector<std::vector<int>> GetCombinations(int n, int k) {
  std::vector<std::vector<int>> combinations;
  std::vector<int> chosen;
  auto choose = [&](auto& self, int from) -> void {
    int missing = k - static_cast<int>(chosen.size());
    if (missing <= 0) return combinations.push_back(chosen);
    // The bound leaves room for the numbers still missing: with n = 4 and k = 2 the first number
    // goes up to 2. A k of 0 gives one empty choice.
    for (int next = from; next <= n - missing; ++next) {
      chosen.push_back(next);
      self(self, next + 1);
      chosen.pop_back();
    }
  };
  choose(choose, 0);
  return combinations;
}

bool IncrementIndices(std::vector<int>& indices, const std::vector<int>& counts, std::size_t place) {
  for (std::size_t behind = place + 1; behind < indices.size(); ++behind) indices[behind] = 0;
  // With counts {2, 3}, turning place 1 of {0, 2} overflows and carries to {1, 0}. Turning place 0
  // of {0, 1} gets there directly and skips {0, 2}.
  for (++place; place-- > 0;) {
    if (++indices[place] < counts[place]) return true;
    indices[place] = 0;
  }
  return false;
}

PlanWalk::PlanWalk(base::Name playerId, const std::vector<PawnOptions>& pawns, int actingPawns)
    : _pawns(pawns),
      _choices(GetCombinations(static_cast<int>(pawns.size()), std::min(static_cast<int>(pawns.size()), actingPawns))),
      _plan{playerId, {}} {}

// Those of pawns that stand in one another's way whatever the chosen ones do are passed over.
bool PlanWalk::EnterNextChoice() {
  // The first call looks at choice 0, and later ones move on before they look.
  for (_choice += _hasBegun, _hasBegun = true; _choice < _choices.size(); ++_choice) {
    const std::vector<int>& acting = _choices[_choice];
    _standing.clear();
    bool isBlocked = false;
    for (int pawn = 0; pawn < std::ssize(_pawns); ++pawn) {
      // The binary search relies on `GetCombinations` giving each choice in ascending order.
      if (std::ranges::binary_search(acting, pawn)) continue;
      Position tile = *_pawns[pawn][0].End;
      isBlocked |= std::ranges::find(_standing, tile) != _standing.end();
      _standing.push_back(tile);
    }
    if (isBlocked) continue;
    _counts.clear();
    for (int pawn : acting) _counts.push_back(static_cast<int>(_pawns[pawn].size()));
    _indices.assign(_counts.size(), 0);
    return true;
  }
  return false;
}

// The first place whose pawn ends on the tile of another.
std::optional<std::size_t> PlanWalk::FindClash() const {
  for (std::size_t place = 0; place < _indices.size(); ++place) {
    std::optional<Position> end = Chosen(place).End;
    // An unknown end cannot be compared, so it never counts as a clash here.
    if (!end) continue;
    if (std::ranges::find(_standing, *end) != _standing.end()) return place;
    for (std::size_t earlier = 0; earlier < place; ++earlier)
      if (Chosen(earlier).End == end) return place;
  }
  return std::nullopt;
}

bool PlanWalk::Next() {
  std::size_t place = _indices.empty() ? 0 : _indices.size() - 1;
  for (bool isThere = false; !isThere;) {
    // Turns the last place, or the one that clashed in the round before, and enters the next
    // choice when the indices have run out.
    bool hasTurned = !_indices.empty() && IncrementIndices(_indices, _counts, place);
    if (!hasTurned && !EnterNextChoice()) return false;
    std::optional<std::size_t> clash = FindClash();
    isThere = !clash;
    place = clash.value_or(0);
  }
  _plan.Actions.clear();
  for (std::size_t i = 0; i < _indices.size(); ++i) {
    const PawnOption& option = Chosen(i);
    _plan.Actions.insert(_plan.Actions.end(), option.begin(), option.end());
  }
  return true;
}

int CountActs(const PlayerActions& plan) {
  return static_cast<int>(std::ranges::count_if(plan.Actions, [](const GameAction& action) {
    return action.Type == ActionType::CastSpell || action.Type == ActionType::Resurrect ||
           action.Type == ActionType::Evolve;
  }));
}

}  // namespace core
