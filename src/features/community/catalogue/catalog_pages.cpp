/*
 * Asks the server for public puzzles page by page and keeps the pages that fit the current query.
 * A first page replaces the list, and a farther one is added behind it, asked for with the cursor
 * of the last page taken. The count of first pages under way, the flag for a farther page and the
 * list state decide together which answers Take lets in.
 */
#include "features/community/catalogue/catalog_pages.h"

#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"

namespace features {

using net::NetworkManager;

bool CatalogPages::AskMissing() {
  // The exchange stands first in the condition, so the count is cleared whatever the state is, and
  // AskFirst then counts from 1 again.
  bool wantsFirst = std::exchange(_fullOutstanding, 0) > 0 || _state != ListState::Ready;
  // Cleared before AskMore runs, since AskMore refuses while the flag is set.
  bool wantsMore = std::exchange(_loadMoreInFlight, false);
  if (!wantsFirst) return wantsMore && AskMore();
  AskFirst();
  return true;
}

void CatalogPages::AskFirst() {
  ++_fullOutstanding;
  _fullSentAt = engine::Time().realTime;
  _nextCursor.clear();
  _loadMoreInFlight = false;
  _puzzles.clear();
  _state = ListState::Loading;
  Send({});
}

bool CatalogPages::AskMore() {
  if (!HasMore() || AwaitsMore() || AwaitsFirst()) return false;
  _loadMoreInFlight = true;
  _loadMoreSentAt = engine::Time().realTime;
  Send(_nextCursor);
  return true;
}

void CatalogPages::Send(const net::Text& cursor) const {
  NetworkManager::Instance().puzzles.SendGetPublicPuzzles(
      {.search = query.appliedSearch,
       .limit = PageSize,
       .cursor = cursor,
       .statusFilter = query.onlyValidated ? "Validated" : "",
       .maxTurns = query.maxTurns,
       .pawnIds = query.pawnFilter.empty() ? net::Texts() : std::vector{query.pawnFilter},
       .sort = query.SortKey(),
       .hideSolved = query.hideSolved});
}

bool CatalogPages::Take(const net::PuzzleListPage& page) {
  if (page.AppendToList ? !AwaitsMore() : !AwaitsFirst()) return false;
  // Counted off before the checks below: after two quick tab changes 2 are outstanding, the first
  // answer lowers that to 1 and is refused for its sort, and the second is still awaited.
  if (!page.AppendToList && _fullOutstanding > 0) --_fullOutstanding;  // also one that comes too late
  if (page.AppliedSort && page.AppliedSort != query.SortKey()) return false;
  if (page.AppliedSearch && page.AppliedSearch != query.appliedSearch) return false;
  if (page.AppendToList) {
    _loadMoreInFlight = false;
    AppendUnlisted(_puzzles, page.Puzzles);
  } else {
    _puzzles = page.Puzzles;
  }
  _nextCursor = net::OrEmpty(page.NextCursor);
  _state = ListState::Ready;
  return true;
}

bool CatalogPages::GiveUpAfter(float seconds) {
  double now = engine::Time().realTime;
  bool isFirstLate = AwaitsFirst() && now - _fullSentAt > seconds;
  bool isMoreLate = AwaitsMore() && now - _loadMoreSentAt > seconds;
  if (isFirstLate) {
    _state = ListState::Error;
    // With the count at 0 and the state no longer Loading, AwaitsFirst is false, so Take refuses a
    // first page that comes after this.
    _fullOutstanding = 0;
  }
  if (isMoreLate) _loadMoreInFlight = false;
  return isFirstLate || isMoreLate;
}

}  // namespace features
