/*
 * Carries each desk's answers to the player and turns pages for them. A handler registered with On
 * runs inside Reply, which sends its letter or turns a thrown PuzzleRefusal into an error in the
 * player's language. Page takes covers already filtered and sorted, and loads full puzzles only as
 * far as the page reaches.
 */
#include "server/puzzles/puzzle_counter.h"

#include <algorithm>

#include "base/date.h"
#include "base/fold.h"
#include "base/text.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/players/users.h"

namespace server {
namespace {

// Behind the puzzle that ended the last page: others may have come or changed places since. Only where it is gone, its
// place counts.
std::size_t PlaceOf(std::string_view cursor, const std::vector<const PuzzleCover*>& all) {
  // A cursor reads "25 someId". If someId is now at index 27, the page starts at 28; if it has
  // left the list, at 25.
  if (cursor.empty()) return 0;
  std::size_t space = cursor.find(' ');
  int place = base::ParseNumber<int>(cursor.substr(0, space)).value_or(-1);
  if (place < 0 || space == cursor.npos) throw PuzzleRefusal{"invalid"};
  auto last = std::ranges::find(all, cursor.substr(space + 1), &PuzzleCover::puzzleId);
  return last == all.end() ? static_cast<std::size_t>(place) : static_cast<std::size_t>(last - all.begin()) + 1;
}

}  // namespace

void PuzzleCounter::Reply(const UserId& to, const std::string& action, const std::function<net::Letter()>& answer) {
  try {
    // The answer is made inside the try, so that a refusal thrown by the desk is caught here.
    // Other exceptions pass through.
    connections.Send(to, answer());
  } catch (const PuzzleRefusal& refusal) {
    // A code without an entry makes at throw, so each new code needs its texts, French among them
    // as the fallback.
    const auto& byLanguage = data.puzzleRefusals.at(refusal.code);
    std::string language = users.Get(to).language;
    const std::string& text = byLanguage.at(byLanguage.contains(language) ? language : "fr");
    connections.Send(to, net::PuzzleError{text, refusal.code, action});
  }
}

core::PuzzleData PuzzleCounter::Readable(const UserId& reader, const std::string& puzzleId) {
  auto puzzle = shelf.Find(puzzleId);
  // Someone else's draft gets the same refusal as a missing puzzle.
  if (!puzzle || (puzzle->OwnerId != reader && !IsInCatalogue(*puzzle))) throw PuzzleRefusal{"not_found"};
  return *puzzle;
}

net::PuzzleListPage PuzzleCounter::Page(const UserId& reader, const PuzzlePageRequest& request,
                                        const std::vector<const PuzzleCover*>& all) {
  constexpr int longestPage = 50;
  constexpr std::size_t mostBytes = 128 << 10;
  std::size_t at = PlaceOf(request.cursor, all);
  net::PuzzleListPage page{.AppendToList = !request.cursor.empty(), .AppliedSearch = request.search};
  std::size_t bytes = 0;
  // The bytes are tested before a puzzle is added, so the last may go beyond the limit, and one
  // long puzzle still gets through.
  while (at < all.size() && bytes < mostBytes && std::ssize(page.Puzzles) < std::clamp(request.limit, 1, longestPage)) {
    auto puzzle = shelf.FindSound(all[at++]->puzzleId);
    if (!puzzle) continue;
    page.Puzzles.push_back(shelf.AsSeenBy(reader, std::move(*puzzle)));
    bytes += base::WriteJson(page.Puzzles.back()).size();
  }
  // Names the last puzzle looked at, even if it was skipped as unsound, so the next page doesn't
  // meet it again.
  if (at < all.size()) page.NextCursor = base::Format("{0} {1}", at, all[at - 1]->puzzleId);
  return page;
}

std::string PuzzleCounter::Now() const { return base::IsoText(clock.Now()); }

PuzzleSearch::PuzzleSearch(std::string_view search) {
  constexpr std::size_t longestSearch = 500;
  if (search.size() > longestSearch) throw PuzzleRefusal{"invalid"};
  search = base::Trim(search);
  _folded = base::Fold(search);
  // Drops one leading "#": "#Ab12" becomes "ab12".
  _id = base::Lower(search.substr(search.starts_with('#')));
}

bool PuzzleSearch::Finds(const PuzzleCover& puzzle) const {
  constexpr std::size_t shortestId = 4;  // fewer letters are a word
  // An empty search is found in every name, so it filters nothing.
  return puzzle.foldedName.find(_folded) != _folded.npos ||
         (_id.size() >= shortestId && base::Lower(puzzle.puzzleId).starts_with(_id));
}

}  // namespace server
