#pragma once
// What the desks for players' puzzles share: their means, how they refuse, and how they turn pages.

#include "net/wire/message.h"
#include "net/wire/puzzle_records.h"
#include "server/actions.h"
#include "server/desk_parts.h"
#include "server/puzzles/puzzle_shelf.h"

namespace server {

class PuzzleMail;

// Answered as "puzzleError". Thrown before anything is changed.
struct PuzzleRefusal {
  std::string code;  // a key of puzzle_refusals.json
};

struct PuzzleIdRequest {
  std::string puzzleId;
  FIELDS(PuzzleIdRequest, puzzleId)
};

struct PuzzlePageRequest {
  std::string search, cursor;
  int limit = 25;
  FIELDS(PuzzlePageRequest, search, cursor, limit)
};

struct PuzzleCounter : DeskParts {
  PuzzleShelf& shelf;
  PuzzleMail& mail;

  template <class Desk, class Request, class Answer>
  void On(std::string_view action, Desk& desk, Answer (Desk::*answer)(const UserId&, const Request&)) {
    auto reply = [this, &desk, answer, name = std::string(action)](const UserId& sender, const Request& request) {
      Reply(sender, name, [&] { return (desk.*answer)(sender, request); });
    };
    actions.On<Request>(action, reply);
  }
  void Reply(const UserId& to, const std::string& action, const std::function<net::Letter()>& answer);

  core::PuzzleData Readable(const UserId& reader, const std::string& puzzleId);  // his own, or one of the catalogue
  // Ends early where the puzzles are long.
  net::PuzzleListPage Page(const UserId& reader, const PuzzlePageRequest& request,
                           const std::vector<const PuzzleCover*>& all);
  std::string Now() const;
};

// What somebody looks for. Neither case nor accents matter.
class PuzzleSearch {
 public:
  explicit PuzzleSearch(std::string_view search);  // refuses a long one
  bool Finds(const PuzzleCover& puzzle) const;     // by its name, or how its id begins
  bool FindsAuthor(const PuzzleCover& puzzle) const { return puzzle.foldedOwner.find(_folded) != _folded.npos; }

 private:
  std::u32string _folded;
  std::string _id;
};

}  // namespace server
