/*
 * Ties the desks for players' puzzles to one shelf, one mail and one counter, and does what
 * moderators and developers ask. Puzzles are loaded from the shelf as copies, changed, and stored
 * again with Keep, so a change counts only once it is kept. GivePuzzles goes through
 * PublishFixture and then Moderate, so its samples pass through the same steps as the starting
 * stock and real verdicts.
 */
#include "server/puzzles/community_desk.h"

#include "base/random.h"
#include "server/clock.h"
#include "server/data.h"
#include "server/puzzles/puzzle_fixtures.h"
#include "server/store.h"

namespace server {

using core::PuzzleStatus;

// The counter refers to the shelf and the mail, and the three desks to the counter, so the header
// must declare the members in that order.
CommunityDesk::CommunityDesk(const DeskParts& parts)
    : _store(parts.store), _shelf(parts.store, parts.users), _mail(parts), _counter{parts, _shelf, _mail} {}

void CommunityDesk::StockOnce() {
  if (_store.Load<bool>("stocked", "puzzles")) return;
  for (const PuzzleFixture& fixture : ReadPuzzleFixtures(_counter.data.folder))
    PublishFixture(_shelf, fixture, MadeUpUserId(fixture.author), _counter.clock.Now());
  // Saved last: if reading or publishing throws, the next call tries again. Only this mark is
  // looked at, so fixtures deleted later don't come back.
  _store.Save("stocked", "puzzles", true);
}

std::optional<std::string> CommunityDesk::FindText(const std::string& puzzleId, const UserId& author) {
  auto puzzle = _shelf.Find(puzzleId);
  // A draft is treated as if it did not exist.
  if (!puzzle || puzzle->Status == PuzzleStatus::Draft) return std::nullopt;
  if (author.empty()) return puzzle->DisplayName + (puzzle->Description.empty() ? "" : ": " + puzzle->Description);
  auto completion = _shelf.FindCompletion(puzzleId, author);
  return completion && !completion->RatedComment.empty() ? std::optional(completion->RatedComment) : std::nullopt;
}

bool CommunityDesk::Moderate(const std::string& puzzleId, std::string_view verdict, const std::string& reason) {
  auto found = _shelf.Find(puzzleId);
  if (!found || found->Status == PuzzleStatus::Draft) return false;
  core::PuzzleData& puzzle = *found;
  // Only a removed puzzle can be restored; for another the verdict falls through to false.
  bool wasRemoved = puzzle.Status == PuzzleStatus::Rejected || puzzle.Status == PuzzleStatus::Withdrawn;
  auto decide = [&](PuzzleStatus status) {
    puzzle.Status = status;
    // The letters on a rejection or withdrawal quote this message, so decide has to run before the
    // mail is told.
    puzzle.ModerationMessage = reason;
    puzzle.ModeratedAt = _counter.Now();
  };
  if (verdict == "reject") {
    decide(PuzzleStatus::Rejected);
    _mail.TellRejected(puzzle);
  } else if (verdict == "withdraw") {
    decide(PuzzleStatus::Withdrawn);
    _mail.TellWithdrawn(puzzle);
  } else if (verdict == "restore" && wasRemoved && _shelf.WasHidden(puzzleId)) {
    // Has to be tested before the general restore, which would put a puzzle its author had hidden
    // back in the catalogue. No letter is sent.
    decide(PuzzleStatus::Hidden);
  } else if (verdict == "restore" && wasRemoved) {
    // A removal leaves ValidatedAt alone, so it still tells which status the puzzle had earned.
    decide(puzzle.ValidatedAt ? PuzzleStatus::Validated : PuzzleStatus::Published);
    _mail.TellRestored(puzzle);
  } else if (verdict == "reset") {
    // Clears the record alone; status and moderation message stay.
    puzzle.RecordSolutionTurns = 0;
    puzzle.RecordSolution.clear();
    puzzle.RecordHolderId = puzzle.RecordHolderUsername = "";
    puzzle.RecordSetAt.reset();
    _mail.TellRecordReset(puzzle);
  } else {
    return false;
  }
  _shelf.Keep(puzzle);
  return true;
}

void CommunityDesk::GivePuzzles(const User& author, int count) {
  constexpr PuzzleStatus statuses[] = {PuzzleStatus::Draft,  PuzzleStatus::Published, PuzzleStatus::Validated,
                                       PuzzleStatus::Hidden, PuzzleStatus::Rejected,  PuzzleStatus::Withdrawn};
  constexpr std::size_t votesOfOneInTest = 3;
  std::vector<PuzzleFixture> fixtures = ReadPuzzleFixtures(_counter.data.folder);
  for (std::size_t i = 0; static_cast<int>(i) < count; ++i) {
    // Statuses and fixtures both start over when they run out: the seventh puzzle, i = 6, is a
    // draft again, named with 7 and dated 43 hours back.
    PuzzleStatus status = statuses[i % std::size(statuses)];
    PuzzleFixture fixture = fixtures[i % fixtures.size()];
    std::string id = base::NewUuid();
    // The same fixture may come round several times, so each copy needs an id of its own.
    fixture.puzzleId = id;
    fixture.displayName += " " + std::to_string(i + 1);
    fixture.hoursAgo = static_cast<int>(1 + 7 * i);
    if (status == PuzzleStatus::Draft) fixture.votes.clear();
    if (status == PuzzleStatus::Published) fixture.votes.resize(std::min(fixture.votes.size(), votesOfOneInTest));
    PublishFixture(_shelf, fixture, author.id, _counter.clock.Now());

    // Loaded again because PublishFixture may have made it validated. The letter below goes out
    // only if it did.
    core::PuzzleData puzzle = *_shelf.Find(id);
    for (const FixtureVote& vote : fixture.votes)
      if (status == PuzzleStatus::Published && !vote.comment.empty()) _mail.TellComment(puzzle, vote.by, vote.comment);
    if (status == PuzzleStatus::Validated && puzzle.Status == status) _mail.TellValidated(puzzle);
    // PublishFixture dates everything as published, which a draft is not.
    if (status == PuzzleStatus::Draft) puzzle.PublishedAt.reset();
    if (status == PuzzleStatus::Draft || status == PuzzleStatus::Hidden) puzzle.Status = status;
    _shelf.Keep(puzzle);
    // Moderate loads the puzzle from the shelf, so it must follow Keep.
    if (status == PuzzleStatus::Rejected) Moderate(id, "reject", "Trop proche d'un puzzle déjà publié.");
    if (status == PuzzleStatus::Withdrawn) Moderate(id, "withdraw", "");
  }
}

}  // namespace server
