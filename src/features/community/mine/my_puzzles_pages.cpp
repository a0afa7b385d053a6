/*
 * Loads the player's puzzles by cursor. Query starts over, and each page that Take accepts asks
 * for the next until the cursor runs out or MaxAutoPages is reached. The two awaiting flags tell
 * which answer is expected.
 */
#include "features/community/mine/my_puzzles_pages.h"

#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"

namespace features {
namespace {

bool IsConnected() { return net::NetworkManager::Instance().IsConnected(); }

}  // namespace

void MyPuzzlesPages::Query(bool progressive) {
  StopWaiting();
  _buffer.reset();
  if (progressive) _puzzles.clear();
  if (!IsConnected()) {
    _state = ListState::Offline;
    return;
  }
  if (_puzzles.empty()) _state = ListState::Loading;
  else _buffer.emplace();
  _nextCursor.clear();
  _pagesLoaded = 0;
  _awaitingFull = true;
  Send({});
}

bool MyPuzzlesPages::RequestNextPage() {
  if (!IsConnected() || _nextCursor.empty() || Loading()) return false;
  _awaitingMore = true;
  Send(_nextCursor);
  return true;
}

void MyPuzzlesPages::Send(const net::Text& cursor) {
  _sentAt = engine::Time().realTime;
  net::NetworkManager::Instance().puzzles.SendGetMyPuzzles(PageSize, cursor, appliedSearch);
}

bool MyPuzzlesPages::Take(const net::PuzzleListPage& page) {
  if (page.AppliedSearch && page.AppliedSearch != appliedSearch) return false;
  // Clears the flag while testing it, so a second answer to one request is refused.
  if (!std::exchange(page.AppendToList ? _awaitingMore : _awaitingFull, false)) return false;
  AppendUnlisted(_buffer ? *_buffer : _puzzles, page.Puzzles);
  _nextCursor = net::OrEmpty(page.NextCursor);
  // The tenth page ends the automatic run even if a cursor is left; RequestNextPage then brings
  // one page per call.
  bool goesOn = ++_pagesLoaded < MaxAutoPages && !_nextCursor.empty();
  if (_buffer && !goesOn) _puzzles = *std::exchange(_buffer, std::nullopt);
  if (!_buffer) _state = ListState::Ready;
  if (goesOn) RequestNextPage();
  return true;
}

bool MyPuzzlesPages::GiveUpAfter(float seconds) {
  if (!Loading() || engine::Time().realTime - _sentAt <= seconds) return false;
  // A background query drops its partial buffer, and the old list and state stay.
  if (_buffer) _buffer.reset();
  else if (_awaitingFull) _state = ListState::Error;
  StopWaiting();
  return true;
}

}  // namespace features
