#pragma once
// What a ladder screen asks of the server, and which of the answers it still waits for: the search after a pause in
// typing, the jump to a player, and the pages above and below a list that is scrolled to its end.

#include "engine/ui/scroll_view.h"
#include "features/common.h"
#include "net/wire/ranking_records.h"

namespace features {

using RankingEntries = std::vector<net::RankingEntryInfo>;

class RankingRequests {
 public:
  static constexpr int PageSize = 25;
  static constexpr double SearchDebounceSec = 0.35, LoadingExpiry = 6;
  enum class Answer { Stale, Search, Around, Upper, Lower };

  static void AskForLadder();
  void AskAround(const std::string& userId);

  void ArmSearch();
  void CancelSearch() { _searchAt = _aroundRequestId = -1; }  // and a jump that is still to come
  bool FireDueSearch(std::string_view typed);  // whether one went out

  void Scrolled(const engine::ScrollView& scroll, const RankingEntries& shown, bool growsUpwards);
  void IgnoreScrollFor(double seconds);
  void ResetPaging() { _up = _down = {}; }

  Answer Take(const net::RankingPageInfo& page, bool isSearching);

  int total = 0;  // of ranked players, as last heard

 private:
  struct Loading {
    int requestId = -1;
    double sentAt = 0;
  };
  void AskForPage(Loading& loading, int offset, int count);

  int _requestSeq = 0, _searchRequestId = -1, _aroundRequestId = -1;
  Loading _up, _down;
  double _searchAt = -1, _ignoreScrollUntil = 0;
};

// Both give the entries that were new to the list.
RankingEntries JoinUpperPage(RankingEntries& list, const RankingEntries& page);
RankingEntries JoinLowerPage(RankingEntries& list, const net::RankingPageInfo& page);

}  // namespace features
