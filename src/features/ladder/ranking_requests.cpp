/*
 * Sends the ladder's requests and tells which answers still count. Searches, jumps and pages draw
 * their numbers from one rising sequence, and Take compares an answer with the number last sent
 * for its kind, so a late answer to an older question falls out as stale. Scrolled turns the
 * position of a list into page requests, and the two join functions then merge a page by rank
 * without doubles.
 */
#include "features/ladder/ranking_requests.h"

#include "base/text.h"
#include "engine/objects/world.h"
#include "features/ladder/ranking_scroll.h"
#include "net/economy/ranking_channel.h"
#include "net/network_manager.h"

namespace features {
namespace {

using net::NetworkManager;

// Position 1 is the top of the list and 0 the bottom; a page is asked for slightly before either
// end.
constexpr float topTrigger = 0.98f, bottomTrigger = 0.02f;

double Now() { return engine::Time().realTime; }

}  // namespace

void RankingRequests::AskForLadder() { NetworkManager::Instance().ranking.GetRanking(); }

void RankingRequests::AskAround(const std::string& userId) {
  if (userId.empty()) return;
  _aroundRequestId = ++_requestSeq;
  NetworkManager::Instance().ranking.GetRankingAround(userId, _aroundRequestId);
}

void RankingRequests::ArmSearch() {
  // Typing again moves the time on, so one search goes out after the last key. A jump still under
  // way is dropped too.
  CancelSearch();
  _searchAt = Now() + SearchDebounceSec;
}

bool RankingRequests::FireDueSearch(std::string_view typed) {
  if (_searchAt <= 0 || Now() < _searchAt) return false;
  // Disarmed before the text is tested, so a blank field does not come up again in the next frame.
  _searchAt = -1;
  std::string text(base::Trim(typed));
  if (text.empty()) return false;
  _searchRequestId = ++_requestSeq;
  NetworkManager::Instance().ranking.SearchRanking(text, _searchRequestId);
  return true;
}

void RankingRequests::IgnoreScrollFor(double seconds) { _ignoreScrollUntil = Now() + seconds; }

void RankingRequests::Scrolled(const engine::ScrollView& scroll, const RankingEntries& shown, bool growsUpwards) {
  // A list that fits its window has no real ends to reach.
  if (Now() < _ignoreScrollUntil || RankingScroll::HiddenHeight(scroll) <= 1) return;
  for (Loading* loading : {&_up, &_down})
    if (Now() - loading->sentAt > LoadingExpiry) loading->sentAt = 0;
  if (shown.empty()) return;

  int first = shown.front().rank, last = shown.back().rank;
  if (growsUpwards && scroll.Position().y >= topTrigger && first > 1) {
    // The offset counts the ranks skipped. From rank 40 it is 14 with 25 entries, ranks 15 to 39;
    // from rank 10 it is 0 with 9, so the page stops short of what is already shown.
    int offset = std::max(first - 1 - PageSize, 0);
    AskForPage(_up, offset, first - 1 - offset);
  }
  if (scroll.Position().y <= bottomTrigger && last > 0 && last < total) AskForPage(_down, last, PageSize);
}

void RankingRequests::AskForPage(Loading& loading, int offset, int count) {
  // One page at a time in each direction, as scrolling calls this again and again.
  if (loading.sentAt > 0) return;
  loading = {++_requestSeq, Now()};
  NetworkManager::Instance().ranking.GetRankingPage(offset, count, loading.requestId);
}

RankingRequests::Answer RankingRequests::Take(const net::RankingPageInfo& page, bool isSearching) {
  if (page.totalPlayers > 0) total = page.totalPlayers;
  if (page.mode == "search") return isSearching && page.requestId == _searchRequestId ? Answer::Search : Answer::Stale;
  if (page.mode == "around") {
    if (page.requestId != _aroundRequestId) return Answer::Stale;
    // A jump replaces the list, so pages asked for around the old one no longer fit.
    ResetPaging();
    return Answer::Around;
  }
  auto ends = [&](Loading& loading) {
    if (page.requestId != loading.requestId) return false;
    loading = {};
    return true;
  };
  return ends(_up) ? Answer::Upper : ends(_down) ? Answer::Lower : Answer::Stale;
}

RankingEntries JoinUpperPage(RankingEntries& list, const RankingEntries& page) {
  RankingEntries added;
  for (const net::RankingEntryInfo& entry : page)
    if (!list.empty() && entry.rank < list.front().rank) added.push_back(entry);
  // Goes in as one block, so the page keeps its own order ahead of the old entries.
  list.insert(list.begin(), added.begin(), added.end());
  return added;
}

RankingEntries JoinLowerPage(RankingEntries& list, const net::RankingPageInfo& page) {
  // After a change of tabs the page may belong to the other list, and would leave a gap in the ranks.
  if (list.empty() || page.offset > list.back().rank) return {};
  RankingEntries added;
  for (const net::RankingEntryInfo& entry : page.entries)
    if (entry.rank > list.back().rank) added.push_back(list.emplace_back(entry));
  return added;
}

}  // namespace features
