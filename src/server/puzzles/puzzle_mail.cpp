/*
 * Keeps a box of letters for each author and answers requests to read it. The Tell methods word a
 * letter and hand it to Post, which stores it, clears out old ones and sends it at once. Both
 * ForgetOld and TellPage count on the store listing letters oldest first.
 */
#include "server/puzzles/puzzle_mail.h"

#include <algorithm>

#include "base/date.h"
#include "base/random.h"
#include "base/text.h"
#include "net/wire/puzzle_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/store.h"

namespace server {
namespace {

using core::PuzzleData;
using Kind = core::PuzzleNotificationType;
using Letter = net::PuzzleNotificationInfo;

constexpr int longestPage = 50;
constexpr std::int64_t keptFor = 30LL * 24 * 60 * 60'000;  // what the client's window promises
constexpr int mostKept = 1000;                             // against a flood of comments

struct MailRequest {
  int limit = 30;
  std::string beforeNotifId;
  FIELDS(MailRequest, limit, beforeNotifId)
};

// Names the box in the store for writing, reading and clearing alike; with another text the
// letters already stored would no longer be found.
std::string MailOf(const UserId& reader) { return "puzzle notification of " + reader; }
std::string Quoted(const PuzzleData& puzzle) { return "« " + puzzle.DisplayName + " »"; }
std::string ReasonOr(const PuzzleData& puzzle, const std::string& otherwise) {
  // The moderator's reason replaces the whole body, so it has to be in the puzzle before the
  // letter is written.
  return puzzle.ModerationMessage.empty() ? otherwise : puzzle.ModerationMessage;
}

}  // namespace

PuzzleMail::PuzzleMail(const DeskParts& parts) : _parts(parts) {
  // The handlers hold this object by pointer, so it must not move or go while they can be called.
  _parts.actions.On<MailRequest>("getPuzzleNotifications", [this](const UserId& sender, const MailRequest& ask) {
    // Keeps the page at one letter or more, which TellPage needs to name a cursor.
    TellPage(sender, std::clamp(ask.limit, 1, longestPage), ask.beforeNotifId);
  });
  _parts.actions.On("markPuzzleNotificationsRead", [this](const UserId& sender) { MarkRead(sender); });
}

void PuzzleMail::TellComment(const PuzzleData& puzzle, const std::string& from, const std::string& comment) {
  Post(puzzle, Kind::PuzzleComment, "Nouveau commentaire", Quoted(puzzle) + " : " + comment, from);
}
void PuzzleMail::TellValidated(const PuzzleData& puzzle) {
  Post(puzzle, Kind::PuzzleValidated, "Puzzle validé", Quoted(puzzle) + " a été validé par la communauté.");
}
void PuzzleMail::TellRestored(const PuzzleData& puzzle) {
  // Has the same kind as a validation, so only the title and text tell the two apart.
  Post(puzzle, Kind::PuzzleValidated, "Puzzle remis en ligne", Quoted(puzzle) + " est de nouveau dans le catalogue.");
}
void PuzzleMail::TellRejected(const PuzzleData& puzzle) {
  Post(puzzle, Kind::PuzzleRejected, "Puzzle refusé",
       ReasonOr(puzzle, "Votre puzzle a été refusé : " + Quoted(puzzle)));
}
void PuzzleMail::TellWithdrawn(const PuzzleData& puzzle) {
  Post(puzzle, Kind::PuzzleWithdrawn, "Puzzle retiré",
       ReasonOr(puzzle, "Désolé, dû à une mise à jour, la solution de " + Quoted(puzzle) + " ne marche plus."));
}
void PuzzleMail::TellRecordReset(const PuzzleData& puzzle) {
  Post(puzzle, Kind::RecordReset, "Record remis à zéro", "Le record de " + Quoted(puzzle) + " repart de zéro.");
}

void PuzzleMail::Post(const PuzzleData& puzzle, Kind type, const std::string& title, const std::string& body,
                      const std::string& from) {
  // Filled by position with strings throughout, so two swapped fields would still compile.
  Letter letter{base::NewUuid(),
                std::string(base::NameOf(type)),
                title,
                body,
                puzzle.PuzzleId,
                from,
                base::IsoText(_parts.clock.Now())};
  // Stored before it is sent, so that the author can still ask for it later.
  _parts.store.Save(MailOf(puzzle.OwnerId), letter.id, letter);
  ForgetOld(puzzle.OwnerId);
  _parts.connections.Send(puzzle.OwnerId, net::PuzzleNotification{letter});
}

void PuzzleMail::ForgetOld(const UserId& reader) {
  // Cuts by number first, which leaves fewer letters to check by age.
  _parts.store.KeepNewest(MailOf(reader), mostKept);
  for (const std::string& id : _parts.store.Ids(MailOf(reader))) {
    auto letter = _parts.store.LoadSound<Letter>(MailOf(reader), id);
    // A letter that can't be read is passed over, not removed, and doesn't end the search.
    if (!letter) continue;
    auto postedAt = base::ParseDate(letter->createdAt);
    // One exactly 30 days old stays. One whose date can't be parsed is removed.
    if (postedAt && _parts.clock.Now() - *postedAt <= keptFor) return;  // those behind it are younger still
    _parts.store.Remove(MailOf(reader), id);
  }
}

void PuzzleMail::TellPage(const UserId& reader, int limit, const std::string& beforeId) {
  ForgetOld(reader);
  std::vector<Letter> letters = _parts.store.LoadAll<Letter>(MailOf(reader));
  // From here on the newest comes first.
  std::ranges::reverse(letters);
  net::PuzzleNotifications answer;
  auto& page = answer.notifications;
  // The page starts behind the letter named. If that letter is gone, the page stays empty, though
  // the unread are still counted.
  bool hasBegun = beforeId.empty();
  for (const Letter& letter : letters) {
    // Counts the whole box, not just the page, so the loop can't stop once the page is full.
    answer.unreadCount += !letter.read;
    if (!hasBegun) hasBegun = letter.id == beforeId;
    else if (std::ssize(page) < limit) page.push_back(letter);
    else answer.nextCursor = page.back().id;
  }
  _parts.connections.Send(reader, answer);
}

void PuzzleMail::MarkRead(const UserId& reader) {
  // The exchange marks a letter and tells whether it was read before, so only unread ones are
  // written back.
  for (Letter& letter : _parts.store.LoadAll<Letter>(MailOf(reader)))
    if (!std::exchange(letter.read, true)) _parts.store.Save(MailOf(reader), letter.id, letter);
  // Sent even if nothing was unread.
  _parts.connections.Send(reader, net::PuzzleNotificationsRead{});
}

}  // namespace server
