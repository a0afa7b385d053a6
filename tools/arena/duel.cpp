/*
 * Plays duels between the starters without a human and prints the tallies. One function shows how
 * each champion fares, the other sets the offline opponent against the simple one, match by match.
 * Changing seats evens out what the first seat is worth.
 */
#include <iostream>

#include "arena.h"
#include "base/text.h"
#include "content/lint/trial_duel.h"
#include "match_record.h"

namespace arena {

core::GameState NewDuel() { return content::NewDuel({content::Starters(), content::Starters()}); }

int PrintBalance(int duels, int plans) {
  // With 0 plans the simple opponent plays; any other number goes to the offline one.
  content::Balance balance = content::MeasureBalance(
      duels, plans ? content::OfflineOpponent(plans) : content::SimpleOpponent(base::Random(1)));
  for (const auto& [champion, score] : balance.champions)
    std::cout << champion << "\t" << score.Percent() << " % of " << score.played << "\n";
  std::cout << balance.endless << " without end\n";
  return 0;
}

int PlayOpponents(int matches, int plans) {
  core::GameState start = NewDuel();
  content::Opponent simple = content::SimpleOpponent(base::Random(1)), clever = content::OfflineOpponent(plans);
  int won = 0, lost = 0, turns = 0;
  for (int i = 0; i < matches; ++i) {
    int seat = i % 2;  // they take turns at the first one
    std::array<content::Opponent, 2> opponents{simple, simple};
    opponents[seat] = clever;
    MatchRecord record(start);
    content::DuelOutcome match = content::PlayDuel(start, opponents, std::bind_front(&MatchRecord::Add, &record));
    // A negative winner equals neither seat, so such a match raises neither count and turns up
    // later as matches - won - lost.
    turns += match.turns;
    won += match.winner == seat;
    lost += match.winner == 1 - seat;
    std::cout << "match " << i + 1 << ", " << match.turns << " turns: "
              << (match.winner < 0       ? "no end"
                  : match.winner == seat ? "the offline opponent wins"
                                         : "the simple one wins")
              << std::endl;
    if (matches == 1) record.Print(std::cout);
  }
  // The divisor is at least 1, so no matches give 0 % instead of a division by zero.
  auto share = [matches](int count) { return base::FormatNumber(100.0 * count / std::max(matches, 1), "0") + " %"; };
  std::cout << "won by the offline opponent " << share(won) << ", by the simple one " << share(lost) << ", without end "
            << share(matches - won - lost) << "; " << base::FormatNumber(1.0 * turns / std::max(matches, 1), "0.0")
            << " turns a match\n";
  // One match without a winner is enough for exit code 1.
  return won + lost == matches ? 0 : 1;
}

}  // namespace arena
