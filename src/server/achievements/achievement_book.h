#pragma once
// Every player's totals and reached levels, in the store. Counting only notes what happened: `Settle`, at the end of
// whatever the server is doing, unlocks what has been reached and tells each player in one message.

#include <functional>
#include <set>

#include "core/achievements/achievement_catalog.h"
#include "net/wire/achievement_records.h"
#include "server/players/user.h"

namespace server {

class Careers;
class Clock;
class Connections;
class Store;
class Users;
struct Data;

struct AchievementPage {
  core::StatTotals totals;
  std::map<std::string, std::int64_t> unlockedAt;  // by the level's api
  std::string titleApi;
  std::vector<std::string> showcase;  // achievements, not levels: a pin grows with its achievement
  FIELDS(AchievementPage, totals, unlockedAt, titleApi, showcase)

  int LevelOf(const core::AchievementDef& def) const;
};

struct AchievementRarity {
  int players = 0;
  std::map<std::string, int> holders;  // by the level's api
  FIELDS(AchievementRarity, players, holders)

  float PercentOf(const std::string& api) const;
};

class AchievementBook {
 public:
  struct Parts {
    Store& store;
    Clock& clock;
    Connections& connections;
    Users& users;
    Careers& careers;
    const Data& data;
  };
  explicit AchievementBook(const Parts& parts);

  AchievementPage PageOf(const UserId& userId);
  AchievementRarity Rarity();
  const core::AchievementCatalog::Ids& HiddenChampions() const { return _hiddenChampions; }
  void SaveDisplay(const UserId& userId, const std::string& titleApi, const std::vector<std::string>& showcase);

  void Count(const UserId& userId, const std::function<void(core::StatTotals&)>& count);
  void Add(const UserId& userId, const std::string& stat);
  void AddOnce(const UserId& userId, const std::string& stat, const std::string& thing);  // however often it is told
  void Raise(const UserId& userId, const std::string& stat, std::int64_t atLeast);
  void Touch(const UserId& userId) { _touched.insert(userId); }  // something that the player has or is may have changed

  enum class Telling { Aloud, Quietly };
  void Settle(Telling telling = Telling::Aloud);
  void Forget() { _touched.clear(); }  // after the store was rolled back

 private:
  std::optional<AchievementPage> Open(const User& user);
  std::vector<net::AchievementUnlock> Unlock(const User& user, AchievementPage& page);
  void Tell(const UserId& userId, std::vector<net::AchievementUnlock> unlocks);

  Parts _parts;
  core::AchievementCatalog::Ids _hiddenChampions;
  std::set<UserId> _touched;
};

}  // namespace server
