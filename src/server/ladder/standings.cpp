#include "server/ladder/standings.h"

#include "base/maths.h"
#include "base/text.h"
#include "server/players/users.h"
#include "server/store.h"

namespace server {
namespace {

using net::RankingEntryInfo;

// Between equal ratings more wins decide, then fewer losses; after those the older account.
bool IsAhead(const RankingEntryInfo& one, const RankingEntryInfo& other) {
  return std::tie(other.eloRating, other.rankedWins, one.rankedLosses) <
         std::tie(one.eloRating, one.rankedWins, other.rankedLosses);
}

}  // namespace

LadderStandings::LadderStandings(Store& store, Users& users) {
  for (const UserId& id : store.Ids("user")) {
    User user = users.Get(id);
    if (user.rankedWins + user.rankedDraws + user.rankedLosses == 0) continue;
    _entries.push_back({0, id, user.username, user.eloRating, user.rankedWins, user.rankedLosses, user.rankedDraws,
                        user.avatarId, user.borderId, user.nameStyleId});
  }
  std::ranges::stable_sort(_entries, &IsAhead);
  for (int rank = 0; RankingEntryInfo& entry : _entries) entry.rank = ++rank;
}

int LadderStandings::RankOf(const UserId& userId) const {
  auto found = std::ranges::find(_entries, userId, &RankingEntryInfo::userId);
  return found == _entries.end() ? 0 : found->rank;
}

LadderStandings::Entries LadderStandings::Page(int offset, int count) const {
  int from = base::Clamp(offset, 0, Total());
  return {_entries.begin() + from, _entries.begin() + from + base::Clamp(count, 0, Total() - from)};
}

LadderStandings::Entries LadderStandings::Around(const UserId& userId, int onEachSide) const {
  int rank = RankOf(userId), offset = std::max(rank - 1 - onEachSide, 0);
  return rank ? Page(offset, rank + onEachSide - offset) : Entries();
}

LadderStandings::Entries LadderStandings::Search(std::string_view partOfName, int atMost) const {
  std::string wanted = base::Lower(base::Trim(partOfName));
  Entries found;
  for (const RankingEntryInfo& entry : _entries) {
    std::string name = base::Lower(entry.username);
    if (name == wanted) found.insert(found.begin(), entry);  // or a short name could be found by no search
    else if (!wanted.empty() && name.find(wanted) != std::string::npos) found.push_back(entry);
  }
  if (std::ssize(found) > atMost) found.resize(static_cast<std::size_t>(atMost));
  return found;
}

}  // namespace server
