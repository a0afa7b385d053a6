#include "server/puzzles/puzzle_counter.h"

#include <algorithm>

#include "base/date.h"
#include "base/text.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/players/users.h"

namespace server {

void PuzzleCounter::Reply(const UserId& to, const std::function<net::ServerMessage()>& answer) {
  try {
    connections.Send(to, answer());
  } catch (const PuzzleRefusal& refusal) {
    const auto& byLanguage = data.puzzleRefusals.at(refusal.code);
    std::string language = users.Get(to).language;
    net::ServerMessage error{.type = "puzzleError"};
    error.code = refusal.code;
    error.message = byLanguage.at(byLanguage.contains(language) ? language : "fr");
    connections.Send(to, error);
  }
}

core::PuzzleData PuzzleCounter::Readable(const UserId& reader, const std::string& puzzleId) {
  auto puzzle = shelf.Find(puzzleId);
  if (!puzzle || (puzzle->OwnerId != reader && !IsInCatalogue(*puzzle))) throw PuzzleRefusal{"not_found"};
  return *puzzle;
}

net::ServerMessage PuzzleCounter::Page(std::string_view type, const UserId& reader, const PuzzlePageRequest& request,
                                       const std::vector<core::PuzzleData>& all) {
  constexpr int longestPage = 50;
  auto first = request.cursor.empty() ? 0 : base::ParseNumber<int>(request.cursor).value_or(-1);
  if (first < 0) throw PuzzleRefusal{"invalid"};
  auto at = static_cast<std::size_t>(first);
  std::vector<core::PuzzleData> page;
  while (at < all.size() && std::ssize(page) < std::clamp(request.limit, 1, longestPage))
    page.push_back(shelf.AsSeenBy(reader, all[at++]));

  net::ServerMessage answer{.type = std::string(type)};
  answer.puzzles = std::move(page);
  if (at < all.size()) answer.nextCursor = std::to_string(at);
  answer.appendToList = !request.cursor.empty();
  answer.appliedSearch = request.search;
  return answer;
}

std::string PuzzleCounter::Now() const {
  return base::IsoText(clock.Now());
}

bool MatchesPuzzleSearch(const core::PuzzleData& puzzle, std::string_view search) {
  constexpr std::size_t shortestId = 4;  // fewer letters are a word
  search = base::Trim(search);
  std::string id = base::Lower(search.substr(search.starts_with('#')));
  return base::ContainsLoosely(puzzle.DisplayName, search) ||
         (id.size() >= shortestId && base::Lower(puzzle.PuzzleId).starts_with(id));
}

}  // namespace server
