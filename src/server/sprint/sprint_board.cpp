/*
 * Keeps the best sprint of each player and shows a player's place among all of them. Enter
 * replaces a stored best only with a higher score, and StandingOf loads and sorts all bests anew
 * for each call.
 */
#include "server/sprint/sprint_board.h"

#include <algorithm>

#include "base/date.h"
#include "server/players/users.h"
#include "server/store.h"

namespace server {
namespace {

constexpr std::string_view bestKind = "sprint best";
constexpr int rowsAbove = 5, rowsBelow = 3;

struct BestSprint {
  UserId user;
  int score = 0;
  std::int64_t moment = 0;
  FIELDS(BestSprint, user, score, moment)
};

}  // namespace

bool SprintBoard::Enter(const UserId& user, int score, std::int64_t moment) {
  // No stored best counts as 0, so a score of 0 is never entered. An equal score keeps the earlier
  // moment, which ranks higher.
  if (score <= _store.Load<BestSprint>(bestKind, user).value_or(BestSprint()).score) return false;
  _store.Save(bestKind, user, BestSprint{user, score, moment});
  // Raised after saving, so listeners already find the new best in the store.
  bettered.Raise(user, score);
  return true;
}

net::SprintStanding SprintBoard::StandingOf(const UserId& user) {
  std::vector<BestSprint> all = _store.LoadAll<BestSprint>(bestKind);
  // The negated score puts high scores first; among equals the earlier moment wins.
  std::ranges::stable_sort(all, {}, [](const BestSprint& best) { return std::pair(-best.score, best.moment); });
  int count = static_cast<int>(all.size());
  int own =
      static_cast<int>(std::ranges::find(all, user, &BestSprint::user) - all.begin()) + 1;  // unranked: behind all

  std::vector<core::SprintLeaderboardEntry> slice;
  for (int rank = 1; rank <= count; ++rank) {
    // Ranks 1 and 10 are shown besides the player's surroundings. For rank 20 that gives 1, 10 and
    // 15 to 23; an unranked player among 30 counts as 31 and sees 1, 10 and 26 to 30.
    if (rank != 1 && rank != 10 && (rank < own - rowsAbove || rank > own + rowsBelow)) continue;
    const BestSprint& best = all[rank - 1];
    PlayerCard player = _users.CardOf(best.user);
    slice.push_back({.UserId = best.user,
                     .Username = player.username,
                     .BestScore = best.score,
                     .EndedAt = base::IsoText(best.moment),
                     .Rank = rank,
                     .AvatarId = player.avatarId});
  }
  return {count, own <= count ? own : 0, std::move(slice)};
}

}  // namespace server
