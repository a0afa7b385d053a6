/*
 * Has a batch of duels played and turns the counts into fault lines: one if too many duels never
 * end, and one for each champion whose share of wins leaves the band from leastPercent to
 * mostPercent.
 */
#include "base/text.h"
#include "content/lint/content_linter.h"
#include "content/lint/trial_duel.h"

namespace content {

std::vector<std::string> LintBalance() {
  constexpr int duels = 200, leastPercent = 35, mostPercent = 65;
  constexpr int mostEndless = duels / 40;  // no rule ends a duel in which nobody attacks any more
  Balance balance = MeasureBalance(duels, SimpleOpponent(base::Random(1)));
  std::vector<std::string> faults;
  // 200 / 40 gives 5, so five endless duels still pass and a sixth makes a fault.
  if (balance.endless > mostEndless)
    faults.push_back(base::Format("assets/content: {0} of {1} duels never end", balance.endless, duels));
  for (const auto& [champion, score] : balance.champions)
    if (score.Percent() < leastPercent || score.Percent() > mostPercent)
      faults.push_back(
          base::Format("assets/content/pawns/{0}.json: wins {1} % of its duels", champion, score.Percent()));
  return faults;
}

}  // namespace content
