/*
 * Shows the comments of one puzzle at a time in a plain list. Open notes the puzzle, shows a
 * loading text, listens and then asks the server; HandleComments swaps that text for rows once the
 * answer for that puzzle comes. ShowOnly clears the rows before either step, so lists never pile
 * up.
 */
#include "features/community/comments/puzzle_comments_panel.h"

#include "base/date.h"
#include "features/parts.h"
#include "net/connection/server_clock.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using ui::Loc;

// Lets Close drop the subscription that Open makes.
constexpr std::string_view commentsLink = "comments";

}  // namespace

void PuzzleCommentRowUI::Bind(const std::string& username, const std::string& date, const std::string& comment) {
  // A missing name is replaced by a general word for a player.
  SetText(usernameText, username.empty() ? Loc::T("code.puzzlecommentrowui.joueur") : username);
  SetOrHide(dateText, date);
  SetText(commentText, comment);
}

void PuzzleCommentsPanel::Created() {
  // The first panel alive keeps the place; a second one removes itself before it wires anything.
  if (_instance && _instance.Get() != this) return engine::Remove(*this);
  _instance = *this;
  WhenClicked(closeButton, *this, &PuzzleCommentsPanel::Close);
  // If the root is the panel's own object, it is left as it is.
  if (panelRoot.Get() != &object()) SetActive(panelRoot, false);
}

void PuzzleCommentsPanel::Open(const std::string& puzzleId, const std::string& title) {
  if (puzzleId.empty()) return;
  // Kept for HandleComments, which compares each answer with it.
  _puzzleId = puzzleId;
  SetActive(panelRoot, true);
  SetText(titleText, title.empty() ? Loc::T("puzzle.comments.title") : Loc::T("puzzle.comments.title_named", title));
  ShowOnly(Loc::T("common.loading"));
  net::NetworkManager& network = net::NetworkManager::Instance();
  // Listening starts before the question is sent, so the answer cannot slip past.
  WhileAlive(network.puzzles.OnPuzzleCommentsReceived, &PuzzleCommentsPanel::HandleComments, commentsLink);
  // The id is captured by value, as the caller's string may be gone by the time the question is
  // sent.
  ui::AskServer(panelRoot, [&network, puzzleId] { network.puzzles.SendGetPuzzleComments(puzzleId); });
}

void PuzzleCommentsPanel::Close() {
  Disconnect(commentsLink);
  SetActive(panelRoot, false);
}

void PuzzleCommentsPanel::HandleComments(const std::string& puzzleId,
                                         const std::vector<net::PuzzleCommentInfo>& comments) {
  // An answer for a puzzle opened earlier can still arrive after another has been opened; it must
  // not fill the new list.
  if (puzzleId != _puzzleId) return;
  ShowOnly(comments.empty() ? Loc::T("code.puzzlecommentspanel.aucun_commentaire_pour_le_moment") : "");
  for (const net::PuzzleCommentInfo& comment : comments) BuildRow(comment);
  engine::RebuildLayout(content);
}

void PuzzleCommentsPanel::ShowOnly(const std::string& message) {
  // The exchange leaves _rows empty at once, so no destroyed row stays in it.
  for (Ref<Object> row : std::exchange(_rows, {})) engine::Destroy(row);
  SetOrHide(emptyLabel, message);
}

void PuzzleCommentsPanel::BuildRow(const net::PuzzleCommentInfo& comment) {
  if (!content) return;
  Object* row = rowPrefab ? engine::Spawn(rowPrefab, content) : engine::Spawn(PlainRow, content);
  if (!row) return;
  _rows.push_back(*row);
  // The font applies to plain rows only; a row from the prefab keeps its own.
  if (font && !rowPrefab)
    for (Text* line : row->AllInChildren<Text>()) line->font = font;
  std::string author = comment.username.empty() ? Loc::T("code.puzzlecommentspanel.joueur") : comment.username;
  std::string when = FormatWhen(comment.ratedAt, Loc::T("code.puzzlecommentspanel.a_l_instant"));
  row->GetOrAdd<PuzzleCommentRowUI>().Bind(author, when, comment.comment);
}

// Gives an age for the first 30 days and a local calendar date after that. An unreadable date
// gives an empty text, and one ahead of the server's clock counts as just now.
std::string PuzzleCommentsPanel::FormatWhen(std::string_view date, const std::string& justNow) {
  constexpr int daysCounted = 30;
  auto then = base::ParseDate(date);
  if (!then) return "";
  // Each unit is rounded down from the one before: 3,000 minutes are 50 hours and 2 days, which
  // reads as 2 days ago.
  std::int64_t minutes = (net::ServerClock::NowUtc() - *then) / 60'000, hours = minutes / 60, days = hours / 24;
  if (minutes < 1) return justNow;
  if (hours < 1) return Loc::T("time.minutes_ago", minutes);
  if (days < 1) return Loc::T("time.hours_ago", hours);
  if (days < daysCounted) return Loc::T("time.days_ago", days);
  base::Date local = base::LocalDate(*then);
  return base::Format("{0:D2}/{1:D2}/{2:D4}", local.day, local.month, local.year);
}

}  // namespace features
