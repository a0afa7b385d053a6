/*
 * Turns stored accounts into a ranked list, as late as it can. A saved user is noted in _touched,
 * Settle moves the note to _changed, and the next query reads those users again and sorts if the
 * order may have moved. Until Settle runs, a save by the running message causes no reading.
 */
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
  // Losses stand crosswise because fewer are better: at equal rating and wins, 2 losses against 4
  // compare as 2 < 4, so the first is ahead.
  return std::tie(other.eloRating, other.rankedWins, one.rankedLosses) <
         std::tie(one.eloRating, one.rankedWins, other.rankedLosses);
}

}  // namespace

LadderStandings::LadderStandings(Store& store, Users& users) : _store(store) {
  for (UserId& id : store.Ids("user")) {
    _accounts.try_emplace(id, _accounts.size());
    _changed.insert(std::move(id));
  }
  users.saved.Connect([this](const UserId& id) {
    // An id already known keeps its number, so saving again doesn't change an account's age.
    _accounts.try_emplace(id, _accounts.size());
    _touched.insert(id);
  });
}

void LadderStandings::Settle() { _changed.merge(std::exchange(_touched, {})); }

const std::vector<RankingEntryInfo*>& LadderStandings::Ranks() {
  while (!_changed.empty()) {
    Follow(*_changed.begin());
    _changed.erase(_changed.begin());
  }
  if (!_isSorted) Sort();
  return _ranks;
}

void LadderStandings::Follow(const UserId& id) {
  auto user = _store.LoadSound<User>("user", id);
  if (!user || user->rankedWins + user->rankedDraws + user->rankedLosses == 0) {
    // _ranks still points at the erased entry, so it must be rebuilt before it is read.
    if (_players.erase(id)) _isSorted = false;
    return;
  }
  auto [place, isNew] = _players.try_emplace(id);
  RankingEntryInfo before = std::exchange(
      place->second, {place->second.rank, id, user->username, user->eloRating, user->rankedWins, user->rankedLosses,
                      user->rankedDraws, user->avatarId, user->borderId, user->nameStyleId});
  // If neither version is ahead of the other, as after a new avatar, the order stands, and _ranks
  // already points at the updated entry.
  if (isNew || IsAhead(before, place->second) || IsAhead(place->second, before)) _isSorted = false;
}

void LadderStandings::Sort() {
  _ranks.clear();
  for (auto& [id, entry] : _players) _ranks.push_back(&entry);
  std::ranges::sort(_ranks, [this](const RankingEntryInfo* one, const RankingEntryInfo* other) {
    if (IsAhead(*one, *other)) return true;
    return !IsAhead(*other, *one) && _accounts.at(one->userId) < _accounts.at(other->userId);
  });
  for (int rank = 0; RankingEntryInfo * entry : _ranks) entry->rank = ++rank;
  _isSorted = true;
}

int LadderStandings::RankOf(const UserId& userId) {
  Ranks();
  auto found = _players.find(userId);
  return found == _players.end() ? 0 : found->second.rank;
}

LadderStandings::Entries LadderStandings::Page(int offset, int count) {
  Entries page;
  // Total also brings _ranks up to date. With 10 ranked, offset 8 and count 5 give from 8 and to
  // 10, the last two.
  int from = base::Clamp(offset, 0, Total()), to = from + base::Clamp(count, 0, Total() - from);
  for (int i = from; i < to; ++i) page.push_back(*_ranks[static_cast<std::size_t>(i)]);
  return page;
}

LadderStandings::Entries LadderStandings::Around(const UserId& userId, int onEachSide) {
  // Rank 2 with 3 on each side gives offset 0 and count 5, so ranks 1 to 5.
  int rank = RankOf(userId), offset = std::max(rank - 1 - onEachSide, 0);
  return rank ? Page(offset, rank + onEachSide - offset) : Entries();
}

LadderStandings::Entries LadderStandings::Search(std::string_view partOfName, int atMost) {
  std::string wanted = base::Lower(base::Trim(partOfName));
  Entries found;
  for (const RankingEntryInfo* entry : Ranks()) {
    std::string name = base::Lower(entry->username);
    if (name == wanted) found.insert(found.begin(), *entry);  // or a short name could be found by no search
    else if (!wanted.empty() && name.find(wanted) != std::string::npos) found.push_back(*entry);
  }
  // Cut last, so that exact names, put in front, outlive better ranked partial matches.
  if (std::ssize(found) > atMost) found.resize(static_cast<std::size_t>(atMost));
  return found;
}

}  // namespace server
