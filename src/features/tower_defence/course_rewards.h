#pragma once
// What the server has said that first wins bring, and which of that waits to be claimed.

#include <set>

#include "net/wire/economy_records.h"

namespace features {

class CourseRewards {
 public:
  bool IsLoaded() const { return _isLoaded; }
  const net::TDRewardInfo& Of(std::string_view levelId, int tier) const;  // an empty one where none is known
  bool IsPending(std::string_view levelId, int tier) const;
  bool HasPending(std::string_view levelId) const;
  bool IsClaiming(std::string_view levelId, int tier) const;

  void Replace(const std::vector<net::TDRewardInfo>& rewards, const std::vector<std::string>& pending);
  bool BeginClaim(std::string_view levelId, int tier);  // false: there is nothing to ask for
  void EndClaim(std::string_view levelId, int tier);    // granted or not

 private:
  std::map<std::string, net::TDRewardInfo> _rewards;  // by pending key
  std::set<std::string> _pending;
  std::string _claiming;
  bool _isLoaded = false;
};

}  // namespace features
