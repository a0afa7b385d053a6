#pragma once
// The ladder at one moment: everybody who has ever finished a ranked duel, the best first. No two share a rank.

#include <span>

#include "net/wire/ranking_records.h"
#include "server/players/user.h"

namespace server {

class Store;
class Users;

class LadderStandings {
 public:
  using Entries = std::vector<net::RankingEntryInfo>;

  LadderStandings(Store& store, Users& users);

  const Entries& All() const { return _entries; }
  int Total() const { return static_cast<int>(_entries.size()); }
  int RankOf(const UserId& userId) const;  // 0: not ranked

  Entries Page(int offset, int count) const;
  Entries Around(const UserId& userId, int onEachSide) const;  // none for who is not ranked
  Entries Search(std::string_view partOfName, int atMost) const;

 private:
  Entries _entries;
};

}  // namespace server
