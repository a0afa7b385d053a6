/*
 * Answers what players send about solo tower defence levels: wins one by one or in a batch, a look
 * at the rewards, and claims. A win raises the player's best tier on that level and puts the
 * rewards of the newly won tiers on his pending list. A claim takes a reward off that list and
 * pays it. The user record carries both steps, so it is saved before the player hears of them.
 */
#include "server/desks.h"

#include <algorithm>

#include "content/catalogues.h"
#include "net/wire/account_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/players/account_messages.h"
#include "server/players/users.h"

namespace server {
namespace {

using net::TDRewardInfo;

struct Win {
  std::string levelId;
  int difficulty = 0;
  FIELDS(Win, levelId, difficulty)
};

struct Wins {
  std::vector<Win> entries;
  FIELDS(Wins, entries)
};

struct ClaimRequest {
  std::string levelId;
  int tier = 0;
  FIELDS(ClaimRequest, levelId, tier)
};

// A level that is in no course has 0 tiers, which makes KeepWin turn down every win on it.
int TiersOf(std::string_view levelId) {
  for (const content::TDCourseSO& course : content::Get().courses)
    for (const content::TDLevelSO& level : course.levels)
      if (level.levelId.Text() == levelId) return level.DifficultyCount();
  return 0;
}

// Tiers count from 0, so a level not yet won gives -1 and a win on tier 0 still counts as better.
int BestWon(const User& user, const std::string& levelId) {
  auto found = user.completedTDLevels.find(levelId);
  return found == user.completedTDLevels.end() ? -1 : found->second;
}

// The pointer leads into the economy's own list, and is null where a tier brings nothing.
const TDRewardInfo* RewardOf(const Economy& economy, std::string_view levelId, int tier) {
  auto found = std::ranges::find_if(
      economy.tdRewards, [&](const TDRewardInfo& reward) { return reward.levelId == levelId && reward.tier == tier; });
  return found == economy.tdRewards.end() ? nullptr : &*found;
}

// Who has played without a connection tells only the hardest win: it stands for those below it.
void KeepWin(const DeskParts& parts, User& user, const std::string& levelId, int difficulty) {
  int before = BestWon(user, levelId);
  // Valid tiers run from 0 to the level's count less one. Negative ones fail the first test, since
  // the best is at least -1, and so do repeated wins.
  if (difficulty <= before || difficulty >= TiersOf(levelId)) return;
  user.completedTDLevels[levelId] = difficulty;
  net::TDRewardPending waiting;
  std::size_t waitedBefore = user.pendingTDRewards.size();
  // Starts above the old best, so no tier is put on the list twice. With a best of 0 and a win on
  // tier 2, tiers 1 and 2 are added and their gold and experience summed up.
  for (int tier = before + 1; tier <= difficulty; ++tier) {
    const TDRewardInfo* reward = RewardOf(parts.data.economy, levelId, tier);
    if (!reward) continue;
    user.pendingTDRewards.push_back(net::PendingKey(levelId, tier));
    waiting.goldEarned += reward->gold;
    waiting.xpEarned += reward->xp;
  }
  parts.users.Save(user);
  // Tiers without a reward add nothing, so a new best may be kept without this message.
  if (user.pendingTDRewards.size() > waitedBefore) parts.connections.Send(user.id, waiting);
}

void Claim(const DeskParts& parts, User user, const std::string& levelId, int tier) {
  const Economy& economy = parts.data.economy;
  const TDRewardInfo* reward = RewardOf(economy, levelId, tier);
  net::TDRewardClaimed answer{.levelId = levelId, .tier = tier};
  // The key on the pending list is the right to the reward. If it isn't there, because the tier
  // wasn't won or was claimed before, erase removes 0 entries and the answer goes out with claimed
  // unset.
  if (!reward || !std::erase(user.pendingTDRewards, net::PendingKey(levelId, tier)))
    return parts.connections.Send(user.id, answer);

  // PayPrizes gets the id and not this copy, and its result replaces the copy below. The removal
  // therefore has to be saved first.
  parts.users.Save(user);
  answer.claimed = true;
  answer.goldEarned = reward->gold;
  answer.xpEarned = reward->xp;
  answer.chestCount = reward->chestCount;
  parts.connections.Send(user.id, answer);
  // One claim brings chests of a single kind, chosen by the tier: a chestCount of 2 gives the same
  // id twice.
  std::vector<std::string> chests(static_cast<std::size_t>(reward->chestCount), economy.tdChests.at(tier));
  user = PayPrizes(parts, user.id, "td", {reward->gold, 0, reward->xp, std::move(chests), reward->items});
  parts.connections.Send(user.id, net::CurrencyResult{user.gold, user.diamonds});
}

}  // namespace

// The handlers hold parts by reference, so it must live as long as they can be called.
void AnswerCourses(const DeskParts& parts) {
  parts.actions.On<Win>("submitTDLevelProgress", [&parts](const UserId& sender, const Win& win) {
    User user = parts.users.Get(sender);
    KeepWin(parts, user, win.levelId, win.difficulty);
    // Tells the best tier after the win was looked at, not the one sent in. A refused win on a
    // level never won is answered with -1.
    parts.connections.Send(sender, net::TDProgressUpdated{win.levelId, BestWon(user, win.levelId)});
  });
  parts.actions.On<Wins>("submitTDLevelProgressBatch", [&parts](const UserId& sender, const Wins& wins) {
    User user = parts.users.Get(sender);
    // All entries work on the same user, so later ones see what earlier ones changed: tier 2
    // followed by tier 1 on one level leaves 2.
    for (const Win& win : wins.entries) KeepWin(parts, user, win.levelId, win.difficulty);
    parts.connections.Send(sender, net::TDProgressSynced{user.completedTDLevels});
  });
  parts.actions.On("getTDRewards", [&parts](const UserId& sender) {
    parts.connections.Send(sender,
                           net::TDRewardConfig{parts.data.economy.tdRewards, parts.users.Get(sender).pendingTDRewards});
  });
  parts.actions.On<ClaimRequest>("claimTDReward", [&parts](const UserId& sender, const ClaimRequest& ask) {
    Claim(parts, parts.users.Get(sender), ask.levelId, ask.tier);
  });
}

}  // namespace server
