/*
 * Keeps in memory what the server has told about rewards for first wins. Replace takes in a whole
 * answer, and the queries then look up a level and tier by the one key that net::PendingKey makes
 * of them. A claim goes from BeginClaim, which marks it as under way, to EndClaim, which takes it
 * off the pending ones.
 */
#include "features/tower_defence/course_rewards.h"

#include "features/tower_defence/course_choice.h"
#include "net/wire/economy_records.h"

namespace features {

using net::TDRewardInfo;

const TDRewardInfo& CourseRewards::Of(std::string_view levelId, int tier) const {
  // Static, so that a miss can return a reference that stays valid after the call.
  static const TDRewardInfo nothing;
  auto found = _rewards.find(net::PendingKey(levelId, tier));
  return found == _rewards.end() ? nothing : found->second;
}

bool CourseRewards::IsPending(std::string_view levelId, int tier) const {
  return _pending.contains(net::PendingKey(levelId, tier));
}

bool CourseRewards::HasPending(std::string_view levelId) const {
  for (int tier = 0; tier < TierCount; ++tier)
    if (IsPending(levelId, tier)) return true;
  return false;
}

bool CourseRewards::IsClaiming(std::string_view levelId, int tier) const {
  return _claiming == net::PendingKey(levelId, tier);
}

void CourseRewards::Replace(const std::vector<TDRewardInfo>& rewards, const std::vector<std::string>& pending) {
  _rewards.clear();
  for (const TDRewardInfo& reward : rewards) _rewards[net::PendingKey(reward.levelId, reward.tier)] = reward;
  _pending = {pending.begin(), pending.end()};
  _isLoaded = true;
}

bool CourseRewards::BeginClaim(std::string_view levelId, int tier) {
  if (levelId.empty() || !IsPending(levelId, tier) || IsClaiming(levelId, tier)) return false;
  _claiming = net::PendingKey(levelId, tier);
  return true;
}

void CourseRewards::EndClaim(std::string_view levelId, int tier) {
  _pending.erase(net::PendingKey(levelId, tier));
  _claiming.clear();
}

}  // namespace features
