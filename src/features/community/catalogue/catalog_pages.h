#pragma once
// What the catalogue has asked the server for, and the pages that came.

#include "features/community/lists/puzzle_choice.h"
#include "net/wire/puzzle_records.h"

namespace features {

struct CatalogQuery {
  enum class SortTab { Popular, Trending, New, Hard, Gems, Express };
  static constexpr std::string_view SortKeys[] = {"popular", "trending", "new", "hard", "gems", "express"};

  SortTab sort = SortTab::Popular;
  std::string appliedSearch, pawnFilter;
  bool onlyValidated = false, hideSolved = false;
  int maxTurns = 0;

  std::string SortKey() const { return std::string(SortKeys[static_cast<int>(sort)]); }
  bool AnyFilterActive() const {
    return !appliedSearch.empty() || onlyValidated || maxTurns > 0 || !pawnFilter.empty();
  }
};

class CatalogPages {
 public:
  enum class ListState { Loading, Ready, Error };
  static constexpr int PageSize = 25;

  CatalogQuery query;

  const PuzzleList& Puzzles() const { return _puzzles; }
  ListState State() const { return _state; }
  bool HasMore() const { return !_nextCursor.empty(); }
  bool AwaitsFirst() const { return _fullOutstanding > 0 || _state == ListState::Loading; }
  bool AwaitsMore() const { return _loadMoreInFlight; }

  void Forget() { _state = ListState::Loading; }  // the list is wanted anew

  void AskFirst();
  // Each tells whether anything has changed.
  bool AskMissing();  // with a new connection; what is listed stays, with the player's place in it
  bool AskMore();
  bool Take(const net::PuzzleListPage& page);
  bool GiveUpAfter(float seconds);

 private:
  void Send(const net::Text& cursor) const;

  PuzzleList _puzzles;
  std::string _nextCursor;
  ListState _state = ListState::Loading;
  int _fullOutstanding = 0;
  bool _loadMoreInFlight = false;
  double _fullSentAt = 0, _loadMoreSentAt = 0;
};

}  // namespace features
