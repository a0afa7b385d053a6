#pragma once
// The player's own puzzles, page after page. A progressive query shows each page as it comes; any other collects them
// in the background, and the old list stays until the new one is whole.

#include "features/community/lists/puzzle_choice.h"
#include "net/wire/puzzle_records.h"

namespace features {

class MyPuzzlesPages {
 public:
  enum class ListState { Loading, Ready, Error, Offline };
  static constexpr int PageSize = 25, MaxAutoPages = 10;

  std::string appliedSearch;

  const PuzzleList& Puzzles() const { return _puzzles; }
  ListState State() const { return _state; }
  bool Loading() const { return _awaitingFull || _awaitingMore; }
  bool IsCollecting() const { return _buffer.has_value(); }
  bool HasAll() const {
    return _state == ListState::Ready && !Loading() && !IsCollecting() && _nextCursor.empty() && appliedSearch.empty();
  }

  void Query(bool progressive);
  void StopWaiting() { _awaitingFull = _awaitingMore = false; }
  // Each tells whether anything has changed.
  bool RequestNextPage();
  bool Take(const net::PuzzleListPage& page);
  bool GiveUpAfter(float seconds);

 private:
  void Send(const net::Text& cursor);

  PuzzleList _puzzles;
  std::optional<PuzzleList> _buffer;  // of a query in the background
  std::string _nextCursor;
  ListState _state = ListState::Loading;
  bool _awaitingFull = false, _awaitingMore = false;
  double _sentAt = 0;
  int _pagesLoaded = 0;
};

}  // namespace features
