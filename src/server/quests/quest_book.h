#pragma once
// A player's quests of today and of this week. Nothing here saves the user or tells anybody.

#include "core/model/server_records.h"
#include "net/wire/economy_records.h"
#include "server/data.h"
#include "server/players/user.h"

namespace core {
struct AchievementTally;
}

namespace server {

struct Duel;

using Deeds = std::map<std::string, int>;  // how often a player has met each condition

Deeds DeedsOfMatch(int turns, bool hasWon);                                              // of any kind
Deeds DeedsOnBoard(const Duel& duel, const core::AchievementTally& tally, bool hasWon);  // what a duel adds to those

class QuestBook {
 public:
  QuestBook(User& user, const Quests& quests, std::int64_t now);  // forgets earlier days and weeks, not what they owe

  const std::vector<core::QuestInfo>& List() const { return _list; }
  std::vector<net::CompletedQuestInfo> Advance(const Deeds& deeds);  // gives those that this completes
  std::optional<core::QuestInfo> Claim(const std::string& questKey);  // none unless its reward is waiting
  std::vector<core::QuestInfo> ClaimOverdue();  // all that was earned, but not claimed before its day or week ended

 private:
  void Add(const QuestTemplate& quest, const std::string& period, std::int64_t number);
  void FindOverdue(const std::vector<std::vector<QuestTemplate>>& offered, const std::string& period);
  core::QuestInfo Describe(const QuestTemplate& quest, const std::string& period, const std::string& key) const;

  User& _user;
  std::vector<core::QuestInfo> _list, _overdue;
};

}  // namespace server
