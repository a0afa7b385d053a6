#include "server/tower_defence/course_desk.h"

#include <algorithm>

#include "content/catalogues.h"
#include "net/wire/account_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/players/account_messages.h"
#include "server/players/growth.h"
#include "server/players/users.h"
#include "server/shop/goods.h"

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

int TiersOf(std::string_view levelId) {
  for (const content::TDCourseSO& course : content::Get().courses)
    for (const content::TDLevelSO& level : course.levels)
      if (level.levelId.Text() == levelId) return level.DifficultyCount();
  return 0;
}

int BestWon(const User& user, const std::string& levelId) {
  auto found = user.completedTDLevels.find(levelId);
  return found == user.completedTDLevels.end() ? -1 : found->second;
}

const TDRewardInfo* RewardOf(const Economy& economy, std::string_view levelId, int tier) {
  auto found = std::ranges::find_if(
      economy.tdRewards, [&](const TDRewardInfo& reward) { return reward.levelId == levelId && reward.tier == tier; });
  return found == economy.tdRewards.end() ? nullptr : &*found;
}

}  // namespace

CourseDesk::CourseDesk(const DeskParts& parts) : _parts(parts) {
  parts.actions.On<Win>("submitTDLevelProgress", [this](const UserId& sender, const Win& win) {
    User user = _parts.users.Get(sender);
    KeepWin(user, win.levelId, win.difficulty);
    _parts.connections.Send(sender, net::TDProgressUpdated{win.levelId, BestWon(user, win.levelId)});
  });
  parts.actions.On<Wins>("submitTDLevelProgressBatch", [this](const UserId& sender, const Wins& wins) {
    User user = _parts.users.Get(sender);
    for (const Win& win : wins.entries) KeepWin(user, win.levelId, win.difficulty);
    _parts.connections.Send(sender, net::TDProgressSynced{user.completedTDLevels});
  });
  parts.actions.On("getTDRewards", [this](const UserId& sender) {
    _parts.connections.Send(
        sender, net::TDRewardConfig{_parts.data.economy.tdRewards, _parts.users.Get(sender).pendingTDRewards});
  });
  parts.actions.On<ClaimRequest>("claimTDReward", [this](const UserId& sender, const ClaimRequest& ask) {
    Claim(_parts.users.Get(sender), ask.levelId, ask.tier);
  });
}

// Who has played without a connection tells only the hardest win: it stands for those below it.
void CourseDesk::KeepWin(User& user, const std::string& levelId, int difficulty) {
  int before = BestWon(user, levelId);
  if (difficulty <= before || difficulty >= TiersOf(levelId)) return;
  user.completedTDLevels[levelId] = difficulty;
  net::TDRewardPending waiting;
  std::size_t waitedBefore = user.pendingTDRewards.size();
  for (int tier = before + 1; tier <= difficulty; ++tier) {
    const TDRewardInfo* reward = RewardOf(_parts.data.economy, levelId, tier);
    if (!reward) continue;
    user.pendingTDRewards.push_back(net::PendingKey(levelId, tier));
    waiting.goldEarned += reward->gold;
    waiting.xpEarned += reward->xp;
  }
  _parts.users.Save(user);
  if (user.pendingTDRewards.size() > waitedBefore) _parts.connections.Send(user.id, waiting);
}

void CourseDesk::Claim(User user, const std::string& levelId, int tier) {
  const Economy& economy = _parts.data.economy;
  const TDRewardInfo* reward = RewardOf(economy, levelId, tier);
  net::TDRewardClaimed answer{.levelId = levelId, .tier = tier};
  if (!reward || !std::erase(user.pendingTDRewards, net::PendingKey(levelId, tier)))
    return _parts.connections.Send(user.id, answer);

  answer.claimed = true;
  answer.chestCount = reward->chestCount;
  user.gold += answer.goldEarned = reward->gold;
  auto levels = GainXp(user, answer.xpEarned = reward->xp, economy);
  for (int i = 0; i < reward->chestCount; ++i) GiveChest(user, economy.tdChests.at(tier), "td");
  for (const std::string& itemId : reward->items) Unlock(user, {}, itemId);
  _parts.users.Save(user);

  _parts.connections.Send(user.id, answer);
  _parts.connections.Send(user.id, net::CurrencyResult{user.gold, user.diamonds});
  if (reward->xp > 0) _parts.connections.Send(user.id, XpMessage(user, reward->xp, "td", economy));
  if (!levels.empty()) _parts.connections.Send(user.id, LevelUpMessage(user, levels));
  if (!reward->items.empty()) _parts.connections.Send(user.id, InventoryOf(user, _parts.data.shop.commonItems));
}

}  // namespace server
