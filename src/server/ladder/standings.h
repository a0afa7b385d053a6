#pragma once
// The ladder: everybody who has ever finished a ranked duel, the best first. No two share a rank. A message sees it as
// the one before has left it.

#include <map>
#include <set>

#include "net/wire/ranking_records.h"
#include "server/players/user.h"

namespace server {

class Store;
class Users;

class LadderStandings {
 public:
  using Entries = std::vector<net::RankingEntryInfo>;

  LadderStandings(Store& store, Users& users);
  void Settle();  // after each message, whatever came of it

  Entries All() { return Page(0, Total()); }
  int Total() { return static_cast<int>(Ranks().size()); }
  int RankOf(const UserId& userId);  // 0: not ranked

  Entries Page(int offset, int count);
  Entries Around(const UserId& userId, int onEachSide);  // none for who is not ranked
  Entries Search(std::string_view partOfName, int atMost);

 private:
  // Reads again who has changed since the last time.
  const std::vector<net::RankingEntryInfo*>& Ranks();
  void Follow(const UserId& userId);
  void Sort();

  Store& _store;
  std::map<UserId, std::size_t> _accounts;  // numbered by age
  std::map<UserId, net::RankingEntryInfo> _players;
  std::vector<net::RankingEntryInfo*> _ranks;
  bool _isSorted = true;
  std::set<UserId> _touched, _changed;  // by the running message, and by those before it
};

}  // namespace server
