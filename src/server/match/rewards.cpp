/*
 * Turns the end of a match into gold, experience, rating and progress in quests. For a duel, the
 * first Pay works out score and rating change per player and passes them to the second, which
 * books everything in one save and then tells the player. A Versus has its players paid through
 * the second one directly.
 */
#include "server/match/rewards.h"

#include "core/rules/xp_rewards.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/match/duel_summary.h"
#include "server/players/account_messages.h"
#include "server/players/growth.h"
#include "server/players/users.h"

namespace server {

void Rewards::Pay(const DuelSummary& summary) {
  const Duel& duel = summary.duel();
  for (const Seat& seat : duel.seats) {
    if (seat.bot) continue;
    // Compares addresses, so seat has to be a reference into the duel's two seats.
    const Seat& opponent = duel.seats[&seat == &duel.seats[0] ? 1 : 0];
    double score = ScoreOf(seat.userId, summary.WinnerId());
    // Against a bot, a ranked match neither changes the rating nor counts as ranked.
    bool isRanked = duel.state.MatchType == core::MatchType::Ranked && !opponent.bot;
    // Both ratings are those copied into the seats, so paying the first player doesn't shift the
    // change of the second.
    int change = isRanked ? RatingChange(seat.stats.eloRating, opponent.stats.eloRating, score) : 0;
    User user = _parts.users.Get(seat.userId);
    if (isRanked) CountRanked(user, score);
    Pay(std::move(user), static_cast<int>(duel.turns.size()), score, change,
        DeedsOnBoard(duel, summary.TallyOf(seat), score == 1));
  }
}

void Rewards::Pay(User user, int turns, double score, int ratingChange, Deeds deeds) {
  const Economy& economy = _parts.data.economy;
  int xp = core::XpRewards::ComputeMatchXp(turns, score == 1);
  int gold = score == 1 ? economy.goldForWin : score == 0 ? economy.goldForLoss : economy.goldForDraw;
  if (!turns) gold = 0;  // nobody gets rich by giving up
  user.gold += gold;
  user.eloRating += ratingChange;
  auto levels = GainXp(user, xp, economy);
  deeds.merge(DeedsOfMatch(turns, score == 1));
  auto completed = QuestBook(user, _parts.data.quests, _parts.clock.Now()).Advance(deeds);
  // Saved once after the last change and before the messages, which thus tell what is booked.
  _parts.users.Save(user);

  Tell(user, net::MatchRewards{gold, ratingChange, user.eloRating, std::move(completed)});
  Tell(user, XpMessage(user, xp, "match", economy));
  if (!levels.empty()) Tell(user, LevelUpMessage(user, levels));
}

void Rewards::Tell(const User& user, const net::Letter& letter) {
  if (int late = _parts.data.rules.waits.rewards) _parts.connections.SendIn(late, user.id, letter);
  else _parts.connections.Send(user.id, letter);
}

}  // namespace server
